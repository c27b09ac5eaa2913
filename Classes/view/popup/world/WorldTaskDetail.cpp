/*
 * Fills the detail area for the selected task and answers touches in it. refreshTaskInfo is the
 * way in: it clears what the last task added, then works from top to bottom, since each part's
 * place depends on the measured height of the one before. The sum of the heights sizes the scroll
 * container and places the buttons under the background. The frames of reward items are kept in
 * m_rewardFrames, where ccTouchBegan looks for the one to explain. The action buttons and the link
 * close the panel on their way to the map.
 */
#include "view/popup/world/WorldTaskPopView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCRichLabel/CCRichLabelTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "Net/command/HuntCommands.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/RewardController.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "controller/WorldTaskController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "model/WolrdTaskItemInfo.h"
#include "view/popup/world/GoToTile.h"
#include "view/popup/world/WorldTaskCell.h"

#include <algorithm>

// The lower half of the task panel. Its heights run downward from 0, its widths from the middle.

namespace
{
// Types of tasks; 1 and 2 are whatever the server counts.
constexpr int firstType = 1;
constexpr int monsterHunt = 3;
// Its goal is a tile, not a count: it gets a link in place of the goal line, and a bar that runs
// with a march's time.
constexpr int treasureHunt = 4;

// What is added to the detail area for one task
constexpr int actionButtonTag = 110;
constexpr int barTag = 112;
constexpr int linkTag = 999;

constexpr float rowHeight = 80;
constexpr size_t mostItems = 5;
constexpr float rewardFontSize = 22;

std::string textOf(const std::string& rowId, const char* column)
{
    return localText(CCCommonUtils::getPropById(rowId, column));
}

const char* descriptionColumn(const WolrdTaskItemInfo& task)
{
    if (task.state == WolrdTaskItemInfo::failed)
        return "fail_describe";
    return task.state == WolrdTaskItemInfo::completed ? "succeed_des" : "describe";
}

/** Of a label that hangs from its position. */
float lowerEdgeOf(const Bound<SystemLabel>& label)
{
    // A label at -20 that is 50 high ends at -70. The text must be set before this is asked, as it
    // decides the height.
    return label->getPositionY() - label->getContentSize().height;
}

CCLabelQJ* createRewardLabel(const std::string& text, const Point& anchor, const Point& position)
{
    CCLabelQJ* label = CCLabelQJ::create(text, rewardFontSize);
    label->setColor({181, 156, 122});
    label->setAnchorPoint(anchor);
    label->setPosition(position);
    return label;
}
} // namespace

