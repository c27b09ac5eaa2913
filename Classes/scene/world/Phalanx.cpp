#include "scene/world/Phalanx.h"

#include "controller/WorldController.h"
#include "engine/action/Action.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <numbers>
#include <numeric>

using namespace MarchFigures;

namespace
{
struct Layout
{
    struct Grid
    {
        int rows;
        int columns;
    };

    int kind;
    Grid few; // below 10,000
    Grid many;
    Grid host; // above 50,000
    int rowSpacing;
    int breadth;
};

constexpr Layout layouts[] = {
    {infantry, {1, 4}, {2, 5}, {3, 6}, 40, 80},  {cavalry, {1, 3}, {2, 3}, {2, 5}, 30, 80},
    {archers, {1, 4}, {2, 5}, {3, 6}, 30, 80},   {catapults, {1, 1}, {1, 2}, {1, 3}, 50, 80},
    {vanguard, {1, 2}, {1, 4}, {1, 2}, 45, 130}, {commander, {1, 1}, {1, 1}, {1, 1}, 70, 80},
    {ghosts, {1, 1}, {1, 1}, {1, 1}, 60, 80}};

/** Appends a diagonal and a straight run that lead from one point to the other. */
void addStair(std::deque<Point>& path, const Point& from, const Point& to)
{
    const Point way = to - from;
    const float side = std::min(std::abs(way.x), std::abs(way.y));
    const Point diagonal(std::copysign(side, way.x), std::copysign(side, way.y));
    const bool beginsDiagonally = std::abs(way.x) > std::abs(way.y) && lrand48() % 2 == 0;
    path.push_back(beginsDiagonally ? from + diagonal : to - diagonal);
    path.push_back(to);
}
} // namespace

Phalanx* Phalanx::create(int kind, float direction, int troops, Node* parent, const Point& centre,
                         const MarchRef& march)
{
    Phalanx* phalanx = autoreleased(new Phalanx(kind, troops, centre, march));
    phalanx->init(direction, parent);
    return phalanx;
}

Phalanx::Phalanx(int kind, int troops, const Point& centre, const MarchRef& march)
    : m_count(troops), m_type(kind), m_centre(centre), m_info(march)
{
}

Phalanx::~Phalanx()
{
    for (Soldier* soldier : m_soldiers)
        soldier->soldierDelete();
}

void Phalanx::init(float direction, Node* parent)
{
    const Layout* layout = std::ranges::find(layouts, m_type, &Layout::kind);
    if (layout == std::end(layouts))
        return;
    Layout::Grid grid = m_count < 10000 ? layout->few : layout->many;
    if (m_count > 50000)
        grid = layout->host;
    m_rows = grid.rows;
    m_columns = grid.columns;
    m_rowSpacing = layout->rowSpacing;
    for (int row = 0; row < m_rows; row++)
        for (int column = 0; column < m_columns; column++)
        {
            const Point place = getSoldierPosByRowAndCol(row, column, direction, m_columns, layout->breadth);
            m_soldiers.emplace_back(Soldier::create(parent, m_type, direction, place, m_info, row, column));
            m_soldiers.back()->setZorder(m_columns * row + m_rows - column);
        }
}

Point Phalanx::getSoldierPosByRowAndCol(int row, int column, float direction, int columns, int breadth) const
{
    const int step = breadth / columns;
    return getSoldierPos(m_rowSpacing * row, column * step + (1 - columns) * step / 2, direction, m_centre);
}

Point Phalanx::getSoldierPos(int x, int y, float direction, const Point& centre)
{
    const Point inColumn(std::trunc(static_cast<float>(x) + centre.x),
                         std::trunc(static_cast<float>(y) + centre.y));
    const Point place = rotated(inColumn, direction / 180 * std::numbers::pi_v<float>);
    return {std::trunc(place.x), std::trunc(place.y)};
}

void Phalanx::walk()
{
    for (Soldier* soldier : m_soldiers)
        soldier->walk();
}

void Phalanx::attack()
{
    for (Soldier* soldier : m_soldiers)
        soldier->attack();
}

void Phalanx::spreadTo(const std::vector<Slot>& slots)
{
    if (slots.empty())
        return;
    const int all = m_rows * m_columns;
    const int breadth = WorldController::isFourGrid(m_info->targetType) ? 150 : 80;
    std::vector<int> freePlaces(all);
    std::iota(freePlaces.begin(), freePlaces.end(), 0);
    for (int number = 0; number < all; number++)
    {
        const Slot& slot = slots[lrand48() % slots.size()];
        const auto place = freePlaces.begin() + lrand48() % std::ssize(freePlaces);
        const Point origin = slot.place - getSoldierPos(0, 0, slot.direction, m_centre);
        Soldier* soldier = m_soldiers[number];
        std::deque<Point> path;
        if (m_type == archers || m_type == catapults)
            path = getRearPath(number, origin, slot.direction);
        else
        {
            const Point goal = origin + getSoldierPosByRowAndCol(0, *place, slot.direction, all, breadth);
            const Point middle = (soldier->getPos() + goal) / 2;
            addStair(path, soldier->getPos(), middle);
            addStair(path, middle, goal);
        }
        freePlaces.erase(place);
        soldier->setDirection(slot.direction);
        soldier->spreadTo(path);
    }
}

/** Those who shoot form up as they marched, and then open their ranks. */
std::deque<Point> Phalanx::getRearPath(int number, const Point& origin, float direction) const
{
    const int row = number / m_columns;
    const int column = number % m_columns;
    const int half = m_rows * m_columns / 2;
    const Point open = m_type == catapults
                           ? getSoldierPosByRowAndCol(row, column, direction, m_columns, 130)
                           : getSoldierPosByRowAndCol(number / half, number % half, direction, half, 120);
    return {origin + getSoldierPosByRowAndCol(row, column, direction, m_columns, 80), origin + open};
}

void Phalanx::killed(int deadTroops)
{
    float delay = 0;
    for (const int number : pickFallen(m_rows * m_columns, m_count, deadTroops))
    {
        m_soldiers[number]->playDeadAni(delay);
        delay += deathInterval(m_rows * m_columns);
    }
}
