#pragma once

#include <cstdint>
#include <string>
#include <vector>

class Node;
class ValueArray;

/** What a reward adds, as it is shown before it flies away. */
struct Gain
{
    int type;
    std::string itemId; // not of honour and alliance points
    int amount;
};

/** Of rewards that are not yet granted, up to the first item that brings nothing. */
std::vector<Gain> gainsOf(const ValueArray* rewards);

/** How far above a gain's origin the middle of its picture lies. */
constexpr float gainPictureY = 65;

/** The picture over a green "+ amount". */
Node* createGain(const Gain& gain);
Node* createGain(Node* picture, int amount);

/** A black layer that keeps touches away while gains are shown above it. */
Node* addGainCover(Node* parent, uint8_t opacity);
