#pragma once

#include "engine/base/BoxedValue.h"

#include <string>

/** What a text like "1,250/" begins with. */
inline int figureIn(std::string text)
{
    std::erase(text, ',');
    return wholeOf(text);
}