void WorldTaskPopView::refreshTaskInfo(int index, const ValueArray* tasks)
{
    // These nodes are made anew for a task, unlike the labels of the layout, which are just given
    // new text. The tags are how they are found again, so a new kind of node needs a tag of its
    // own and a place in this list.
    for (const int tag : {barTag, linkTag, actionButtonTag})
        m_middleNode->removeChildByTag(tag);
    // Cleared ahead of the early returns, so that touches cannot find a frame of the task shown
    // before.
    m_rewardFrames.clear();
    const int count = static_cast<int>(tasks->count());
    m_middleNode->setVisible(count > 0);
    if (count == 0)
    {
        // With no accepted task the whole area stays hidden, buttons included.
        if (m_tab != Tab::offered)
            return;
        // New offers can still be asked for.
        moveInto(this, m_bottomNode);
        // The panel itself holds the buttons now, because as children of m_middleNode they would
        // be hidden along with it.
        m_bottomNode->setVisible(true);
        m_bottomNode->setPosition(m_topNode->getPositionX() + m_leftShowNode->getContentSize().width / 2 + 25,
                                  m_topNode->getPositionY() - m_topNode->getContentSize().height + 40);
        return;
    }
    // Back from the panel, if an empty list had put them there, so that the buttons scroll with
    // the task.
    moveInto(m_middleNode, m_bottomNode);
    // An index past the end, as after the list has become shorter, falls back to the first task.
    const auto& task = *static_cast<const WolrdTaskItemInfo*>(tasks->get(index < count ? index : 0));
    m_taskType->setString(textOf(task.taskId, "name"));
    m_taskInfo->setString(textOf(task.taskId, descriptionColumn(task)));

    const bool isAccepted = m_tab == Tab::accepted;
    // Reads the height of m_taskInfo, so it has to follow the text set above. The result is where
    // the next part begins.
    const float y = showGoal(task);
    const Node* bar = isAccepted ? addProgressBar(task, y) : nullptr;
    m_rewardLab->setString(localText("107508"));
    m_rewardLab->setPositionY(bar ? y - 20 : y);
    // Comes after the heading is filled and placed, because a treasure hunt's button is put beside
    // it.
    if (isAccepted && task.state == WolrdTaskItemInfo::running)
        addActionButton(task, bar);

    constexpr float itemsAndButtons = 300;
    // The heading's lower edge is negative, hence the sign. With that edge at -250 and three
    // resources of 80 each, the height is 250 + 240 + 300 = 790. The fixed 300 covers the row of
    // items, which showRewards leaves out of its result, and the buttons.
    const float height = -lowerEdgeOf(m_rewardLab) + showRewards(task) + itemsAndButtons;
    adjustScrollOff(height);
    // The background ends where the buttons begin: of a height of 790, buttons 120 high leave it
    // 670.
    const Size ground(m_backSprite1->getContentSize().width, height - m_bottomNode->getContentSize().height);
    for (const Bound<NineSprite>& background : {m_backSprite1, m_backSprite2})
    {
        background->setVisible(true);
        background->setZOrder(-100);
        background->setContentSize(ground);
    }
    m_bottomNode->setPosition(0, m_backSprite1->getPositionY() - ground.height);
    // Offers skip this, as refreshTask has already hidden m_bottomNode2 for them.
    if (isAccepted)
        showRewardButton(task);
}

float WorldTaskPopView::showGoal(const WolrdTaskItemInfo& task)
{
    const bool hasGoalLine = task.type >= firstType && task.type <= monsterHunt;
    // Emptied for the types without a goal line, or the label would keep the last task's goal.
    m_taskGoal->setString(hasGoalLine ? localText("7000058") + textOf(task.taskId, "target") : "");
    const float top = lowerEdgeOf(m_taskInfo);
    if (hasGoalLine)
    {
        // If the text ends at -150, the goal starts at -160; being 30 high it ends at -190, and
        // the next part goes to -210.
        m_taskGoal->setPositionY(top - 10);
        return lowerEdgeOf(m_taskGoal) - 20;
    }
    if (task.type != treasureHunt)
        return 0;
    const Node* link = showTreasureLinkNode(task, {m_taskInfo->getPositionX(), top - 10});
    return top - link->getContentSize().height - 20;
}

Node* WorldTaskPopView::showTreasureLinkNode(const WolrdTaskItemInfo& task, const Point& position)
{
    const auto plain = [](const std::string& text) { return "[color=ff8c7252]" + text + "[/color]"; };
    const Point tile = WorldController::getPointByIndex(task.targetId);
    const std::string site = CCCommonUtils::format(
        "[u][color=ffd8b100][link bg=00000000 bg_click=00000000] x:%d y:%d [/link][/color][/u]",
        static_cast<int>(tile.x), static_cast<int>(tile.y));
    // A missing text still leaves a visible ending to the sentence.
    const std::string ending = localText("7100056");
    const std::string text =
        plain(localText("7100055", {CC_ITOA(task.needArmy)})) + site + plain(ending.empty() ? "??" : ending);

    CCRichLabelTTF* link = CCRichLabelTTF::create(text, "Helvetica", 22, {getContentSize().width - 60, 0},
                                                  HorizontalAlignment::left, VerticalAlignment::top);
    link->setAnchorPoint({0, 1});
    link->setPosition(position);
    m_middleNode->addChild(link, 0, linkTag);
    VoidCallback* go = VoidCallback::create(this, &WorldTaskPopView::goToTreasurePt);
    go->setWaiting(true); // or the link would hold the panel that holds it
    // The coordinates are the one link in the text, so their number is 0.
    link->setLinkTarget(0, go);
    // Derived from the reward button's priority, so that the two keep their order if that one
    // changes.
    link->setLinkPriority(m_gotRewardBtn->getTouchPriority() + 1);
    return link;
}

