/*
 * Shows the skills of the table "wb_skill" in a horizontal list, each with its price in win
 * points, and carries out the one that is tapped. A cell handles the moves of the city itself, by
 * points or by an item, and then posts its skill id as cellClick. The popup listens to that and
 * opens or closes the list of marches to be hurried. Changes of the points or the queues come back
 * as events and redraw what is on screen.
 */
#include "view/popup/lord/UseCKFSkillView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "Net/command/LordCommands.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/HitTest.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "model/QueueInfo.h"
#include "scene/world/MoveCityPopUpView.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/queues/BuildQueueView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
// Ids in the table "wb_skill". Code here depends on them, so a skill whose id changes there has to
// change here too.
constexpr const char* moveAtOnce = "610001";
constexpr const char* moveToPlace = "610002";
constexpr const char* speedUpMarches = "610003";
constexpr const char* secondMove = "610004";
// Further than this a touch counts as scrolling, both for the cells and for closing the popup.
constexpr float dragDistance = 30;
constexpr Size cellSize{115, 120};

int winPoints()
{
    return player().winPoint;
}

/** Marches that still have a while to go; those of the black knights can't be hurried. */
bool isListed(const QueueInfo& queue)
{
    constexpr int firstKind = 16;
    constexpr int lastKind = 25;
    auto* world = WorldController::getInstance();
    // At a world time of 5000 a queue with an updateTime of 5999 is left out and one with 6000 is
    // listed. Besides the type march, the types from 16 to 25 count, both ends included.
    if (queue.updateTime < world->getTime() + 1000 ||
        !(queue.type == QueueInfo::march || (queue.type >= firstKind && queue.type <= lastKind)))
        return false;
    // A queue without a march of the same uuid can't belong to the black knights as far as is
    // known here, and is listed.
    const auto march = world->marchInfo.find(queue.uuid);
    return march == world->marchInfo.end() || march->second.marchType != MarchMethodType::blackKnight;
}
} // namespace

// A skill

UseCKFSkillCell* UseCKFSkillCell::create(const std::string& skillId)
{
    return createWith<UseCKFSkillCell>(&UseCKFSkillCell::init, skillId);
}

bool UseCKFSkillCell::init(const std::string& skillId)
{
    // Comes before setData, which needs the nodes that the layout binds.
    loadLayout(this, "UseCKFSkillCell");
    setData(skillId);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool UseCKFSkillCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_icon, m_clickNode, m_numTxt);
}

void UseCKFSkillCell::setData(const std::string& skillId)
{
    constexpr float scale = 0.7f;
    m_skillId = skillId;
    m_clickNode->setScale(scale);
    // The list uses a cell again for another skill, so the former icon has to go.
    m_icon->removeAllChildren();
    const ValueDict* skill = rowOf(skillId);
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(skill->getText("item_id")));
    icon->setScale(scale);
    m_icon->addChild(icon);
    const int price = skill->getInt("skill_point");
    m_numTxt->setString(skill->getText("skill_point"));
    // Red when the points don't reach the price: with 50 points a price of 60 is red and one of 50
    // white.
    m_numTxt->setColor(winPoints() < price ? Color3B{255, 0, 0} : Color3B{255, 255, 255});
}

bool UseCKFSkillCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The list clips its cells but not their touch areas, so a part that has scrolled out of sight
    // must be refused separately.
    return isTouchInside(m_clickNode, touch) && isTouchUnclipped(this, touch);
}

void UseCKFSkillCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (movedDistance(touch) > dragDistance || !isTouchInside(m_clickNode, touch))
        return;
    const CCSafeObject<UseCKFSkillCell> self(this); // closing the popups takes the cell away
    // The two moves without a chosen place ask first and act in sureToUsePoint. The move to a
    // place closes all popups and leaves the choice to its own popup, which gets the skill's id as
    // a number.
    if (m_skillId == moveAtOnce || m_skillId == secondMove)
    {
        const int item = rowOf(m_skillId)->getInt("item_id");
        const std::string name = toolOf(item).getName();
        YesNoDialog::show(localText("104955", {name}),
                          VoidCallback::create(this, &UseCKFSkillCell::sureToUsePoint));
    }
    else if (m_skillId == moveToPlace)
    {
        auto* popups = PopupViewController::getInstance();
        popups->removeAllPopupView();
        popups->addPopupView(MoveCityPopUpView::create(MoveCityType::city, wholeOf(moveToPlace)));
    }
    // Sent for every skill: the popup shows the marches for speedUpMarches and hides them for the
    // others.
    post(cellClick, m_skillId);
}

void UseCKFSkillCell::sureToUsePoint()
{
    // Runs after the player agreed. Points are tried first, and the item of the skill is the other
    // way to pay.
    const int item = rowOf(m_skillId)->getInt("item_id");
    if (rowOf(m_skillId)->getInt("skill_point") < winPoints())
    {
        auto* command = new WinPointsUseCommand(m_skillId);
        // Only this skill has an answer that is handled here, as it carries the city's new place;
        // the other commands are sent without a callback.
        if (m_skillId == moveAtOnce)
            request(this, command).then(&UseCKFSkillCell::successCallBack);
        else
            command->sendAndRelease();
        return;
    }
    auto* tools = ToolController::getInstance();
    // Other items go the usual way of ToolController. The random move goes through the map
    // instead, needs at least one item in stock and closes the popups.
    if (item != ItemId::randomMove)
    {
        tools->useTool(item, 1, true, false, false);
        return;
    }
    ToolInfo& tool = tools->getToolInfoById(item);
    if (tool.getCNT() <= 0)
        return;
    ValueDict* move = ValueDict::create();
    move->set("point", 0);
    move->set("goodsId", tool.uuid);
    WorldMapView::afterCityMove(move);
    PopupViewController::getInstance()->removeAllPopupView();
}

