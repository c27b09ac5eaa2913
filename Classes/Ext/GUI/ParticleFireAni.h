#pragma once

#include "engine/input/TouchDelegate.h"
#include "engine/node/Node.h"

class NineSprite;

/** A fire that flares up when touched, or dies down. */
class ParticleFireAni : public Node, public TouchDelegate
{
public:
    static ParticleFireAni* create();
    bool init() override;

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    void burn(float scale = 1);

    NineSprite* m_touchArea = nullptr; // all but clear
    Node* m_fireNode = nullptr;        // empty when the fire is out
    Node* m_effectNode = nullptr;
    double m_lastTouchTime = -1; // seconds
    bool m_firstState = true;    // nobody has touched it yet
};
