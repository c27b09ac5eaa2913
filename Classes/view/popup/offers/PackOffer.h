#pragma once

#include "Ext/CCSafeObject.h"

#include <string>

class Button;
class GoldExchangeItem;
class Node;

// What the screens that sell a pack have in common.

/** Negative when it has ended. */
int secondsUntilEnd(const GoldExchangeItem& pack);
/** Without an end it goes on. */
bool hasEnded(const GoldExchangeItem& pack);
/** That of a pack with a period starts again and again until the end; "" without an end. */
std::string countdownOf(const GoldExchangeItem& pack);

/** What offers advertise. */
enum class PackKind
{
    sale,          // unbought sale packs that run
    rapidGrowth,   // the one of them that helps to grow; it may be without an end
    gold,          // gold packs of a limited time, with a look of their own
    goldWithPanel, // those whose downloaded panel is there
};
/** The most important of that kind, and of equals the first; null without one. */
GoldExchangeItem* bestPack(PackKind kind);

/** The id of what the stores "mycard" and "gash" sell without a pack. */
inline constexpr const char* storesOwnPack = "-1";

/**
 * Goes to the store, once for a double tap. A pack that the server has withdrawn can't be bought, nor a sale
 * pack whose purchase is being verified.
 */
void buyPack(const std::string& packId, const std::string& entrance);
/** Goes to the store, once for a double tap, with a pack that is not in its list. */
void buyPack(GoldExchangeItem& pack, const std::string& entrance);

/** While the node is on stage, the player is told when the store has failed. */
void tellStoreFailures(Node* node);

/** A light that sweeps over the button; gives its place. */
Node* addLightOver(Button* button);
