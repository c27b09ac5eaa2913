/*
 * Turns touches on the main display into actions. ccTouchBegan searches a table of nodes for the
 * one under the finger and keeps the result in m_touchTarget, with the start point in
 * m_touchPoint. ccTouchEnded measures the way from that point: a short one goes to act, which
 * opens what belongs to the target, while the chat line goes to swipeChat, where the sideways
 * distance decides. The resource slots glow from press to lift, found again by a fixed tag. The
 * last two methods serve a separate tap effect and share nothing with this path.
 */
#include "view/popup/hud/UIComponent.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCModelLayerColor.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "Net/command/QuestCommands.h"
#include "controller/AchievementController.h"
#include "controller/EnemyInfoController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/LotteryController.h"
#include "controller/ParticleController.h"
#include "controller/PhasedQuestController.h"
#include "controller/TestFeedBackController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/input/Touch.h"
#include "engine/layout/AnimationManager.h"
#include "engine/particle/ParticleBatchNode.h"
#include "model/PhasedQuestInfo.h"
#include "model/PlayerInfo.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/MonsterAttackUp.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/CrossServiceActivity/CrossServiceTargetView.h"
#include "view/popup/Lottery/LotteryAct2View.h"
#include "view/popup/Lottery/LotteryActView.h"
#include "view/popup/TestFeedBack/TestFeedBackView.h"
#include "view/popup/army/CityDefenseView.h"
#include "view/popup/army/WatchtowerView.h"
#include "view/popup/chat/ChatView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/dragons/DragonGetUnLockTile.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/popup/items/UseResToolView.h"
#include "view/popup/kingdom/ManagerKingdomView.h"
#include "view/popup/lord/RoleInfoView.h"
#include "view/popup/lord/UseSkillPopUpView.h"
#include "view/popup/monsters/HuntMonsterView.h"
#include "view/popup/offers/RandPackView.h"
#include "view/popup/offers/RepayView.h"
#include "view/popup/quests/PhaseQuestReadyCompleteView.h"
#include "view/shapes/Particles.h"

#include <algorithm>
#include <cmath>

// Much of the display are plain nodes: it looks itself what a finger touches, and acts when the finger lifts.

namespace
{
// What m_touchTarget can hold. wood to iron must stay an unbroken run, because ccTouchBegan tests
// that range to decide whether a slot glows.
enum Target
{
    nothing = 0,
    gold = 1,
    vip = 4,
    gambleHint = 5,
    chat = 6,
    portrait = 7,
    wood = 9,
    stone = 10,
    food = 11,
    iron = 12,
    settings = 18,
    general = 19,
    quest = 20,
    allianceHelp = 22,
    recharge = 24,
    limitedActivity = 25,
    lordSkills = 26,
    cityFire = 27,
    watchTower = 29,
    kingsGifts = 30,
    testFeedback = 31,
    lottery = 32,
    storeAchievements = 33,
    repay = 34,
    crossServer = 35,
    crow = 36,
    coordinates = 38,
    flashSale = 39,
    phasedQuest = 40,
    power = 41,
    helper = 42,
    freeBuff = 43,
    randomPack = 44,
    findMonster = 45
};
} // namespace

// Applies to each axis by itself: a lift 30 to the right and 30 up, about 42 away, is still a tap.
static constexpr float longestTap = 30;
// Measured sideways only, for the chat line. A way of exactly 20 still counts as a tap.
static constexpr float shortestSwipe = 20;
// Links createLightSprite, which hangs the glow under this tag, with ccTouchEnded, which removes
// it.
static constexpr int glowTag = 99995;
// The alert kind for which a tap on the watch-tower opens MonsterAttackUp instead of the
// building's own view.
static constexpr int zombieAlert = 9;

