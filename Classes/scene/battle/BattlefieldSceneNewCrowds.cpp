/*
 * Fills the battle with people: soldiers and firemen who walk from a start to an end, and zombies
 * who walk, stand or fall. The methods draw places, speeds and kinds at random, write the way and
 * the timed deeds as text and mostly leave it to addUnit to make the GuideUnit, add it to the
 * scene and keep it in a list. The list matters later: bombs look through m_zombies, while the
 * field of zombies along the wall goes into m_units and falls by its own deeds. The piles are
 * plain sprites with no unit behind them.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "engine/base/Log.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteBatch.h"
#include "scene/battle/BattlefieldSceneNew.h"
#include "scene/battle/GuideUnit.h"

#include <algorithm>
#include <cmath>
#include <iterator>

// Crowds of the scripted battle: soldiers that set out, and zombies that come.

namespace
{
constexpr int depth = 100;
// The order counts: bossKind is the index of the last name, and showDeadSanshi draws from the
// first four, so that the boss is not among the fallen.
constexpr const char* zombies[] = {"banman", "pangman", "gunman", "redman", "tongman"};
constexpr int bossKind = 4;
constexpr int kindsOfFallen = 4;

// The city's wall
constexpr Point wallBegin(1466, 553);
constexpr Point wallEnd(3573, 1613);

Point truncated(const Point& place)
{
    return {std::trunc(place.x), std::trunc(place.y)};
}

/** The boss comes less often when he must be drawn again and again. */
const char* randomZombie(int drawsOfBoss)
{
    // The boss is kept only if he is drawn drawsOfBoss times in a row. With 3 and even chances
    // that is 1 in 125, with 1 it is the plain 1 in 5. The share has to stay below 1, as 1 itself
    // would give index 5, past the last name.
    int kind = 0;
    do
        kind = static_cast<int>(BattleScript::randomShare() * static_cast<float>(std::size(zombies)));
    while (kind == bossKind && --drawsOfBoss > 0);
    return zombies[kind];
}

/** Most towards the lower edge. */
Point randomPlace(const Rect& area, float across)
{
    // The product of two shares leans towards 0: 0.5 and 0.5 give a quarter of the height, not
    // half. The share across comes from the caller and may be negative, which puts the place left
    // of the area.
    const float up = BattleScript::randomShare() * BattleScript::randomShare();
    return truncated({area.origin.x + across * area.size.width, area.origin.y + up * area.size.height});
}

// It is 0 when both vectors run along the same line, and its sign tells to which side b turns from
// a.
float crossOf(const Point& a, const Point& b)
{
    return a.x * b.y - a.y * b.x;
}
} // namespace

GuideUnit* BattlefieldSceneNew::addUnit(Units& units, int type, Node* batch, const std::string& resource,
                                        const std::string& way, int speed, const std::string& action,
                                        const Manner& manner)
{
    GuideUnit* unit = GuideUnit::create(type, batch, resource, way, speed, depth, action, 1, manner.delay,
                                        manner.repeat, manner.png, manner.des);
    // Nothing null gets into the list, whose zombies bombDamageArea calls without a check.
    if (!unit)
        return nullptr;
    addChild(unit);
    units.emplace_back(unit);
    return unit;
}

// Soldiers

void BattlefieldSceneNew::showUnitsScatterFromOnePoint(const std::string& resource, int count,
                                                       const Point& origin, const Point& target, int radius,
                                                       const std::string& speedRange,
                                                       const std::string& action)
{
    // x and y are drawn apart, so the ends fill a square around the target, not a circle.
    const auto randomOffset = [radius]
    { return std::trunc(BattleScript::randomSignedShare() * static_cast<float>(radius)); };
    for (int i = 0; i < count; ++i)
    {
        const Point end = target + Point(randomOffset(), randomOffset());
        addUnit(m_units, GuideUnit::soldier, m_soldierBatch, resource, BattleScript::way(origin, end),
                BattleScript::randomSpeed(speedRange), action, {0, 1, 1, "man1"});
    }
}

