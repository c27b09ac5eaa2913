#pragma once

enum TimeStampType
{
    standingTimeStamp, // never ends: ticks every second
    midnightTimeStamp  // the server's
};

/** A moment that the game waits for. */
class TimeStamp
{
public:
    TimeStampType type = standingTimeStamp;
    int endTime = 0; // in world seconds
};
