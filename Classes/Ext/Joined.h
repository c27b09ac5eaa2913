#pragma once

#include <string>
#include <vector>

/** The texts with the separator between them: "a,b,c". */
inline std::string joined(const std::vector<std::string>& texts, const char* separator)
{
    std::string all;
    for (size_t i = 0; i < texts.size(); ++i)
        all.append(i == 0 ? "" : separator).append(texts[i]);
    return all;
}
