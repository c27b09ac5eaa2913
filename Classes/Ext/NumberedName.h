#pragma once

#include <string>

/**
 * Fills a number into a pattern such as "Common/Common_%d.plist" or "walk_%02d.png". Patterns may come from
 * tables: anything but numbers stays as it stands.
 */
std::string numberedName(const std::string& pattern, int number);
