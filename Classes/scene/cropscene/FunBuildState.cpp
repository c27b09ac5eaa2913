/*
 * Shows over one building what goes on there: a running job with its time, a free finish, alliance
 * help, or something to collect. The bubble follows either work on the building itself, queue type
 * 0, or the queue that goes with the building's type; an idle resource building follows none and
 * starts with its collect icon. init reads the times before it loads the layout, and onEnterFrame
 * then keeps the visible parts in step with the time left. Button handlers pass the action to a
 * controller, and notifications tie the bubbles together, as when one finger empties several
 * stores.
 */
#include "scene/cropscene/FunBuildState.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "controller/AllianceManager.h"
#include "controller/ArmyController.h"
#include "controller/FreeBuffController.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/ProgressTimer.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "model/ServerTime.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/store/ToolCreateView.h"
#include "view/shapes/OnStage.h"

#include <cmath>
#include <cstdlib>

namespace
{
using enum FunBuildController::Type;

// These are compared with both m_queueType and QueueInfo::type. Beside them, 0 stands for work on
// the building itself and -1 for a building with no queue to look up.
constexpr int healing = 3;
constexpr int research = 6;
constexpr int forging = 11;
constexpr int materials = 12;
constexpr int ringTag = 100000;
constexpr const char* slideNotice = "msg_res_get_action";

// This relies on the order of the enum: a new type numbered between quarry and farm would count as
// a resource building.
bool isResourceType(int type)
{
    return type >= quarry && type <= farm;
}

std::string jobIcon(int type)
{
    switch (type)
    {
    case barracks:
        return "icon_bubing.png";
    case stable:
        return "icon_qibing.png";
    case archeryRange:
        return "icon_gongbing.png";
    case siegeWorkshop:
        return "icon_chebing.png";
    case trapWorkshop:
        return "icon_xianjing.png";
    case academy:
        return "icon_keji.png";
    case forge:
        return "icon_forging02.png";
    case hospital:
        return "icon_hospital.png";
    default:
        return "icon_chilun.png";
    }
}

// Every type not named here gets resource 3, so callers must first make sure that the building is
// a resource type.
std::string resourceIcon(int type)
{
    return CCCommonUtils::getResourceIconByType(type == lumberMill ? 0
                                                : type == quarry   ? 1
                                                : type == ironMine ? 2
                                                                   : 3);
}

/** The record of what is trained, or null. */
ArmyInfo* trained(int buildingType, const QueueInfo& queue)
{
    // The result points into the shared map. Use it at once and look it up again after a call that
    // may change the map.
    GlobalData* game = GlobalData::shared();
    auto& all = buildingType == trapWorkshop ? game->fortMap : game->armyMap;
    const auto found = all.find(std::to_string(QueueController::getItemId(queue.key)));
    return found == all.end() ? nullptr : &found->second;
}
} // namespace

FunBuildState* FunBuildState::create(int buildKey)
{
    return createWith<FunBuildState>(&FunBuildState::init, buildKey);
}

// The types from barracks to siegeWorkshop are taken as one unbroken run, so a type added inside
// it would get a training ring as well.
bool FunBuildState::isTroopBuilding() const
{
    return type() == trapWorkshop || (type() >= barracks && type() <= siegeWorkshop);
}

// Type 0 is shared by work on different buildings, so that search also carries this building's
// key.
int FunBuildState::findQueue() const
{
    return QueueController::getInstance()->getMinTimeQidByType(
        m_queueType, m_queueType == 0 ? std::to_string(m_buildingKey) : "");
}

// False means that there is nothing to tell and makes init fail. An embassy passes without a job
// because it can still offer help to the whole alliance.
bool FunBuildState::readTimes()
{
    const int now = worldTime();
    if (m_queueType == 0)
    {
        // Work on the building is timed from its own record, so it needs no queue entry here.
        // Demolition has a separate total.
        m_sumTime = m_info->state == FunBuildInfo::demolishing ? m_info->destroyTime : m_info->time;
        m_leftTime = static_cast<int>(m_info->updateTime - now);
        return true;
    }
    const QueueInfo* job = queue();
    if (!job)
        return type() == embassy;
    // A job that starts at 1000 and ends at 1600 has a total of 600; at 1450 it has 150 left.
    m_sumTime = static_cast<int>(job->updateTime - job->startTime);
    m_leftTime = static_cast<int>(job->updateTime - now);
    return true;
}