void BattlefieldSceneNew::showLineupUnitsMove(const std::string& resource, int count, const Point& leftBottom,
                                              const Point& rightUp, const Point& offset,
                                              const std::string& speedRange, const std::string& action)
{
    const Point line = truncated(rightUp - leftBottom);
    for (int i = 0; i < count; ++i)
    {
        // Each soldier stands somewhere in the half gap before his mark, so that the line looks
        // uneven but nobody overtakes his neighbour at the start. On a line of 400 points with 4
        // soldiers, number 2 with a share of 0.5 gets 1.75 and stands at 175. Number 0 may stand
        // up to 50 points before leftBottom.
        const auto place = static_cast<float>(i + 0.5 * BattleScript::randomShare() - 0.5);
        const Point start = truncated(leftBottom + line * place / static_cast<float>(count));
        addUnit(m_units, GuideUnit::soldier, m_soldierBatch, resource,
                BattleScript::way(start, start + offset), BattleScript::randomSpeed(speedRange), action,
                {0.1f, 1, 1, "car1"});
    }
}

void BattlefieldSceneNew::showSoldiersFromCamp(const std::string& resource, int count, const Rect& area,
                                               const Point& start, const Point& target,
                                               const std::string& speedRange)
{
    for (int i = 0; i < count; ++i)
    {
        // Only the size of the area is used: the target is the lower left corner of the field
        // where they end.
        const Point end = randomPlace({target, area.size}, BattleScript::randomShare());
        addUnit(m_units, GuideUnit::soldier, m_soldierBatch, resource, BattleScript::way(start, end),
                BattleScript::randomSpeed(speedRange), "0.1,4,7", {0, 1, 1, "man1"});
    }
}

void BattlefieldSceneNew::showFireman(int count, const std::string& speedRange, const Point& origin,
                                      const Point& target, const Point& spread)
{
    for (int i = 0; i < count; ++i)
    {
        const Point end = target + Point(BattleScript::randomSignedShare() * spread.x,
                                         BattleScript::randomSignedShare() * spread.y);
        const int speed = BattleScript::randomSpeed(speedRange);
        // The fireman vanishes shortly after he has arrived: 460 points at speed 230 take 2
        // seconds, so the deed is set for 2.2. The speed must not be 0.
        const double walkTime = origin.distance(end) / static_cast<float>(speed);
        addUnit(m_units, GuideUnit::soldier, m_upperBatch, "fireman", BattleScript::way(origin, end), speed,
                "0.1,4,8" + BattleScript::deed(walkTime + 0.2, GuideUnit::vanish, 1), {2, 100, 4, "fireman"});
    }
}

// Zombies

void BattlefieldSceneNew::showSangShi(int count, const Rect& area, int moveType, const Point& aim,
                                      const std::string& speedRange, int bossDecrease, float distance)
{
    // The type also settles what aim means: for 0 the point they walk to, for 1 a direction that
    // is multiplied by distance. Those of other types stand still, and neither speedRange nor
    // distance matters to them.
    if (moveType == 0)
        showSangShiWithAimPoint(count, area, aim, speedRange, bossDecrease);
    else if (moveType == 1)
        showSangShiWithNoriAimPoint(count, area, aim, speedRange, bossDecrease, distance);
    else
        showSangShiWithStandy(count, area, aim, speedRange, bossDecrease);
}

/** Each falls somewhere on the way. */
void BattlefieldSceneNew::showSangShiWithAimPoint(int count, const Rect& area, const Point& aim,
                                                  const std::string& speedRange, int bossDecrease)
{
    for (int i = 0; i < count; ++i)
    {
        const char* kind = randomZombie(bossDecrease == 1 ? 3 : 1);
        const int speed = BattleScript::randomSpeed(speedRange);
        const Point start = randomPlace(area, BattleScript::randomShare());
        // The time of the whole walk, cut down by a random share. For 600 points at speed 100 and
        // a share of 0.5 the zombie dies after 3 seconds and vanishes at 3.5.
        const double time = start.distance(aim) * BattleScript::randomShareOfWay() / speed;
        addUnit(m_zombies, GuideUnit::zombie, m_zombieBatch, kind, BattleScript::way(start, aim), speed,
                "0.1,4,9" + BattleScript::deed(time, GuideUnit::die, 9) +
                    BattleScript::deed(time + 0.5, GuideUnit::vanish, 1),
                {1, 1, 1, ""});
    }
}

