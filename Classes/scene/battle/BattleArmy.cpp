/*
 * Builds a block of soldiers from a table row chosen by the army's type and passes orders on to
 * those who still stand. init makes the soldiers, puts their sprites in the shared batch and keeps
 * each soldier both as a child and in m_soldiers. playAnimation turns a status and a mode into
 * single orders, with random delays, speeds and places so that the block does not move like one
 * man. It also starts the timer that takes soldiers of some types out of the list one by one;
 * hideSoldier and destory stop it.
 */
#include "scene/battle/BattleArmy.h"

#include "Ext/CCMathUtils.h"
#include "engine/draw/Sprite.h"
#include "scene/battle/BattleSoldier2.h"

namespace
{
constexpr int lineOfArchers = 1;
constexpr int bigChariot = 5;

struct Formation
{
    const char* art;
    const char* facing;
    int rows;
    int columns;
    Point row; // back from one row to the next
    Point column;
    float scale;
};

// The army's type is the index, so the order of the rows matters. Type 1, for instance, is ten men
// in a line, each 20 to the left of the one before and 10 below him.
constexpr Formation formations[] = {
    {"a010", "NW", 6, 6, {16, 8}, {16, 8}, 0.5f},   {"a030", "SE", 10, 1, {20, 10}, {20, 10}, 0.5f},
    {"a020", "NW", 3, 3, {20, 10}, {30, 15}, 0.5f}, {"zhanche", "NW", 1, 1, {63, 40}, {40, 10}, 1},
    {"a060", "NW", 6, 6, {16, 8}, {16, 8}, 0.5f},   {"a020", "NW", 1, 1, {50, 40}, {40, 10}, 1.2f},
    {"a020", "SE", 1, 1, {50, 40}, {40, 10}, 0.7f}, {"zhanche", "SE", 1, 1, {63, 40}, {40, 10}, 1}};
// For a type outside the table.
constexpr Formation single = {"a020", "NW", 1, 1, {50, 40}, {40, 10}, 0.5f};

Point randomPoint(int x, int y)
{
    return {static_cast<float>(CCMathUtils::getRandomInt(-x, x)),
            static_cast<float>(CCMathUtils::getRandomInt(-y, y))};
}
} // namespace

BattleArmy* BattleArmy::create(Node* shotNode, Node* soldierBatch, const Point& origin, int type, int variant,
                               int jitter)
{
    auto* army = new BattleArmy;
    army->autorelease();
    army->m_shotNode = shotNode;
    army->m_soldierBatch = soldierBatch;
    army->m_origin = origin;
    army->m_type = type;
    army->m_variant = variant;
    army->m_jitter = jitter;
    // init builds the block from the fields above, so it has to come after them.
    return army->init() ? army : nullptr;
}

bool BattleArmy::init()
{
    const bool isKnown = m_type >= 0 && m_type < static_cast<int>(std::size(formations));
    const Formation& formation = isKnown ? formations[m_type] : single;
    m_direct = formation.facing;
    for (int row = 0; row < formation.rows; ++row)
    {
        for (int column = 0; column < formation.columns; ++column)
        {
            const auto i = static_cast<float>(row);
            const auto j = static_cast<float>(column);
            // Columns go right and down, rows left and down: with steps of (16, 8), row 2, column
            // 1 stands at (16 - 32, -16 - 8), which is (-16, -24) from the origin.
            const Point offset(j * formation.column.x - i * formation.row.x,
                               -i * formation.row.y - j * formation.column.y);
            BattleSoldier2* soldier = BattleSoldier2::create(m_soldierBatch, m_shotNode, m_type, m_variant,
                                                             formation.art, m_direct, m_type == bigChariot);
            // A soldier that could not be made leaves a gap in the block.
            if (!soldier)
                continue;
            // Replaces the scale that the soldier's own init has set.
            soldier->setSprScale(formation.scale);
            soldier->setSoldierPosition(m_origin + offset +
                                        (m_jitter == scattered ? randomPoint(20, 10) : Point()));
            soldier->getIconSpr()->setAnchorPoint({0.5f, 0.5f});
            addChild(soldier);
            soldier->playAnimation(BattleSoldier2::stand, 0);
            m_soldiers.emplace_back(soldier);
        }
    }
    return true;
}

void BattleArmy::changeDirect(const std::string& direction, bool play)
{
    m_direct = direction;
    for (BattleSoldier2* soldier : m_soldiers)
        soldier->changeDirect(direction, play);
}

void BattleArmy::playAnimation(int status, float /*unusedDelay*/, RefObject* target, Handler<> completeFun,
                               int /*unused*/, int mode)
{
    const bool attacks = status == BattleSoldier2::attack;
    const bool moves = status == BattleSoldier2::move;
    for (BattleSoldier2* soldier : m_soldiers)
    {
        if (attacks && mode == together)
        {
            soldier->playAnimation(status, CCMathUtils::getRandom(0.1f, 1.2f));
        }
        else if (attacks && mode == once)
        {
            soldier->playAnimation(status, 0, target, completeFun, 1);
        }
        else if (moves && mode == together)
        {
            // Each goes by way of a place of his own near (2120, 730), then 300 to the left and
            // 150 up, at a speed of 35 to 50.
            const Point first = Point(2120, 730) + randomPoint(50, 40);
            const int speed = 45 + CCMathUtils::getRandomInt(-10, 5);
            soldier->moveToPosition({first, first + Point(-300, 150)}, 0, static_cast<float>(speed),
                                    BattleSoldier2::walkAndStop);
        }
        else if (moves && mode == once)
        {
            // Speed 0 stands for the soldier's usual 90, so a way of about 224 takes some 2.5
            // seconds.
            soldier->moveToPosition({soldier->getSoldierPosition() + Point(200, -100)}, 0, 0,
                                    BattleSoldier2::walkAndStop);
        }
    }

    // A new order starts the count anew. Types 0 and 4 then lose a man every half second, so 36
    // men last 18 seconds; type 1 loses one a second, the others none.
    unschedule(&BattleArmy::handeDieSoldierHandle);
    if (m_type == lineOfArchers)
        schedule(&BattleArmy::handeDieSoldierHandle, 1);
    else if (m_type == 0 || m_type == 4)
        schedule(&BattleArmy::handeDieSoldierHandle, 0.5f);
}

/** The last of the list falls last. */
void BattleArmy::handeDieSoldierHandle(float /*unused*/)
{
    // The timer goes on after the last man fell, and size() - 1 would wrap round to a huge number
    // here.
    if (m_soldiers.empty())
        return;
    const auto index =
        static_cast<size_t>(CCMathUtils::getRandom(0, static_cast<float>(m_soldiers.size() - 1)));
    // He stays a child of the army and so lives on to finish his fall, while later orders no
    // longer reach him.
    m_soldiers[index]->playDie();
    m_soldiers.erase(m_soldiers.begin() + static_cast<long>(index));
}

void BattleArmy::hideSoldier(float duration)
{
    // Those who fell have left the list and are not faded here.
    unschedule(&BattleArmy::handeDieSoldierHandle);
    for (BattleSoldier2* soldier : m_soldiers)
        soldier->removeFromBatchNode(duration);
}

void BattleArmy::destory()
{
    unschedule(&BattleArmy::handeDieSoldierHandle);
    removeAllChildren();
    m_soldiers.clear();
}
