#pragma once

class ValueDict;

/** A contest has begun. */
class ActivityPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** The score event has changed. */
class ActivityScorePush
{
public:
    static void handleResponse(ValueDict* message);
};

/** New times of an event of the world map. */
class WorldActivityPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** An advertisement has earned a reward. */
class AdRewardPush
{
public:
    static void handleResponse(ValueDict* message);
};

/** News and gifts of the festival. */
class ChristmasPush
{
public:
    static void handleResponse(ValueDict* message);
};
