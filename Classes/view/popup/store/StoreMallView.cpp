/*
 * Shows the goods of one store section as a scrolling table, two to a row, and takes a purchase
 * from the tap to the reply. Choosing a section rebuilds the list of ids and reloads the table,
 * which then asks for its rows by index and reuses old ones. Rows handle their own touches:
 * holding a picture describes the item, tapping a button opens the confirm dialog. That dialog
 * calls back into the row, which sends the purchase and posts a notice when the reply comes.
 * Number and contents of the rows both follow from the list of ids, so a change to it needs a
 * reload.
 */
#include "view/popup/store/StoreMallView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/guiExt/PassingNotice.h"
#include "view/popup/store/StoreBuyConfirmDialog.h"
#include "view/popup/store/StoreMallCellTip.h"
#include "view/popup/store/StoreView.h"
#include "view/shapes/OnStage.h"

#include <cmath>

namespace
{
constexpr Point smokeOffset(0, 20);

// The holder is emptied first, so a repeated call doesn't pile up effects; it should therefore
// hold nothing else. "UICandle" is made of "UICandle_1" and "UICandle_2", and a part that can't be
// created is left out.
void replaceParticles(Node* holder, const std::string& effect, const Point& place)
{
    if (!holder)
        return;
    holder->removeAllChildren();
    for (const char* part : {"_1", "_2"})
        if (Node* particles = ParticleController::createParticle(effect + part))
        {
            particles->setPosition(place);
            holder->addChild(particles);
        }
}
} // namespace

// The page

StoreMallView* StoreMallView::create()
{
    return createWith<StoreMallView>(&StoreMallView::init);
}

bool StoreMallView::init()
{
    loadLayout(this, "StoreMallView");
    // The list takes up the height that the layout leaves over: where the first value applies, a
    // window 1300 high gives 1300 - 1144 = 156 more. This must happen before the table is created,
    // which takes its size from the list.
    const float added = Director::shared()->getWinSize().height - byScreen(1136 + 8, 2048);
    m_infoList->growBy(0, added);
    m_table = TableView::create(this, m_infoList->getContentSize());
    m_table->setDirection(ScrollDirection::vertical);
    m_table->setVerticalFillOrder(TableFillOrder::topDown);
    m_table->setTouchPriority(1);
    m_table->setDelegate(this);
    m_infoList->addChild(m_table);
    // Needed before the first refreshView below, because generateData drops goods by this level.
    m_mainCityLv = FunBuildController::getInstance()->getMainCityLv();

    static constexpr std::pair<Section, const char*> titles[] = {
        {war, "104902"}, {buff, "104953"}, {resources, "104904"}, {others, "104905"}, {hotSale, "101224"}};
    for (const auto& [section, title] : titles)
        CCCommonUtils::setButtonTitle(buttonOf(section), localText(title));
    // chooseSection adds the same offset to a button's position, so the place from the layout gets
    // it here too.
    m_btnPartNode->moveBy(smokeOffset.x, smokeOffset.y);
    refreshView(nullptr);
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, ToolController::hotItemsLoaded, &StoreMallView::refreshView, Missed::forget);
    return true;
}

bool StoreMallView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_warBtn, m_buffBtn, m_resBtn, m_othBtn, m_hotBtn, m_leftNode, m_rightNode, m_btnPartNode,
                 m_infoList, m_bgNode);
}

ControlHandler StoreMallView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickWarBtn", &StoreMallView::onClickWarBtn)
        .does("onClickBuffBtn", &StoreMallView::onClickBuffBtn)
        .does("onClickResBtn", &StoreMallView::onClickResBtn)
        .does("onClickOthBtn", &StoreMallView::onClickOthBtn)
        .does("onClickHotBtn", &StoreMallView::onClickHotBtn);
}

void StoreMallView::onEnter()
{
    Node::onEnter();
    replaceParticles(m_leftNode, "UICandle", {0, 30});
    replaceParticles(m_rightNode, "UICandle", {0, 30});
}

const Bound<Button>& StoreMallView::buttonOf(Section section) const
{
    // The order must be that of the sections, counted from war: war itself gives index 0. A new
    // section needs its button at the matching place, or the index picks a wrong one or runs past
    // the end.
    const Bound<Button>* const buttons[] = {&m_warBtn, &m_buffBtn, &m_resBtn, &m_othBtn, &m_hotBtn};
    return *buttons[section - war];
}

