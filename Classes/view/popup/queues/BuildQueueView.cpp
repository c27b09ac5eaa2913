/*
 * Shows one queue as a table row and lets the player speed its march up, call it back or jump to
 * it on the map. The row keeps the queue's id and looks the queue and its march up again for each
 * use, as either may vanish between two calls. onEnterFrame draws bar, time and name from
 * getProgress and posts queueRefreshUpdate when the time is over. In the kingdom layout a march
 * can be sped up for win points, an owned item or gold, in that order: setBtnStr shows the price
 * and speedUpForWinPoints acts on it.
 */
#include "view/popup/queues/BuildQueueView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/GiveBack.h"
#include "Net/command/LordCommands.h"
#include "controller/EnemyInfoController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/DynamicTiledMap.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/alliance/AllianceWarView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/items/UseCDToolView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

#include <algorithm>
#include <limits>

namespace
{
constexpr int forKingdoms = 1;
constexpr const char* speedUpSkill = "610003";

int getSkillPrice()
{
    return rowOf(speedUpSkill)->getInt("skill_point");
}

/** The item that does the same as the skill; null when the catalogue lacks it. */
ToolInfo* getSkillItem()
{
    auto& stock = ToolController::getInstance()->m_toolInfos;
    const auto item = stock.find(rowOf(speedUpSkill)->getInt("item_id"));
    // Points into ToolController's own stock, so a change through it, such as the lower count in
    // sendSpeedUp, changes the stock itself.
    return item == stock.end() ? nullptr : &item->second;
}

bool hasWinPoints()
{
    return player().winPoint >= getSkillPrice();
}

/** Nothing for an army without survivors: it never comes home. */
std::string timeText(double seconds)
{
    // The comparison comes first because casting a double beyond the range of int is undefined
    // behaviour.
    return seconds < std::numeric_limits<int>::max() ? CC_SECTOA(static_cast<int>(seconds)) : "";
}

/** A treasure that the march is still looking for. */
bool seeksTreasure(const MarchInfo& march)
{
    return march.treasureMapTime > 0 && march.treasureMapFinishTime > 0 &&
           march.treasureMapFinishTime > WorldController::getInstance()->getTime();
}
} // namespace

BuildQueueView* BuildQueueView::create(const std::string& /*key*/, int qid, int type, int index, bool flag,
                                       int kind)
{
    return createWith<BuildQueueView>(&BuildQueueView::init, qid, type, index, flag, kind);
}

bool BuildQueueView::init(int qid, int /*type*/, int index, bool /*flag*/, int kind)
{
    m_qid = qid;
    m_kind = kind;
    loadLayout(this, kind == forKingdoms ? "MarchQueueCell" : "BuildQueueView", {110, 59});
    m_icon->removeAllChildren();
    if (const std::string icon = getIcon(index); !icon.empty())
        m_icon->addChild(CCLoadSprite::createSprite(icon));
    setBtnStr();
    const QueueInfo* queue = getQueue();
    if (queue && queue->type != QueueInfo::march)
    {
        // The size is read before the new frame goes in and set again after it, so that the bar
        // keeps the measure from the layout.
        const Size size = m_bar->getPreferredSize();
        m_bar->setSpriteFrame(CCLoadSprite::loadResource("exp_progress.png"));
        m_bar->setPreferredSize(size);
    }
    onEnterFrame(0);
    tickOnStage(this, &BuildQueueView::onEnterFrame);
    touchesOnStage(this, 3, Swallow::yes);
    // The frame updates don't touch the caption and the price, so these notices are what renews
    // them after init.
    if (kind == forKingdoms)
        for (const char* notice : {QueueController::queueAdd, QueueController::queueRemove})
            observeOnStage(this, notice, &BuildQueueView::refreshBtnData, Missed::forget);
    return true;
}

const QueueInfo* BuildQueueView::getQueue() const
{
    return QueueController::getQueue(m_qid);
}

// The queue's uuid is the key of the march, and the result is null if either is missing. Once this
// has returned a march, the queue exists too, which confirmReturn and ccTouchEnded rely on.
MarchInfo* BuildQueueView::getMarch() const
{
    const QueueInfo* queue = getQueue();
    auto& marches = WorldController::getInstance()->marchInfo;
    const auto march = queue ? marches.find(queue->uuid) : marches.end();
    return march == marches.end() ? nullptr : &march->second;
}

