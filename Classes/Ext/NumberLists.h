#pragma once

#include <string>
#include <utility>
#include <vector>

// The lists of numbers that tables and the server pack into one text. What is no number reads as 0.

/** "4;8;15". Each character of `separators` parts them. */
std::vector<int> numbersOf(const std::string& list, const std::string& separators = ";");
/** "12;3|14;5". A missing number is 0, a third one doesn't count. */
std::vector<std::pair<int, int>> pairsOf(const std::string& list);
/** Likewise, but an entry that is no pair is left out. */
std::vector<std::pair<int, int>> exactPairsOf(const std::string& list);
