#pragma once

#include <cstddef>
#include <string_view>

/**
 * Reads the number that a text begins with, such as "-1.5e3", alike in every language of the device. Gives
 * its length, and 0 where there is none. What is too large is infinite.
 */
size_t readReal(std::string_view text, double& value);
