/*
 * Offers the month card in a popup with its price, a count and up to two rewards. The view stores
 * only the pack's id and uses it for two separate lookups: the store's pack gives the price and
 * permits the purchase, while the card's data in GlobalData gives the count and the rewards.
 * Either may be absent, and the popup still opens. Buying, the close button and a touch beside the
 * panel all remove the last popup.
 */
#include "view/popup/offers/MonthCardPayCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/PayController.h"
#include "controller/PopupViewController.h"
#include "controller/RewardController.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "engine/text/BitmapLabel.h"
#include "model/GlobalData.h"
#include "model/MonthCardInfo.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/offers/PackOffer.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

MonthCardPayCell* MonthCardPayCell::create(GoldExchangeItem* pack)
{
    return createWith<MonthCardPayCell>(&MonthCardPayCell::init, pack);
}

bool MonthCardPayCell::init(const GoldExchangeItem* pack)
{
    // A missing pack does not stop the setup; the popup then appears without a price.
    m_packId = pack ? pack->id : "";
    loadLayout(this, "MonthCardSaleActView", {540, 590});
    m_lblTitle->setString(localText("101281"));
    m_moreLabel->setString(localText("101287"));
    useSheets(this, {11}, {CCLoadSpriteType::goods});
    refreshData();
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

std::string MonthCardPayCell::price() const
{
    // Looked up on each call, so the button and the tip use the price that the store has at that
    // moment.
    const GoldExchangeItem* pack = GoldExchangeController::findPack(m_packId);
    return pack ? PayController::getInstance()->getDollarText(pack->dollar, pack->product_id) : "";
}

void MonthCardPayCell::refreshData()
{
    // Set before the card is looked up, so the button has its text even if there is no data for
    // the card.
    setButtonTitle(m_costBtn, localText("101245", {price()}).c_str(), 0.9f, 0.75f, false);
    auto& cards = GlobalData::shared()->monthCards;
    const auto card = cards.find(m_packId);
    if (card == cards.end())
        return;
    m_percentLabel->setString(CC_ITOA(card->second.getCount()));
    m_desLabel->setString("D");
    const ValueArray* rewards = card->second.reward;
    // Capped by the size of the arrays for labels and holders: three rewards show two, one shows
    // one, and a missing list shows none. Going beyond the cap would run past those arrays.
    const int count = rewards ? std::min(static_cast<int>(rewards->count()), shownRewards) : 0;
    for (int i = 0; i < count; ++i)
        showReward(i, rewards->get(i));
}

void MonthCardPayCell::showReward(int index, RefObject* entry)
{
    const ValueDict* reward = CCCommonUtils::castDict(entry);
    const int type = reward->getInt("type");
    Bound<Node>& holder = m_nodeItem[index];
    // Emptied first, so that filling a place again replaces the icon and does not pile a second
    // one on it.
    holder->removeAllChildren();
    // The frame goes in before the icon so that it lies beneath it. At 65 against the icon's 55 it
    // remains visible round the edge.
    holder->addChild(
        CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite("Items_icon_kuang.png"), 65, true));
    // Goods have a dictionary under "value" with their id and number. For other types "value" is
    // the amount itself, and the type alone determines the picture.
    if (type == RewardController::goods)
    {
        const ValueDict* item = reward->dict("value");
        CCCommonUtils::createGoodsIcon(item->getInt("id"), holder, {55, 55});
        m_lblItem[index]->setString("x " + item->getText("num"));
        return;
    }
    const std::string picture = RewardController::getInstance()->getPicByType(type, 0);
    holder->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(picture), 55, true));
    m_lblItem[index]->setString("x " + reward->getText("value"));
}

Rect MonthCardPayCell::getCostBtnRect()
{
    if (!m_costBtn)
        return {};
    // The button's position is relative to its parent, which may be nested deeper in the layout,
    // so it goes through world coordinates to reach those of this node.
    const Point place = m_costBtn->getParent()->convertToWorldSpace(m_costBtn->getPosition());
    return {convertToNodeSpace(place), m_costBtn->getContentSize()};
}

bool MonthCardPayCell::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Every touch is claimed, as one beside the panel must get to ccTouchEnded to close the popup.
    return true;
}

void MonthCardPayCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_touchNode, touch))
        PopupViewController::getInstance()->removeLastPopupView();
}

// Buttons

void MonthCardPayCell::onClickCostBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // If the store has dropped the pack in the meantime, the popup stays open and no purchase
    // starts.
    if (!GoldExchangeController::findPack(m_packId))
        return;
    // First, as one store opens a screen of its own in the game.
    const std::string packId = m_packId;
    // Removing the popup may destroy this view, so from here on only the local copy of the id may
    // be used, not the member.
    PopupViewController::getInstance()->removeLastPopupView();
    buyPack(packId, "GoldExchangeView");
}

void MonthCardPayCell::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PopupViewController::getInstance()->removeLastPopupView();
}

void MonthCardPayCell::onTipClick(RefObject* /*sender*/, unsigned /*event*/)
{
    std::string tip = localText("101286", {price()});
    // The middle line is added only when it has a text, or the tip would show an empty line
    // between the other two.
    if (const std::string more = localText("101289"); !more.empty())
        tip += "\n" + more;
    tip += "\n" + localText("101288");
    openPopup(TipsView::create(tip, static_cast<int>(HorizontalAlignment::center)));
}

// Bindings

bool MonthCardPayCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The two families fill arrays with shownRewards places each, so a change of that number must
    // go along with the layout.
    return bindMembers(this, target, name, node)
        .MEMBERS(m_percentLabel, m_desLabel, m_moreLabel)
        .asFamily("m_lblItem", m_lblItem)
        .asFamily("m_nodeItem", m_nodeItem)
        .MEMBERS(m_costBtn, m_btnTip, m_touchNode, m_lblTitle);
}

ControlHandler MonthCardPayCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickCostBtn", &MonthCardPayCell::onClickCostBtn)
        .does("onCloseBtnClick", &MonthCardPayCell::onCloseBtnClick)
        .does("onTipClick", &MonthCardPayCell::onTipClick);
}
