/*
 * Reads the offsets of an attack effect from its table row and picks the one that fits a soldier's
 * direction. Each offset is kept unscaled, and the scale is applied only when one is asked for.
 */
#include "model/EffectInfo.h"

#include "Ext/NumberLists.h"
#include "engine/base/ValueDict.h"

EffectInfo::EffectInfo(ValueDict* item)
{
    effect_attack = item->getText("effect_attack");
    item->read("scale", scale);
    offsetL = getPos(item->getText("offsetL"));
    offsetR = getPos(item->getText("offsetR"));
    offsetT = getPos(item->getText("offsetT"));
    offsetB = getPos(item->getText("offsetB"));
    offsetTR = getPos(item->getText("offsetTR"));
    offsetTL = getPos(item->getText("offsetTL"));
    offsetBR = getPos(item->getText("offsetBR"));
    offsetBL = getPos(item->getText("offsetBL"));
}

Point EffectInfo::getPos(const std::string& text)
{
    const std::vector<int> numbers = numbersOf(text, ",");
    // A missing number counts as 0: "12" gives (12, 0), and an empty text gives (0, 0).
    const int x = numbers.empty() ? 0 : numbers.front();
    const int y = numbers.size() < 2 ? 0 : numbers.back();
    return Point(static_cast<float>(x), static_cast<float>(y));
}

Point EffectInfo::getOffset(const std::string& direction, bool flip) const
{
    Point offset;
    // Only the western directions have two sides: unflipped they take the right offset, flipped
    // the left one. "N" and "S" ignore `flip`.
    if (direction == "W")
        offset = flip ? offsetL : offsetR;
    else if (direction == "SW")
        offset = flip ? offsetBL : offsetBR;
    else if (direction == "NW")
        offset = flip ? offsetTL : offsetTR;
    else if (direction == "S")
        offset = offsetB;
    else if (direction == "N")
        offset = offsetT;
    return offset * scale;
}
