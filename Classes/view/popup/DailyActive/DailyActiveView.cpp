/*
 * Runs the window of daily tasks: a grid of task cells above a strip of reward boxes with a
 * growing bar of points. reloadData rebuilds both from DailyActiveController once its data is
 * there. The strip starts at the points shown last time, and update lets the bar grow to the
 * present ones. If tasks are newly completed, that growth waits: their cells drop in a mark and
 * call cellCallBack, which sends particles to the bar and starts update. When the last particle
 * has landed, particleBack clears the completed flags and reloads the grid.
 */
#include "view/popup/DailyActive/DailyActiveView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJBMFont.h"
#include "controller/DailyActiveController.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "view/popup/DailyActive/DailyActiveBoxInfoCell.h"
#include "view/popup/DailyActive/DailyActiveCell.h"
#include "view/popup/achievement/QuestLook.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr int columns = 3;
constexpr int markTag = 1000;
constexpr float barStart = -30;     // the bar begins before the strip does
constexpr float stripInSight = 519; // of the bar, without scrolling

DailyActiveController* day()
{
    return DailyActiveController::shared();
}

void moveInto(Node* strip, Node* node)
{
    if (!node)
        return;
    // Leaving the old parent may drop the last reference, so the node is held until the strip has
    // taken it.
    const KeepAlive keep(node);
    node->removeFromParent(false);
    strip->addChild(node);
}
} // namespace

DailyActiveView* DailyActiveView::create()
{
    return createWith<DailyActiveView>(&DailyActiveView::init);
}

bool DailyActiveView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {502, 101});
    loadLayout(this, "DailyactiveView");
    setTitleName(localText("133104"));
    const float extra = std::trunc(getExtendHeight());
    // The list grows by the extra height and the parts below move down by the same amount, so they
    // stay aligned.
    m_listNode->growBy(0, extra);
    for (Node* part : partsOf(m_scrollBoxNode, m_bottomNode, m_bottomPicNode))
        part->moveBy(0, -extra);

    // Fills in the countdown at once instead of leaving it blank until the first tick.
    onGameTick(0);
    m_titleTTF1->setString(localText("133103"));
    m_numTTF0->setString(localText("133105"));
    m_numTTF1->setString(std::to_string(day()->getActivePoints()));
    // The number is placed 10 behind its caption, so the caption must have its text by now.
    m_numTTF1->setPositionX(m_numTTF0->getPositionX() + m_numTTF0->getShownSize().width + 10);
    // The pieces have to exist before reloadData, which uses the grid, the strip, the hand and the
    // mark.
    createGrid();
    createStrip();
    createHand();
    createMark();
    if (day()->getHasInit())
    {
        reloadData(nullptr);
    }
    else
    {
        // The waiting sign stays until dailyQuestInit brings reloadData, which removes it.
        m_waitInterface.showOn(m_listNode);
        day()->getDataFormServer();
    }
    tickOnStage(this, &DailyActiveView::onGameTick);
    observeOnStage(this, DailyActiveController::dailyQuestInit, &DailyActiveView::reloadData);
    return true;
}

bool DailyActiveView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_listNode, m_scrollNode, m_headNode, m_particleNode, m_subNode, m_titleTTF0, m_titleTTF1,
                 m_numTTF0, m_numTTF1, m_progress, m_handNode, m_bottomNode, m_bottomPicNode,
                 m_scrollBoxNode);
}

// Its pieces

void DailyActiveView::createGrid()
{
    m_tabView = ListView::in(
        m_listNode, byScreen(Size(195, 260), Size(484, 580)), [this] { return m_itemIds.size(); },
        [this](int i) { return static_cast<TableViewCell*>(taskCell(i)); });
    m_tabView->setColumns(columns);
    m_tabView->setTouchPriority(1);
    m_tabView->setPosition(20, -10);
}

void DailyActiveView::createStrip()
{
    const Size size = m_scrollNode->getContentSize();
    m_scrollView = ScrollView::create({size.width, size.height + 100});
    m_scrollView->setDirection(ScrollDirection::horizontal);
    m_scrollView->setTouchPriority(1);
    m_scrollView->setDelegate(this);
    m_scrollNode->addChild(m_scrollView);
}

void DailyActiveView::createHand()
{
    m_handSpr = CCLoadSprite::createSprite("UI_hand.png");
    m_handSpr->setAnchorPoint({0, 0});
    m_handSpr->setRotation(90);
    m_handSpr->setVisible(false);
    m_handNode->addChild(m_handSpr);
}

