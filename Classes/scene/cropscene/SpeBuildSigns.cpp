#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/QJSkeletonAnimation.h"
#include "Ext/QJSkeletonBatchLayer.h"
#include "Ext/QJVudovideNode.h"
#include "Ext/SocialAccount.h"
#include "controller/ActivityController.h"
#include "controller/DailyActiveController.h"
#include "controller/FriendsController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PortActController.h"
#include "controller/QuestController.h"
#include "controller/SocialController.h"
#include "controller/ToolController.h"
#include "controller/TrainDragonController.h"
#include "controller/WorldController.h"
#include "controller/WorldTaskController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/files/CCFileUtils.h"
#include "model/GlobalData.h"
#include "model/MarchInfo.h"
#include "model/ToolInfo.h"
#include "scene/cropscene/CitySigns.h"
#include "scene/cropscene/SpeBuild.h"
#include "scene/cropscene/SpeBuildState.h"
#include "scene/world/ProgressTimeBar2.h"
#include "view/popup/DailyActive/NewPlayerQianDaoView.h"
#include "view/popup/friends/FriendsView.h"
#include "view/popup/friends/InviteForGiftView.h"
#include "view/popup/world/WorldTaskPopView.h"

#include <utility>

// What hovers over the special buildings: talk bubbles, signs that open their panel, and the dragon in
// training.

namespace
{
constexpr int boardLockTag = 110;
constexpr int flagBarTag = 100;

/** Takes the node from its parent, or gives it one. */
void showIn(Node* holder, Node* node, bool show)
{
    if (node && show && !node->getParent())
        holder->addChild(node);
    else if (node && !show && node->getParent())
        node->removeFromParent();
}

/** The friends' mine has all its miners. */
bool isMineFull()
{
    const SocialController* mine = SocialController::getInstance();
    return mine->miner == mine->xml_miner;
}

bool hasFullMine()
{
    return !GlobalData::shared()->isXiaoMiPlatForm() && SocialController::getInstance()->miner > 0 &&
           isMineFull();
}

/** Only who has logged in to the linked account on this device can dig. */
bool isMineLinked()
{
    const std::string linked = SocialAccount::boundId();
    return !linked.empty() && linked == SocialAccount::loggedInId();
}

bool isTrialOpen()
{
    return ActivityController::getInstance()->m_trialOpen;
}
} // namespace

// The talk bubble

void SpeBuild::buildBubble(bool showFrame)
{
    const Point place(0, 110);
    const Size size(100, 100);
    NineSprite* bubble = CCLoadSprite::createScale9Sprite("feedback_head.png");
    bubble->setInsets({5, 5, 10, 10});
    bubble->setAnchorPoint(Point(0.5f, 0.5f));
    bubble->setContentSize(size);
    bubble->setPosition(place);
    bubble->setVisible(showFrame);
    m_popNode->addChild(bubble, 1);
    Sprite* tail = CCLoadSprite::createSprite("feedback_head1.png");
    tail->setPosition(place + Point(20, -58));
    tail->setVisible(showFrame);
    m_popNode->addChild(tail, 2);
    m_popSeconds = 30;
    m_popNode->setVisible(false);
    m_popTouchNode->setContentSize(size);
    m_popTouchNode->setPosition(place - Point(size.width / 2, size.height / 2));
    m_popNode->addChild(m_popTouchNode, 3);
}

bool SpeBuild::isBubbleDue(double hiddenSeconds)
{
    if (m_popSeconds == 5 && m_popNode->isVisible())
    {
        m_popNode->setVisible(false);
        m_popSeconds = 0;
    }
    return !m_popNode->isVisible() && m_popSeconds > hiddenSeconds;
}

// The tavern: today's reward, the friends' mine or the trial

std::string SpeBuild::changeShowIcon()
{
    DailyActiveController* daily = DailyActiveController::shared();
    if (daily->getDailyActiveOpenFlag() == 1 && daily->canGetReward())
        return "dailyActive";
    if (hasFullMine() && (isMineLinked() || !isTrialOpen()))
        return "baozang";
    return "";
}

/** A mine that cannot be emptied yet takes turns with the trial, which has no other way in. */
std::string SpeBuild::randomShowIcon()
{
    const std::string one = hasFullMine() ? "baozang" : "";
    const std::string other = isTrialOpen() ? "training" : "";
    if (!one.empty() && !other.empty())
        return GlobalData::shared()->getRand(1, 100000) % 2 == 0 ? one : other;
    return one.empty() ? other : one;
}