void StoreMallView::chooseSection(Section section)
{
    // The exchange stores the new section and returns the old one, so choosing the current section
    // again stops here without a reload.
    if (std::exchange(m_section, section) == section)
        return;
    m_btnPartNode->setPosition(buttonOf(section)->getPosition() + smokeOffset);
    replaceParticles(m_btnPartNode, "DrawerSmoke", {});
    refreshView(nullptr);
}

void StoreMallView::refreshView(RefObject* /*object*/)
{
    generateData();
    m_table->reloadData();
}

void StoreMallView::generateData()
{
    // The button of the current section is disabled and the others are enabled again, which also
    // marks where the player is.
    for (const Section section : {war, buff, resources, others, hotSale})
        buttonOf(section)->setEnabled(section != m_section);
    auto* tools = ToolController::getInstance();
    // The section number is the index of its goods, except that the others are kept under 0; goods
    // on sale have a list of their own.
    m_itemIds =
        m_section == hotSale ? tools->m_hotTools : tools->m_storeTools[m_section == others ? 0 : m_section];
    // Goods without a price, above the level of the main city or without a page don't appear, in
    // the sale section either. This comes before the table counts its rows, so the pairs close up
    // without gaps.
    std::erase_if(m_itemIds,
                  [this](int itemId)
                  {
                      const ToolInfo& tool = toolOf(itemId);
                      return tool.price <= 0 || tool.lv > m_mainCityLv || tool.pages <= 0;
                  });
}

int StoreMallView::numberOfCellsInTableView(TableView* /*table*/)
{
    // Rounded up, so that an odd item gets a row: 5 ids give 6 / 2 = 3 rows, and none give 1 / 2 =
    // 0.
    return static_cast<int>(m_itemIds.size() + 1) / 2;
}

Size StoreMallView::cellSizeForTable(TableView* /*table*/)
{
    return byScreen(Size(540, 220), Size(1450, 300));
}

Size StoreMallView::tableCellSizeForIndex(TableView* table, int index)
{
    return index < numberOfCellsInTableView(table) ? cellSizeForTable(table) : Size();
}

TableViewCell* StoreMallView::tableCellAtIndex(TableView* table, int index)
{
    if (index >= numberOfCellsInTableView(table))
        return nullptr;
    // Row 2 starts at id 4. With 5 ids there is no id 5, so its right half is told to stay empty.
    const size_t first = 2 * static_cast<size_t>(index);
    const int left = m_itemIds[first];
    const int right = first + 1 < m_itemIds.size() ? m_itemIds[first + 1] : StoreMallCell::noItem;
    // No row to reuse leaves a null pointer here, and a new one is created. A reused row keeps its
    // list area and its touch handling and only gets new ids.
    auto* row = dynamic_cast<StoreMallCell*>(table->dequeueCell());
    if (!row)
        return StoreMallCell::create(left, right, m_infoList);
    row->setData(left, right);
    return row;
}

void StoreMallView::scrollViewDidScroll(ScrollView* view)
{
    // The list can be pulled at most 20 past its smallest offset: with a smallest offset of -600,
    // -650 is set back to -620. If that reports another scroll, the offset is no longer below the
    // limit, so this doesn't repeat.
    const float furthest = view->minContainerOffset().y - 20;
    if (view->getContentOffset().y < furthest)
        view->setContentOffset({0, furthest});
}

bool StoreMallView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The page wants only touches that begin outside the list; those inside belong to the table
    // and its rows.
    return !isTouchInside(m_infoList, touch);
}

void StoreMallView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Tested again because the finger may have moved into the list meanwhile; then nothing is
    // posted.
    if (!isTouchInside(m_infoList, touch))
        post("store.mall.hide.des");
}

// A row

StoreMallCell* StoreMallCell::create(int leftId, int rightId, Node* listArea)
{
    return createWith<StoreMallCell>(&StoreMallCell::init, leftId, rightId, listArea);
}