void DailyActiveView::createMark()
{
    // Left without a parent here; addScrollChild puts it on the strip.
    m_markNode = Node::create();
    Sprite* shape = CCLoadSprite::createSprite("daily_quest_shape.png");
    shape->setScale(byScreen(1, 2));
    shape->setPositionY(byScreen(30, 50));
    m_markNode->addChild(shape, 1);
    m_markLabel = CCLabelQJBMFont::create("", "Arial_Bold_Border.fnt");
    // Without the font label the mark is still shown, and showPoints and update check for the
    // missing label.
    if (!m_markLabel)
        return;
    m_markLabel->setDimensions({0, 30});
    m_markLabel->setColor({255, 255, 255});
    m_markLabel->setAnchorPoint({0.5f, 0.5f});
    if (isHD())
        m_markLabel->setScale(2);
    m_markNode->addChild(m_markLabel, 2, 2);
}

// The tasks

void DailyActiveView::listTasks()
{
    const ValueArray* ids = day()->getSortItemArr();
    m_itemIds.clear();
    for (int i = 0; i < ids->count(); ++i)
        m_itemIds.push_back(ids->getText(i));
}

void DailyActiveView::reloadData(RefObject* /*unused*/)
{
    m_waitInterface.remove();
    m_numTTF1->setString(std::to_string(day()->getActivePoints()));
    m_isFlying = false;
    // Must be emptied before the grid is reloaded, because taskCell collects the new start points
    // in it.
    m_flyPoints.clear();
    listTasks();
    reInitBoxInfo(nullptr);
    // Enabled before the reload, since taskCell switches it off again when a task is announced.
    m_tabView->setTouchEnabled(true);
    m_tabView->reloadData();
    if (m_flyPoints.empty())
        scheduleUpdate(); // else the first mark that has dropped in starts it
}

Node* DailyActiveView::taskCell(int index)
{
    const std::string& id = m_itemIds[index];
    if (day()->m_itemInfos[id].isAnnounced())
    {
        // Computes the cell's place from its index: index 4 is column 1, row 1, and gives (-28,
        // -320).
        const Point place(-238 + 210.f * static_cast<float>(index % columns),
                          -70 - 250.f * static_cast<float>(index / columns));
        m_flyPoints.push_back(m_subNode->convertToWorldSpace(place));
        // The grid must not scroll away from the start points just noted; particleBack allows
        // touches again.
        m_tabView->setTouchEnabled(false);
    }
    return m_tabView->cell<DailyActiveCell>(id);
}

void DailyActiveView::onGameTick(float /*seconds*/)
{
    // The time can run out while the window is open, so the countdown stops at 0.
    const int left = secondsUntil(GlobalData::shared()->nextDayTime);
    m_titleTTF0->setString(localText("133106", {CC_SECTOA(std::max(left, 0))}));
}

// The strip

void DailyActiveView::addScrollChild()
{
    Node* strip = m_scrollView->getContainer();
    // A copy, because the loop removes children from the strip while it runs.
    const std::vector<Node*> children = strip->getChildren();
    for (Node* child : children)
    {
        if (dynamic_cast<DailyActiveBoxInfoCell*>(child))
            child->removeFromParent();
    }
    // The bar and its head become children of the strip so that they scroll with the boxes.
    moveInto(strip, m_progress);
    moveInto(strip, m_headNode);
    m_progress->setPosition(barStart, byScreen(44, 88));
    m_headNode->setPosition(0, byScreen(55, 100));
    m_markNode->setPosition(0, byScreen(55, 100));

    DailyActiveBoxInfoCell* start = DailyActiveBoxInfoCell::create("");
    if (isHD())
        start->setPositionX(-48);
    m_scrollView->addChild(start);
    addBoxes();
    // The mark survives a rebuild, so it is added the first time only.
    if (!m_scrollView->getChildByTag(markTag))
        m_scrollView->addChild(m_markNode, 1, markTag);
}

