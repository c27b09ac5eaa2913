#pragma once

#include <string>

/** The troops of a drill ground. */
class DrillsArmyInfo
{
public:
    std::string uuid;
    int troops = 0;
};

/** Whether the troops of a drill ground are away. */
class CurMarchTroopsInfo
{
public:
    std::string uuid;
    int out = 0;
};

class CurDrillsInfo
{
public:
    std::string uuid;
    int position = 0;
    bool out = false;
};
