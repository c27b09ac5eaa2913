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

private:
    WeakRef<AnimationManager> m_animationManager; // the layout's root owns it
};
