#pragma once

enum class WorldActivityType
{
    throne = 0
};

enum class WorldActivityState
{
    none = 0,
    announced = 1,
    open = 2, // before its start or after its end
    running = 3
};

/** A timed activity of the world map; times in milliseconds of its clock. */
class WorldActivityInfo
{
public:
    double openTime = 0;
    double startTime = 0;
    double endTime = 0;
    WorldActivityState state = WorldActivityState::none;
};
