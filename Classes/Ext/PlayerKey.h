#pragma once

#include <string>

/** The key in `UserDefaults` of something that belongs to the player. A bare name is the device's. */
std::string playerKey(const std::string& name);
