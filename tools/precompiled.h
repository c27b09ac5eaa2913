// Standard headers that nearly every file needs. No header of our own: each change would rebuild everything.
#pragma once

#include <algorithm>
#include <array>
#include <atomic>
#include <climits>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <deque>
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <set>
#include <sstream>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <utility>
#include <vector>

// Never called: what it uses is instantiated once here instead of in every file.
inline void instantiateCommonTemplates(std::vector<std::string>& texts, std::vector<int>& numbers,
                                       std::map<std::string, std::string>& names,
                                       std::map<std::string, int>& counts, std::map<int, int>& levels,
                                       std::function<void()>& callback)
{
    const std::string text = "a" + std::to_string(1) + "b" + std::string(std::string_view("c"));
    texts.push_back(text + text);
    texts.push_back(text);
    texts = std::vector<std::string>(texts);
    numbers.push_back(1);
    numbers = std::vector<int>(numbers);
    names[text] = names.find(text)->second;
    counts[text] = counts.find(text)->second;
    levels[1] = levels.find(1)->second;
    callback = std::function<void()>(callback);
}