Node* WorldTaskPopView::addProgressBar(const WolrdTaskItemInfo& task, float y)
{
    Node* bar = nullptr;
    // Null comes back when the march of a treasure hunt is not found. refreshTaskInfo then leaves
    // out the 20 that it keeps free for a bar.
    if (task.type != treasureHunt)
        bar = WorldTaskProBar::createCommonBar(task.curValue, task.needValue);
    else if (const MarchInfo* march = WorldController::getInstance()->findMarch(task.marchId))
        bar = WorldTaskProBar::createMarchBar(march->treasureMapFinishTime, march->treasureMapTime);
    if (!bar)
        return nullptr;
    bar->setPosition(-getContentSize().width / 2 + 50, y);
    m_middleNode->addChild(bar, 0, barTag);
    return bar;
}

void WorldTaskPopView::addActionButton(const WolrdTaskItemInfo& task, const Node* bar)
{
    const auto placeBehind = [](Button* button, const Point& end)
    { button->setPosition(end + Point(button->getContentSize().width / 2 + 20, 0)); };
    if (task.type == treasureHunt)
    {
        // Beside the heading and not the bar, because a treasure hunt may have no bar.
        const Size heading = m_rewardLab->getContentSize();
        placeBehind(createActionButton(&WorldTaskPopView::onTreasureBtnClick),
                    m_rewardLab->getPosition() + Point(heading.width, -heading.height / 2));
    }
    else if (task.type == monsterHunt)
    {
        Button* button = createActionButton(&WorldTaskPopView::onAttackMonsterBtnClick);
        // The button carries the monster's level, and onAttackMonsterBtnClick reads it from there
        // without looking up the task.
        button->setUserObject(BoxedText::create(CCCommonUtils::getPropById(task.taskId, "monsterLv")));
        // The bar is there: for this type addProgressBar makes a common one, which needs no march.
        placeBehind(button, bar->getPosition() + Point(bar->getContentSize().width, 0));
    }
}

Button* WorldTaskPopView::createActionButton(ControlHandler handler)
{
    Button* button = Button::create(localText("119069"), "Helvetica", 16);
    for (const unsigned state : {ControlState::normal, ControlState::highlighted, ControlState::disabled})
        button->setBackgroundSpriteForState(CCLoadSprite::createScale9Sprite("com1001_gotuanniu.png"), state);
    button->setPreferredSize({80, 36});
    button->addTargetWithActionForControlEvents(this, handler, ControlEvent::touchUpInside);
    m_middleNode->addChild(button, 0, actionButtonTag);
    return button;
}

// Rewards

float WorldTaskPopView::showRewards(const WolrdTaskItemInfo& task)
{
    m_rewardNode->removeAllChildren();
    m_rewardNode->setPositionY(lowerEdgeOf(m_rewardLab) - 30);
    // The pairs refer to the task's own strings, so they must not outlive this call.
    const std::pair<int, const std::string&> resources[] = {{RewardController::experience, task.exp},
                                                            {RewardController::food, task.food},
                                                            {RewardController::wood, task.wood},
                                                            {RewardController::stone, task.stone},
                                                            {RewardController::iron, task.iron}};
    float height = 0;
    for (const auto& [type, amount] : resources)
    {
        // A resource without an amount takes no row and leaves no gap. With just food and iron the
        // rows lie at 0 and -80, the result is 160, and the items go to -190.
        if (amount.empty())
            continue;
        addReward(type, wholeOf(amount), -height);
        height += rowHeight;
    }

    Point place(-getContentSize().width / 2 + 100, -height - 30);
    // Items beyond the fifth are not shown. The places are 100 apart, starting 100 from the left
    // edge.
    for (size_t i = 0; i < std::min(task.items.size(), mostItems); ++i, place.x += 100)
        addItemReward(task.items[i].first, task.items[i].second, place);
    return height;
}