bool FunBuildState::init(int buildKey)
{
    // The key must be set before anything asks for type(), which divides it by 1000: 405002 gives
    // type 405.
    m_buildingKey = buildKey;
    m_info = FunBuildController::getInstance()->getFunbuildById_2(buildKey);
    if (!m_info)
        return false;
    // This is settled once. Later code tells building work from the building's usual job by it and
    // by m_queueType.
    m_isOfWork = m_info->state != FunBuildInfo::idle;
    const bool isResource = !m_isOfWork && isResourceType(type());
    if (!isResource)
    {
        m_queueType = m_isOfWork ? 0 : CCCommonUtils::getQueueTypeByBuildType(type());
        if (m_queueType != -1)
            m_qid = findQueue();
        // A building with nothing to tell is turned away here, before any layout is loaded.
        if (!readTimes())
            return false;
    }

    loadLayout();
    placeButtons();
    if (isResource)
    {
        setIcon(m_getIconNode, resourceIcon(type()));
        m_getNode->setVisible(true);
        m_upNode->setVisible(false);
        onPlayCanRec(collect);
    }
    else
    {
        if (m_queueType == 0)
        {
            m_msgNode->setVisible(false);
            setIcon(m_iconNode,
                    m_info->state == FunBuildInfo::upgrading ? "icon_shengji1.png" : "icon_jianzao.png");
        }
        else if (const QueueInfo* job = queue())
            showJob(*job);
        // The bars start empty and the direct call fills them without waiting for the first tick.
        // The help check comes after it because it gives way to a free finish or to goods that are
        // already on show.
        m_bar->setScaleX(0);
        m_bar2->setScaleX(0);
        onEnterFrame(0);
        onCheckAllianceHelp();
    }
    if (type() == workshop)
        m_upNode->moveBy(0, -20);
    tickOnStage(this, &FunBuildState::onEnterFrame);
    observeOnStage(this, FunBuildController::checkTime, &FunBuildState::onCheckTime, Missed::forget);
    if (isTroopBuilding())
        observeOnStage(this, ArmyController::resetTrainNum, &FunBuildState::reSetTrainTotalNum,
                       Missed::forget);
    // The type alone is tested, so a resource building under construction subscribes too.
    // ccTouchBegan refuses its touches while the collect icon is hidden.
    if (isResourceType(type()))
    {
        observeOnStage(this, slideNotice, &FunBuildState::onGetResAction, Missed::forget);
        touchesOnStage(this, touchPriority, Swallow::yes);
    }
    return true;
}

/** Low buildings have low bubbles. */
void FunBuildState::placeButtons()
{
    // The lumber mill is a resource building but is kept out of the low group: it gets 135 and
    // 200, where the low ones get 115 and 100 and the rest 195 and 160.
    const bool isSawmill = type() == lumberMill;
    const bool isLow = type() == militaryTent || type() == hospital || (isResourceType(type()) && !isSawmill);
    const float y = isLow ? 115 : isSawmill ? 135 : 195;
    m_freeNode->setPositionY(y);
    m_helpNode->setPositionY(y);
    m_getNode->setPositionY(isLow ? 100 : isSawmill ? 200 : 160);
}

void FunBuildState::showJob(const QueueInfo& job)
{
    setIcon(m_iconNode, jobIcon(type()));
    // This has to come before addTrainingRing, which needs the m_perTime that is set here.
    showJobName(job, false);
    // A workshop job lists its items with semicolons, and the first one gives the picture: "12;34"
    // shows item 12. Without a semicolon, find returns npos and substr keeps the whole text.
    std::string goods = "shangBing.png";
    if (type() == trapWorkshop)
        goods = "icon_trap.png";
    else if (type() == forge)
        goods = "icon_equip.png";
    else if (type() == workshop && !job.allId.empty())
        goods = CCCommonUtils::getIcon(job.allId.substr(0, job.allId.find(';')));
    setIcon(m_recIcon, goods);
    if (isTroopBuilding())
    {
        addTrainingRing(job);
        m_getNode->setVisible(false);
    }
}

void FunBuildState::showJobName(const QueueInfo& job, bool onlyRemaining)
{
    const std::string name = CCCommonUtils::getNameById(std::to_string(QueueController::getItemId(job.key)));
    if (isTroopBuilding())
    {
        const ArmyInfo* army = trained(type(), job);
        // A missing record counts as zero. With onlyRemaining just the label changes, while
        // m_perTime and m_soldiersShown keep the values from the start of the bubble.
        const int count = !army ? 0 : onlyRemaining ? army->remain : army->train;
        if (!onlyRemaining)
        {
            m_perTime = army ? army->time : 0;
            FunBuildController::getInstance()->m_soldiersShown[type()] = count;
        }
        m_msgLabel->setString(name + "   " + std::to_string(count));
    }
    else
        m_msgLabel->setString(m_queueType == healing ? localText("102114") : name);
}