void SpeBuild::dailyQuestCallBack(RefObject* /*unused*/)
{
    constexpr const char* atlas = "Imperial/Imperial_30.atlas";
    const std::string before = m_popIconKey;
    m_popIconKey = changeShowIcon();
    if (m_popIconKey.empty())
        m_popIconKey = randomShowIcon();
    if (m_popIconKey.empty() || m_popIconKey == before)
        return;
    m_popNode->removeAllChildren();

    bool showFrame = true;
    const char* skeleton = m_popIconKey == "dailyActive" ? "Spine/Imperial/dailyReward.json"
                           : m_popIconKey == "baozang"   ? "Spine/Imperial/baoxiang.json"
                                                         : nullptr;
    if (!skeleton)
    {
        Sprite* icon = CCLoadSprite::createSprite("training_enter.png");
        icon->setScale(0.8f);
        icon->setPosition(0, 110);
        m_popNode->addChild(icon, 2);
    }
    else if (CCFileUtils::shared()->isFileExist(skeleton) && CCFileUtils::shared()->isFileExist(atlas))
    {
        auto* figure = new QJSkeletonAnimation(skeleton, atlas, 1);
        figure->setVisibleStop(false);
        figure->setPosition(0, 60);
        m_popNode->addChild(figure, 3);
        figure->release();
        figure->setAnimation(0, "animation", true);
        showFrame = false;
    }
    buildBubble(showFrame);
}

void SpeBuild::onShowTextAni2(float /*unused*/)
{
    if (!m_popNode)
        return;
    const std::string waiting = changeShowIcon();
    if (!waiting.empty())
    {
        if (waiting != m_popIconKey)
            dailyQuestCallBack(nullptr);
        m_popNode->setVisible(true);
        m_popSeconds = 0;
        return;
    }
    if (isBubbleDue(30))
    {
        dailyQuestCallBack(nullptr);
        m_popNode->setVisible(true);
        m_popSeconds = 0;
    }
    m_popSeconds += 1;
}

/** The event hall tells of one event after the other. */
void SpeBuild::onShowTextAni(float /*unused*/)
{
    if (!m_popNode)
        return;
    if (isBubbleDue(15))
    {
        m_activityText = ActivityController::getInstance()->getActivityInfo();
        m_activityLabel->setString(m_activityText);
        m_popNode->setVisible(!m_activityText.empty());
        m_popSeconds = 0;
    }
    m_popSeconds += 1;
}

// Signs

void SpeBuild::addSpeBuildState(RefObject* /*object*/)
{
    if (m_buildId == monthCardBuilding)
        addMonthCardSign();
    else if (m_buildId == dragonTraining)
        showDragon();
    else if (m_buildId == tent)
    {
        hideNewRDTip(nullptr);
        if (PortActController::getInstance()->m_newPlayerSignIn == 0)
            addSign("newrd_icon.png", Point(0, 65), centre() + Point(0, 10));
    }
}

void SpeBuild::removeSpeBuildState(RefObject* /*unused*/)
{
    clearSign();
    m_topNode->setVisible(false);
    if (isZone() && m_lockNode && m_lockNode->getParent())
        m_lockNode->removeFromParent();
}

void SpeBuild::clearSign()
{
    m_topNode->stopAllActions();
    m_topNode->removeAllChildren();
}

void SpeBuild::addSign(const char* picture, const Point& picturePlace, const Point& signPlace)
{
    m_topNode->stopAllActions();
    Button* button = createSignButton();
    button->addTargetWithActionForControlEvents(this, &SpeBuild::onClickRecBtn, ControlEvent::touchUpInside);
    m_topNode->addChild(button);
    Sprite* icon = CCLoadSprite::createSprite(picture);
    icon->setAnchorPoint(Point(0.5f, 0.5f));
    icon->setPosition(picturePlace);
    m_topNode->addChild(icon);
    m_topNode->setPosition(signPlace);
    m_topNode->setScale(1);
    playShakeState();
}

void SpeBuild::playShakeState()
{
    wobbleForEver(m_topNode, 2);
    m_topNode->setVisible(true);
}

void SpeBuild::hideNewRDTip(RefObject* /*unused*/)
{
    clearSign();
    m_topNode->setVisible(false);
}

void SpeBuild::onXiondiGetNewApplyMsg(RefObject* /*unused*/)
{
    if (m_buildId != brotherhood || m_hasNewApply || m_hasInviteReward ||
        !FriendsController::getInstance()->m_friendsEnabled)
        return;
    m_hasNewApply = true;
    clearSign();
    addSign("com1001_icon03.png", Point(0, 60), Point(centre().x, static_cast<float>(m_posY + m_height)));
}

