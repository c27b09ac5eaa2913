#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/draw/Sprite.h"
#include "engine/input/TouchDelegate.h"
#include "model/MarchRef.h"
#include "scene/world/MarchFigures.h"

#include <deque>

class FiniteTimeAction;

/** One figure of a `Phalanx`. It takes taps by itself, and the dispatcher keeps it until `soldierDelete`. */
class Soldier : public RefObject, public TouchDelegate
{
public:
    static Soldier* create(Node* parent, int kind, float direction, const Point& position,
                           const MarchRef& march, int row, int column);

    void walk();
    void attack();
    void setDirection(float direction);
    /** Walks from point to point, and then attacks. */
    void spreadTo(std::deque<Point> path);
    void playDeadAni(float pause);
    void soldierDelete();
    void setZorder(int z);
    void setPos(const Point& position);
    const Point& getPos() const { return m_sprite->getPosition(); }

    void update(float seconds) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    using State = MarchFigures::State;

    explicit Soldier(const MarchRef& march) : m_info(march) {}
    void init();
    void schedule(TimerHandler handler, float interval, unsigned repeat = 0, float delay = 0);
    void keepScreenSize(float seconds);
    void placeKingMarks();

    FiniteTimeAction* getAnimate(float direction);
    void resetAnimate();
    void walkOn();
    Point getAim() const;
    void playAttackAnimation(float seconds = 0);
    void playRockAttackAnimation(float seconds);
    void dead(float seconds);
    void playDeadAniBack();

    unsigned getParticleTag() const;
    std::string getLandType() const;
    void addParitcle();
    void removeParticles();

    CCSafeObject<Sprite> m_sprite;
    CCSafeObject<Sprite> m_kingBelow; // both only in the king's army
    CCSafeObject<Sprite> m_kingAbove;
    CCSafeObject<Node> m_parent;
    int m_type = 0;
    float m_direction = 0;
    State m_state = State::moving;
    Point m_position; // where each animation begins
    MarchRef m_info;
    int m_row = 0;
    int m_column = 0;
    std::string m_ground;
    std::deque<Point> m_path; // what is left of it
};
