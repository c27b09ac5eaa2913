/*
 * Builds a skeleton straight from the given files and loops one animation on it without end, with
 * no call to findAnimation.
 */
#include "Ext/QJLoadingSceneArmyNode.h"

QJLoadingSceneArmyNode* QJLoadingSceneArmyNode::create(const std::string& atlas, const std::string& json,
                                                       const std::string& animation, float timeScale)
{
    auto* army = new QJLoadingSceneArmyNode;
    army->autorelease();
    return army->init(atlas, json, animation, timeScale) ? army : nullptr;
}

bool QJLoadingSceneArmyNode::init(const std::string& atlas, const std::string& json,
                                  const std::string& animation, float timeScale)
{
    m_animation = new QJSkeletonAnimation(json, atlas, 1);
    // new already holds one reference and m_animation takes its own; without this the skeleton
    // would never be freed.
    m_animation->release();
    m_animation->setVisibleStop(false);
    addChild(m_animation);
    m_animation->setAnimation(0, animation, true);
    m_animation->setTimeScale(timeScale);
    return true;
}
