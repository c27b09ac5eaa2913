/*
 * Sails a ship along a table path as a chain of timed moves and swaps its picture when the heading
 * changes. setMoveAction parses the points, puts the ship on the first and starts moveNext, which
 * each finished move calls again. m_next is the index of the point to sail to next. A path that
 * neither loops nor repeats ends in callMoveDone, as does shipStop.
 */
#include "scene/cropscene/Ship.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCMathUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"

#include <cstdlib>
#include <utility>

Ship* Ship::create(ShipDir dir)
{
    return createWith<Ship>(&Ship::init, dir);
}

bool Ship::init(ShipDir dir)
{
    m_pictures = Node::create();
    addChild(m_pictures);
    updateShip(dir);
    return true;
}

// Paths

static bool isTrue(const std::string& text)
{
    return !text.empty() && text != "0" && text != "false";
}

void Ship::setMoveAction(const std::string& actionId)
{
    const ValueDict* action = rowOf(actionId);
    const std::string moves = action->getText("movePos");
    if (moves.empty())
        return;
    m_loops = isTrue(action->getText("loopMove"));
    m_repeats = isTrue(action->getText("repeatMove"));
    m_path.clear();
    // A leg reads "x,y,seconds": "100,200,3;160,260,2" gives two points, and the ship takes 2
    // seconds to the second. The 3 seconds of the first are used when a loop sails back to it, not
    // at the start.
    for (const std::string& leg : CCCommonUtils::splitString(moves, ";"))
    {
        const std::vector<std::string> fields = CCCommonUtils::splitString(leg, ",");
        if (fields.size() != 3)
            continue;
        const auto number = [&fields](size_t i) { return static_cast<float>(realOf(fields[i])); };
        m_path.push_back({{number(0), number(1)}, number(2)});
    }
    setStartPos();
    moveNext();
}

void Ship::setStartPos()
{
    if (m_path.empty())
        return;
    setPosition(m_path.front().target);
    m_next = 1;
}

void Ship::setEndPos()
{
    if (m_path.empty())
        return;
    setPosition(m_path.back().target);
    m_next = 0;
}

void Ship::moveNext()
{
    if (m_next >= m_path.size())
    {
        if (m_loops)
            m_next = 0;
        else if (m_repeats)
            setStartPos();
        else
            return callMoveDone();
        if (m_next >= m_path.size()) // nowhere to go from its only point
            return;
    }
    const MoveData leg = m_path[m_next];
    const ShipDir dir = getDir(leg.target);
    if (dir != m_dir)
        updateShip(dir);
    stopAllActions();
    runAction(Sequence::create(MoveTo::create(leg.seconds, leg.target),
                               VoidCallback::create(this, &Ship::moveNext)));
    ++m_next;
}

void Ship::shipStop(ShipDir dir)
{
    stopAllActions();
    setEndPos();
    updateShip(dir);
    callMoveDone();
}

void Ship::callMoveDone()
{
    // Emptied before the call, so the function runs once and may itself set the next one.
    if (const auto done = std::exchange(m_moveDone, nullptr))
        done();
}

// Headings

ShipDir Ship::getDir(const Point& point) const
{
    // Adding 360 lifts negative angles into range: -45 becomes 315, which is southEast. An angle
    // of 22 is still east and 23 is northEast; 338 to 359 match no row and are east again.
    const int angle = (static_cast<int>(CCMathUtils::getAngle(getPosition(), point)) + 360) % 360;
    constexpr std::pair<int, ShipDir> sectors[] = {{22, east},       {67, northEast}, {112, north},
                                                   {157, northWest}, {202, west},     {247, southWest},
                                                   {292, south},     {337, southEast}};
    for (const auto& [upTo, dir] : sectors)
        if (angle <= upTo)
            return dir;
    return east;
}

std::string Ship::getDirStr(int dir)
{
    constexpr const char* names[] = {"", "N", "WN", "W", "WS", "S", "WS", "W", "WN"};
    return dir >= north && dir <= northWest ? names[dir] : "";
}

void Ship::updateShip(ShipDir dir)
{
    m_dir = dir;
    m_pictures->removeAllChildren();
    Node* picture = CCBLoadFile(("chuan_" + getDirStr(dir)).c_str(), m_pictures, this);
    if (!picture)
        return;
    // Without a size the anchor lies on the picture's origin, so mirroring turns it on the spot
    // instead of shifting it.
    picture->setContentSize({0, 0});
    if (dir >= northEast && dir <= southEast)
        picture->setScaleX(-1);
}
