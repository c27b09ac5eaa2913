#pragma once

#include "engine/base/RefObject.h"

#include <string>

/** An entry of the selector in form of an arc. */
class ArcInfo : public RefObject
{
public:
    ArcInfo(int index, const std::string& name, const std::string& pic, bool locked, int picSize, int sheet,
            const std::string& levelText)
        : index(index), name(name), pic(pic), locked(locked), picSize(picSize), sheet(sheet),
          levelText(levelText)
    {
    }

    int index;
    std::string name;
    std::string pic;
    bool locked;
    int picSize; // the picture is fitted to it
    int sheet;   // the common sheet that holds the picture, or -1
    std::string levelText;
};
