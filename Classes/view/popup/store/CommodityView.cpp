/*
 * Shows a merchant with his offers and the time he has left, and sends the commands to buy from
 * him or to send him away. His state lives in CommodityController, and reloadCommodity reads it
 * anew at the start and on the reloadView notification. A row remembers its offer and asks before
 * buying, through a YesNoDialog or, if he sells boxes, a CommodityBoxDlg. The purchase and
 * closeView notifications end the visit: a message appears, and confirming it closes this view or
 * all popups.
 */
#include "view/popup/store/CommodityView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/CommodityCommands.h"
#include "controller/CommodityController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/control/HitTest.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/ServerTime.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/store/CommodityBoxDlg.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/QualityColor.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

namespace
{
CommodityController* merchant()
{
    return CommodityController::getInstance();
}

// The answer picks the page's texts and picture, the icons in the rows and the dialog for buying.
bool sellsBoxes()
{
    constexpr int boxes = 2;
    return merchant()->m_traderType == boxes;
}

/** Its lid has the colour of what is in it. */
Sprite* createBox(int quality)
{
    Sprite* box = CCLoadSprite::createSprite("haiguaibaoxiang.png");
    box->setScale(0.7f);
    Sprite* lid = CCLoadSprite::createSprite("haiguaibaoxiang1.png");
    // The lid is a child of the box, so it shares the box's scale and its place is in the box's
    // coordinates: (131, 119) comes to (91.7, 83.3) at 0.7.
    lid->setPosition(131, 119);
    lid->setColor(strongColorOf(quality));
    box->addChild(lid);
    return box;
}

int secondsLeft()
{
    return secondsUntil(merchant()->m_endTime);
}
} // namespace

CommodityView* CommodityView::create()
{
    return createWith<CommodityView>(&CommodityView::init);
}

bool CommodityView::init()
{
    PopupBaseView::init();
    loadSheets({11, 8, 2000});
    // CommodityBoxDlg loads the same two and leaves their release to this view.
    releaseSheetsWith(this, {11, 8});
    loadLayout(this, "CommodityView");
    // The room beyond a height of 1136: a window of 1280.5 adds 144 to the list, while one of 1024
    // takes 112 away. The list node is resized before the table is made in it.
    const float added = std::trunc(Director::shared()->getWinSize().height) - 1136;
    const Size listSize = m_infoList->getContentSize();
    m_infoList->setContentSize({std::trunc(listSize.width), std::trunc(listSize.height + added)});
    // The number of offers is read from the controller at each call, so reloadData is enough when
    // they change. A row also gets this view, to show its tip there.
    m_tabView = ListView::in(
        m_infoList, {640, 165}, [] { return merchant()->m_offers.size(); },
        [this](int index) { return m_tabView->cell<CommodityCell>(index, this); });
    m_tabView->setTouchPriority(1);

    CCCommonUtils::setButtonTitle(m_expelButton, localText("151008"));
    m_titleLabel->setString(localText("151011"));
    m_timeLeftText->setString(localText("151010"));
    hideTip();
    // Needs the table and the bound labels, and also starts the clock.
    reloadCommodity();
    touchesOnStage(this, 0, Swallow::no);
    observeOnStage(this, CommodityController::reloadView, &CommodityView::reloadCommodity);
    observeOnStage(this, CommodityController::purchase, &CommodityView::onRemove);
    observeOnStage(this, CommodityController::closeView, &CommodityView::onRemoveAll);
    return true;
}

bool CommodityView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_timeLeftText, m_timeRightText, m_stateLabel, m_buyTimesLabel, m_nameLabel,
                 m_decLabel, m_titleLabel, m_expelButton, m_spCommodity, m_itemNode, m_itemLabel);
}

ControlHandler CommodityView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onExpelBtn", &CommodityView::onExpelBtn)
        .does("onTipClick", &CommodityView::onTipClick);
}

