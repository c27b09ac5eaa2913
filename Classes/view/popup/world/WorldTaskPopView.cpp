/*
 * Runs the task panel: its two tabs, the row or rows of cells, and the buttons that refresh,
 * accept, give up and collect. onEnter asks for the tasks, and notices from the controller lead to
 * refreshTask or taskGot, which set the tab, rebuild the cells and so fill the detail area. m_tab,
 * m_selectedIndex and m_cells describe what is shown and must agree, while the tasks themselves
 * are read from the controller's lists whenever they are needed. m_awaitsOffers decides which tab
 * a list opens, and m_wait marks the button whose reply is due.
 */
#include "view/popup/world/WorldTaskPopView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCFloatingText.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ScalarIn.h"
#include "Net/command/WorldTaskCommands.h"
#include "controller/LocalController.h"
#include "controller/TouchSprite.h"
#include "controller/WorldTaskController.h"
#include "engine/action/Easings.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "engine/text/SystemLabel.h"
#include "model/WolrdTaskItemInfo.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/world/WorldTaskCell.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <utility>

namespace
{
constexpr int places = 6; // of either tab

WorldTaskController* controller()
{
    return WorldTaskController::getInstance();
}

int freeRefreshes()
{
    // Can fall to 0 or below once the free ones are used up; the callers test for more than 0.
    return controller()->getMaxRefreshCnt() - controller()->getCurRefreshCnt();
}

int freeAccepts()
{
    return controller()->getMaxAcceptCnt() - controller()->getCurAcceptCnt();
}

int refreshCost()
{
    // A cost of 0 stands for a free turn, on which payThen asks nothing. It is worked out anew at
    // each call, as the counts change with the controller's data.
    return freeRefreshes() > 0 ? 0 : controller()->getRefreshGold();
}

int acceptCost()
{
    return freeAccepts() > 0 ? 0 : controller()->getAccepGold();
}

/** Caption, coin and price, centred on the origin of what holds them. */
void showPriceRow(const Bound<SystemLabel>& caption, const char* textId, const Bound<Sprite>& coin,
                  const Bound<CCLabelQJ>& price, int gold)
{
    constexpr float gap = 5;
    caption->setString(localText(textId));
    price->setString(CC_ITOA(gold));
    const float captionWidth = caption->getContentSize().width;
    const float coinWidth = coin->boundingBox().size.width;
    const float priceWidth = price->getShownSize().width;
    // The texts are set first because their widths decide the row. With widths of 80, 30 and 40
    // and two gaps of 5 the row is 160 wide: the caption starts at -80, the coin's centre is at
    // 20, and the price runs from 40 to 80.
    caption->setPositionX(-(captionWidth + coinWidth + priceWidth + 2 * gap) / 2);
    coin->setPositionX(caption->getPositionX() + captionWidth + gap + coinWidth / 2);
    price->setPositionX(coin->getPositionX() + coinWidth / 2 + gap);
}

Spawn* shrinkTowards(const Point& place, float duration)
{
    return Spawn::create(EaseExponentialIn::create(MoveTo::create(duration, place)),
                         ScaleTo::create(duration, 0.5f));
}
} // namespace

WorldTaskPopView* WorldTaskPopView::create()
{
    return createWith<WorldTaskPopView>(&WorldTaskPopView::init);
}

WorldTaskPopView::~WorldTaskPopView()
{
    // Replies take the waiting sign down through refreshTask and taskGot. A panel that goes before
    // its reply has to do it here.
    m_wait.remove();
}