// Returning true claims the touch, and with it the later call of ccTouchEnded; false leaves it to
// whatever else listens. The refusals must come before the search, or a button under the list mask
// or the arrow would answer.
bool UIComponent::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    m_touchPoint = touch->getLocation();
    // Cleared before the early returns, so that a touch claimed just to keep it from the city
    // reaches act as nothing and does no more.
    m_touchTarget = nothing;
    const auto coversDisplay = [touch](Node* child)
    {
        auto* panel = dynamic_cast<DragonGetUnLockTile*>(child);
        return panel && panel->covers(touch);
    };
    if (!isVisible())
        return false;
    // Not let go: the city would take it.
    if (std::ranges::any_of(getChildren(), coversDisplay))
        return true;
    // Where the open list hides the buttons that it lies on, they can't be touched either.
    if (m_listMask->getOpacity() == 255 && isNodeVisible(m_listMask) && isTouchInside(m_listMask, touch))
        return false;
    // There may be no map, hence the null test. The arrow lies outside the table below, so a touch
    // on it is refused before a node underneath can match.
    const WorldMapView* map = shownMap();
    if (map && isNodeVisible(map->m_directionArrow) && isTouchInside(map->m_directionArrow, touch))
        return false;

    // Recharge, repay, the offer and the random pack can be touched only while no popup is open.
    const bool isAlone = PopupViewController::getInstance()->getCurrViewCount() == 0;
    // Both offers share m_panicBuyingNode; a current phased quest takes precedence over the flash
    // sale.
    const int offer = PhasedQuestController::getInstance()->getCurrentQuestInfo() ? phasedQuest : flashSale;
    // The order is a priority: the first row that fits wins where nodes overlap. The table is
    // built anew at each touch, so its conditions are current, but m_taskBar is read every time
    // and has to exist by then.
    const struct
    {
        int target;
        Node* place;
        // Rows without a third value keep this default and depend on visibility and position
        // alone.
        bool isOffered = true;
    } places[] = {{gold, m_goldBuyBtn},
                  {vip, m_vipNode},
                  {gambleHint, m_generalGambleBtnHint},
                  {portrait, m_playerBG},
                  {chat, m_chatBG},
                  {wood, m_woodBarNode},
                  {stone, m_stoneBarNode},
                  {food, m_foodBarNode},
                  {iron, m_ironBarNode},
                  {settings, m_configSet},
                  {general, m_general},
                  {quest, m_questBG, m_taskBar->isVisible()},
                  {allianceHelp, m_helpNode, player().isInAlliance()},
                  {recharge, m_rechargeNode, isAlone},
                  {limitedActivity, m_limitActBg},
                  {lordSkills, m_skillBG},
                  {cityFire, m_fireNode},
                  {watchTower, m_watchNode},
                  {kingsGifts, m_kingsGiftNode},
                  {testFeedback, m_testFeedBackNode},
                  {lottery, m_lotteryNode},
                  {storeAchievements, m_googlePlayNode},
                  {repay, m_repayNode, isAlone},
                  {crossServer, m_csNode},
                  {crow, m_corwNode},
                  {coordinates, m_coordBG},
                  {offer, m_panicBuyingNode, isAlone},
                  {power, m_powerTouchNode},
                  {helper, m_helperNode},
                  {freeBuff, m_freeBuffNode},
                  {randomPack, m_randPackNode, isAlone && m_randPackNode->getChildrenCount() > 0},
                  {findMonster, m_findMonsterNode}};
    for (const auto& [target, place, isOffered] : places)
    {
        // What hides with its part of the display can't be touched either.
        if (!isOffered || !isNodeVisible(place) || !isTouchInside(place, touch))
            continue;
        m_touchTarget = target;
        // Pressing a resource slot lights it at once; ccTouchEnded puts the light out, whether or
        // not the touch turns out to be a tap.
        if (target >= wood && target <= iron)
            createLightSprite(place);
        if (target == quest)
        {
            // A quick second press would otherwise run two scalings against each other. The
            // sequence ends at scale 1, wherever the stopped one had left the node.
            m_UIQuestNode->stopAllActions();
            m_UIQuestNode->runAction(
                Sequence::create(ScaleTo::create(0.05F, 0.98F), ScaleTo::create(0.1F, 1)));
        }
        return true;
    }
    return false;
}

// Movement is not tracked, since just the start and lift points count: a finger that wanders off
// and comes back within the limit still taps.
void UIComponent::ccTouchMoved(Touch* /*touch*/, TouchEvent* /*event*/) {}