bool StoreMallCell::init(int leftId, int rightId, Node* listArea)
{
    loadLayout(this, "StoreMallCell", byScreen(Size(606, 220), Size(1450, 300)));
    m_listArea = listArea;
    setData(leftId, rightId);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

/** A row that scrolls away under the finger doesn't hear it lift. */
void StoreMallCell::onExit()
{
    endHold();
    TableViewCell::onExit();
}

void StoreMallCell::setData(int leftId, int rightId)
{
    // A reused row may still show the description of its earlier item.
    m_desNode->setVisible(false);
    showItem(m_left, leftId);
    showItem(m_right, rightId);
}

void StoreMallCell::showItem(Half& half, int itemId)
{
    // The id is stored even for an empty half, since the touch code reads it there. Such a half
    // keeps its old texts and picture and merely hides them.
    half.itemId = itemId;
    half.itemNode->setVisible(itemId != noItem);
    if (itemId == noItem)
        return;
    const ToolInfo& tool = toolOf(itemId);
    half.priceLabel->setColor({255, 255, 0});
    half.priceLabel->setString(CC_CMDITOA(static_cast<int>(tool.price)));
    half.buyLabel->setString(localText("102148"));
    half.goldSpr->setColor({255, 255, 255});
    half.buyBtngraySpr->setVisible(false);
    // Without this, the icon of a reused row would be laid over the one before.
    half.picNode->removeAllChildren();
    const float side = byScreen(98, 176.4f);
    CCCommonUtils::createGoodsIcon(itemId, half.picNode, {side, side}, nullptr, half.nameLabel);
    half.hotpriceLabel->setString(CC_CMDITOA(tool.hotPrice));
    // The sale price and stock are filled in, but stay hidden in the sale section too. The price
    // on show is the one that onClickBuyBtn offers.
    setHot(half, false, tool.hotStock);
}

// Touches

bool StoreMallCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float holdSeconds = 0.2f;
    // A row at the edge of the list reaches beyond it, so being inside the row isn't enough: the
    // touch must also fall on the visible list.
    if (!isTouchInside(m_listArea.get(), touch) || !isTouchInside(this, touch))
        return false;
    for (const Half* half : {&m_left, &m_right})
    {
        const bool isOnPicture = isTouchInside(half->picBG, touch);
        if (!isOnPicture && !isTouchInside(half->buyBtnSpr, touch))
            continue;
        // An empty half still has its picture and button areas, and a touch on them is refused.
        if (half->itemId == noItem)
            return false;
        // The description waits for the hold, and endHold calls it off if the finger lifts sooner.
        // A button only grows to show that it is pressed; the purchase waits for ccTouchEnded.
        if (isOnPicture)
            scheduleOnce(half == &m_left ? &StoreMallCell::setLeft : &StoreMallCell::setRight, holdSeconds);
        else
            half->buyBtnSpr->setScale(1.2f);
    }
    // Kept for two uses: ccTouchEnded measures the finger's way from here, and setDesNode places
    // the tip by it.
    m_touchStart = touch->getLocation();
    return true;
}

void StoreMallCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float tapSlack = 10;
    // Done before the early return below, so that a drag also ends the hold. It also gives the
    // button its normal size back before the hit test.
    endHold();
    const Point way = touch->getLocation() - m_touchStart;
    // Each axis counts by itself: 9 across and 9 up is still a tap, while 11 across is a scroll
    // and buys nothing.
    if (std::abs(way.x) > tapSlack || std::abs(way.y) > tapSlack)
        return;
    for (const Half* half : {&m_left, &m_right})
        if (half->itemId != noItem && isTouchInside(half->buyBtnSpr, touch))
            onClickBuyBtn(*half);
    // A hint must leave by itself, or those that wait behind it never come.
    post(PassingNotice::removeAllHint);
}

void StoreMallCell::ccTouchCancelled(Touch* /*touch*/, TouchEvent* /*event*/)
{
    endHold();
}

/** However the touch ends: a tip that stayed would swallow all later ones. */
void StoreMallCell::endHold()
{
    m_left.buyBtnSpr->setScale(1);
    m_right.buyBtnSpr->setScale(1);
    m_desNode->setVisible(false);
    // Both are called off because the hold may have been started on either side; without it a
    // description could appear after the finger has gone.
    unschedule(&StoreMallCell::setLeft);
    unschedule(&StoreMallCell::setRight);
    if (m_tip)
        m_tip->removeFromParent();
    m_tip = nullptr;
}

// Describing

void StoreMallCell::setDesNode(const Half& half)
{
    // The side is told by address, so the caller must pass m_left or m_right itself and not a
    // copy.
    const bool isLeft = &half == &m_left;
    ToolInfo& tool = toolOf(half.itemId);
    // A chest with contents lists them in a tip on the notice layer; other goods get the bubble
    // inside the row.
    if (tool.type == ToolInfo::chest && !tool.getPara().empty())
    {
        Layer* notices = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelNotice);
        // While anything else is on the notice layer, the chest isn't described at all, not even
        // by the bubble.
        if (!notices || notices->getChildrenCount() > 0)
            return;
        StoreMallCellTip* tip =
            StoreMallCellTip::create(tool.getPara(), tool.getName(), 0, HorizontalAlignment::center);
        tip->setPosition(isLeft ? m_touchStart.x : 100, m_touchStart.y);
        // The layer is moved back by as much as the tip was moved: a tip at (100, 400) puts it at
        // (-100, -400), so it still starts at the corner of the screen.
        tip->setModelLayerPosition(Point() - tip->getPosition());
        notices->addChild(tip);
        // Remembered so that endHold can take the tip away, as its opener must.
        m_tip = tip;
        return;
    }
    m_desNode->setVisible(true);
    m_desNode->setPositionX(isHD() ? (isLeft ? 580 : 648) : (isLeft ? 290 : 172));
    m_desName->setString(tool.getName());
    m_desLabel->setString(localText(tool.des));
    // Comes after the texts are set, since the size depends on the height of the description.
    fitBubble();
}