bool WorldTaskPopView::init()
{
    useSheets(this, {1003, 7});
    PopupBaseView::init();
    setIsHDPanel(true);
    setContentSize(Director::shared()->getWinSize());
    CCBLoadFile("WorldQuest", this, this);
    setTitleName(localText("7000057"));
    // Has to come before createScrollView, which gives the scroll view the room that m_topNode
    // leaves. The pad's change makes that node lower.
    if (CCCommonUtils::isPad())
        adjustTopWhenIPad();
    m_topNode->setPositionY(getNewBGHeight());
    createScrollView();
    moveInto(this, m_itemTipsNode); // above the scroll view

    CCCommonUtils::setButtonTitle(m_leftBtn, localText("7000040"));
    CCCommonUtils::setButtonTitle(m_rightBtn, localText("7000041"));
    // Gives the tab buttons a proper state before the first list arrives.
    setSelectedBtb(Tab::offered);
    const std::string language = CCCommonUtils::getLanguage();
    if (CCCommonUtils::isPad() && language != "zh_CN" && language != "zh_TW")
    {
        m_gotCostNode->setScale(0.8f);
        m_refreshCostNode->setScale(0.8f);
    }

    observeOnStage(this, WorldTaskController::refresh, &WorldTaskPopView::listCame);
    observeOnStage(this, WorldTaskController::showAccepted, &WorldTaskPopView::taskGot);
    // The notices marked Missed::forget start an animation or answer a tap, which are of no use
    // once their moment has passed.
    observeOnStage(this, WorldTaskController::givenUp, &WorldTaskPopView::taskGiveUp, Missed::forget);
    observeOnStage(this, WorldTaskController::rewarded, &WorldTaskPopView::taskGot);
    observeOnStage(this, WorldTaskController::accepted, &WorldTaskPopView::playGetTaskAct, Missed::forget);
    observeOnStage(this, WorldTaskCell::tapped, &WorldTaskPopView::taskClickCell, Missed::forget);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

/** A pad has room for one row of cells only. */
void WorldTaskPopView::adjustTopWhenIPad()
{
    const float width = getContentSize().width;
    // From 500 high it goes to 300. Tabs, cells, background and the text for an empty list are all
    // placed anew from this height.
    const float height = m_topNode->getContentSize().height * 3 / 5;
    m_topNode->setContentSize({width, height});
    const float tabY = height - 42.6f;
    m_leftBtn->setPositionY(tabY);
    m_rightBtn->setPositionY(tabY);

    const float tabHeight = m_rightBtn->getContentSize().height;
    const Size cellArea(width, height - tabHeight);
    m_cellNode->setContentSize(cellArea);
    m_cellNode->setPositionY(tabY - tabHeight / 2 - 5);
    m_topBackGround->setContentSize(cellArea);
    m_topBackGround->setPositionY(m_cellNode->getPositionY() - cellArea.height / 2);
    m_noTaskInfo->setPositionY(m_topBackGround->getPositionY());
}

void WorldTaskPopView::createScrollView()
{
    constexpr float gap = 20;
    // Reaches from the panel's lower edge to 20 below the top part: with m_topNode at 900 and 400
    // high, the view is 480 high.
    const Size size(getContentSize().width,
                    m_topNode->getPositionY() - m_topNode->getContentSize().height - gap);
    Node* container = Node::create();
    container->setContentSize(size);
    m_scrollView = ScrollView::create(size, container);
    m_scrollView->setDirection(ScrollDirection::vertical);
    m_scrollView->setIgnoreAnchorPointForPosition(false);
    m_scrollView->setAnchorPoint({0.5f, 1});
    // Takes the place that the layout gave m_middleNode, so it must run before that node moves
    // into the container and gets new coordinates.
    m_scrollView->setPosition(m_middleNode->getPositionX(), size.height);
    addChild(m_scrollView);

    moveInto(container, m_middleNode);
    m_middleNode->setPosition(size.width / 2, size.height);
}

void WorldTaskPopView::moveInto(Node* parent, Node* node)
{
    // A node that is already there is left as it is, so the call can be repeated freely.
    if (!parent || !node || node->getParent() == parent)
        return;
    // Between the two calls below no parent holds the node, and without this reference it could be
    // destroyed. The false keeps its actions and timers alive through the move.
    const CCSafeObject<Node> kept = node;
    node->removeFromParent(false);
    parent->addChild(node);
}

bool WorldTaskPopView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_backGround, m_topNode, m_topBackGround, m_leftBtn, m_rightBtn, m_cellNode, m_noTaskInfo,
                 m_noTaskITips, m_gotTaskLab, m_middleNode, m_backSprite1, m_backSprite2, m_taskType,
                 m_taskInfo, m_taskGoal, m_rewardLab, m_rewardNode, m_bottomNode, m_leftShowNode,
                 m_refreshBtn, m_refreshBtnLab, m_refreshCostNode, m_refreshTxt, m_freshGoldIcon,
                 m_refreshCost, m_bottomNode1, m_acceptBtn, m_gotTaskBtnLab, m_gotCostNode, m_gotCostTxt,
                 m_getGoldIcon, m_gotCost, m_bottomNode2, m_gotRewardBtn, m_gotRewardBtnLab, m_itemTipsNode,
                 m_itemTipsBack, m_itemName, m_itemDes);
}

