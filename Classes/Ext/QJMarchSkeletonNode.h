#pragma once

#include "Ext/QJSkeletonNode.h"
#include "engine/input/TouchDelegate.h"
#include "model/MarchRef.h"

/** A creature that goes with a march on the world map. Touching it shows the march. */
class QJMarchSkeletonNode : public QJSkeletonNode, public TouchDelegate
{
public:
    bool init() override;
    void onExit() override;
    /** A mirrored one stays mirrored. */
    void setScale(float scale) override;
    using Node::setScale;

    int getState() const { return m_state; }
    int getDirection() const { return m_direction; }
    static int getExchangeDir(int direction) { return SpineDirection::exchange(direction); }
    static Size getSpinSize() { return {80, 80}; }

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    explicit QJMarchSkeletonNode(MarchInfo& march) : m_march(march) {}

    MarchRef m_march;
    std::string m_animationName;
    int m_state = 0;
    int m_direction = 0;
};
