/*
 * Fills a speaker's layout with a picture and a name and keeps both current. A subclass calls
 * load() first, since it binds the labels and creates m_head, which the two show methods use. From
 * then on each headUpdate message reaches updateHead, which picks one of those methods and takes
 * the name from the subclass through speaker().
 */
#include "view/popup/alliance/AllianceTipNode.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ScalarIn.h"
#include "controller/AllianceManager.h"
#include "controller/GameController.h"
#include "engine/draw/Sprite.h"
#include "view/shapes/OnStage.h"

void AllianceTipNode::load()
{
    CCBLoadFile("JoinRecAllianceTipView", this, this);
    m_head = ZVHeadImgNode::create();
    GameController::callQMApi("action=joinAllianceTip_open");
    observeOnStage(this, AllianceManager::headUpdate, &AllianceTipNode::updateHead);
}

bool AllianceTipNode::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_iconNode, m_nameLabel, m_infoLabel, m_allianceLabel, m_talkBtnTileLabel);
}

ControlHandler AllianceTipNode::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onJoinBtnClick", &AllianceTipNode::onJoinBtnClick)
        .does("onCloseBtnClick", &AllianceTipNode::onCloseBtnClick);
}

void AllianceTipNode::showPicture(const std::string& name, int size)
{
    // The former picture goes first, because the new one is just another child and would lie over
    // it.
    m_iconNode->removeAllChildren();
    m_iconNode->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(name + ".png"), size));
}

void AllianceTipNode::showPortrait(const std::string& address, int size)
{
    m_head->initHeadImgUrl2(m_iconNode, address, 1, static_cast<float>(size), true, {1, -1});
}

// Length alone decides: 19 characters or fewer name a sprite, 20 or more are an address. An empty
// text leaves picture and name as they were.
void AllianceTipNode::updateHead(RefObject* portrait)
{
    constexpr size_t longestName = 19; // of a picture; an address is longer
    constexpr int size = 95;
    const std::string picture = textIn(portrait);
    if (picture.empty())
        return;
    if (picture.size() > longestName)
        showPortrait(picture, size);
    else
        showPicture(picture, size);
    m_nameLabel->setString(speaker());
}
