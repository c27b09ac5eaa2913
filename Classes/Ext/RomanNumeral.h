#pragma once

#include <string>

/** "I" to that of the highest, which is 30 at most; other numbers as they are. */
inline std::string romanNumeral(int number, int highest = 30)
{
    static constexpr const char* ones[] = {"", "I", "II", "III", "IV", "V", "VI", "VII", "VIII", "IX"};
    if (number < 1 || number > highest)
        return std::to_string(number);
    return std::string(number / 10, 'X') + ones[number % 10];
}