ControlHandler WorldTaskPopView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    // The strings are the names by which the layout asks for its handlers, so they must change
    // together with it.
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onLeftBtnClick", &WorldTaskPopView::onLeftBtnClick)
        .does("onRightBtnClick", &WorldTaskPopView::onRightBtnClick)
        .does("onRefreshBtnClick", &WorldTaskPopView::onRefreshBtnClick)
        .does("onGetTaskBtnClick", &WorldTaskPopView::onGetTaskBtnClick)
        .does("onGetRewardBtnClick", &WorldTaskPopView::onGetRewardBtnClick);
}

void WorldTaskPopView::onEnter()
{
    PopupBaseView::onEnter();
    UserDefaults::shared()->setBool(WorldTaskList::panelOpenedKey, true);
    controller()->requesttaskInfo();
    m_wait.showOn(m_refreshBtn);
    // The list that comes next opens the offers, even if the player has gone to the other tab by
    // then.
    m_awaitsOffers = true;
}

Node* WorldTaskPopView::getGuideNode(const std::string& name)
{
    // A name that is not listed gives null, as may a node that the layout has not bound.
    const std::pair<const char*, Node*> nodes[] = {{"right", m_rightBtn},
                                                   {"left", m_leftBtn},
                                                   {"refresh", m_refreshBtn},
                                                   {"accept", m_acceptBtn},
                                                   {"list", m_cellNode}};
    for (const auto& [key, node] : nodes)
        if (name == key)
            return node;
    return nullptr;
}

// The tabs. A late reply shows its own, whichever the player has chosen meanwhile.

void WorldTaskPopView::setLeftTabData()
{
    refreshTask();
}

void WorldTaskPopView::setRightTabData()
{
    // Drops the expected offers, so that a list still on its way does not turn the panel back to
    // them. A press on the tab's button goes straight to taskGot and leaves them expected.
    m_awaitsOffers = false;
    taskGot();
}

void WorldTaskPopView::setSelectedBtb(Tab tab)
{
    m_tab = tab;
    // The button of the open tab is disabled, so a press can only lead to the other one.
    m_leftBtn->setEnabled(tab != Tab::offered);
    m_rightBtn->setEnabled(tab != Tab::accepted);
}

void WorldTaskPopView::listCame(RefObject* /*nothing*/)
{
    // The exchange stands first so that it runs in both cases: the flag serves for one list and is
    // cleared even when the offers are open anyway.
    if (std::exchange(m_awaitsOffers, false) || m_tab == Tab::offered)
    {
        refreshTask();
        post(TouchSprite::paysBelow); // for another task, or for other offers
    }
    else
        taskGot();
}

void WorldTaskPopView::refreshTask()
{
    // Set before the cells are rebuilt, as refreshTaskInfo goes by m_tab to choose what a task
    // gets.
    setSelectedBtb(Tab::offered);
    m_wait.remove();
    const ValueArray* tasks = controller()->getRefreshTaskList();
    const bool isEmpty = tasks->count() == 0;
    m_gotTaskLab->setString("");
    m_noTaskInfo->setString(isEmpty ? localText("7000042") : "");
    m_noTaskITips->setString(isEmpty ? localText("7000043") : "");
    m_leftShowNode->setVisible(true);
    // With no offers there is nothing to accept, but the refresh button stays.
    m_bottomNode1->setVisible(!isEmpty);
    m_bottomNode2->setVisible(false);
    showPrices();
    refreshCells(tasks);
}

