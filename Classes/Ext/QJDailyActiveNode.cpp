/*
 * Plays one fixed animation for the cell; if findAnimation fails, play is skipped and m_animation
 * is returned as it stands.
 */
#include "Ext/QJDailyActiveNode.h"

QJDailyActiveNode* QJDailyActiveNode::create()
{
    return createWith<QJDailyActiveNode>(&QJDailyActiveNode::init);
}

QJSkeletonAnimation* QJDailyActiveNode::setSpineState(const std::string& /*name*/, int /*state*/, bool loop,
                                                      CallAction* callback, int loopCount)
{
    if (findAnimation("Spine/Imperial/DailyactiveViewCell.json", "Imperial/Imperial_30.atlas"))
        play("animation", loop, 1.5f, callback, loopCount);
    return m_animation;
}
