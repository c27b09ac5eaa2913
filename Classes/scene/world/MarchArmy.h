#pragma once

#include "Ext/CCSafeObject.h"
#include "model/MarchRef.h"

class Node;
class Phalanx;

/** Draws a march as rows of soldiers that surround their target. The map uses `WorldMarch` in its place. */
class MarchArmy : public RefObject
{
public:
    /** The tiles that a march is drawn between: one that stays at its target faces home. */
    static unsigned getStartIndex(const MarchInfo& march);
    static unsigned getEndIndex(const MarchInfo& march);
    /** The soldiers that are drawn: all of them for a battle, else the leader's. */
    static const MarchInfo::Soldiers& getMap(const MarchInfo& march);

    static MarchArmy* create(MarchInfo& march, Node* parent);
    ~MarchArmy() override;
    void walk();
    /** Plays the battle, once. */
    void attck();
    void armyDelete();

    static bool isHaveCommander();
    bool isHaveArmy(int kind) const { return getMap(*m_info).contains(kind); }
    bool isHaveNewGhost(int kind) const { return m_info->ghostSoldiers.contains(kind); }

private:
    MarchArmy(MarchInfo& march, Node* parent);
    void initArmy();
    void addArmyByType(int kind, float direction, int troops);
    void spread();
    void beAttacked();
    void cityAttack(float seconds = 0);
    void playAttackAnimation();

    int m_cursor = 5; // how far behind the head the next phalanx goes
    MarchRef m_info;
    std::map<int, CCSafeObject<Phalanx>> m_phalanxes; // by kind
    CCSafeObject<Node> m_parent;
    bool m_isAttacking = false;
};