std::string BuildQueueView::getIcon(int index) const
{
    constexpr const char* guideIcons[] = {"g041.png", "g015.png", "g008.png"};
    if (GuideController::share()->getCurGuideID() == "3031200")
        return index >= 0 && index < static_cast<int>(std::size(guideIcons)) ? guideIcons[index] : "";
    const MarchInfo* march = getMarch();
    if (!march)
        return "";
    if (WorldController::getInstance()->isHavingDragon(*march))
    {
        const std::vector<std::string> portraits = CCCommonUtils::splitString(
            CCCommonUtils::getPropById("dragon_" + march->dragon.itemId, "portrait"), "|");
        // Shapes count from 1: with the portraits "a|b", shape 2 gives b.png and shape 3 nothing.
        // A negative number becomes huge as size_t and fails the upper bound.
        const size_t shape = wholeOf(march->dragon.shape);
        return shape >= 1 && shape <= portraits.size() ? portraits[shape - 1] + ".png" : "";
    }
    // Slot 21 with effect 0 stands unless a building in buildingMap has the march's schoolUuid. An
    // effect past its end time also counts as 0.
    int slot = 21;
    int effect = 0;
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
    {
        // Without the test for an empty schoolUuid, a building with an empty uuid would match.
        if (march->schoolUuid.empty() || building.uuid != march->schoolUuid)
            continue;
        slot = building.pos;
        effect = building.schoolEffectEndTime >= serverTime() ? building.schoolEffect : 0;
        break;
    }
    return CCCommonUtils::getSchoolIconByType(effect, slot, 0);
}

Node* BuildQueueView::getGuideNode()
{
    return m_bg;
}

// Bindings

bool BuildQueueView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_cdBtn, m_nameLabel, m_timeLabel, m_bar, m_icon, m_bg, m_winPointNode, m_btnTxt,
                 m_winPointTxt, m_wIcon);
}

ControlHandler BuildQueueView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name).does("onCDClick", &BuildQueueView::onCDClick);
}

// Data

bool BuildQueueView::sellsForWinPoints() const
{
    const QueueInfo* queue = getQueue();
    return m_kind == forKingdoms && queue && queue->type == QueueInfo::march;
}

void BuildQueueView::refreshBtnData(RefObject* /*object*/)
{
    setBtnStr();
}

void BuildQueueView::setBtnStr()
{
    constexpr int rallying = 19;
    const QueueInfo* queue = getQueue();
    const int type = queue ? queue->type : -1;
    const std::string caption = localText(type == QueueInfo::march ? "104903"
                                          : type == rallying       ? "115137"
                                                                   : "108725");
    if (!sellsForWinPoints())
    {
        if (m_winPointNode)
            m_winPointNode->setVisible(false);
        CCCommonUtils::setButtonTitle(m_cdBtn, caption);
        return;
    }
    CCCommonUtils::setButtonTitle(m_cdBtn, "");
    m_winPointNode->setVisible(true);
    m_btnTxt->setString(caption);
    ToolInfo* item = getSkillItem();
    std::string icon = "icon_liansheng.png";
    // Win points equal to the price are enough. Short of them, an owned item shows as a price of 1
    // with its own icon, and without one the item's gold price appears. speedUpForWinPoints tests
    // in the same order, so the row shows what a click will use.
    if (hasWinPoints())
        m_winPointTxt->setString(CC_CMDITOA(getSkillPrice()));
    else if (!item || item->getCNT() < 1)
    {
        m_winPointTxt->setString(CC_ITOA(item ? static_cast<int>(item->price) : 0));
        icon = "ui_gold.png";
    }
    else
    {
        m_winPointTxt->setString("1");
        icon = CCCommonUtils::getIcon(std::to_string(item->itemId));
    }
    m_wIcon->setDisplayFrame(CCLoadSprite::createSprite(icon, true, CCLoadSpriteType::goods)->displayFrame());
    CCCommonUtils::setSpriteMaxSize(m_wIcon, 30, true);
}

