#pragma once

#include "scene/world/MarchArmy.h"
#include "scene/world/WorldPhalanx.h"

/**
 * The soldiers of one march on the map: phalanxes in a column behind the origin of the march's node. The map
 * moves that node along the route, and removes it.
 */
class WorldMarch : public RefObject
{
public:
    /** The drill ground's effect under which the commander throws fire balls. */
    static constexpr int fireBallEffect = 3;

    /** With `noCommander` 1 the soldiers go alone. */
    static WorldMarch* create(MarchInfo& march, Node* marchNode, int noCommander);
    ~WorldMarch() override;

    void walk();
    /** Plays the battle, once. */
    void attck();
    /** Ends the defenders' volleys. */
    void armyDelete();
    /** Shows the march's panel when that point of the screen is on one of its figures. */
    bool chkShowTroop(const Point& point);

    static unsigned getStartIndex(const MarchInfo& march) { return MarchArmy::getStartIndex(march); }
    static unsigned getEndIndex(const MarchInfo& march) { return MarchArmy::getEndIndex(march); }
    static const MarchInfo::Soldiers& getMap(const MarchInfo& march) { return MarchArmy::getMap(march); }
    /** The direction of its route, in radians. */
    static float getRoatAngle(const MarchInfo& march);

    bool isHaveArmy(int kind) const;
    static bool isHaveCommander();
    bool isHaveNewGhost(int kind) const;
    Node* getMarchNode() const { return m_marchNode; }
    /** The middle of the battle, in the space of the march's node. */
    const Point& getTargetPoint() const { return m_targetPoint; }
    void setTargetPoint(const Point& point) { m_targetPoint = point; }

private:
    WorldMarch(MarchInfo& march, Node* marchNode, int noCommander);
    void initArmy();
    int getTroops(int kind) const;
    float addArmyByType(int kind, float angle, int troops, float offset, int zBase, Node* node);

    void setSpreadPoint();
    void setParentCircleCenter() { setTargetPoint({}); }
    void setRadinBySoldierNum();
    std::map<int, float> getSpreadRMap(float& outerRadius) const;
    std::vector<Point> generateSpreadPt(float radius, float middle, int count) const;
    std::vector<Point> generateBuBingSpreadPt(float radius, float heading, int count) const;
    std::vector<Point> generateCommanderSpreadPt(float outerRadius) const;
    void beAttacked();
    void cityAttack(float seconds = 0);
    void playAttackAnimation();
    void moveMarchSprite();

    Point m_targetPoint;
    MarchRef m_info;
    std::map<int, CCSafeObject<WorldPhalanx>> m_phalanxes; // by kind
    CCSafeObject<Node> m_marchNode;
    bool m_isAttacking = false;
    float m_spreadArc = 0; // in radians
    float m_angle = 0;     // from the route's end back to its start, in whole degrees
    int m_noCommander;
    unsigned m_fireTile; // the record may have turned round, or be gone, when the fire is put out
};
