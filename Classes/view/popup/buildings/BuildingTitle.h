#pragma once

#include <string>

class FunBuildInfo;

/** "Lv. 4", and a mark at the highest level. */
std::string markedLevel(const FunBuildInfo& building);

/** Above a building's panels: "Hospital Lv. 4" */
std::string buildingTitle(const FunBuildInfo& building);
