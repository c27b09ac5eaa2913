#pragma once

#include "engine/node/Node.h"

class CCLineBatchedSprite;
class SpriteBatch;

/** Draws all its lines at once. */
class CCLineBatchedLayer : public Node
{
public:
    static CCLineBatchedLayer* create();
    bool init() override;

    using Node::addChild;
    virtual void addChild(CCLineBatchedSprite* line);
    /** The line of that tag, or null. */
    Node* getChildByTag(int tag) const override;
    void removeAllChildren(bool cleanup = true) override;

private:
    SpriteBatch* m_batch = nullptr; // the only child
};