void SpeBuild::onXiondiCanGetInviteReward(RefObject* /*unused*/)
{
    if (m_buildId != brotherhood || m_hasNewApply || m_hasInviteReward)
        return;
    m_hasInviteReward = true;
    addSign("com1001_icon04.png", Point(2, 55), Point(centre().x, static_cast<float>(m_posY + m_height)));
}

void SpeBuild::onXiondiClearApplyMsg(RefObject* /*unused*/)
{
    if (m_buildId == brotherhood && std::exchange(m_hasNewApply, false))
        clearSign();
}

void SpeBuild::onXiondiClearCanGetInviteReward(RefObject* /*unused*/)
{
    if (m_buildId == brotherhood && std::exchange(m_hasInviteReward, false))
        clearSign();
}

void SpeBuild::onClickRecBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_buildId == cargoShip)
        openCargo();
    else if (m_buildId == tent)
        openTent();
    else if (m_buildId == brotherhood)
        openFriends();
}

void SpeBuild::openTent()
{
    const QuestInfo* opening = QuestController::getInstance()->getQuestFormMapById("2102501");
    if (opening && opening->state == 0)
    {
        CCCommonUtils::flyHint("", "", localText("106046"), 3, 200);
        return;
    }
    if (PortActController::getInstance()->m_newPlayerRewards.empty())
        return;
    openPanel(NewPlayerQianDaoView::create());
    tellGuide("SMC_", m_buildId);
}

void SpeBuild::openFriends()
{
    m_hasNewApply = false;
    clearSign();
    // Its panel takes the invitations' sign away as it opens.
    if (std::exchange(m_hasInviteReward, false))
        openPanel(InviteForGiftView::create());
    else
        openPanel(FriendsView::create());
}

// The dragon in training

void SpeBuild::showDragon()
{
    TrainDragonController* dragons = TrainDragonController::getInstance();
    dragons->initDragonVector();
    if (dragons->m_dragonList.empty())
    {
        if (m_dragonSprite)
            m_dragonSprite->setVisible(false);
        return;
    }
    const TrainDragonInfo& dragon = dragons->m_dragonList.front();
    const ValueDict* level = rowOf("exp_" + std::to_string(dragon.level));
    const int shape = level->count() > 0 ? level->getInt("shape") : 1;
    const ValueDict* row = rowOf("dragon_" + std::to_string(dragon.itemid));
    const std::vector<std::string> shapes = CCCommonUtils::splitString(row->getText("dragonicon"), "|");
    if (shape < 1 || shape > static_cast<int>(shapes.size()))
        return;
    std::vector<std::string> parts = CCCommonUtils::splitString(shapes[shape - 1], ";");
    parts.resize(3);
    const std::string& name = parts[1];
    const int frames = wholeOf(parts[2]);
    const bool isAway = !dragon.marchid.empty() || serverTime() < dragon.last_dead_time;

    enum Kind
    {
        framesOnly = 1,
        skeleton = 2
    };
    const int kind = wholeOf(parts[0]);
    if (kind == framesOnly && m_dragonSprite)
    {
        m_dragonSprite->setFlipX(true);
        m_dragonSprite->setAnchorPoint(Point(0.5f, 0.5f));
        if (!name.empty() && frames != 0)
            CCCommonUtils::makeEffectSpr(m_dragonSprite, name + "%d.png", frames, 0.2f);
        m_dragonSprite->setVisible(!isAway);
    }
    else if (kind == skeleton && m_skeletonLayer)
    {
        auto* figure = dynamic_cast<QJVudovideNode*>(m_skeletonLayer->getChildByTag(dragon.itemid));
        if (!figure)
        {
            if (!QJVudovideNode::isDragonSkeExit(name))
                return;
            static MarchInfo standing;
            figure = QJVudovideNode::create(standing, 1);
            if (!figure)
                return;
            figure->setScaleX(-1);
            m_skeletonLayer->addChild(figure, 0, dragon.itemid);
        }
        constexpr int resting = 21;
        figure->setSpineState(name, resting, figure->getDirection(), true, nullptr, 5, 1);
        m_skeletonNode->setVisible(!isAway);
        if (m_dragonSprite)
            m_dragonSprite->setVisible(false);
    }
}

Node* SpeBuild::getDragonNode()
{
    return m_skeletonNode;
}

