#pragma once

#include "scene/world/Soldier.h"

#include <vector>

/** The soldiers of one kind in a `MarchArmy`, in rows along the route and columns across it. */
class Phalanx : public RefObject
{
public:
    /** Where soldiers go in a battle, and how they face there. */
    struct Slot
    {
        Point place;
        float direction = 0;
    };

    static Phalanx* create(int kind, float direction, int troops, Node* parent, const Point& centre,
                           const MarchRef& march);
    ~Phalanx() override;

    void walk();
    void attack();
    /** Each soldier goes to one of them, and attacks. */
    void spreadTo(const std::vector<Slot>& slots);
    void killed(int deadTroops);
    /** Along the route. */
    int getW() const { return m_rows * m_rowSpacing; }

    /** The columns share the breadth. */
    Point getSoldierPosByRowAndCol(int row, int column, float direction, int columns, int breadth) const;
    static Point getSoldierPos(int x, int y, float direction, const Point& centre);

private:
    Phalanx(int kind, int troops, const Point& centre, const MarchRef& march);
    void init(float direction, Node* parent);
    std::deque<Point> getRearPath(int number, const Point& origin, float direction) const;

    int m_count;
    int m_type;
    std::vector<CCSafeObject<Soldier>> m_soldiers; // row by row
    Point m_centre;
    MarchRef m_info;
    int m_rows = 0;
    int m_columns = 0;
    int m_rowSpacing = 0;
};