void CommodityView::reloadCommodity(RefObject* /*object*/)
{
    static constexpr struct
    {
        const char *title, *name, *description, *picture;
    } looks[] = {{"151001", "151002", "151003", "smsr_shenmishangren.png"},
                 {"151004", "151005", "151006", "smsr_shenmishangren02.png"}};
    // The bool serves as the index: false takes the first entry, true the one for boxes.
    const auto& look = looks[sellsBoxes()];
    m_tabView->reloadData();
    m_stateLabel->setString(CC_ITOA(merchant()->m_state));
    m_buyTimesLabel->setString(CC_ITOA(merchant()->m_buyTime));
    setTitleName(localText(look.title));
    m_nameLabel->setString(localText(look.name));
    m_decLabel->setString(localText(look.description));
    m_spCommodity->setDisplayFrame(CCLoadSprite::loadResource(look.picture));
    // Called directly, since the schedule's first tick comes only after a second and the label
    // would be out of date until then.
    updateTime(0);
    // Scheduled anew at each reload, because updateTime takes itself off when the time is up. If
    // it is still up, the next tick does so again.
    schedule(&CommodityView::updateTime, 1);
}

void CommodityView::updateTime(float /*seconds*/)
{
    // At 0 the clock still runs; at -1 it stops, and the label shows 0 instead of a negative time.
    if (secondsLeft() < 0)
        unschedule(&CommodityView::updateTime);
    m_timeRightText->setString(CC_SECTOA(std::max(secondsLeft(), 0)));
}

void CommodityView::showTipItem(const std::string& text, Touch* touch)
{
    m_itemNode->setVisible(true);
    m_itemLabel->setString(text);
    // Only the height follows the touch, in this view's coordinates: a touch at y = 300 puts the
    // tip at 400.
    m_itemNode->setPositionY(convertTouchToNodeSpace(touch).y + 100);
    // Ends the countdown of the tip before. Otherwise a tip shown 1.5 seconds after another would
    // be hidden by the old countdown after half a second.
    m_itemNode->stopAllActions();
    m_itemNode->runAction(
        Sequence::create(DelayTime::create(2), VoidCallback::create(this, &CommodityView::hideTip)));
}

void CommodityView::onTipClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(TipsView::create(localText("151014"), static_cast<int>(HorizontalAlignment::left)));
}

// Given to the questions about buying and sending away, which may still be open when he leaves or
// his state changes.
bool CommodityView::isTrading() const
{
    return !m_isRemoving && merchant()->m_state == CommodityController::present;
}

// Sending him away

void CommodityView::onExpelBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // Negative while free dismissals remain. With 1 used of 3 it is -2, and the question says that
    // 2 are left.
    const int paid = merchant()->m_banishCount - merchant()->m_freeBanishes;
    VoidCallback* yes = VoidCallback::create(this, &CommodityView::expel);
    // Worked out before the question is made, which names the price, and kept for expel. With a
    // factor of 10, the first paid dismissal costs (0 + 1) * (10 + 0) = 10 and the third (2 + 1) *
    // (10 + 2) = 36.
    m_expelCost = paid < 0 ? 0 : (paid + 1) * (merchant()->m_banishFactor + paid);
    YesNoDialog* question =
        paid < 0 ? YesNoDialog::showYesDialog(localText("151013", {std::to_string(-paid)}), false, yes)
                 : YesNoDialog::showButtonAndGold(localText("151009", {CC_ITOA(m_expelCost)}), yes,
                                                  localText("151008"), m_expelCost, "");
    // The condition holds the view itself, so it can still be asked as long as the question keeps
    // it.
    question->about([view = CCSafeObject<CommodityView>(this)] { return view->isTrading(); });
}

void CommodityView::expel()
{
    // Checks the price that the question named; it is 0 for a free dismissal.
    if (hasGold(m_expelCost))
        (new CommodityBanishCommand(0))->sendAndRelease();
}

// He goes by himself

void CommodityView::onRemove(RefObject* /*object*/)
{
    // Both endings share this flag, so whichever notification comes first shows its message and a
    // later one adds none. Setting it also makes isTrading false.
    if (!std::exchange(m_isRemoving, true))
        YesNoDialog::showVariableTitle(localText("151018"), VoidCallback::create(this, &CommodityView::leave),
                                       localText("confirm"), true);
}

void CommodityView::onRemoveAll(RefObject* /*object*/)
{
    if (!std::exchange(m_isRemoving, true))
        YesNoDialog::showVariableTitle(localText("151017"),
                                       VoidCallback::create(this, &CommodityView::leaveAll),
                                       localText("confirm"), true);
}

void CommodityView::leave()
{
    closeSelf();
}

void CommodityView::leaveAll()
{
    // Closes the other popups along with this one, where leave closes this view alone.
    PopupViewController::getInstance()->removeAllPopupView();
}

// The goods

CommodityCell* CommodityCell::create(int index, CommodityView* view)
{
    return createWith<CommodityCell>(&CommodityCell::init, index, view);
}