void UIComponent::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    onCancelMoveBuild();
    // The glow is sought in the four slots regardless of the target and before the distance is
    // judged, so a drag that triggers nothing clears it as well.
    for (Node* slot : partsOf(m_woodBarNode, m_stoneBarNode, m_foodBarNode, m_ironBarNode))
        if (slot->getChildByTag(glowTag))
            slot->removeChildByTag(glowTag);
    const Point way = touch->getLocation() - m_touchPoint;
    // Chat is taken out first, because a swipe is longer than longestTap and would be dropped
    // below. The finger must also lift over the chat line; its vertical movement there is ignored.
    if (m_touchTarget == chat)
    {
        if (isTouchInside(m_chatBG, touch))
            swipeChat(way.x);
    }
    else if (std::abs(way.x) <= longestTap && std::abs(way.y) <= longestTap)
    {
        act(m_touchTarget, touch);
    }
}

// Runs the action of a target chosen at the press. Apart from the gamble hint, it isn't checked
// whether the finger still lies on the node, just that it moved little. The button handlers are
// called with a null sender and event 0, so they must not depend on either.
void UIComponent::act(int target, Touch* touch)
{
    // The type numbers don't follow the order of Target: iron is 2 and food is 3, although food
    // comes before iron there. They can't be computed from the target.
    const auto openResource = [](int type)
    {
        playConfirm();
        openPanel(UseResToolView::create(type, "", ""));
    };
    const auto tell = [](const char* text) { hint(text); };
    switch (target)
    {
    case gold:
        onGoldBuyBtnClick(nullptr, 0);
        break;
    case vip:
        onVipBtnClick(nullptr, 0);
        break;
    case gambleHint:
        // A finger may move up to 30 and still tap, which can be enough to leave the hint, so the
        // position is tested again.
        if (isTouchInside(m_generalGambleBtnHint, touch))
            onGeneralGambleClick(nullptr, 0);
        break;
    case portrait:
        onFaceClick(nullptr, 0);
        break;
    case wood:
        openResource(0);
        break;
    case stone:
        openResource(1);
        break;
    case iron:
        openResource(2);
        break;
    case food:
        openResource(3);
        break;
    case settings:
        onConfigSetBtnClick(nullptr, 0);
        break;
    case quest:
        onClickTarget(nullptr, 0);
        break;
    case allianceHelp:
        showAllianceHelp();
        break;
    case recharge:
        onRechargeBtnClick(nullptr, 0);
        break;
    case lordSkills:
        playConfirm();
        openPopup(UseSkillPopUpView::create());
        break;
    case cityFire:
        openPanel(CityDefenseView::create(FunBuildController::mainCityKey));
        break;
    case watchTower:
        // The alert kind is read at the lift, not at the press. In the other case a key of 0 means
        // that there is no tower to show, and the tap has no effect.
        if (EnemyInfoController::getInstance()->currentAlertKind == zombieAlert)
        {
            m_frameEffNode->stopAllActions();
            m_frameEffNode->removeAllChildren();
            openPopup(MonsterAttackUp::create());
        }
        else if (const int key =
                     FunBuildController::getInstance()->getMaxLvBuildByType(FunBuildController::watchTower))
        {
            openPanel(WatchtowerView::create(key));
        }
        break;
    case kingsGifts:
        openPanel(ManagerKingdomView::create());
        break;
    case testFeedback:
        if (TestFeedBackController::shared()->getEndTime() > serverTime())
            openPopup(TestFeedBackView::create());
        else
            YesNoDialog::showYesDialog(localText("111096"));
        break;
    case lottery:
        // The flag is tested before the type, so a closed lottery gives a hint whatever its type.
        // Types other than 2 share LotteryActView.
        if (LotteryController::shared()->getOpenFlag() != 1)
            tell("111123");
        else if (LotteryController::shared()->m_actInfo.type == 2)
            openPanel(LotteryAct2View::create());
        else
            openPanel(LotteryActView::create(false));
        break;
    case storeAchievements:
        if (GlobalData::isGoogle())
            AchievementController::getInstance()->doOpenGooglePlayAchievement();
        break;
    case repay:
        openPanel(RepayView::create());
        break;
    case crossServer:
        openPanel(CrossServiceTargetView::create());
        break;
    case crow:
        if (!isPopupOpen())
            onMailClick(nullptr, 0);
        break;
    case coordinates:
        // The view opens as the last step of the sequence, a quarter of a second after the tap,
        // once the coordinates have swelled and shrunk back.
        m_tileCoordinateNode->runAction(
            Sequence::create(ScaleTo::create(0.1F, 1.13F), ScaleTo::create(0.15F, 1),
                             VoidCallback::create(this, &UIComponent::showMovetoView)));
        break;
    case flashSale:
        onPanicBuyingBtnClick(nullptr, 0);
        break;
    case phasedQuest:
        // The quest is fetched again because it may have ended or changed since ccTouchBegan chose
        // this target. In states other than 0 and 1 the tap does nothing.
        if (PhasedQuestInfo* phase = PhasedQuestController::getInstance()->getCurrentQuestInfo();
            phase && (phase->state == 0 || phase->state == 1))
        {
            playConfirm();
            openPopup(PhaseQuestReadyCompleteView::create(phase));
            (new PhasedRecordCommand(wholeOf(phase->id), phase->state))->sendAndRelease();
        }
        break;
    case power:
        if (!isPopupOpen())
            openPanel(RoleInfoView::create(&player(), 0, "", "", ""));
        break;
    case helper:
        onShowHelperView();
        break;
    case freeBuff:
        tell("10004422");
        break;
    case randomPack:
        if (!isPopupOpen())
            openPopup(RandPackView::create());
        break;
    case findMonster:
        openPanel(HuntMonsterView::create());
        break;
    default: // the general and limited activities only take the touch
        break;
    }
}

