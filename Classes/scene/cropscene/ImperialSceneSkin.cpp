/*
 * Keeps one batch node on the touch layer for the picture of a named skin. Asking for the skin
 * that is already up empties and returns the same node; another name takes the old node down
 * before a new one is made from the new picture's texture.
 */
#include "Ext/CCBatchNode.h"
#include "Ext/CCLoadSprite.h"
#include "controller/DynamicResourceController.h"
#include "engine/draw/SpriteFrame.h"
#include "engine/draw/Texture.h"
#include "scene/cropscene/ImperialScene.h"

// The layer for a downloaded picture of the main city.

CCBatchNode* ImperialScene::createCustomBatchLayer(const std::string& name)
{
    if (m_customBatchNode && name == m_customSkinName)
    {
        m_customBatchNode->removeAllChildren();
        return m_customBatchNode;
    }
    removeCustomBatchLayer();
    DynamicResourceController* packs = DynamicResourceController::getInstance();
    if (!m_customSkinName.empty() && m_customSkinName != name)
        packs->loadNameTypeResource(m_customSkinName, true);
    packs->loadNameTypeResource(name, false);
    m_customSkinName = name;

    // By now the old node is gone and the new name is stored. A missing picture gives null, and a
    // later call with the same name tries again, because reuse needs the node too.
    const SpriteFrame* picture = CCLoadSprite::getSF(name + ".png");
    if (!picture)
        return nullptr;
    picture->getTexture()->setSmooth(true);
    m_customBatchNode = CCBatchNode::create();
    m_customBatchNode->setTexture(picture->getTexture());
    if (m_buildBatchNode)
        m_customBatchNode->setPosition(m_buildBatchNode->getPosition());
    m_touchLayer->addChild(m_customBatchNode, 2000);
    return m_customBatchNode;
}

void ImperialScene::removeCustomBatchLayer()
{
    if (!m_customBatchNode)
        return;
    m_customBatchNode->removeAllChildren();
    m_customBatchNode->removeFromParent();
    m_customBatchNode = nullptr;
}