void UseCKFSkillCell::successCallBack(ValueDict* data)
{
    // An answer without a point changes nothing. Otherwise the stored place of the city is moved
    // first, and the map is told only if there is one.
    if (!data->has("point"))
        return;
    WorldController::getInstance()->moveOwnCity(data->getInt("point"));
    if (WorldMapView::instance())
        WorldMapView::onCityMoveCallback(data->get("point"));
}

// The popup

UseCKFSkillView* UseCKFSkillView::create()
{
    return createWith<UseCKFSkillView>(&UseCKFSkillView::init);
}

bool UseCKFSkillView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {105, 500});
    loadLayout(this, "UseCKFSkillView", Director::shared()->getWinSize());
    // Both functions read m_skillIds at the time of the call, so the list may be set up before the
    // ids are there; reloadData below has to follow them.
    m_tableView = ListView::in(
        m_listContainer, cellSize, [this] { return m_skillIds.size(); },
        [this](int i) { return m_tableView->cell<UseCKFSkillCell>(m_skillIds[i]); });
    m_tableView->setDirection(ScrollDirection::horizontal);
    m_tableView->setTouchPriority(1);
    m_tableView->onScroll([this] { updateArrows(); });

    m_queueScroll = scrollIn(m_list, 1);
    // Hidden until the skill that hurries marches is tapped; its visibility also tells
    // refreshQueue and ccTouchEnded which state the popup is in.
    m_speedNode->setVisible(false);

    for (const ValueDict* skill : rowsOf("wb_skill"))
        m_skillIds.push_back(skill->getText("id"));
    m_skillTitle->setString(localText("138125"));
    m_speedTxt->setString(localText("138144"));
    m_numTxt->setString(CC_CMDITOA(winPoints()));
    m_tableView->reloadData();

    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, UseCKFSkillCell::cellClick, &UseCKFSkillView::cellClick);
    observeOnStage(this, BuildQueueView::queueRefreshUpdate, &UseCKFSkillView::refreshQueue);
    observeOnStage(this, WinPointsUseCommand::winPointChange, &UseCKFSkillView::refreshData);
    return true;
}

bool UseCKFSkillView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_listContainer, m_clickArea, m_skillTitle, m_numTxt, m_sprL, m_sprR, m_speedNode,
                 m_speedArea, m_list, m_speedTxt);
}

ControlHandler UseCKFSkillView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCloseBtnClick", &UseCKFSkillView::onCloseBtnClick);
}

void UseCKFSkillView::onEnter()
{
    PopupBaseView::onEnter();
    playTimeline("FadeIn");
}

void UseCKFSkillView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (movedDistance(touch) > dragDistance)
        return;
    // A tap outside the part in use closes the popup. With the marches open that part is
    // m_speedArea, otherwise m_clickArea.
    Node* area = m_speedNode->isVisible() ? m_speedArea : m_clickArea;
    if (!isTouchInside(area, touch))
        closeSelf();
}

void UseCKFSkillView::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

void UseCKFSkillView::cellClick(RefObject* object)
{
    const bool showsMarches = textIn(object) == speedUpMarches;
    // A tap on any other skill closes the marches again.
    m_speedNode->setVisible(showsMarches);
    if (showsMarches)
        initQueueData();
}

void UseCKFSkillView::refreshData(RefObject* /*object*/)
{
    m_numTxt->setString(CC_CMDITOA(winPoints()));
    refreshQueue(nullptr);
    // The cells are filled anew because the colour of each price depends on the points.
    m_tableView->reloadData();
}

void UseCKFSkillView::refreshQueue(RefObject* /*object*/)
{
    // While the marches are hidden nothing is built; cellClick builds them afresh when they open.
    if (m_speedNode->isVisible())
        initQueueData();
}

void UseCKFSkillView::initQueueData()
{
    constexpr float rowHeight = 67;
    Node* rows = m_queueScroll->getContainer();
    rows->removeAllChildren();
    // Collected first because the height, and with it the place of the first row, depends on their
    // number. The pointers lead into queueMap and are used only during this call.
    std::vector<const QueueInfo*> queues;
    for (const auto& [qid, queue] : GlobalData::shared()->queueMap)
        if (isListed(queue))
            queues.push_back(&queue);
    const float height = static_cast<float>(queues.size()) * rowHeight;
    int index = 0;
    for (const QueueInfo* queue : queues)
    {
        BuildQueueView* row = BuildQueueView::create(queue->key, queue->qid, queue->type, index, false, 1);
        // Rows run from the top down. Three of them make a height of 201 and stand at 187, 120 and
        // 53.
        row->setPosition(10, height - 14 - static_cast<float>(index) * rowHeight);
        row->setTag(queue->qid);
        rows->addChild(row);
        ++index;
    }
    const Size size = m_list->getContentSize();
    m_queueScroll->setContentSize({size.width, height});
    // Puts the first row at the top edge. For a list 300 high and rows of 201 the offset is 99, so
    // a few rows don't sink to the bottom.
    m_queueScroll->setContentOffset({0, size.height - height});
}

void UseCKFSkillView::updateArrows()
{
    const float x = m_tableView->getContentOffset().x;
    // The offset at which the last skill touches the right edge: eight skills of 115 in a list 600
    // wide give 600 - 920 = -320. The offset is 0 at the left end and falls as the list is pushed
    // on, so below 0 there are skills hidden on the left.
    const float end =
        m_listContainer->getContentSize().width - static_cast<float>(m_skillIds.size()) * cellSize.width;
    m_sprL->setVisible(x < 0);
    m_sprR->setVisible(x >= 0 || x > end);
}