// Gives total and remaining time in milliseconds, or the target's coordinates instead of a time.
// The type of the queue decides which pair of times counts. Without a march the result is empty,
// which onEnterFrame shows as zero time left.
BuildQueueView::Progress BuildQueueView::getProgress(const QueueInfo& queue) const
{
    const MarchInfo* march = getMarch();
    if (!march)
        return {};
    const double now = WorldController::getInstance()->getTime();
    switch (queue.type)
    {
    case 18:
        // treasureMapTime is in seconds, unlike the finish time, hence the factor 1000. When no
        // treasure is being sought, type 18 falls through and shows its coordinates like 20 and
        // 23.
        if (seeksTreasure(*march))
            return {march->treasureMapTime * 1000.0, march->treasureMapFinishTime - now};
        [[fallthrough]];
    case 20:
    case 23:
    {
        const Point target = WorldController::getPointByIndex(march->endPointIndex);
        const std::string x = CC_ITOA(target.x);
        return {.place = x + ',' + CC_ITOA(target.y)};
    }
    case 16:
    case 25:
        if (march->speed <= 0)
            return {};
        return {march->getDigEndTime() - march->digStartTime, march->getDigEndTime() - now};
    case 17:
        return {march->exploreEndTime - march->exploreStartTime, march->exploreEndTime - now};
    case 21:
    case 22:
    case 24:
        return {march->territoryUpdateTime - march->territoryStartTime, march->territoryUpdateTime - now};
    default:
        return {queue.updateTime - queue.startTime, queue.updateTime - now};
    }
}

void BuildQueueView::onEnterFrame(float)
{
    const QueueInfo* queue = getQueue();
    if (!queue)
        return;
    const Progress progress = getProgress(*queue);
    // At least 1, so that the bar's division can't be by zero; left is then held between 0 and
    // total. A total of 60000 with 15000 left gives a bar scaled to 0.75 and a text for 15
    // seconds.
    const double total = std::max(progress.total, 1.0);
    const double left = std::clamp(progress.left, 0.0, total);
    const bool hasTime = progress.place.empty() && getMarch();
    const std::string text = progress.place.empty() ? timeText(left / 1000) : progress.place;
    m_bar->setScaleX(hasTime ? static_cast<float>(1 - left / total) : 0);
    const bool sells = sellsForWinPoints();
    m_timeLabel->setString(sells ? "" : text);
    // A row that sells puts the time in brackets behind the name, since its time label is left
    // empty.
    m_nameLabel->setString(sells && !text.empty() ? queue->key + " (" + text + ')' : queue->key);
    if (sells)
        m_nameLabel->setPositionY(-21);
    if (m_winPointNode)
        m_winPointNode->setVisible(sells);
    // Last: who hears it may take the row away.
    if (queue->updateTime < WorldController::getInstance()->getTime())
        post(queueRefreshUpdate);
}

// Speeding up

void BuildQueueView::speedUpForWinPoints()
{
    ToolInfo* item = getSkillItem();
    // The queue exists here, as onCDClick has just asked sellsForWinPoints. The question about
    // gold is different: the queue may be gone or hold another march by the time it is answered,
    // so it carries the march's uuid to compare. sellsForWinPoints comes first in that test
    // because it also makes sure of the queue.
    if (hasWinPoints())
    {
        auto* command = new WinPointsUseCommand(speedUpSkill);
        command->putParam("uuid", getQueue()->uuid);
        request(this, command).waitOn(m_cdBtn).send();
    }
    else if (!item || item->getCNT() < 1)
        YesNoDialog::showButtonAndGold(localText("138153"),
                                       VoidCallback::create(this, &BuildQueueView::onYes),
                                       localText("104906"), item ? static_cast<int>(item->price) : 0, "")
            ->about([row = CCSafeObject<BuildQueueView>(this), march = getQueue()->uuid]
                    { return row->sellsForWinPoints() && row->getQueue()->uuid == march; });
    else
        sendSpeedUp(getQueue()->uuid);
}

void BuildQueueView::sendSpeedUp(const std::string& marchId)
{
    ToolInfo* item = getSkillItem();
    WorldMapView* map = WorldMapView::instance();
    // Without the item or the world map nothing is sent and the stock stays as it was.
    if (!item || !map)
        return;
    ValueDict* request = ValueDict::create();
    request->set("marchId", marchId);
    request->set("itemId", item->uuid);
    request->set(takenItem, item->itemId);
    // The stock falls at once, before any answer to the request.
    item->setCNT(item->getCNT() - 1);
    map->afterMarchSpeedUp(request);
}