void DailyActiveView::addBoxes()
{
    m_boxSpace = byScreen(104, 224);
    m_boxPosX.clear();
    m_handX = 0;
    int number = 0;
    // The boxes have to come in rising order of points, as getGoWidth interpolates between
    // neighbours on the strip.
    for (const auto& [point, box] : day()->m_boxInfos)
    {
        const float x = m_boxSpace * static_cast<float>(number) + byScreen(65, 140);
        DailyActiveBoxInfoCell* cell = DailyActiveBoxInfoCell::create(std::to_string(point));
        cell->setPositionX(x);
        // The tag counts from 1; the cell passes it to its popup as the box number.
        m_scrollView->addChild(cell, 0, ++number);
        m_boxPosX[point] = x;
        // A value of 0 means that no box is claimable, so only the first one sets it. The number
        // has already been raised: for the third box on a phone, x is 273 and the hand goes to
        // 312.
        if (box.state == DailyActiveBoxInfo::claimable && m_handX == 0)
            m_handX = m_boxSpace * static_cast<float>(number); // those before it are claimed
    }
    m_scrollView->setContentSize({m_boxSpace * static_cast<float>(number) + byScreen(104, 230),
                                  m_scrollView->getContentSize().height});
}

void DailyActiveView::reInitBoxInfo(RefObject* /*unused*/)
{
    addScrollChild();
    m_headNode->removeAllChildren();
    addBarGlow(m_headNode);
    const int total = day()->getTotalPoint();
    // Capped at the total, since getGoWidth returns 0 for points beyond the last box.
    const int start = std::min(day()->getPreActPoint(), total);
    const int active = day()->getActivePoints();
    // Depends on the box positions that addScrollChild has just refilled.
    m_curWidth = getGoWidth(start);
    m_goWidth = getGoWidth(std::min(active, total));
    showBar();
    showPoints(start);
    // Remembered as soon as the growth is set up, so the next rebuild starts from here and does
    // not repeat it.
    day()->setPreActPoint(active);

    // Brings the end of a long bar into view: a width of 600 gives an offset of -185.
    if (m_curWidth > stripInSight)
        m_scrollView->setContentOffset({stripInSight - m_curWidth - 104, 0});
    if (m_handX > 0)
    {
        // Replaces the offset above, as a claimable box matters more. A hand at 312 with a spacing
        // of 104 gives -148, so it appears at 164; for the first box the offset would be 60 and is
        // held at 0.
        const float offset = std::min(std::trunc(m_boxSpace - m_handX + 60), 0.f);
        m_scrollView->setContentOffset({offset, 0});
        onShowHand(m_handX + offset);
    }
    // Reads the width that showBar has set, so it has to follow it.
    placeHead();
    // Ends any growth still running; reloadData or cellCallBack starts it anew, and update gives
    // touches back when it is done.
    unscheduleUpdate();
    m_scrollView->setTouchEnabled(false);
}

void DailyActiveView::showBar()
{
    // The bar starts left of the strip's zero, so a current width of 100 needs a bar of 130.
    m_progress->setPreferredSize({m_curWidth - barStart, m_progress->getContentSize().height});
}

void DailyActiveView::placeHead()
{
    const float end = m_progress->getPreferredSize().width + barStart;
    m_headNode->setPositionX(end);
    m_markNode->setPositionX(end);
}

void DailyActiveView::showPoints(int points)
{
    if (m_markLabel)
        m_markLabel->setString(std::to_string(points));
}

float DailyActiveView::getGoWidth(int points) const
{
    constexpr float markSpace = 44;
    const auto next = m_boxPosX.lower_bound(points);
    // Also covers an empty strip, where there is nothing to measure against.
    if (next == m_boxPosX.end())
        return 0;
    const bool isFirst = next == m_boxPosX.begin();
    const int pointsBefore = isFirst ? 0 : std::prev(next)->first;
    const float xBefore = isFirst ? 0 : std::prev(next)->second;
    // Interpolates between the boxes on either side, or from the strip's start for the first. With
    // boxes of 30 points at x 65 and 60 points at x 169, 45 points is halfway: 117, plus markSpace
    // makes 161.
    const float share =
        static_cast<float>(points - pointsBefore) / static_cast<float>(next->first - pointsBefore);
    return share * (next->second - xBefore) + xBefore + (points == 0 ? 0 : markSpace);
}

/** The bar grows. */
void DailyActiveView::update(float seconds)
{
    const int active = day()->getActivePoints();
    m_curWidth += 60 * seconds;
    // The number rises by one each frame, independently of the bar's speed, and never passes the
    // real points.
    if (m_markLabel)
        showPoints(std::min(wholeOf(m_markLabel->getString()) + 1, active));
    if (m_curWidth >= m_goWidth)
    {
        // The count may still lag behind when the bar arrives, so the final number is set
        // outright.
        showPoints(active);
        m_curWidth = m_goWidth;
        unscheduleUpdate();
        m_scrollView->setTouchEnabled(true);
    }
    // Scrolls along with a bar that will end out of sight, unless reInitBoxInfo has already
    // scrolled to a claimable box.
    if (m_goWidth > stripInSight && m_curWidth > 280 && m_handX <= 0)
    {
        const Point offset = m_scrollView->getContentOffset();
        m_scrollView->setContentOffset({offset.x - 65 * seconds, offset.y});
    }
    placeHead();
    showBar();
}