/** It runs once for each soldier. */
void FunBuildState::addTrainingRing(const QueueInfo& job)
{
    // A ring that exists is kept, so a second call cannot stack another one on the icon.
    if (m_trainingRing || !m_iconNode)
        return;
    Sprite* ground = CCLoadSprite::createSprite("UI_Icon_BG.png");
    ground->setOpacity(178);
    m_trainingRing = ProgressTimer::create(ground);
    m_trainingRing->setAnchorPoint(Point(0.5f, 0.5f));
    m_trainingRing->setContentSize(Size(48, 48));
    m_trainingRing->setReverseDirection(true);
    float share = 0;
    if (m_perTime > 0)
    {
        // With 50 seconds for each soldier and 130 passed, 130 % 50 leaves 30, so the ring starts
        // at 60 percent. The test above keeps a zero time out of the division.
        const int passed = static_cast<int>(worldTime() - job.startTime);
        share = static_cast<float>(passed % m_perTime) / static_cast<float>(m_perTime) * 100;
    }
    m_trainingRing->setPercentage(share);
    m_iconNode->addChild(m_trainingRing, 1000, ringTag);
}

// Refresh

void FunBuildState::onEnterFrame(float /*seconds*/)
{
    QueueInfo* job = queue();
    if (!job)
    {
        // A store that has filled up gets its icon here. The flag is not raised again, so this
        // happens at most once for each bubble.
        if (!m_isOfWork && m_canRefreshGetIcon && isResourceType(type()) &&
            FunBuildController::getInstance()->isFullOutPut(m_buildingKey))
        {
            m_canRefreshGetIcon = false;
            setIcon(m_getIconNode, resourceIcon(type()));
            m_getNode->setVisible(true);
        }
        return;
    }
    if (m_leftTime < 0)
    {
        // Setting the time back to zero lets the next tick get past the test for negative time and
        // reach the check for finished goods below.
        if (job->type == materials)
        {
            m_leftTime = 0;
            m_upNode->setVisible(false);
        }
        return;
    }

    setVisible(true);
    showTimeLeft(*job);
    refreshTraining();
    refreshFreeFinish();
    if (!job->canHelp)
    {
        m_helpNode->setVisible(false);
        m_hasAskedHelp = true; // maybe before this bubble was made
    }
    else if (m_hasAskedHelp) // it was refused or lost
    {
        m_hasAskedHelp = false;
        onCheckAllianceHelp();
    }
    // Goods can be ready while the job still has time left, so para is tested apart from the time.
    if (job->type == materials && job->para > 0)
    {
        m_recNode->setVisible(true);
        onPlayCanRec(receive);
    }
    // Ticks that begin with negative time have returned above. Several can still arrive at zero,
    // so onJobOver must bear being repeated.
    if (m_leftTime <= 0)
        onJobOver();
}

void FunBuildState::refreshTraining()
{
    if (!m_trainingRing || m_perTime <= 0)
        return;
    // The ring runs down by one soldier's share for each call. At 50 seconds a soldier that is 2
    // points: 3 becomes 1, which wraps to 100 and reports one soldier.
    const float share = m_trainingRing->getPercentage() - 100.f / static_cast<float>(m_perTime);
    m_trainingRing->setPercentage(share <= 1 ? 100 : share);
    if (share <= 1)
        collectSoldier(false);
    // This test stands apart from the wrap, so one tick can report both an ordinary soldier and
    // the last one.
    if (m_leftTime <= 1)
        collectSoldier(true);
}

void FunBuildState::refreshFreeFinish()
{
    // The result is passed on at each tick, also when it is false, because the time limit and the
    // buff can change while the bubble is on show.
    offerFreeFinish(m_queueType == 0 && m_leftTime <= GlobalData::shared()->freeSpeedUpTime &&
                    FreeBuffController::getInstance()->getShowFreeBuff());
}

void FunBuildState::onJobOver()
{
    // Everything that belonged to the job is hidden first; an embassy may then show the help
    // button again for its other use, helping all.
    m_upNode->setVisible(false);
    m_freeTouchNode->removeAllChildren();
    m_freeNode->setVisible(false);
    m_helpNode->setVisible(false);
    if (m_queueType == 0 && type() == embassy)
    {
        if (player().allianceInfo.helpcount > 0)
        {
            setIcon(m_helpIconNode, "allianceHelpAll.png");
            m_helpNode->setVisible(true);
            onPlayCanRec(help);
        }
    }
    else if (type() == stable)
    {
        if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
            city->setUnMoveScence(false);
        tellGuide("BU_", type(), "_cd");
    }
}