/** All go the same way, and fall where it meets the wall. */
void BattlefieldSceneNew::showSangShiWithNoriAimPoint(int count, const Rect& area, const Point& direction,
                                                      const std::string& speedRange, int bossDecrease,
                                                      float distance)
{
    for (int i = 0; i < count; ++i)
    {
        const char* kind = randomZombie(bossDecrease == 1 ? 3 : 1);
        const int speed = BattleScript::randomSpeed(speedRange);
        const Point start = randomPlace(area, BattleScript::randomSignedShare());
        const Point way = direction * distance;
        const Point wall = wallEnd - wallBegin;
        const float slant = crossOf(way, wall);
        // Without a slant the way never crosses the wall and the division below would have no
        // result. A distance of 0 ends here too. The way is the same for the whole crowd, so then
        // none of it appears.
        if (slant == 0)
        {
            LOG_ERROR("A zombie's way runs beside the wall");
            continue;
        }
        // The share of the way at which it meets the wall's line. From start + share * way =
        // wallBegin + t * wall, the cross product with wall removes t. A start 500 points above
        // wallBegin and a way of 1000 straight down give 1053500 / 2107000 = 0.5, which at speed
        // 100 means death after 5 seconds. The wall counts as an endless line, as t is not looked
        // at.
        const float share = crossOf(wallBegin - start, wall) / slant;
        const float time = way.length() * share / static_cast<float>(speed);
        LOG_INFO("time : %.0f", static_cast<double>(time));
        addUnit(m_zombies, GuideUnit::zombie, m_zombieBatch, kind, BattleScript::way(start, start + way),
                speed, "0.1,4,9" + BattleScript::deed(time, GuideUnit::die, 5), {1, 1, 1, ""});
    }
}

void BattlefieldSceneNew::showSangShiWithStandy(int count, const Rect& area, const Point& aim,
                                                const std::string& /*speedRange*/, int bossDecrease)
{
    for (int i = 0; i < count; ++i)
    {
        const char* kind = randomZombie(bossDecrease == 1 ? 2 : 1);
        const Point start = randomPlace(area, BattleScript::randomShare());
        // With speed 0 and no deed in the action they don't fall by themselves, but being in
        // m_zombies they can be hit by bombs.
        addUnit(m_zombies, GuideUnit::zombie, m_zombieBatch, kind, BattleScript::way(start, aim), 0,
                "0.2,0,9", {1, 10000, 1, ""});
    }
}

/** A field of zombies along the wall, of which most fall one after the other. */
void BattlefieldSceneNew::showDeadSanshi(float start, float end, float count, float deadDelay)
{
    // The count is a float, so a fraction adds one more: 2.5 gives three zombies.
    for (int n = 0; static_cast<float>(n) < count; ++n)
    {
        const char* kind = zombies[static_cast<int>(BattleScript::randomShare() * kindsOfFallen)];
        const float along = start + BattleScript::randomShare() * (end - start);
        // The wall rises by about half a point for each point to the right, hence along / 2, with
        // up to 80 points of scatter either way. The field starts below wallBegin: 400 along gives
        // x 1866 and y between 473 and 633.
        const float up = along / 2 - (BattleScript::randomShare() * 160 - 80);
        const std::string place = CCCommonUtils::format("%f,%f", 1466.0 + along, 353.0 + up);
        const bool falls = static_cast<int>(BattleScript::randomShare() * 4) >= 1;
        // The number in the loop spaces the deaths a tenth of a second apart: number 10 with a
        // deadDelay of 1 dies at 2.3 seconds. With even shares one in four gets no deed and stays
        // on its feet.
        const std::string action =
            falls ? "0.1,0,9" + BattleScript::deed(n * 0.1 + 0.3 + deadDelay, GuideUnit::die, 9) : "0.1,0,9";
        // Made here and not by addUnit, since these get a single place instead of a way and a
        // depth of their own.
        GuideUnit* unit = GuideUnit::create(GuideUnit::zombie, m_zombieBatch, kind, place, 0, 200, action, 1,
                                            1, 1, 3, "dendsangshi");
        if (!unit)
            continue;
        addChild(unit, falls ? 1 : 0);
        m_units.emplace_back(unit);
    }
}

void BattlefieldSceneNew::showSangShiDui(const std::vector<std::string>& places, const std::string& picture,
                                         float rotation)
{
    for (const std::string& place : places)
    {
        // No list holds these sprites, so bombDamageArea passes them over.
        Sprite* pile = CCLoadSprite::createSprite(picture + ".png");
        pile->setPosition(splitSrtingToPoint(place, ","));
        pile->setRotation(rotation);
        pile->setScale(2);
        m_zombieBatch->addChild(pile);
    }
}
