/*
 * Lists the bag's items in a table whose rows hold several slots, and plays the effect when one is
 * used. generateData filters and sorts the items and packs their ids into one string per row,
 * which the cells receive. The selected item lies in ToolController; its row is the tall one, so a
 * changed selection needs a rebuild of the list. Notices arrive in refreashData, which starts an
 * effect or rebuilds at once, and an effect rebuilds when it ends.
 */
#include "view/popup/store/StoreBagView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/GuideController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/ItemId.h"
#include "view/popup/store/StoreBagViewCell.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"

#include <algorithm>

namespace
{
constexpr size_t fewestRows = 10;
constexpr int dragonItems[] = {ItemId::dragonGift, ItemId::secondDragonGift};

// A reference into the controller, so assigning to the result changes the selection there. 0 means
// that nothing is selected.
int& selectedItem()
{
    return ToolController::getInstance()->m_currentUseItemId;
}

bool sortByUseOder(int one, int other)
{
    return toolOf(one).orderNum < toolOf(other).orderNum;
}
} // namespace

StoreBagView* StoreBagView::create()
{
    return createWith<StoreBagView>(&StoreBagView::init);
}

bool StoreBagView::init()
{
    loadLayout(this, "StoreBagView");
    // The layout is drawn for a fixed window height, and the list takes up the difference. This
    // comes before the table is created, which copies the list's size.
    m_infoList->growBy(0, Director::shared()->getWinSize().height - BagMeasures::get().layoutWindowHeight);

    m_table = TableView::create(this, m_infoList->getContentSize());
    m_table->setDirection(ScrollDirection::vertical);
    m_table->setVerticalFillOrder(TableFillOrder::topDown);
    m_table->setTouchPriority(1);
    m_infoList->addChild(m_table);
    touchesOnStage(this, 1, Swallow::no);
    for (const char* notice : {StoreBagCell::showDescription, ToolController::refreshToolData})
        observeOnStage(this, notice, &StoreBagView::refreashData, Missed::forget);
    return true;
}

bool StoreBagView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_infoList);
}

Node* StoreBagView::getGuideNode(const std::string& name)
{
    // tableCellAtIndex notes the dragon row when it fills it; the other names point at the first
    // row.
    const StoreBagCell* cell = cellAt(name == "GD_dragon" ? m_dragonRow : 0);
    if (!cell)
        return nullptr;
    if (name == "GD_first" || name == "GD_freebuff" || name == "GD_dragon")
        return cell->getFirstSlot();
    return name == "GD_use" ? cell->getUseButton() : nullptr;
}

// On and off the stage

void StoreBagView::onEnter()
{
    Node::onEnter();
    refreshView();
}

void StoreBagView::onExit()
{
    ToolController::getInstance()->m_newTools.clear();
    removeEffect(); // it would stand still when the page comes back
    Node::onExit();
}

// The list

void StoreBagView::refreshView()
{
    generateData();
    m_table->reloadData();
}

void StoreBagView::generateData()
{
    m_items.clear();
    for (const int id : ToolController::getInstance()->m_bagTools)
        if (toolOf(id).getCNT() > 0 && toolOf(id).isShow != 1)
            m_items.push_back(id);
    // Stable, so items with the same orderNum keep the order they have in the bag.
    std::ranges::stable_sort(m_items, sortByUseOder);
    // These steps of the tutorial point at the first slot.
    const std::string step = GuideController::share()->getCurrentId();
    if (const auto taught = std::ranges::find(m_items, ItemId::tutorialItem);
        taught != m_items.end() && (step == "3072103" || step == "3072104"))
        std::iter_swap(taught, m_items.begin());

    const auto slots = static_cast<size_t>(BagMeasures::get().slots);
    // Rounds up: with 4 slots, 9 items give (9 + 3) / 4 = 3 rows. A full row reads like 1:2:3:4,
    // while the ninth item alone gives 9: with the colon at its end.
    m_rows.assign((m_items.size() + slots - 1) / slots, "");
    for (size_t i = 0; i < m_items.size(); ++i)
        m_rows[i / slots] += std::to_string(m_items[i]) + (i % slots == slots - 1 ? "" : ":");
    m_rows.resize(std::max(m_rows.size(), fewestRows), "-1:-1:-1:-1");
    // An item that was used up or is no longer listed loses the selection, so no row stays open
    // for it.
    if (rowOf(selectedItem()) < 0)
        selectedItem() = 0;
}

int StoreBagView::rowOf(int itemId) const
{
    const auto found = std::ranges::find(m_items, itemId);
    // With 4 slots the item at position 5 is in row 1. An item that is not listed gives -1, which
    // matches no row of the table.
    return found == m_items.end() ? -1 : static_cast<int>(found - m_items.begin()) / BagMeasures::get().slots;
}

StoreBagCell* StoreBagView::cellAt(int row) const
{
    return static_cast<StoreBagCell*>(m_table->cellAtIndex(row));
}

int StoreBagView::numberOfCellsInTableView(TableView* /*table*/)
{
    return static_cast<int>(m_rows.size());
}

Size StoreBagView::tableCellSizeForIndex(TableView* table, int index)
{
    if (index >= numberOfCellsInTableView(table))
        return {};
    const BagMeasures& measures = BagMeasures::get();
    return {measures.rowWidth, index == rowOf(selectedItem()) ? measures.openHeight : measures.closedHeight};
}

