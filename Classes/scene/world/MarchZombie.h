#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/draw/Sprite.h"
#include "engine/input/TouchDelegate.h"
#include "model/MarchRef.h"
#include "scene/world/MarchArmy.h"
#include "scene/world/MarchFigures.h"

#include <map>
#include <vector>

class FiniteTimeAction;

/** One zombie. It takes taps by itself, and the dispatcher keeps it until `soldierDelete`. */
class ZombieSoldier : public RefObject, public TouchDelegate
{
public:
    using State = MarchFigures::State;

    static ZombieSoldier* create(Node* marchNode, const std::string& picPrefix, float direction,
                                 const Point& position, const MarchRef& march);

    void walk();
    /** Plays its state at its place in the fight. */
    void attack();
    void setPos(const Point& position);
    /** Without a place of its own it goes on in that direction. */
    void moveToCityAttackPos(float angle);
    void soldierDelete();

    /** Takes effect with its next animation. */
    void setZOrder(int z) { m_zOrder = z; }
    void setAttackPos(const Point& position);
    void setAttackDirection(float direction) { m_attackDirection = direction; }
    void setState(State state) { m_state = state; }
    State getState() const { return m_state; }

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    explicit ZombieSoldier(const MarchRef& march) : m_info(march) {}
    void resetAnimate(float direction, State state);
    FiniteTimeAction* getAnimate(float direction, State state);
    void playDeadAniBack(Node* sprite);

    CCSafeObject<Sprite> m_sprite;
    std::string m_picPrefix;
    float m_direction = 0;
    State m_state = State::moving;
    Point m_position;
    MarchRef m_info;
    int m_zOrder = 0; // 0 leaves the sprite's alone
    bool m_hasAttackPos = false;
    float m_attackDirection = 0;
    Point m_attackPos;
};

/** The zombies of a march, as the monster's row of the tables places them. */
class ZombiePhalanx : public RefObject
{
public:
    /** Null when that row has no zombie. */
    static ZombiePhalanx* create(const std::string& monsterId, float angle, Node* marchNode,
                                 const MarchRef& march);
    ~ZombiePhalanx() override;

    void walk();
    void attack();
    void moveToCityAttackPos(float angle);
    /** The first call fells half of those who are to die, the second the rest. */
    void zombieDie();

private:
    ZombiePhalanx(const std::string& monsterId, const MarchRef& march) : m_info(march), m_monsterId(monsterId)
    {
    }
    bool init(float angle, Node* marchNode);
    void getDieList();
    static void setZOrder(const std::multimap<float, ZombieSoldier*>& byHeight);
    void getAttactPoint(float rotation, const Point& target);

    std::map<int, CCSafeObject<ZombieSoldier>> m_soldiers; // by their entry in the table
    MarchRef m_info;
    size_t m_dieIndex = 0;
    std::vector<int> m_dieList;
    std::string m_monsterId;
};

/** The zombies or black knights of one march on the map. */
class MarchZombie : public RefObject
{
public:
    static MarchZombie* create(MarchInfo& march, Node* marchNode);
    ~MarchZombie() override;

    void walk();
    /** Plays the fight, once. Only a city fights back. */
    void attck();
    /** Zombies fall by chance, not by the battle's losses. */
    void beAttacked() {}
    void armyDelete();

    /** 0 walking, 1 attacking. */
    int getState() const { return m_isAttacking ? 1 : 0; }
    /** In seconds. */
    float getAttackTime() const { return m_attackTime; }
    std::string getMarchZombieUUID() const { return m_info->uuid; }
    bool isMarchToPlayer() const;
    static unsigned getStartIndex(const MarchInfo& march) { return MarchArmy::getStartIndex(march); }
    static unsigned getEndIndex(const MarchInfo& march) { return MarchArmy::getEndIndex(march); }

private:
    MarchZombie(MarchInfo& march, Node* marchNode) : m_info(march), m_marchNode(marchNode) {}
    void initArmy();
    void cityAttack(float seconds);
    void zombieDie(float seconds);
    void schedulePlayArrow(float seconds = 0);
    void playArrowAnimation();

    MarchRef m_info;
    CCSafeObject<ZombiePhalanx> m_phalanx; // null for a monster without zombies
    CCSafeObject<Node> m_marchNode;
    bool m_isAttacking = false;
    float m_attackTime = 10;
};
