/*
 * Declares a node set up wholly by create, which passes its arguments to init.
 */
#pragma once

#include "Ext/QJSkeletonNode.h"

/** An army that does one thing for ever. */
class QJLoadingSceneArmyNode : public QJSkeletonNode
{
public:
    /* Atlas comes before json, the other way round from QJSkeletonAnimation. */
    static QJLoadingSceneArmyNode* create(const std::string& atlas, const std::string& json,
                                          const std::string& animation, float timeScale);
    using QJSkeletonNode::init;
    virtual bool init(const std::string& atlas, const std::string& json, const std::string& animation,
                      float timeScale);
};
