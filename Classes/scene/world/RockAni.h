#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Node.h"
#include "scene/world/Flight.h"

/** A burning rock. It flies once and lives for as long as its flight. */
class RockAni : public RefObject
{
public:
    /** Null without a parent. */
    static RockAni* create(Node* parent);

    /** A catapult's throw, which leaves rubble on the tile. With `waits` it lands at the time of arrival. */
    void attack(const Point& from, const Point& to, float arrival, unsigned tileIndex, int hitKind,
                bool waits);
    /** Shows itself after a second and a half; styles 2 and 4 fly in a bow. */
    void attack2(const Point& from, const Point& to, unsigned tileIndex, int hitKind, int style);
    /** A small throw that leaves nothing. Returns the seconds in the air. */
    float attackSeaMonster(const Point& from, const Point& to, int hitKind, float pause);

    void setSockVisible() { m_rock->setVisible(true); }
    /** The rubble. */
    void addParitcle(RefObject* = nullptr);
    void update(float seconds) override;

private:
    void init(Node* parent);
    void aim(const Point& from, const Point& to, unsigned tileIndex, int hitKind);
    FiniteTimeAction* landing();

    Flight m_flight;
    CCSafeObject<Node> m_rock;
    unsigned m_tileIndex = 0;
    int m_hitKind = 0;
    Point m_lastPosition;
};