void WorldTaskPopView::showPrices()
{
    // Each button shows either a caption with the free turns left or a row with the price, and the
    // other is emptied or hidden. With 3 turns a day and 1 used, the caption says 2.
    const bool refreshIsFree = freeRefreshes() > 0;
    m_refreshBtnLab->setString(refreshIsFree ? localText("7000046", {CC_ITOA(freeRefreshes())}) : "");
    m_refreshCostNode->setVisible(!refreshIsFree);
    if (!refreshIsFree)
        showPriceRow(m_refreshTxt, "7000045", m_freshGoldIcon, m_refreshCost, refreshCost());

    const bool acceptIsFree = freeAccepts() > 0;
    m_gotTaskBtnLab->setString(acceptIsFree ? localText("7000048", {CC_ITOA(freeAccepts())}) : "");
    m_gotCostNode->setVisible(!acceptIsFree);
    if (!acceptIsFree)
        showPriceRow(m_gotCostTxt, "7000047", m_getGoldIcon, m_gotCost, acceptCost());
}

void WorldTaskPopView::taskGot(RefObject* /*nothing*/)
{
    setSelectedBtb(Tab::accepted);
    m_wait.remove();
    const ValueArray* tasks = controller()->getTaskList();
    // Held to the number of places, so the text cannot read more than "6/6".
    const int count = std::min<int>(tasks->count(), places);
    m_gotTaskLab->setString(localText("7000052", {CCCommonUtils::format("%d/%d", count, places)}));
    m_noTaskInfo->setString(count == 0 ? localText("7000042") : "");
    m_noTaskITips->setString(count == 0 ? localText("7000044") : "");
    m_leftShowNode->setVisible(false);
    m_bottomNode1->setVisible(false);
    // Hidden until refreshCells reaches showRewardButton, which shows it again if the first task
    // is running or has ended. With an empty list it stays hidden.
    m_bottomNode2->setVisible(false);
    refreshCells(tasks);
}

/** The first is selected. */
void WorldTaskPopView::refreshCells(const ValueArray* tasks)
{
    // The old cells leave the node and the vector together, so that an index means the same cell
    // in both.
    m_cellNode->removeAllChildren();
    m_cells.clear();
    const bool isPad = CCCommonUtils::isPad();
    const int count = std::min<int>(tasks->count(), places);
    const int columns = isPad ? places : 3;
    const float height = m_cellNode->getContentSize().height;
    // Off a pad, with an area 400 high, up to three cells hang from 300 in a single row. With
    // more, the rows hang from 400 and 220, as rowStep is 400 / 2 - 20 = 180.
    const float top = isPad ? height * 3.5f / 4 : count <= columns ? height * 3 / 4 : height;
    const float columnStep = getContentSize().width / static_cast<float>(columns) * (isPad ? 0.92f : 1);
    const float rowStep = height / 2 - 20;
    for (int i = 0; i < count; ++i)
    {
        WorldTaskCell* cell = WorldTaskCell::create(static_cast<const WolrdTaskItemInfo*>(tasks->get(i)));
        cell->setScale(isPad ? 0.8f : 1);
        cell->setPosition(static_cast<float>(i % columns) * columnStep,
                          top - static_cast<float>(i / columns) * rowStep);
        // The tag is the task's index in the list. It comes back in the tapped notice, and
        // taskClickCell uses it as the place.
        m_cellNode->addChild(cell, 0, i);
        m_cells.emplace_back(cell);
    }
    refreshTaskInfo(0, tasks);
    setSelectedCellByIndex(0);
}

void WorldTaskPopView::setSelectedCellByIndex(int index)
{
    m_selectedIndex = index;
    for (int i = 0; i < std::ssize(m_cells); ++i)
        m_cells[i]->setSelectStatus(i == index);
}