void DailyActiveView::scrollViewDidScroll(ScrollView* view)
{
    if (view != m_scrollView.getObject())
        return;
    const float highest = view->maxContainerOffset().x;
    // Setting the offset may report a scroll again; by then x equals the limit, so it goes no
    // further.
    if (view->getContentOffset().x > highest)
        view->setContentOffset({highest, view->getContentOffset().y});
}

// Flying points

void DailyActiveView::cellCallBack()
{
    // Several marks finish at about the same time, but the first one launches the particles for
    // all start points.
    if (m_isFlying)
        return;
    m_isFlying = true;
    for (const Point& from : m_flyPoints)
        playParticle(from);
    scheduleUpdate();
}

void DailyActiveView::playParticle(const Point& from)
{
    struct Look
    {
        Color4F start;
        Color4F end;
        ParticleSystem::PositionType type;
    };
    constexpr Look looks[] = {{{1, 0.77f, 0, 1}, {0, 0, 0, 0}, ParticleSystem::positionRelative},
                              {{1, 0.55f, 0, 1}, {1, 0.96f, 0.5f, 0}, ParticleSystem::positionFree},
                              {{1, 0.9f, 0, 1}, {0, 0, 0, 0}, ParticleSystem::positionRelative}};
    const Node* strip = m_headNode->getParent();
    if (!strip)
        return;
    // The goal lies on the scrolling strip, so it goes through world space into the particle
    // node's own space.
    const Point end = m_particleNode->convertToNodeSpace(
        strip->convertToWorldSpace({m_curWidth - barStart, m_headNode->getPositionY()}));
    for (int i = 1; i <= 3; ++i)
    {
        SelfParticle* points =
            ParticleController::createParticle(CCCommonUtils::format("Collection_expF_%d", i));
        if (!points)
            continue;
        const Look& look = looks[i - 1];
        points->setStartColor(look.start);
        points->setEndColor(look.end);
        points->setPositionType(look.type);
        points->setPosition(m_particleNode->convertToNodeSpace(from));
        m_particleNode->addChild(points);
        // The fade is over after 0.7 seconds, but the callback waits for the longer move and comes
        // after 2.5.
        points->runAction(
            Sequence::create(Spawn::create(EaseExponentialOut::create(MoveTo::create(2.5f, end)),
                                           Sequence::create(DelayTime::create(0.5f), FadeOut::create(0.2f))),
                             NodeCallback::create(this, &DailyActiveView::particleBack)));
    }
}

void DailyActiveView::particleBack(Node* particle)
{
    particle->removeFromParent();
    // Each particle reports by itself; only the last one to leave goes on to the clean-up.
    if (!m_particleNode->getChildren().empty())
        return;
    // The flags go only when the last particle has landed, and before the reload, so that the
    // cells are rebuilt from the updated tasks.
    for (auto& [id, task] : day()->m_itemInfos)
        task.justCompleted = false;
    m_isFlying = false;
    m_flyPoints.clear();
    m_tabView->setTouchEnabled(true);
    listTasks();
    m_tabView->reloadData();
}

// The hand

void DailyActiveView::onShowHand(float x)
{
    constexpr float shownSeconds = 5;
    m_handSpr->stopAllActions();
    m_handSpr->setPosition(x, 0);
    m_handSpr->setVisible(true);
    // The two moves cancel each other, so the hand swings around one place without drifting.
    m_handSpr->runAction(RepeatForever::create(
        Sequence::create(MoveBy::create(0.5f, {20, -30}), MoveBy::create(0.5f, {-20, 30}))));
    // Drops the timer of an earlier call, which would otherwise hide the hand before its full five
    // seconds.
    unschedule(&DailyActiveView::hideFlyArrow);
    scheduleOnce(&DailyActiveView::hideFlyArrow, shownSeconds);
}

void DailyActiveView::hideFlyArrow(float /*seconds*/)
{
    m_handSpr->setVisible(false);
    m_handSpr->stopAllActions();
}
