#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <string>

class ValueDict;

/** What one level of the festival's sock exchange needs and gives. */
class SocksExInfo : public RefObject
{
public:
    SocksExInfo() = default;
    explicit SocksExInfo(const ValueDict* row);

    int level = 0;
    int needNum = 0;
    std::string rewardId;
    CCSafeObject<ValueArray> reward;
};