const WolrdTaskItemInfo* WorldTaskPopView::selectedIn(const ValueArray* tasks) const
{
    // The index belongs to the tab that is open, so the caller has to pass that tab's list; with
    // the other it would find an unrelated task. Null comes back when the list has become too
    // short, as for index 2 in a list of two.
    if (m_selectedIndex >= static_cast<int>(tasks->count()))
        return nullptr;
    return static_cast<const WolrdTaskItemInfo*>(tasks->get(m_selectedIndex));
}

void WorldTaskPopView::taskClickCell(RefObject* index)
{
    const int place = numberIn(index);
    // Takes the list of the open tab, the one the cells were made from.
    refreshTaskInfo(place,
                    m_tab == Tab::offered ? controller()->getRefreshTaskList() : controller()->getTaskList());
    setSelectedCellByIndex(place);
}

// A cell that leaves its list

void WorldTaskPopView::playGetTaskAct(RefObject* /*nothing*/)
{
    CCCommonUtils::flyUiResText("+1", m_topNode, m_rightBtn->getPosition(), {0, 255, 0},
                                FloatingTypeEnum::shortRise, 30);
    // The flying cell is a child of the panel by now, so a list that arrives meanwhile and
    // rebuilds the cells does not cut the flight short. RemoveSelf clears it away at the end.
    if (Node* cell = detachSelectedCell())
        cell->runAction(Sequence::create(shrinkTowards(placeOf(m_rightBtn), 0.7f), DelayTime::create(0.15f),
                                         RemoveSelf::create()));
}

void WorldTaskPopView::taskGiveUp(RefObject* /*nothing*/)
{
    CCCommonUtils::flyUiResText("-1", m_topNode, m_rightBtn->getPosition(), {255, 0, 0},
                                FloatingTypeEnum::fall, 30);
    if (Node* cell = detachSelectedCell())
    {
        // Turns two and a quarter times in its one second, while it moves and shrinks.
        Spawn* tumble = Spawn::create(shrinkTowards(placeOf(m_gotRewardBtn), 1), RotateTo::create(1, 810));
        cell->runAction(Sequence::create(tumble, DelayTime::create(0.2f), RemoveSelf::create()));
    }
    // Comes last: it empties m_cellNode, which the cell must have left by then, and resets the
    // index by which the cell was found.
    taskGot();
}

Node* WorldTaskPopView::detachSelectedCell()
{
    // A cell that has finished its flight can still be in m_cells, but it no longer has a parent.
    if (m_selectedIndex >= std::ssize(m_cells) || !m_cells[m_selectedIndex]->getParent())
        return nullptr;
    Node* cell = m_cells[m_selectedIndex];
    const Size size = cell->getContentSize();
    // Measured before the move, while the cell's position still belongs to its old parent.
    const Point corner = placeOf(cell);
    moveInto(this, cell);
    // The cell shrinks and turns around its middle from here on. Its position moves along by half
    // its size, so that at full scale it does not jump: a cell of 240 by 200 goes 120 right and
    // 100 down from its corner.
    cell->setAnchorPoint({0.5f, 0.5f});
    cell->setPosition(corner + Point(size.width, -size.height) / 2);
    cell->stopAllActions();
    return cell;
}

Point WorldTaskPopView::placeOf(const Node* node) const
{
    // Goes by way of the window's coordinates, since the node may hang under another parent. It
    // gives the place of the node's anchor, or the origin for null.
    return node ? convertToNodeSpace(node->convertToWorldSpaceAR({})) : Point();
}

// Buttons

void WorldTaskPopView::onLeftBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    setLeftTabData();
}

void WorldTaskPopView::onRightBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    taskGot();
}