bool CommodityCell::init(int index, CommodityView* view)
{
    m_view = view;
    CCBLoadFile("CommodityCell", this, this);
    // Fills nodes that are bound while the layout loads, so it must follow the loading.
    updateCell(index);
    // Not swallowed, so a touch on a row can still reach the list and the button.
    touchesOnStage(this, 0, Swallow::no);
    return true;
}

bool CommodityCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_iconBG, m_iconNode, m_nameLabel, m_numLabel, m_payBtn, m_goldNum, m_discountLabel,
                 m_touchNode);
}

ControlHandler CommodityCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name).does("onPayBtn", &CommodityCell::onPayBtn);
}

void CommodityCell::updateCell(int index)
{
    // The offers may have become fewer than the rows: with 3 offers, index 3 leaves the row as it
    // is.
    if (index >= static_cast<int>(merchant()->m_offers.size()))
        return;
    m_goodsId = merchant()->m_offers[index];
    m_iconNode->removeAllChildren();
    // Two lookups are chained: the offer's row names an item, and the item gives the name, the
    // description and, for boxes, the colour.
    const ValueDict* offer = rowOf(m_goodsId);
    const std::string itemId = offer->getText("itemId");
    if (!itemId.empty())
    {
        m_nameLabel->setString(CCCommonUtils::getNameById(itemId));
        m_descId = CCCommonUtils::getPropById(itemId, "description");
    }
    m_numLabel->setString(offer->getText("num"));
    const std::string price = offer->getText("price");
    // Kept as a number for the dialogs and the check on gold, while the label takes the text as it
    // stands.
    m_goodsPrice = wholeOf(price);
    if (!price.empty())
        m_goldNum->setString(price);
    m_discountLabel->setString(localText("151015"));
    if (sellsBoxes())
    {
        // Remembered because offerBox paints the dialog and its box in the same colour as this
        // icon.
        m_goodsColor = rowOf(itemId)->getInt("color");
        m_iconNode->addChild(createBox(m_goodsColor));
    }
    else
        CCCommonUtils::createGoodsIcon(wholeOf(itemId), m_iconNode, m_iconBG->getContentSize());
}

bool CommodityCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    const Rect area({}, m_touchNode->getContentSize());
    // The row hears touches from the whole stage, so it answers only if the point is inside its
    // touch node and that part is not clipped by the list.
    if (isTouchUnclipped(this, touch) && area.containsPoint(m_touchNode->convertTouchToNodeSpace(touch)))
        m_view->showTipItem(localText(m_descId), touch);
    return true;
}

void CommodityCell::onPayBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // He may have gone while his offers are still on show; the press then gives only a hint.
    if (merchant()->m_state != CommodityController::present)
    {
        CCCommonUtils::flyHint("", "", "?");
        return;
    }
    // Copied because updateCell may fill this row with another offer while the question is open.
    // If offer A at 50 was pressed and the row then turns to B at 80, pay still buys A at 50.
    m_offeredId = m_goodsId;
    m_offeredPrice = m_goodsPrice;
    if (sellsBoxes())
        offerBox();
    else
        YesNoDialog::showButtonAndGold(localText("104919"), VoidCallback::create(this, &CommodityCell::pay),
                                       localText("102148"), m_offeredPrice, "")
            ->about([view = CCSafeObject<CommodityView>(m_view)] { return view->isTrading(); });
}

void CommodityCell::offerBox()
{
    CommodityBoxDlg* dialog = CommodityBoxDlg::create();
    if (!dialog)
        return;
    // The function holds the row, so the row is there to pay even if the list has dropped it
    // meanwhile.
    dialog->setYesCallFunc([cell = CCSafeObject<CommodityCell>(this)] { cell->pay(); });
    // The dialog also compares this price with the player's gold to decide whether to play the
    // opening.
    dialog->setGold(m_offeredPrice);
    dialog->setText(localText("102148"), localText("104919"));
    dialog->setBoxColor(m_goodsColor);
    dialog->addIcon(createBox(m_goodsColor));
    openPopup(dialog);
}

// Both dialogs end here. The gold is checked at this point because the box dialog calls this even
// when there is too little; the command carries only the id of the offer, not the price.
void CommodityCell::pay()
{
    if (hasGold(m_offeredPrice))
        (new CommodityBuyCommand(m_offeredId))->sendAndRelease();
}