/** The ground grows both ways, and the texts rise with its upper edge. */
void StoreMallCell::fitBubble()
{
    constexpr int groundTag = 10;
    constexpr float restingHeight = 149;
    constexpr float roomForText = 80;
    auto* ground = dynamic_cast<NineSprite*>(m_desNode->getChildByTag(groundTag));
    if (!ground)
        return;
    // A text 100 high needs 149 + 20 = 169. From 149 that is a growth of 20: the bubble rises by
    // 10 and the ground sinks by 10 within it. Growth is measured from the present height, so a
    // shorter text later reverses both moves and nothing adds up over repeated calls.
    const float text = m_desLabel->getShownSize().height;
    const float height = restingHeight + std::max(text - roomForText, 0.f);
    const float growth = height - ground->getContentSize().height;
    ground->setPreferredSize({ground->getContentSize().width, height});
    ground->moveBy(0, -growth / 2);
    m_desNode->moveBy(0, growth / 2);
}

// Buying

void StoreMallCell::onClickBuyBtn(const Half& half)
{
    // One offer at a time for each row: m_offeredId has room for a single item, and the callbacks
    // rely on it.
    if (m_isBuying)
        return;
    ToolInfo& tool = toolOf(half.itemId);
    const int price = static_cast<int>(tool.price);
    // Only a resource has an amount to print on its icon; 0 leaves it out.
    const auto amount = static_cast<long>(tool.type == ToolInfo::resource ? integerOf(tool.getPara()) : 0);
    // Looked up before the dialog opens, because the dialog is a popup too and may then be the
    // current one. Outside a StoreView this is null, and the dialog keeps a count of 1 and has no
    // place for the goods to fly to.
    auto* store = dynamic_cast<StoreView*>(PopupViewController::getInstance()->getCurrentPopupView());
    StoreBuyConfirmDialog* dialog = StoreBuyConfirmDialog::show(
        CCCommonUtils::getIcon(std::to_string(half.itemId)), tool.getName(), localText(tool.des), price,
        tool.color, ObjectCallback::create(this, &StoreMallCell::onBuyTool),
        half.picBG->convertToWorldSpace({}), StoreBuyConfirmDialog::gold, amount);
    if (!dialog)
        return;
    // Set only once the dialog exists. Were it set earlier, a failed show would block the row, as
    // no close callback would clear it.
    m_isBuying = true;
    m_offeredId = half.itemId;
    dialog->setItemId(m_offeredId);
    dialog->setCloseCallback(VoidCallback::create(this, &StoreMallCell::onCloseConfirm));
    if (store)
    {
        // The slider goes as far as the gold does: 1000 gold at a price of 300 allows 3. With 200
        // gold the division gives 0, which is raised to 1, so the dialog still opens and can tell
        // what is lacking. The inner limit prevents a division by zero.
        dialog->showSliderBar(std::max(player().gold / std::max(price, 1), 1));
        dialog->setEffNodeRect(store->getBagTabRect());
    }
}

// The dialog hands over only the count; the item is the one that onClickBuyBtn remembered.
void StoreMallCell::onBuyTool(RefObject* count)
{
    auto* tools = ToolController::getInstance();
    if (!tools->buyTool(m_offeredId, numberIn(count, 1),
                        VoidCallback::create(this, &StoreMallCell::onRetBuyTool), 0, false, true,
                        "StoreMall"))
        tools->endPurchase(m_offeredId); // no reply will end the dialog's wait
}

void StoreMallCell::onRetBuyTool()
{
    // The notice carries no item id, so a waiting dialog would take it as the end of its own
    // purchase.
    if (m_isBuying) // else the player has closed the dialog, and may wait for another purchase
        post(StoreBuyConfirmDialog::bought);
    m_isBuying = false;
}

void StoreMallCell::onCloseConfirm()
{
    // The dialog calls this however it is closed, so the row can offer goods again even when
    // nothing was bought.
    m_isBuying = false;
}