TableViewCell* StoreBagView::tableCellAtIndex(TableView* table, int index)
{
    if (index >= numberOfCellsInTableView(table))
        return nullptr;
    for (const int item : dragonItems)
        if (rowOf(item) == index)
            m_dragonRow = index;
    auto* cell = static_cast<StoreBagCell*>(table->dequeueCell());
    if (!cell)
        return StoreBagCell::create(m_rows[index], m_infoList);
    cell->setData(m_rows[index]);
    return cell;
}

void StoreBagView::refreashData(RefObject* object)
{
    if (!object && m_effect) // its end rebuilds the list
        return;
    if (const auto* used = dynamic_cast<BoxedInt*>(object); used && startEffect(used->getValue()))
        return;
    // The array carries a row's text and a number that is negative when nothing opens. Room is
    // made before the rebuild, which then keeps the new place.
    if (const auto* choice = dynamic_cast<ValueArray*>(object);
        choice && choice->count() >= 2 && choice->getInt(1) >= 0)
        makeRoomBelow(choice->getText(0));
    rebuildInPlace();
}

/** Scrolls up when the description would open below the list's edge. */
void StoreBagView::makeRoomBelow(const std::string& row)
{
    const auto found = std::ranges::find(m_rows, row);
    if (found == m_rows.end())
        return;
    const BagMeasures& measures = BagMeasures::get();
    const auto rowsBelow = static_cast<float>(m_rows.end() - found - 1);
    // Counts the rows below as closed. With rows of 100 and 150 needed, the last row gives -150,
    // so a list resting at 0 is moved to 150. Three rows below give 150, and nothing moves.
    const float bottom = rowsBelow * measures.closedHeight - measures.roomBelow;
    const Point offset = m_table->getContentOffset();
    if (bottom < -offset.y)
        m_table->setContentOffset({offset.x, -bottom}, false);
}

void StoreBagView::rebuildInPlace()
{
    // The reload loses the place, so the distance from the top is measured first. At -300 with the
    // top at -500 it is 200; if the open row moves the top to -620, the list goes to -420 and the
    // rows above stay where they were.
    const float belowTop = m_table->getContentOffset().y - m_table->minContainerOffset().y;
    refreshView();
    const float top = m_table->minContainerOffset().y;
    // A list that has become shorter leaves no gap at its end.
    m_table->setContentOffset({0, std::max(top, std::min(top + belowTop, 0.f))}, false);
}

// The effect of a use

/** False when the item's slot is not there to start from. */
bool StoreBagView::startEffect(int itemId)
{
    constexpr int iconSize = 120;
    StoreBagCell* cell = cellAt(rowOf(itemId));
    // m_items dates from the last rebuild, so an item whose last piece has just been used can
    // still be found in its slot.
    if (!cell || itemId != selectedItem())
        return false;
    removeEffect();
    Node* sparks = Node::create();
    sparks->setScale(1.5f);
    addParticles(sparks, "MallBagUse_", 3);
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(itemId)), true,
                                              CCLoadSpriteType::goods);
    if (!icon)
        return false;
    m_effectIcon = CCCommonUtils::setSpriteMaxSize(icon, iconSize);

    Point start;
    // The cell fills in start, which is then converted from the stage to the list.
    cell->playUseEffect(start);
    m_effect = Node::create();
    m_effect->addChild(sparks);
    m_effect->addChild(icon);
    m_effect->setPosition(m_infoList->convertToNodeSpace(start));
    m_infoList->addChild(m_effect);
    // With pieces left the icon swells and shrinks back within a second. After the last one it
    // stops at 1.2 after half a second, and playUseAllEffect takes over.
    if (toolOf(itemId).getCNT() > 0)
        icon->runAction(Sequence::create(ScaleTo::create(0.5f, 1.5f), ScaleTo::create(0.5f, 1),
                                         VoidCallback::create(this, &StoreBagView::finishEffect)));
    else
        icon->runAction(Sequence::create(ScaleTo::create(0.35f, 1.5f), ScaleTo::create(0.15f, 1.2f),
                                         VoidCallback::create(this, &StoreBagView::playUseAllEffect)));
    return true;
}

/** The last piece vanishes. */
void StoreBagView::playUseAllEffect()
{
    // Both actions run side by side. The two scalings add up to 0.5 seconds like the fading, so
    // finishEffect comes when both are done.
    m_effectIcon->runAction(Sequence::create(ScaleTo::create(0.15f, 1.5f), ScaleTo::create(0.35f, 0)));
    m_effectIcon->runAction(
        Sequence::create(FadeOut::create(0.5f), VoidCallback::create(this, &StoreBagView::finishEffect)));
}

void StoreBagView::finishEffect()
{
    removeEffect();
    rebuildInPlace();
}

void StoreBagView::removeEffect()
{
    if (m_effect)
        m_effect->removeFromParent(true);
    // The icon is a child of m_effect and goes with it, so both pointers are cleared. A null
    // m_effect also tells refreashData that no effect is running.
    m_effect = m_effectIcon = nullptr;
}

// A tap beside the list closes the description.

bool StoreBagView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return !isTouchInside(m_infoList, touch);
}

void StoreBagView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A drag does not close the description, and without a selection there is nothing to rebuild.
    if (!isTap(touch, StoreBagCell::tapLimit) || selectedItem() == 0)
        return;
    selectedItem() = 0;
    rebuildInPlace();
}
