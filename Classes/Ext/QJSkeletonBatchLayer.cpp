/*
 * Draws its skeleton characters through one shared PolygonBatch. visit goes straight to draw,
 * which passes over children that are hidden, without a skeleton or well off the screen, and adds
 * the others to the batch.
 */
#include "Ext/QJSkeletonBatchLayer.h"

#include "Ext/QJSkeletonNode.h"
#include "engine/director/Director.h"
#include "engine/skeleton/PolygonBatch.h"

QJSkeletonBatchLayer* QJSkeletonBatchLayer::create()
{
    return createWith<QJSkeletonBatchLayer>(&QJSkeletonBatchLayer::init);
}

bool QJSkeletonBatchLayer::init()
{
    m_batch = PolygonBatch::create(2000);
    return true;
}

void QJSkeletonBatchLayer::visit()
{
    draw();
}

void QJSkeletonBatchLayer::draw()
{
    const Size window = Director::shared()->getWinSize();
    // Without one of its own each texture gets the standard program for its kind.
    m_batch->setShaderProgram(getShaderProgram());
    // Shared by the addToBatch calls of one draw; starts afresh at -1.
    int blendState = -1;
    for (Node* child : getChildren())
    {
        const auto* character = dynamic_cast<QJSkeletonNode*>(child);
        QJSkeletonAnimation* animation = character ? character->getAnimation() : nullptr;
        if (!animation || !character->isVisible())
            continue;
        const Rect box = character->boundingBox();
        const Rect onScreen = getParent() ? getParent()->nodeToWorldTransform().apply(box) : box;
        if (onScreen.maxX() < -300 || onScreen.minX() > window.width + 300 || onScreen.maxY() < -200 ||
            onScreen.minY() > window.height + 200)
            continue;
        // The character itself is not visited, so its scale and position are handed on to the
        // skeleton here.
        animation->setScaleX(character->getScaleX());
        animation->setScaleY(character->getScaleY());
        animation->addToBatch(m_batch, character->getPosition(), blendState);
    }
    m_batch->flush();
}
