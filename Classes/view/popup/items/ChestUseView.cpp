/*
 * Shows rewards in a panel as high as its rows need, for an opened chest or for a day of the
 * sign-in. RewardPanel loads the layout and the list, fits the panel and runs the table; its
 * subclasses fill the rows and decide how touches close it. Both call load, fitPanel and addTable
 * in that order, as the table takes its size from the fitted node. ChestUseView first reorders and
 * merges the list, and hands the rewards over once, on a server message or on exit. ChestRDView
 * only displays.
 */
#include "view/popup/items/ChestUseView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/NetController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/PortActController.h"
#include "controller/RewardController.h"
#include "controller/ToolController.h"
#include "engine/director/Director.h"
#include "view/popup/items/ChestUseViewCell.h"
#include "view/shapes/OnStage.h"

namespace
{
constexpr Size rowSize{500, 56};

/** The height of the panel, and which of the ornaments along its sides lie within it. */
struct PanelHeight
{
    float background;
    std::vector<int> hidden; // tags
    float lowestRise;        // of the lowest ornament above its neighbour
};

// Entry 0 is for one row. The background and the rise of the lowest ornament add up to 402 in each
// entry, for example 157 + 245 and 332 + 70, so a change to one needs a change to the other.
const PanelHeight panelHeights[] = {
    {157, {2, 3, 4, 5}, 245}, {227, {2, 4, 5}, 175}, {262, {4, 5}, 140}, {332, {5}, 70}, {402, {}, 0},
};

const ValueDict* thingOf(const ValueDict* reward)
{
    return reward->dict("value");
}
} // namespace

// What both panels have in common

bool RewardPanel::load(ValueDict* data)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    setCleanFunction([] { CCLoadSprite::releaseDynamicResourceByType(CCLoadSpriteType::goods); });
    loadLayout(this, "ChestUseView", Director::shared()->getWinSize());
    // Without data or effects m_rewards stays null, and the panel still opens, with an empty row.
    if (const ValueDict* effects = data ? data->getDict("itemEffectObj") : nullptr)
        m_rewards = effects->getArray("reward");
    return true;
}

bool RewardPanel::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_sprBG, m_subNode, m_tableNode, m_titleLabel, m_bgNode);
}

void RewardPanel::fitPanel(int maxRows)
{
    enum Ornament
    {
        second = 3,
        lastButOne = 5,
        lowest = 6
    };
    const int rows = rowCount();
    // Beyond maxRows the layout's own sizes stay and the table scrolls. The check also keeps rows
    // - 1 within panelHeights, as long as maxRows is at most 5.
    if (rows < 1 || rows > maxRows)
        return;
    const PanelHeight& height = panelHeights[rows - 1];
    const auto ornament = [this](int tag) { return m_bgNode->getChildByTag(tag); };
    for (const int tag : height.hidden)
        if (Node* hidden = ornament(tag))
            hidden->setVisible(false);
    // Follows the shorter background: with two rows the ornament sits 175 above its neighbour.
    if (ornament(lowest) && ornament(lastButOne))
        ornament(lowest)->setPositionY(ornament(lastButOne)->getPositionY() + height.lowestRise);
    if (rows == 2 && ornament(second))
        ornament(second)->moveBy(0, 35);
    if (rows == 3)
    {
        m_titleLabel->moveBy(0, 5);
        m_tableNode->moveBy(0, 10);
    }
    // addTable reads this size. Two rows give 500 by 112.
    m_tableNode->setContentSize({rowSize.width, rowSize.height * static_cast<float>(rows)});
    m_sprBG->setContentSize({612, height.background});
}

void RewardPanel::addTable(int touchPriority)
{
    TableView* table = TableView::create(this, m_tableNode->getContentSize());
    table->setDirection(ScrollDirection::vertical);
    table->setVerticalFillOrder(TableFillOrder::topDown);
    table->setTouchPriority(touchPriority);
    table->setDelegate(this);
    m_tableNode->addChild(table);
    table->reloadData();
}

Size RewardPanel::cellSizeForTable(TableView* /*table*/)
{
    return rowSize;
}

int RewardPanel::numberOfCellsInTableView(TableView* /*table*/)
{
    // Without a list there is still one row, which tableCellAtIndex leaves unfilled; a list that
    // is empty gives none.
    return m_rewards ? m_rewards->count() : 1;
}

TableViewCell* RewardPanel::tableCellAtIndex(TableView* table, int index)
{
    auto* row = dynamic_cast<ChestUseViewCell*>(table->dequeueCell());
    if (!row)
        row = ChestUseViewCell::create();
    // Guards the row that stands in for a null list, where m_rewards can't be asked.
    if (index < rowCount())
        fillRow(row, CCCommonUtils::castDict(m_rewards->get(index)));
    return row;
}

// The chest

ChestUseView* ChestUseView::create(ValueDict* data)
{
    return createWith<ChestUseView>(&ChestUseView::init, data);
}

bool ChestUseView::init(ValueDict* data)
{
    if (!load(data))
        return false;
    // Merging comes before fitPanel, because it lowers the number of rows that the height depends
    // on.
    if (m_rewards)
    {
        moveExperienceToFront();
        mergeSameThings();
    }
    fitPanel(4);
    m_titleLabel->setString(localText("107502"));
    addTable(-101);
    touchesOnStage(this, -100, Swallow::yes);
    observeOnStage(this, NetController::messageComes, &ChestUseView::giveRewards, Missed::forget);
    return true;
}

void ChestUseView::moveExperienceToFront()
{
    for (int i = 0; i < m_rewards->count(); ++i)
    {
        // Held by a safe pointer, since removeAt may drop the last other reference before insert
        // takes it again.
        const CCSafeObject<ValueDict> reward = CCCommonUtils::castDict(m_rewards->get(i));
        if (reward->getInt("type") != RewardController::experience)
            continue;
        m_rewards->removeAt(i);
        m_rewards->insert(0, reward);
        // Only the first experience reward moves; stopping here also avoids going on through a
        // list that has just changed.
        return;
    }
}

