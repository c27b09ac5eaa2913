/*
 * Plays the one animation of a fixed skeleton, with each loop fitted to one second; only loop,
 * callback and loopCount of the arguments have an effect.
 */
#include "Ext/QJWingNode.h"

QJWingNode* QJWingNode::create()
{
    return createWith<QJWingNode>(&QJWingNode::init);
}

QJSkeletonAnimation* QJWingNode::setSpineState(const std::string& /*name*/, int /*state*/, int /*direction*/,
                                               bool loop, CallAction* callback, int loopCount)
{
    if (findAnimation("Spine/World/hplb-rukou-2.json", "World/World_3.atlas"))
        play("jiemian", loop, 1, callback, loopCount);
    return m_animation;
}
