#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Node.h"

#include <functional>
#include <string>
#include <vector>

/** Where a ship heads. Its pictures look west; those for the east are mirrored. */
enum ShipDir
{
    north = 1,
    northEast,
    east,
    southEast,
    south,
    southWest,
    west,
    northWest
};

/** A ship that sails the paths of the table "ship_path". */
class Ship : public Node
{
public:
    static Ship* create(ShipDir dir);
    virtual bool init(ShipDir dir);
    virtual std::function<void()> getMoveDoneFunc() { return m_moveDone; }
    /** Called once, when a path ends or the ship is stopped. */
    virtual void setMoveDoneFunc(std::function<void()> function) { m_moveDone = std::move(function); }

    /** Sails the path of that id; without one the ship goes on as before. */
    void setMoveAction(const std::string& actionId);
    void setStartPos();
    void setEndPos();
    void moveNext();
    /** At the end of its path, with that heading. */
    void shipStop(ShipDir dir);
    void updateShip(ShipDir dir);
    ShipDir getDir(const Point& point) const;
    static std::string getDirStr(int dir);

private:
    struct MoveData
    {
        Point target;
        float seconds = 0;
    };

    void callMoveDone();

    std::function<void()> m_moveDone;
    CCSafeObject<Node> m_pictures;
    std::vector<MoveData> m_path;
    size_t m_next = 0;
    bool m_loops = false;   // from the last point on to the first
    bool m_repeats = false; // back at the first point, on to the second
    int m_dir = 0;
};
