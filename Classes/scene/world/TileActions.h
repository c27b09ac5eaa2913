#pragma once

#include <functional>
#include <string>

class Node;
class WorldCityInfo;

// What the buttons of several rings do.

/** Those above it are the battlefields of fights between kingdoms. */
constexpr int lastOrdinaryKingdom = 5000;

/** Whether a ring or panel still shows, and so does the map: a reply that comes later is dropped. */
bool isStillOnMap(const Node* panel);
bool hasShield();
/** At once, or after a question while the player has a shield: what he is about to do ends it. */
void askIfShielded(const std::function<void()>& action);
/** Tells the choice of troops whether the tile is occupied, free, or the goal of a march. */
void noteFightIntent(const WorldCityInfo& tile);
void openScoutPanel(unsigned index);

/** The uuid of the player's march that stays there; else empty. */
std::string stationedMarchAt(unsigned index);
void recallMarch(const std::string& uuid);
/** The watch tower no longer warns of attacks on a tile that the player's troops leave. */
void forgetAttacksOn(int index);

/**
 * What the march on a field has gathered by now, without regard to its load. The lead, in milliseconds,
 * counts only while its speed has not changed.
 */
int gatheredOn(const WorldCityInfo& field, double lead = 0);