void ChestUseView::mergeSameThings()
{
    m_mergedRewards = ValueArray::create();
    // No step in the header: after a removal the next reward has moved to index i.
    for (int i = 0; i < m_rewards->count();)
    {
        ValueDict* reward = CCCommonUtils::castDict(m_rewards->get(i));
        const ValueDict* thing = thingOf(reward);
        const int id = thing->getInt("itemId");
        Sum& sum = m_sums[id];
        ++sum.pieces;
        if (reward->getInt("type") == RewardController::goods)
            sum.gain = thing->getInt("count") - toolOf(id).getCNT();
        // Goods carry the new total, so the gain is that total less what the player owns now, and
        // the last piece decides. With 10 owned, totals of 12 and then 15 leave a gain of 5. This
        // works only before the rewards are given.
        if (id == 0 || sum.pieces == 1)
        {
            ++i;
            continue;
        }
        // Added before it is removed, so that the reward stays alive; it is still needed in
        // giveRewards.
        m_mergedRewards->add(reward);
        m_rewards->removeAt(i);
    }
}

void ChestUseView::fillRow(ChestUseViewCell* row, const ValueDict* reward)
{
    const int type = reward->getInt("type");
    const ValueDict* thing = thingOf(reward);
    const int id = thing->getInt("itemId");
    std::string name = RewardController::getInstance()->getNameByType(type, id);
    int count = reward->getInt("value");
    // Merged equipment counts its pieces and goods show their gain; other types show the value
    // that came with them.
    if (type == RewardController::equip)
        count = m_sums[id].pieces;
    else if (type == RewardController::goods)
        count = m_sums[id].gain;
    if (id == 200705 || id == 200719) // their names have a place for a parameter
        name = localText(rowOf(id)->getText("name"), {thing->getText("para2")});
    row->setData(id, name, count, type);
}

void ChestUseView::onExit()
{
    // The last chance to give the rewards, for a panel closed before a message came. It comes
    // before the refresh is posted, so that listeners find them already given.
    giveRewards();
    RewardPanel::onExit();
    post("msg.trial.refresh");
}

/** The list itself stays for the rows. */
void ChestUseView::giveRewards(RefObject* /*object*/)
{
    // Past this check m_mergedRewards exists too, as init makes it whenever there is a list.
    if (!m_rewards || m_isGiven)
        return;
    // Set before anything is handed out, so that a call that comes back here through the
    // notification gives nothing twice.
    m_isGiven = true;
    const CCSafeObject<ValueArray> all = ValueArray::create();
    all->addAll(m_rewards);
    // The merged ones follow the rows they belong to, which keeps the totals of an item in their
    // order: 12, then 15.
    all->addAll(m_mergedRewards);
    RewardController::getInstance()->retReward(all, true);
    post(ToolController::refreshToolData);
}

bool ChestUseView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Takes the touch wherever it begins, so that ccTouchEnded can judge by where it ends.
    return true;
}

void ChestUseView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_sprBG, touch))
        closeSelf();
}

// The sign-in

ChestRDView* ChestRDView::create(ValueDict* data)
{
    return createWith<ChestRDView>(&ChestRDView::init, data);
}

void ChestRDView::open(const ValueArray* rewards, int day)
{
    // The panel gets a list of its own, as the caller's is const and may change later.
    ValueArray* copies = ValueArray::create();
    copies->addAll(rewards);
    ValueDict* effect = ValueDict::create();
    effect->set("reward", copies);
    ValueDict* data = ValueDict::create();
    data->set("itemEffectObj", effect);
    data->set("day", std::to_string(day));
    PopupViewController::getInstance()->addPopupView(create(data), false, false);
}

bool ChestRDView::init(ValueDict* data)
{
    if (!load(data))
        return false;
    const int day = data && data->has("itemEffectObj") ? data->getInt("day") : 0;
    fitPanel(5);
    // Moves the content down by 35 for each row fewer than five, half of the 70 between the taller
    // backgrounds: two rows give 105. The parts named after m_subNode are passed to partsOf for
    // the choice.
    if (m_subNode)
        for (Node* part : partsOf(m_subNode, m_bgNode, m_sprBG))
            part->moveBy(0, -static_cast<float>(70 * (5 - rowCount()) / 2));
    // On day 5 of a new player, day 3 counts as reached and day 6 doesn't. The daily sign-in is
    // tested before this, since its 99999 is no real day.
    const bool isReached = PortActController::getInstance()->m_newPlayerDay >= day;
    m_titleLabel->setString(localText(day == dailySignIn ? "106051" : isReached ? "115216" : "101303"));
    addTable(1);
    touchesOnStage(this, 1, Swallow::yes);
    return true;
}

void ChestRDView::fillRow(ChestUseViewCell* row, const ValueDict* reward)
{
    const int type = reward->getInt("type");
    const ValueDict* thing = thingOf(reward);
    const int id = thing->getInt("id");
    // "num" goes before "value" where the reward has both.
    const int amount = thing->has("num") ? thing->getInt("num") : reward->getInt("value");
    row->setData(id, RewardController::getInstance()->getNameByType(type, id), amount, type);
}

Size ChestRDView::tableCellSizeForIndex(TableView* /*table*/, int /*index*/)
{
    return rowSize;
}

bool ChestRDView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Unlike the chest, this panel closes as soon as a touch begins beside it, and leaves touches
    // on it alone.
    if (isTouchInside(m_sprBG, touch))
        return false;
    closeSelf();
    return true;
}
