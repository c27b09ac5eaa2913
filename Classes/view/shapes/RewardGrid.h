#pragma once

#include "engine/draw/Sprite.h"

class Node;
class ValueArray;

/**
 * A list of rewards, four to a row, each with its frame, picture, name and amount:
 *
 *     RewardGrid().fill(m_rewardNode, report->rewardList);
 *
 * The holder's origin is the middle of the first row; further rows lie below it. The measures are those of
 * most screens; one that differs says how: `RewardGrid{.step = 180, .iconY = -40}`.
 */
struct RewardGrid
{
    static constexpr int columns = 4;
    static constexpr int rowHeight = 160;
    static constexpr int noGround = -1;

    /** At least 1. */
    static int rowsOf(int rewards);
    /** Of a usual grid: wider on a large tablet. */
    static float usualStep();
    /** Of the first column, from the holder's origin. */
    float firstX(int rewards) const;

    /** Replaces the holder's children, and gives the rows to make room for: one, where something that is no
     * reward has ended the list. */
    int fill(Node* holder, const ValueArray* rewards) const;

    float frameSize = 102;
    float step = usualStep(); // from column to column
    // In the first row, from the holder's origin
    float iconY = -9;
    float nameY = -73.6f;
    float amountY = -97.6f;
    int fontSize = 21;
    Color3B nameColor{181, 156, 122};
    Color3B amountColor{0, 255, 18};
    // Of captured soldiers
    Color3B captivesColor{153, 39, 3};
    int captivesQuality = 2; // of the ground below them, or `noGround`
    /** The picture of experience can be that of a potion or of a star. */
    bool hasPotion = true;
    /** Without it, an item is its picture on the background of its quality, and nothing tells what it holds.
     */
    bool hasItemBadge = true;
};