void BuildQueueView::onYes()
{
    if (const ToolInfo* item = getSkillItem())
        ToolController::getInstance()->buyTool(item->itemId, 1,
                                               VoidCallback::create(this, &BuildQueueView::onUseTool), 0,
                                               true, false, "UseCDToolView");
}

void BuildQueueView::onUseTool()
{
    const QueueInfo* queue = getQueue();
    if (!queue)
        return;
    const MarchInfo* march = getMarch();
    // A rally march that names a team is sped up through the team's id instead of its own.
    const bool follows = march && march->marchType == MarchMethodType::rally && !march->team.empty();
    sendSpeedUp(follows ? march->team : queue->uuid);
}

// Handlers

void BuildQueueView::onCDClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const QueueInfo* queue = getQueue();
    if (!queue)
        return;
    auto* popups = PopupViewController::getInstance();
    // The order counts: a row that sells is also of type march and must be caught before the plain
    // case, and type 19 lies within the range of 16 to 27 tested last.
    if (sellsForWinPoints())
        speedUpForWinPoints();
    else if (queue->type == QueueInfo::march)
    {
        if (auto* view = UseCDToolView::create(queue->uuid, -1, false, 0, 0))
            popups->addPopupInView(view);
    }
    else if (queue->type == 19)
    {
        if (auto* view = AllianceWarView::create(0))
            popups->addPopupInView(view);
    }
    else if (queue->type >= 16 && queue->type <= 27)
    {
        const MarchInfo* march = getMarch();
        const bool givesTreasureUp =
            (queue->type == 18 || queue->type == 26) && march && seeksTreasure(*march);
        YesNoDialog::show(localText(givesTreasureUp ? "111503" : "110098"),
                          VoidCallback::create(this, &BuildQueueView::confirmReturn));
    }
}

void BuildQueueView::confirmReturn()
{
    // Looked up again, as the march may have ended while the dialog was open.
    const MarchInfo* march = getMarch();
    if (!march)
        return;
    const auto& marches = WorldController::getInstance()->marchInfo;
    // Drops each enemy entry whose march ends at the same point as the one called back. An entry
    // without a known march stays.
    std::erase_if(EnemyInfoController::getInstance()->m_enemyInfos,
                  [&](const EnemyInfo& enemy)
                  {
                      const auto other = marches.find(enemy.uuid);
                      return other != marches.end() && other->second.endPointIndex == march->endPointIndex;
                  });
    ValueDict* request = ValueDict::create();
    request->set("marchId", getQueue()->uuid);
    if (WorldMapView* map = WorldMapView::instance())
        map->afterMarchCancel(request);
}

bool BuildQueueView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isNodeVisible(m_bg) && isTouchInside(m_bg, touch);
}

void BuildQueueView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    WorldMapView* map = shownMap();
    MarchInfo* march = getMarch();
    if (!isTap(touch, 10) || !map || !march || !isTouchInside(m_bg, touch))
        return;
    auto* world = WorldController::getInstance();
    const int type = getQueue()->type;
    Point target = WorldController::getPointByIndex(march->endPointIndex);
    if (type == QueueInfo::march)
    {
        std::string id = getQueue()->uuid;
        const auto team = world->marchInfo.find(march->team);
        // A march in a rally is shown through the team's march if the controller knows it.
        // Comparing the ids leaves out the march that is itself the team's.
        if (march->marchType == MarchMethodType::rally && team != world->marchInfo.end() &&
            team->second.uuid != id)
        {
            march = &team->second;
            id = team->first;
        }
        const Point place = map->getMarchPoint(*march);
        if (place == Point{-1, -1} || !map->m_map)
            return;
        target = map->m_map->getTilePointByViewPoint(place);
        map->showTroopInfo(id);
    }
    else if (type == 16 || (type >= 21 && type <= 25))
        world->openTileAfterLoad = march->endPointIndex;
    // Comes last, so that openTileAfterLoad is already set when the map moves.
    map->gotoHomeTile(target);
}