void WorldTaskPopView::addReward(int type, int amount, float y)
{
    RewardController* rewards = RewardController::getInstance();
    // The node's origin is the middle of the panel, so the left edge is at -half and the right
    // edge at half. Icon, name and amount form three columns.
    const float half = getContentSize().width / 2;
    NineSprite* icon = CCLoadSprite::createScale9Sprite(rewards->getPicByType(type, amount));
    icon->setAnchorPoint({0.5f, 0.5f});
    icon->setPosition(-half + 100, y);
    m_rewardNode->addChild(icon);
    m_rewardNode->addChild(
        createRewardLabel(rewards->getNameByType(type, amount), {0, 0.5f}, {-half + 200, y}));
    m_rewardNode->addChild(
        createRewardLabel(CC_ITOA_K(static_cast<long>(amount)), {0, 0.5f}, {half - 88, y}));
}

void WorldTaskPopView::addItemReward(int itemId, int count, const Point& position)
{
    Node* holder = Node::create();
    holder->setPosition(position);
    m_rewardNode->addChild(holder);
    Sprite* frame = CCLoadSprite::createSprite("icon_kuang.png");
    frame->setScale(98 / frame->getContentSize().width);
    // The item's id is the frame's tag, from which ccTouchBegan takes it for the tip.
    holder->addChild(frame, 0, itemId);
    m_rewardFrames.emplace_back(frame);
    CCCommonUtils::createGoodsIcon(itemId, holder, {90, 90});
    // The count ends at the lower right of the icon, 45 from its centre. It is added after the
    // holder, and so drawn over it.
    m_rewardNode->addChild(
        createRewardLabel(CC_ITOA(count), {1, 0.5f}, position + Point(45, -45 + rewardFontSize / 2)));
}

/** A task that is much too long for the window opens at its end, where the buttons are. */
void WorldTaskPopView::adjustScrollOff(float height)
{
    Node* container = m_scrollView->getContainer();
    container->setContentSize({container->getContentSize().width, height});
    // The parts hang downward from this node's origin, which therefore sits at the container's
    // upper edge.
    m_middleNode->setPositionY(height);
    m_bottomNode->setVisible(true);
    // This offset shows the upper end: a view of 500 and a height of 520 give -20, which stays. A
    // height of 700 gives -200, which is replaced by an offset close to 0, where the lower end is
    // in view.
    float offset = m_scrollView->getViewSize().height - height;
    if (offset < -45)
        offset = m_tab == Tab::accepted ? -30 : -50;
    m_scrollView->setContentOffset({0, offset});
}

void WorldTaskPopView::showRewardButton(const WolrdTaskItemInfo& task)
{
    m_bottomNode2->setVisible(task.hasEnded() || task.state == WolrdTaskItemInfo::running);
    m_gotRewardBtnLab->setString(localText(task.hasEnded() ? "137539" : "7000049"));
    // The button has two jobs, and onGetRewardBtnClick goes by this tag to tell them apart.
    // Caption and tag have to change together.
    m_gotRewardBtn->setTag(task.hasEnded() ? collectTag : giveUpTag);
}

// An item's tip

