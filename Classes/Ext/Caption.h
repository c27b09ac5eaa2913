#pragma once

#include <string>

/** A caption before its value: "Power: ", or with another colon. French always writes "Puissance : ". */
std::string withColon(const std::string& caption, const char* colon = ": ");

/** "Lv. 3 Farm". French names the thing first: "Ferme Niv. 3". */
std::string withLevel(const std::string& name, const std::string& level, const char* blank = " ");