void FunBuildState::onCheckTime(RefObject* key)
{
    if (numberIn(key) != m_buildingKey || m_queueType == -1)
        return;
    // The queue may have changed since the bubble was made, so its id is looked up anew. The times
    // are taken over only if the queue's key is this building's.
    m_qid = findQueue();
    const QueueInfo* job = queue();
    if (!job || wholeOf(job->key) != m_buildingKey)
        return;
    m_sumTime = static_cast<int>(job->updateTime - job->startTime);
    m_leftTime = secondsLeft(*job);
}

// The notification names a building type and reaches each troop bubble. Work on the building, type
// 0, must not have its label replaced by a soldier count.
void FunBuildState::reSetTrainTotalNum(RefObject* buildingType)
{
    const QueueInfo* job = queue();
    if (job && m_queueType > 0 && numberIn(buildingType) == type())
        showJobName(*job, true);
}

void FunBuildState::onCheckAllianceHelp()
{
    // A free finish or goods to receive take precedence over help.
    if (isFreeNodeDisplay() || isRecNodeDisplay())
        return;
    const QueueInfo* job = queue();
    if (!job || m_info->state == FunBuildInfo::demolishing)
    {
        if (type() != embassy || player().allianceInfo.helpcount <= 0)
            return;
        setIcon(m_helpIconNode, "allianceHelpAll.png");
        m_helpNode->setVisible(true);
        onPlayCanRec(help);
        m_upNode->setVisible(m_info->state != FunBuildInfo::idle);
        return;
    }
    const bool isHelped =
        job->type == 0 || job->type == healing || job->type == research || job->type == forging;
    if (!isHelped || !player().isInAlliance() || !job->canHelp)
        return;
    const bool isAway = job->type == healing && GlobalData::shared()->crossKingdomFight;
    // The whole length of the job counts, not what is left: 5 seconds get no button, 6 do.
    m_helpNode->setVisible(!isAway && job->updateTime - job->startTime > 5);
    if (!m_helpNode->isVisible())
        return;
    setIcon(m_helpIconNode, "alliances_help.png");
    onPlayCanRec(help);
}

// Buttons

void FunBuildState::onShowRecState()
{
    // The time is zeroed for work on the building too, but only a job of the building's type has
    // something to hand over.
    m_leftTime = 0;
    if (m_queueType == 0)
        return;
    m_upNode->setVisible(false);
    m_recNode->setVisible(true);
    onPlayCanRec(receive);
}

// Offer 4 is the help button; other values are ignored.
void FunBuildState::onHideBtn(int offer)
{
    if (offer != 4 || !m_helpNode)
        return;
    m_helpNode->stopAllActions();
    m_helpNode->setVisible(false);
}

void FunBuildState::onFreeBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    FunBuildController::getInstance()->costCD(m_buildingKey, "", 0, 0);
}

void FunBuildState::onHelpBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    SoundController::sharedSound()->playEffects("ui_confirm");
    AllianceManager* alliance = AllianceManager::getInstance();
    const QueueInfo* job = queue();
    const bool helpsAll = type() == embassy && player().allianceInfo.helpcount > 0;
    // An embassy with a job of its own asks for help and helps all with one tap. If that job
    // cannot be asked for, the tap ends here and the button stays.
    if (helpsAll && job && (!player().isInAlliance() || !job->canHelp))
        return;
    onHideBtn(4);
    // The next tick that still finds canHelp set takes this to mean that the request failed, and
    // checks the offer again.
    m_hasAskedHelp = job;
    if (job)
        alliance->callHelp(m_qid);
    if (helpsAll)
        alliance->sendHelpAllToServer();
}

void FunBuildState::onGetBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Collecting hides the icon, so a finger that stays on the button does not collect twice.
    if (!isGetNodeDisplay())
        return;
    // Collecting may lead to the removal of this bubble, and the lines below still use its nodes.
    const CCSafeObject<FunBuildState> alive(this);
    FunBuildController::getInstance()->startGetFunBuildProduct(m_buildingKey);
    tellGuide("BU_", type(), "_collect");
    m_getNode->stopAllActions();
    m_getNode->setVisible(false);
    post("msg.update.helperbtn.free.resource");
}

