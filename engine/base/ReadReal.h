#pragma once

#include <cstddef>
#include <initializer_list>
#include <string_view>

/**
 * Reads the number that a text begins with, such as "-1.5e3", alike in every language of the device. Gives
 * its length, and 0 where there is none. What is too large is infinite.
 */
size_t readReal(std::string_view text, double& value);

/**
 * Reads numbers with commas between them, also behind a bracket: "4,4,0,0", "(1.5,-2)", "{1, 0, 0, 1}". Gives
 * how many it has found; the places that are left stay as they are.
 */
size_t readReals(std::string_view text, std::initializer_list<float*> places);
