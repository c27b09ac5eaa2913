#pragma once

#include <string>
#include <vector>

/** The texts that pushes have sent to the rolling banner, from the lines of `Screen::logged`. */
inline std::vector<std::string> rollingNotices(const std::vector<std::string>& logged)
{
    constexpr std::string_view mark = "notice: ";
    std::vector<std::string> texts;
    for (const std::string& line : logged)
        if (const size_t at = line.find(mark); at != std::string::npos)
            texts.push_back(line.substr(at + mark.size()));
    return texts;
}