// Runs the deed at once if it is free or if a payment of its kind has been marked for today;
// otherwise a question comes first. The price is passed as a function, so that the dialog can ask
// for it itself.
void WorldTaskPopView::payThen(int (*priceNow)(), const char* markName, const char* questionId,
                               const char* buttonId, Handler<> deed)
{
    const int cost = priceNow();
    if (cost == 0)
        return deed(this);
    // Tested ahead of the day's mark, so a player who agreed earlier is still stopped here without
    // enough gold.
    if (!hasGold(cost))
        return;
    const std::string mark = controller()->createCostKeyByStr(markName);
    if (controller()->getTodayCostGoldByKey(mark.c_str()))
        return deed(this);
    // Identifies the offer by its uuid and not by its pointer, as the list may be filled anew
    // while the question is open. The question is about the offer that was selected when it was
    // asked.
    const auto chosen = [this]
    {
        const WolrdTaskItemInfo* task = selectedIn(controller()->getRefreshTaskList());
        return task ? task->uuid : "";
    };
    // Holds the panel for as long as the dialog keeps this callback. The day is marked only if
    // gold is really due, so a turn that has become free does not silence later questions.
    const auto pay = [view = CCSafeObject<WorldTaskPopView>(this), mark, deed](int gold)
    {
        if (gold > 0)
            controller()->setTodayCostGoldByKey(mark.c_str());
        deed(view);
    };
    YesNoDialog::showButtonAndGold(localText(questionId), nullptr, localText(buttonId), cost, "")
        ->about([chosen, uuid = chosen()] { return chosen() == uuid; })
        ->costs(priceNow, pay);
}

void WorldTaskPopView::onRefreshBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    payThen(refreshCost, "WORLD_TASK_FRESH_COST_KEY", "7000054", "104932", &WorldTaskPopView::doRefreshClick);
}

void WorldTaskPopView::doRefreshClick()
{
    // Sign and flag are set before the command goes out, so that they are in place whenever its
    // reply comes.
    m_wait.showOn(m_refreshBtn);
    m_awaitsOffers = true;
    (new WorldTaskRefresh(refreshCost()))->sendAndRelease();
}

void WorldTaskPopView::onGetTaskBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // With all six places taken the player is told so before any price comes up. Without a
    // selected offer the press does nothing.
    if (controller()->getTaskList()->count() >= places)
        YesNoDialog::showYesDialog(localText("7000056"));
    else if (selectedIn(controller()->getRefreshTaskList()))
        payThen(acceptCost, "WORLD_TASK_ACCEPT_COST_KEY", "7000055", "7000047",
                &WorldTaskPopView::doAcceptClick);
}

void WorldTaskPopView::doAcceptClick()
{
    // Looked up again and not handed over from the press, because the list can have changed while
    // the question was open.
    const WolrdTaskItemInfo* task = selectedIn(controller()->getRefreshTaskList());
    if (!task)
        return;
    m_wait.showOn(m_acceptBtn);
    m_awaitsOffers = true;
    (new WorldTaskAccept(task->uuid, acceptCost()))->sendAndRelease();
}

void WorldTaskPopView::onGetRewardBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const WolrdTaskItemInfo* task = selectedIn(controller()->getTaskList());
    if (!task)
        return;
    if (m_gotRewardBtn->getTag() == giveUpTag)
    {
        // Giving up cannot be undone by a press here, so the question is tied to one task: it
        // holds while the selected task still has the same uuid.
        const auto isStill = [this, uuid = task->uuid]
        {
            const WolrdTaskItemInfo* chosen = selectedIn(controller()->getTaskList());
            return chosen && chosen->uuid == uuid;
        };
        // No dialog may come back, hence the test before the condition is attached.
        if (YesNoDialog* question = YesNoDialog::showYesDialog(
                localText("7000053"), false, VoidCallback::create(this, &WorldTaskPopView::doGiveUpClick)))
            question->about(isStill);
    }
    else if (m_gotRewardBtn->getTag() == collectTag)
    {
        (new WorldTaskGetReward(task->uuid))->sendAndRelease();
        m_wait.showOn(m_gotRewardBtn);
    }
}

void WorldTaskPopView::doGiveUpClick()
{
    // The question took time, so the task is looked up afresh; if the list has become too short,
    // nothing is sent.
    if (const WolrdTaskItemInfo* task = selectedIn(controller()->getTaskList()))
    {
        (new WorldTaskGiveUp(task->uuid))->sendAndRelease();
        m_wait.showOn(m_gotRewardBtn);
    }
}