void SpeBuild::addDragonBuildState(float /*unused*/)
{
    TrainDragonController* dragons = TrainDragonController::getInstance();
    const int now = serverTime();
    for (auto& [uuid, dragon] : dragons->m_dragonMap)
        dragon.dead = now < dragon.last_dead_time;
    dragons->initDragonVector();
    const std::vector<TrainDragonInfo>& list = dragons->m_dragonList;
    if (list.empty())
        return;
    if (m_dragonIndex >= 1 && m_dragonIndex <= static_cast<int>(list.size()) && list[m_dragonIndex - 1].dead)
        addBuildState(m_dragonIndex);
    else
        removeBuildState();
}

void SpeBuild::addBuildState(int index)
{
    if (!m_stateNode || m_speBuildState)
        return;
    m_speBuildState = SpeBuildState::create(index);
    if (!m_speBuildState)
        return;
    m_speBuildState->setPosition(centre().x, static_cast<float>(m_posY));
    m_stateNode->addChild(m_speBuildState, index + 100);
}

void SpeBuild::removeBuildState()
{
    if (!m_stateNode || !m_speBuildState)
        return;
    m_speBuildState->removeFromParent();
    m_speBuildState = nullptr;
}

// The board of the world's tasks

void SpeBuild::checkUnlockWolrdTask(float /*unused*/)
{
    if (FunBuildController::getInstance()->getMainCityLv() < 6)
        return;
    if (m_spr)
        m_spr->removeChildByTag(boardLockTag);
    unschedule(&SpeBuild::checkUnlockWolrdTask);
}

void SpeBuild::refreshWorldTaskData(RefObject* /*unused*/)
{
    WorldTaskController* tasks = WorldTaskController::getInstance();
    const int running = tasks->getInCompleteWorldTask();
    if (m_inCompleteNode)
        m_inCompleteNode->setVisible(running >= 1);
    if (m_acceptCnt && running >= 1)
        m_acceptCnt->setString(std::to_string(running));

    const char* sign = tasks->getCanRwdWorldTask() > 0 ? "com1001_RTcomplete.png"
                       : tasks->getFreeWorldTask()     ? "com1001_rewardtask.png"
                                                       : nullptr;
    if (sign && m_topNode->getChildByTag(m_taskBtnTag))
        return;
    clearSign();
    m_topNode->setRotation(0);
    if (!sign)
        return;
    CCCommonUtils::playNodeRotation(m_topNode);
    Button* button = createSignButton();
    button->setPosition(0, 65);
    button->addTargetWithActionForControlEvents(this, &SpeBuild::onWorldTaskClick,
                                                ControlEvent::touchUpInside);
    Sprite* icon = CCLoadSprite::createSprite(sign);
    icon->setPosition(44, 50);
    icon->setAnchorPoint(Point(0.5f, 0.5f));
    icon->setScale(0.85f);
    button->addChild(icon);
    m_topNode->addChild(button, 0, m_taskBtnTag);
}

void SpeBuild::onWorldTaskClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(WorldTaskPopView::create());
}

void SpeBuild::addWorldTaskParticle()
{
    addParticles({"Collection_Loop_3", "Collection_Loop_4"}, {50, 80});
}

void SpeBuild::onPlay(float /*unused*/)
{
    playTimeline("Defaule Timeline");
}

// The gold mine and the flag

void SpeBuild::checkMine(float /*unused*/)
{
    const bool isLinked = !SocialAccount::boundId().empty();
    const double rested = SocialController::getInstance()->mineTime;
    const bool isReady = isLinked && isMineFull() && (rested == 0 || rested <= worldTime());
    showIn(m_topNode, m_mineGoldNode, isReady);
    showIn(m_topNode, m_mineLockSprite, !isLinked);
}

/** How long the soldiers stay golden. */
void SpeBuild::refreshSoldierEff(RefObject* /*unused*/)
{
    if (!m_militaryNode)
        return;
    m_militaryNode->removeChildByTag(flagBarTag);
    m_militaryNode->setVisible(false);
    if (!CCCommonUtils::hasSpeedEffect(ToolInfo::soldierLookStatus))
        return;
    const auto& statuses = ToolController::getInstance()->m_statusItems;
    const auto status = statuses.find(ToolInfo::soldierLookStatus);
    const double end = status == statuses.end() || !status->second ? 0 : status->second->getDouble("endTime");
    const double left = end / 1000 - WorldController::getInstance()->getTime() / 1000;
    if (ProgressTimeBar2* bar = ProgressTimeBar2::create(left, "goldSoldier"))
    {
        m_militaryNode->addChild(bar, 0, flagBarTag);
        m_militaryNode->setVisible(true);
    }
}
