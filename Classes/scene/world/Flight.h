#pragma once

#include "engine/base/Geometry.h"

#include <string>

class FiniteTimeAction;
class Node;
class ParticleSystem;

/** The way of a missile, in the space of the node that it flies in. */
struct Flight
{
    static constexpr int z = 999999;

    /** Along the longer axis at that many units a second; at least a fifth of a second. */
    float secondsAt(float speed) const;
    /** How long a thrown thing flies at that speed: it is never long in the air. */
    float lobSecondsAt(float speed) const;
    /** From the end of a throw of that height to its control point. */
    Point bend(float height) const;
    FiniteTimeAction* lob(float seconds, float height) const;

    /** Swells to that scale and flattens as it falls. */
    static FiniteTimeAction* swell(Node* missile, float seconds, float scale);
    /** True too when its parent was taken away in mid-air. */
    static bool isOver(const Node* missile);
    /** Null when there is no such fire. */
    static ParticleSystem* addFire(Node* parent, const std::string& stem, int number, int fireZ = z);

    Point start;
    Point end;
};
