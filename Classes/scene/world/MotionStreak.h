#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/draw/RibbonTrail.h"
#include "scene/world/Flight.h"

/** A fire ball with its trail. It flies once and lives for as long as its flight. */
class MotionStreak : public RefObject
{
public:
    /** Null without a parent. */
    static MotionStreak* create(Node* parent, const Point& from, const Point& to);
    void attack(float pause);
    void update(float seconds) override;

private:
    void init(Node* parent);
    FiniteTimeAction* getAction(float pause);
    void addParticle();
    void rmParticle();

    CCSafeObject<Node> m_head;
    CCSafeObject<Node> m_fire; // a frame behind the head
    CCSafeObject<RibbonTrail> m_trail;
    Flight m_flight;
    Point m_lastPosition;
};
