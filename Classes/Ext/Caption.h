#pragma once

#include <string>

/** A caption before its value: "Power: ", or with another colon. French always writes "Puissance : ". */
std::string withColon(const std::string& caption, const char* colon = ": ");
