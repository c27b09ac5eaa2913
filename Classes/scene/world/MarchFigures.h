#pragma once

#include "engine/base/Geometry.h"
#include "model/WorldTypes.h"

#include <initializer_list>
#include <string>
#include <vector>

class Animate;
class MarchInfo;
class Node;
class Sprite;

/** What the soldiers and zombies of all kinds of march groups have in common. */
namespace MarchFigures
{
/** From the main tile of a 2 x 2 object to its middle. */
constexpr Point toMiddleOfFour = {0, 64};
/** The tutorial's steps in which a march goes without a commander, and in which the camera follows it. */
constexpr const char* stepWithoutCommander = "3031200";
constexpr const char* stepFollowingMarch = "3400067";
constexpr const char* arrowPicture = "world_jian.png";
constexpr int arrowsPerVolley = 20;

/** The keys of a march's soldiers, and the figures that go with them. Each is the tag of its sprites. */
enum Kind
{
    infantry = 1,
    cavalry = 2,
    archers = 3,
    catapults = 4,
    commander = 6,
    vanguard = 10,
    ghosts = 11,
    dragon = 12
};

enum class State
{
    moving = 0,
    attacking = 1,
    dying = 2
};

/** Figures are painted in five directions; the other three are mirrored. */
struct Facing
{
    const char* key;
    bool isMirrored;
};

struct Route
{
    Point start;
    Point end;
};

template <class T>
bool isOneOf(T value, std::initializer_list<T> values)
{
    for (const T other : values)
        if (other == value)
            return true;
    return false;
}

bool isTutorialAt(const char* step);
/** From 0 up to but excluding the limit. */
float randomBelow(int limit);

// Angles. A figure's angle is that from where it is heading back to where it is, in degrees.
float normalized(float degrees);
Facing facingOf(float degrees);
Point rotated(const Point& point, float radians);
Point towards(float degrees, float length);

// Places on the map on the screen; a kingdom of -1 is the one on show
/** (0, 0) without a map. */
Point viewPointOf(unsigned index, int kingdomId = -1);
/** The ends of the line that a march walks along. */
Route walkedRoute(const MarchInfo& march, int kingdomId = -1);
/** The ends of the line of a march's formation, which stands on raised ground while the march stays. */
Route formationRoute(const MarchInfo& march, int kingdomId = -1);

// Sprites
/** Shows nothing itself, and holds figures of that picture's sheet. */
Sprite* createHolder(const char* picture);
/** "move", "attack" or "die" */
const char* wordFor(State state);
/** The names `stem` + number + ".png", round from the one after `after`. */
std::vector<std::string> numberedFrames(const std::string& stem, int count, int after = -1);
/** Endless, but for dying. */
Animate* animateFrames(const std::vector<std::string>& frames, State state, float frameSeconds = 0.1f);
void fadeAway(Node* sprite, float seconds);
/** A soldier is hidden while the march's head is out of its start tile and the soldier is not. */
void showOnceOnTheWay(Sprite* soldier, const MarchInfo& march, int kingdomId);

// Battles
/** Which of so many figures fall for the dead among those troops, ascending. */
std::vector<int> pickFallen(int figures, int troops, int dead);
/** That many of the entries, by chance and in their order. */
std::vector<int> pickSome(std::vector<int> entries, int count);
/** The seconds from the death of one figure to that of the next. */
float deathInterval(int figures);
/** One of the defenders' arrows, from the wall down on the march. In the space of its node. */
void shootFromWall(Node* marchNode, const char* picture, const Point& wall);
/** The wall of the battle's tile as seen from where the march has halted. */
Point wallOf(const MarchInfo& march, int kingdomId);
void putOutWarFire(unsigned index);
} // namespace MarchFigures
