#pragma once

#include <string_view>

class QueueInfo;
class ValueDict;

/** A time that the server gives in milliseconds, in seconds of its own clock; 0 when absent. */
int serverTimeIn(const ValueDict* data, std::string_view key);
/** A time that the server gives in milliseconds, in world seconds; 0 when absent. */
int worldTimeIn(const ValueDict* data, std::string_view key);
/** A time that the server gives in milliseconds, in world seconds. Without the key the field keeps its value;
 * tells whether it was there. */
bool readWorldTime(const ValueDict* data, std::string_view key, int& field);
bool readWorldTime(const ValueDict* data, std::string_view key, double& field);

/** How long until a time of the server's clock, both in seconds; negative once it has passed. */
int secondsUntil(double serverTime);
int secondsSince(double serverTime);
/** Until a queue's job ends; negative once it has. Not for marches, which run by the world map's clock. */
int secondsLeft(const QueueInfo& job);
