/*
 * Shows the bundles in which one item is sold, a row for each, and buys the one that is tapped.
 * BatchBuyItemView parses the item's sales into m_bundles, and its table makes a BatchItemCell
 * from each entry. A cell covers its buy button with a wait sign, hands the order to
 * ToolController and takes the sign off again on the reply, on a refusal, on the end of a purchase
 * or on leaving the stage. A change of the player's items only rewrites the line with the owned
 * and needed counts.
 */
#include "view/popup/items/BatchBuyItemView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/NumberLists.h"
#include "Ext/ScalarIn.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

// A bundle

BatchItemCell* BatchItemCell::create(int itemId, int count, float price)
{
    return createWith<BatchItemCell>(&BatchItemCell::init, itemId, count, price);
}

bool BatchItemCell::init(int itemId, int count, float price)
{
    // The layout has to be loaded first: it fills the bound members that the lines below and
    // setData use. A bundle is only bought, so the use button and the number label are put away.
    CCBLoadFile("UseToolCell", this, this);
    m_useBtn->setEnabled(false);
    m_useBtn->setVisible(false);
    m_numLabel->setVisible(false);
    setData(itemId, count, price);
    observeOnStage(this, ToolController::purchaseEnd, &BatchItemCell::onPurchaseEnd);
    return true;
}

bool BatchItemCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_useBtn, m_nameLabel, m_desLabel, m_numLabel, m_picNode, m_buyNode, m_buyBtn, m_btnMsgLabel,
                 m_inBtnGoldNum);
}

ControlHandler BatchItemCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickBuyBtn", &BatchItemCell::onClickBuyBtn);
}

/** A row that scrolls away hears of no end. */
void BatchItemCell::onExit()
{
    onRetBuyTool();
    TableViewCell::onExit();
}

void BatchItemCell::setData(int itemId, int count, float price)
{
    m_itemId = itemId;
    m_count = count;
    m_price = price;
    ToolInfo& tool = toolOf(itemId);
    // A single piece shows its plain name; a count of 5 adds " *5" to it.
    m_nameLabel->setString(count > 1 ? tool.getName() + " *" + CC_CMDITOA(count) : tool.getName());
    m_desLabel->setString(localText(tool.des));
    // setData may run again on a row that already has an icon, and without this the icons would
    // pile up.
    m_picNode->removeAllChildren();
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(itemId)), true,
                                              CCLoadSpriteType::goods);
    m_picNode->addChild(CCCommonUtils::setSpriteMaxSize(icon, 80));
    // The label shows the price as a whole number, while the purchase gets m_price as it is.
    m_inBtnGoldNum->setString(CC_CMDITOA(static_cast<int>(price)));
    m_btnMsgLabel->setString(localText("102148"));
}

void BatchItemCell::onClickBuyBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // The wait sign doubles as the lock: while it shows, further taps order nothing.
    if (m_waitInterface.isShown())
        return;
    // The sign goes up before the order, so that a refusal or an early callback finds it there to
    // remove.
    m_waitInterface.showOn(m_buyBtn);
    // False means that no purchase has started, so the wait ends here.
    if (!ToolController::getInstance()->buyTool(
            m_itemId, m_count, VoidCallback::create(this, &BatchItemCell::onRetBuyTool), m_price, true))
        onRetBuyTool();
}

void BatchItemCell::onRetBuyTool()
{
    // Several paths lead here for one purchase, and onExit comes here even when nothing was
    // bought, so this must stay harmless without a sign.
    m_waitInterface.remove();
}

/** Also after a refusal or without a reply, and when the callback went to another row. */
void BatchItemCell::onPurchaseEnd(RefObject* itemId)
{
    // An end without an id concerns whichever row waits. With an id it frees the rows of that
    // item, whatever their bundle, because the count is not compared.
    if (!itemId || numberIn(itemId) == m_itemId)
        onRetBuyTool();
}

// The view

BatchBuyItemView* BatchBuyItemView::create(int itemId, int neededCount)
{
    return createWith<BatchBuyItemView>(&BatchBuyItemView::init, itemId, neededCount);
}

bool BatchBuyItemView::init(int itemId, int neededCount)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    m_itemId = itemId;
    m_neededCount = neededCount;
    releaseSheetsWith(this, {}, {CCLoadSpriteType::goods});
    loadLayout(this, "BatchBuyItemView");

    constexpr float padLayoutHeight = 2048;
    // Taken before changeBGHeight resizes the background, since the growth is the difference
    // between the two heights.
    const float height = m_buildBG->getContentSize().height;
    changeBGHeight(m_buildBG);
    // On HD screens the list grows by what the window has beyond the layout's height: 2732 gives
    // 684. Elsewhere it grows by the whole part of the background's growth: from 800 to 1023.5
    // gives 223.
    const float added = isHD() ? Director::shared()->getWinSize().height - padLayoutHeight
                               : std::trunc(m_buildBG->getContentSize().height - height);
    growDownward(m_infoList, added);
    setTitleName(localText("104910"));

    const Size rowSize = byScreen(Size(600, 160), Size(1440, 270));
    // Both functions read m_bundles when the table asks, so a new list of bundles shows after a
    // reload.
    m_table = ListView::in(
        m_infoList, rowSize, [this] { return m_bundles.size(); },
        [this](int i)
        { return m_table->cell<BatchItemCell>(m_itemId, m_bundles[i].count, m_bundles[i].price); });
    m_table->setTouchPriority(3);
    // Needs m_table, which it reloads, and the bound name label.
    updateInfo();
    observeOnStage(this, ToolController::toolChange, &BatchBuyItemView::refreashData);
    return true;
}

bool BatchBuyItemView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_infoList, m_buildBG, m_nameLabel);
}

void BatchBuyItemView::updateInfo()
{
    // Emptied first, so that a second call doesn't list the bundles twice.
    m_bundles.clear();
    refreashData(nullptr);
    for (const auto& [count, price] : exactPairsOf(toolOf(m_itemId).sales))
        m_bundles.push_back({count, static_cast<float>(price)});
    // Last, because the table takes its number of rows from m_bundles.
    m_table->reloadData();
}

void BatchBuyItemView::refreashData(RefObject* /*object*/)
{
    constexpr int itemWithoutCount = 209174;
    ToolInfo& tool = toolOf(m_itemId);
    m_nameLabel->setString(
        localText("104911", {tool.getName(), CC_CMDITOA(tool.getCNT()), CC_CMDITOA(m_neededCount)}));
    m_nameLabel->setVisible(m_itemId != itemWithoutCount);
}
