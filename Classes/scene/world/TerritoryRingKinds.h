#pragma once

#include "engine/base/Geometry.h"
#include "model/WorldTypes.h"
#include "scene/world/TileButtonState.h"

#include <optional>
#include <span>

class WorldData;

/** What the rings of the alliances' buildings show: a table for each kind, which `TerritoryRing` reads. */
namespace TerritoryRingKinds
{
/** Whose the building is. */
enum class Side
{
    own,
    other,
    conquered // another's, which the player's side is tearing down
};

constexpr unsigned in(AAreaState state)
{
    return state < AAreaState::building || state > AAreaState::depleting ? 0
                                                                         : 1U << static_cast<unsigned>(state);
}
constexpr unsigned inAnyState = ~0U;

struct RingButton
{
    unsigned place = 0; // none
    const char* text = nullptr;
    TileButtonState state = TileButtonNone;
};

/** Of a building on that side, in one of those states. The first that fits counts. */
struct Look
{
    Side side;
    unsigned states;
    bool needsOwnMarch; // one that stays there
    unsigned buttonCount;
    RingButton buttons[4];
    unsigned greyWhenFull = 0; // a place
};

enum class Shown
{
    defence,
    maxDefence,
    risingDefence,
    fallingDefence,
    reserve, // of a super mine
    fallingReserve
};
struct Title
{
    unsigned states;
    Shown shown;
    std::optional<Color3B> color = {}; // else it stays as it is
};

struct Kind
{
    WorldCityType type;
    bool WorldData::*hasChanged; // raised by the kind's pushes
    const char* speedKey;        // of its details
    RingButton only;             // where no look fits, and in other kingdoms
    std::span<const Look> looks;
    std::span<const Title> titles;
    bool canBeConquered = false;
};

extern const Kind fortress;
extern const Kind superMine;
extern const Kind turret;
extern const Kind warehouse;
extern const Kind banner;
} // namespace TerritoryRingKinds
