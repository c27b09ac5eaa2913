#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/draw/Sprite.h"
#include "engine/input/TouchDelegate.h"
#include "model/MarchRef.h"
#include "scene/world/MarchFigures.h"

class FiniteTimeAction;

/** One figure of a march. Taps reach it through its group, not through the dispatcher. */
class WorldSoldier : public RefObject, public TouchDelegate
{
public:
    static WorldSoldier* create(Node* marchNode, int kind, float angle, const Point& position,
                                const MarchRef& march);

    void walk();
    /** Runs to its spread point and attacks. */
    void spreadTo();
    void attack();
    void playDeadAni(float delay);
    /** It moves, fires and dies no more; its sprite stays. */
    void soldierDelete();

    Point getSoldierPt() const { return m_sprite->getPosition(); }
    /** Takes effect with its next animation. */
    void setZOrder(int z) { m_zOrder = z; }
    const Point& getSpreadPoint() const { return m_spreadPoint; }
    void setSpreadPoint(const Point& point) { m_spreadPoint = point; }
    const Point& getTargetPoint() const { return m_targetPoint; }
    void setTargetPoint(const Point& point) { m_targetPoint = point; }
    /** One that doesn't fades out on its way. */
    bool getAttackIfShow() const { return m_attackIfShow; }
    void setAttackIfShow(bool attacks) { m_attackIfShow = attacks; }

    /** Runs only while it is hidden. */
    void update(float seconds) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    using State = MarchFigures::State;
    struct Muzzle;

    WorldSoldier(Node* marchNode, int kind, float angle, const Point& position, const MarchRef& march);
    void init();
    void setBuffEff();

    std::string getFormatFileName() const;
    int getFrameCntByState(State state) const;
    Point getAnchorPoint(const MarchFigures::Facing& facing) const;
    FiniteTimeAction* getAnimate(float angle, State state);
    void resetAnimate(float angle, State state);
    void resetSpreadDir(float angle);
    MarchFigures::Facing getDirStrAndFlip();

    Point getSecondSpreadPt(const Point& first) const;
    void mvCallBack();
    void every(float interval, TimerHandler handler, float delay = 0);
    Point getOffPoint(const Point& anchor, bool isMirrored) const;
    Point getLaunchPoint(const Muzzle (&muzzles)[5]);
    void playAttackAnimation(float seconds = 0);
    void playRockAttackAnimation(float seconds);
    void throwFireBall(float seconds = 0);
    void dead(float seconds);
    void playDeadAniBack();

    Point m_spreadPoint;
    bool m_attackIfShow = true;
    Point m_targetPoint;
    CCSafeObject<Sprite> m_sprite;
    CCSafeObject<Node> m_parentNode;
    int m_type;
    float m_direction;
    State m_state = State::moving;
    MarchRef m_info;
    int m_zOrder = 0; // 0 leaves the sprite's alone
    Point m_position; // where each animation begins
    Point m_anchor;
};