/** To the right shows the kingdom's chat, to the left the alliance's; a tap opens it. */
void UIComponent::swipeChat(float way)
{
    // With the limit of 20, a way of -15 opens the chat, -40 switches to the alliance and 40 to
    // the kingdom.
    if (std::abs(way) <= shortestSwipe)
    {
        onChatBtnClick(nullptr, 0);
        return;
    }
    const bool toAlliance = way < 0;
    // Stored before the membership test, so the full chat opened further down for a player without
    // an alliance also finds channel 1.
    ChatServiceGlintbox::m_channelType = toAlliance ? 1 : 0;
    if (!toAlliance || player().isInAlliance())
    {
        m_countryIcon->setVisible(!toAlliance);
        m_allianceIcon->setVisible(toAlliance);
        // These numbers differ from m_channelType: the alliance is 2 here but 1 there, while the
        // kingdom is 0 in both.
        refreshChatLine(toAlliance ? 2 : 0);
        return;
    }
    // Reached only by a swipe to the alliance without being in one: there is no line to switch to,
    // so the chat itself opens, as a popup or, if the setting is 1, as a native screen.
    const int nativeChat = GlobalData::shared()->android_native_chat;
    LOG_INFO("GlobalData::shared()->android_native_chat = %d", nativeChat);
    if (nativeChat != 1)
    {
        PopupViewController::getInstance()->addPopupInView(ChatView::create(2, "", 0), false);
    }
    else if (!ChatServiceGlintbox::isChatShowing)
    {
        LOG_INFO("android showChatActivityFrom2dx");
        ChatServiceGlintbox::m_isNoticItemUsed = false;
        ChatServiceGlintbox::showChatActivityFrom2dx();
    }
}

// Without a node or a batch there is no glow; ccTouchEnded allows for that by looking for the tag
// before removing it.
void UIComponent::createLightSprite(Node* node)
{
    ParticleController::initParticle();
    ParticleBatchNode* batch = ParticleController::createParticleBatch();
    if (!node || !batch)
        return;
    addParticles(batch, "UIGlow_", 3, {22, 22});
    node->addChild(batch, 0, glowTag);
}

// The tap effect of the city scenes

void UIComponent::showClickEff(const Point& point)
{
    // One effect, the first child, is reused for each tap: it is moved to the point and its
    // timeline started again. An effect without an AnimationManager as user object is merely shown
    // and moved.
    if (!m_clickEffNode || !m_clickEffNode->getChildrenCount())
        return;
    Node* effect = m_clickEffNode->getChildren().front();
    effect->setVisible(true);
    effect->setPosition(point);
    if (auto* timelines = dynamic_cast<AnimationManager*>(effect->getUserObject()))
        timelines->runAnimationsForSequenceNamed("Loop");
}

// The tag arrives boxed in an object, as a callback's argument, and numberIn unpacks it.
void UIComponent::delClickEff(RefObject* tag)
{
    if (m_clickEffNode)
        m_clickEffNode->removeChildByTag(numberIn(tag));
}
