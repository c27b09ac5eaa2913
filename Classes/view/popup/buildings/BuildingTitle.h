#pragma once

#include <string>

class FunBuildInfo;

/** Above a building's panels: "Hospital Lv. 4", and a mark at the highest level. */
std::string buildingTitle(const FunBuildInfo& building);
