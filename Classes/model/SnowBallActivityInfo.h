#pragma once

#include <array>

class ValueDict;

/** The festival's snowball game. */
class SnowBallActivityInfo
{
public:
    using Table = std::array<int, 10>;

    void parse(const ValueDict* data);

    int refreshTime = 0; // in server seconds
    int ballCount = 0;
    int maxThrowCount = 0;
    int todayThrowCount = 0;
    Table goldArr = {};
    Table expArr = {};
};
