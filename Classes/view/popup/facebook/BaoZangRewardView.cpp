/*
 * Shows what a dig has brought: an item with its icon and number, and an amount of gold with a
 * badge if it was multiplied. The reply is read once, in init, after the layout has filled the
 * bound members; goods and gold are handled apart, so either may be missing. A tap beside the
 * click area or on the thank button closes the popup, and leaving the stage posts the resource
 * update.
 */
#include "view/popup/facebook/BaoZangRewardView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/shapes/Sheets.h"

BaoZangRewardView* BaoZangRewardView::create(ValueDict* reward)
{
    return createWith<BaoZangRewardView>(&BaoZangRewardView::init, reward);
}

bool BaoZangRewardView::init(ValueDict* reward)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    releaseSheetsWith(this, {}, {CCLoadSpriteType::goods});
    loadLayout(this, "BaoZangRewardView");
    CCCommonUtils::setButtonTitle(m_thankBtn, localText("107060"));
    m_rewardTitle->setString(localText("107059"));
    // Whatever the layout holds here goes first, so a reply without goods or without a multiple
    // leaves no picture behind.
    m_goldNode->removeAllChildren();
    m_icon2->removeAllChildren();
    closeBeside(this, m_clickArea);
    if (const ValueDict* goods = reward ? reward->getDict("goods") : nullptr)
        showGoods(goods);
    if (const ValueDict* gold = reward ? reward->getDict("gold") : nullptr)
        showGold(gold);
    return true;
}

// The number stands behind the name: an "add" of 3 gives the name followed by "X 3". The icon is
// limited to a size of 100.
void BaoZangRewardView::showGoods(const ValueDict* goods)
{
    const std::string id = goods->getText("itemId");
    m_reward2->setString(CCCommonUtils::getNameById(id) + "X " + std::to_string(goods->getInt("add")));
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(id), true, CCLoadSpriteType::goods);
    m_icon2->addChild(CCCommonUtils::setSpriteMaxSize(icon, 100));
}

void BaoZangRewardView::showGold(const ValueDict* gold)
{
    m_reward1->setString(gold->getText("add"));
    // The multiple picks the picture: 10 loads "scrifice_hint_10.png", while 0 and 1 get no badge.
    if (const int multiple = gold->getInt("multiple"); multiple > 1)
    {
        Sprite* badge = CCLoadSprite::createSprite("scrifice_hint_" + std::to_string(multiple) + ".png");
        badge->setScale(0.7f);
        m_goldNode->addChild(badge);
    }
}

bool BaoZangRewardView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_rewardTitle, m_reward1, m_reward2, m_thankBtn, m_goldNode, m_icon2, m_clickArea);
}

ControlHandler BaoZangRewardView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onThankClick", &BaoZangRewardView::onThankClick);
}

void BaoZangRewardView::onEnter()
{
    PopupBaseView::onEnter();
    playTimeline("FadeIn");
}

// Posted on leaving, however the popup was closed, so listeners hear of it once the reward is no
// longer on screen.
void BaoZangRewardView::onExit()
{
    PopupBaseView::onExit();
    post(ResourceInfo::resourcesUpdate);
}

void BaoZangRewardView::onThankClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}
