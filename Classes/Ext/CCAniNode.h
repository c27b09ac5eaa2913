#pragma once

#include "engine/base/WeakNode.h"
#include "engine/layout/AnimationManager.h"
#include "engine/node/Node.h"

/** A node that can run the named timelines of the layout loaded into it. */
class CCAniNode : public Node
{
public:
    /** Null before a layout was loaded, and after that layout's end. */
    AnimationManager* getAnimationManager() const { return m_animationManager.get(); }
    void setAnimationManager(AnimationManager* manager) { m_animationManager = manager; }

    /** Plays a timeline of the layout; false when there is none. */
    bool playTimeline(const std::string& name)
    {
        if (!m_animationManager)
            return false;
        m_animationManager->runAnimationsForSequenceNamed(name);
        return true;
    }
    /** Plays a timeline. This node hears the end of each one from now on; with null it hears of none. */
    bool playTimeline(const std::string& name, Handler<> atEnd)
    {
        if (m_animationManager)
            m_animationManager->setAnimationCompletedCallback(this, atEnd);
        return playTimeline(name);
    }

private:
    WeakRef<AnimationManager> m_animationManager; // the layout's root owns it
};