bool WorldTaskPopView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    const auto touched =
        std::ranges::find_if(m_rewardFrames, [&](Node* frame) { return isTouchInside(frame, touch); });
    // A frame that has been scrolled out of the view keeps its place and could still be hit, so
    // the view is tested too. A refused touch does not come to ccTouchEnded, which has no tip to
    // hide then.
    if (touched == m_rewardFrames.end() || !m_scrollView->isTouchInView(touch))
        return false;
    showItemTips(*touched, (*touched)->getTag(), touch);
    return true;
}

void WorldTaskPopView::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    m_itemTipsNode->setVisible(false);
}

/** It hangs from its upper left corner, beside the frame on the side that has more room. */
void WorldTaskPopView::showItemTips(const Node* frame, int itemId, const Touch* touch)
{
    m_itemDes->setString(textOf(std::to_string(itemId), "description"));
    m_itemName->setString(textOf(std::to_string(itemId), "name"));
    m_itemTipsNode->setVisible(true);
    const float window = getContentSize().width;
    const float textWidth = std::max(m_itemDes->getContentSize().width, m_itemName->getContentSize().width);
    // Both texts are set by now, so they can be measured. In a window of 720, a text 600 wide is
    // held to 480, and the tip becomes 516 wide. It is at least 100 high.
    const Size size(std::min(textWidth, window * 2 / 3) + 36,
                    std::max(m_itemDes->getContentSize().height + 80, 100.f));
    m_itemTipsBack->setContentSize(size);

    const Point finger = touch->getLocation();
    const Point inFrame = frame->convertTouchToNodeSpace(touch);
    const Size frameSize = frame->boundingBox().size;
    float x = finger.x - inFrame.x + (finger.x < window / 2 ? frameSize.width : -size.width);
    // Keeps the tip inside the window, 10 from the edge it would have crossed. A tip 516 wide at
    // 300 would end at 816 in a window of 720, so it moves to 194.
    if (x < 0)
        x = 10;
    if (x + size.width > window)
        x = window - size.width - 10;
    // This is the tip's upper edge. If the finger is too low for the tip to fit beneath that
    // height, the tip is raised until its lower edge is 20 above the window's.
    const float y =
        finger.y > size.height ? finger.y + std::max(0.f, frameSize.height - inFrame.y) : size.height + 20;
    m_itemTipsNode->setPosition(x, y);
}

// The ways to the map

void WorldTaskPopView::goToTreasurePt()
{
    onTreasureBtnClick(nullptr, 0);
}

void WorldTaskPopView::onTreasureBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    WorldTaskController* tasks = WorldTaskController::getInstance();
    const WolrdTaskItemInfo* task = selectedIn(tasks->getTaskList());
    if (!task || m_tab != Tab::accepted) // an offer has its link too, and leads nowhere yet
        return;
    // Copied, so that nothing below has to reach into the task once the panel is closing.
    const int target = task->targetId;
    const CCSafeObject<Node> kept = this; // a change of scene closes the panel
    if (hasMarchArmy(target))
        SceneController::getInstance()->gotoScene(SceneController::sceneWorld, false, true, target);
    else
        goToTileAndOpenIt(target);
    closeSelf();
    tasks->setTreasurePointIndex(target);
    PopupViewController::getInstance()->removeAllPopupView();
}

bool WorldTaskPopView::hasMarchArmy(int index)
{
    // A march counts whether it sets out from the tile or heads for it. The choice above is
    // between showing the tile on the map and opening it as well.
    for (const auto& [uuid, march] : WorldController::getInstance()->marchInfo)
        if (march.startPointIndex == index || march.endPointIndex == index)
            return true;
    return false;
}

void WorldTaskPopView::onAttackMonsterBtnClick(RefObject* sender, unsigned /*event*/)
{
    // Read before the panel closes, as the sender is a button of the panel and may go with it.
    const int level = numberIn(static_cast<Node*>(sender)->getUserObject());
    closeSelf();
    (new GetNextlvMonsterCommand(level))->sendAndRelease();
}