void FunBuildState::onRecBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The type is asked for again because m_queueType is 0 during work on the building, when its
    // troops or goods may be waiting as well.
    const int queueType = CCCommonUtils::getQueueTypeByBuildType(type());
    if (queueType <= 0)
        return;
    const CCSafeObject<FunBuildState> alive(this); // its building drops it when the goods are taken
    QueueController* queues = QueueController::getInstance();
    const int qid = queues->getCanRecQidByType(queueType);
    if (qid == noQueue)
    {
        if (type() == workshop)
            receiveGoods();
    }
    else if (queueType == forging)
    {
        SoundController::sharedSound()->playEffects("harvest_equipment");
        queues->autoHavestEquip(qid, m_buildingKey);
    }
    else if (queueType == materials)
        queues->autoHavestMateTool(qid, m_buildingKey);
    else
        receiveTroops(qid);
}

void FunBuildState::receiveGoods()
{
    // The loop ends right after the first job with goods, since receiving them may change the map
    // it walks through. If there are none, the creation view opens instead.
    for (const auto& [qid, job] : GlobalData::shared()->queueMap)
    {
        if (job.type == materials && job.para >= 1)
        {
            QueueController::getInstance()->autoHavestMateTool(qid, m_buildingKey);
            return;
        }
    }
    post(ImperialScene::savePosition);
    if (ImperialScene* city = SceneController::getInstance()->getImperialScene())
    {
        city->setUnMoveScence(false);
        city->onMoveToBuildAndOpen(m_buildingKey, 2, 0.25f, false, false);
    }
    openPopup(ToolCreateView::create());
}

void FunBuildState::receiveTroops(int qid)
{
    GlobalData* game = GlobalData::shared();
    PlayerInfo& player = game->playerInfo;
    // The gain is worked out before collectSolider runs, as job and army point into shared maps. A
    // missing job or record gives a gain of zero, and the collecting goes on.
    const auto job = game->queueMap.find(qid);
    const ArmyInfo* army = job == game->queueMap.end() ? nullptr : trained(type(), job->second);
    // Fractions are dropped: 25 soldiers of power 0.5 add 12, not 12.5.
    const double gain = army ? std::trunc(static_cast<double>(army->train) * army->power) : 0;
    player.powerBeforeUpdate = player.powerAfterUpdate;
    (type() == trapWorkshop ? player.fortPower : player.armyPower) += gain;
    player.collectedArmyPower = gain;
    // The power fields are filled in before this, so listeners find the new values.
    post(ArmyController::collectSoldierAddPower);
    QueueController::getInstance()->collectSolider(qid, m_buildingKey);

    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    if (city && GuideController::share()->getCurrentId() == "3074000")
    {
        city->setUnMoveScence(false);
        city->onMoveToPos(390, 600, 2, 4, 0.8f, true);
    }
    tellGuide("BU_", type(), "_troop");
    // This asks for the bubble's removal and therefore comes last; onRecBtnClick holds a reference
    // until it returns.
    post(FunBuildController::removeState, m_buildingKey);
}

// Equipment and materials are received whole through their own calls, so their queues are left out
// here.
void FunBuildState::collectSoldier(bool isLast)
{
    const int queueType = CCCommonUtils::getQueueTypeByBuildType(type());
    if (queueType <= 0 || queueType == forging || queueType == materials)
        return;
    QueueController* queues = QueueController::getInstance();
    const int qid = queues->getQidByType(queueType);
    if (qid != noQueue)
        queues->collectOneSoldier(qid, m_buildingKey, isLast);
}

// One finger that slides over several full stores empties them all.

bool FunBuildState::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Collecting starts when the finger goes down, not when it lifts. An open popup keeps the
    // buildings beneath it from reacting.
    if (PopupViewController::getInstance()->getCurrViewCount() > 0 || !isGetNodeDisplay() ||
        !isTouchInside(m_getBtn, touch))
        return false;
    m_isTouchEnd = false;
    onGetBtnClick(nullptr, 0);
    return true;
}

void FunBuildState::ccTouchMoved(Touch* touch, TouchEvent* /*event*/)
{
    // The first bubble owns the touch, so the others learn of the finger only through this notice,
    // and each tests it against its own button.
    post(slideNotice, touch);
}

void FunBuildState::onGetResAction(RefObject* touch)
{
    // The notice carries a plain object; the cast yields null for anything but a touch, and that
    // is ignored.
    auto* finger = dynamic_cast<Touch*>(touch);
    if (finger && isGetNodeDisplay() && isTouchInside(m_getBtn, finger))
        onGetBtnClick(nullptr, 0);
}
