/*
 * Puts a banner on the notice layer and takes it through an attack. Created as a countdown, it
 * ticks every 0.3 seconds, and once its ten seconds are over it looks through the stored mails
 * until a report turns up that was not there at the start. A won fight then creates the result
 * banner, which takes the place of the countdown under the same tag. A tap on the countdown leads
 * to the world map, a tap on the result to ZombieAttackWin. The two banners are separate objects
 * and share the monster's picture and the progress flags only through the user defaults.
 */
#include "view/popup/monsters/ZombieAttack_new.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/action/Easings.h"
#include "engine/action/IntervalActions.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Layer.h"
#include "model/EnemyInfo.h"
#include "model/MailMonsterInfo.h"
#include "model/StoredMails.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/world/MonsterAttackUp.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/monsters/ZombieAttackWin.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr int bannerTag = 10102;
constexpr int pictureSize = 110;

// What the user defaults keep of an attack
constexpr const char* winKey = "ZombieAttackWin";   // "0" until its result has been looked at
constexpr const char* watchedKey = "ZombieShowWin"; // "1": the player follows it on the map
constexpr const char* guideKey = "guideHuntMonster";
constexpr const char* pictureKey = "ZombiePic";

void remember(const std::string& key, const std::string& value)
{
    UserDefaults::shared()->setText(key, value);
}

/** No page lies over it, which the banner would cover. */
bool isCityInView()
{
    return !PopupViewController::getInstance()->getCurrentPopupView() &&
           dynamic_cast<ImperialScene*>(
               SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelScene));
}

// Tells one report from another by id and time, such as "a/100". No fight gives an empty mark, so
// the very first report also differs from what the countdown has kept.
std::string markOf(const MailMonsterInfo* fight)
{
    return fight ? fight->uid + "/" + std::to_string(fight->createTime) : "";
}

// A first kill counts as a win just like an ordinary one. Any other result counts as not won.
bool isWon(const MailMonsterInfo& fight)
{
    return fight.resultKind == MailMonsterInfo::killedFirst ||
           fight.resultKind == MailMonsterInfo::monsterKilled;
}
} // namespace

ZombieAttack_new* ZombieAttack_new::create(int kind)
{
    return createWith<ZombieAttack_new>(&ZombieAttack_new::init, kind);
}

// Visibility is set here because a result banner would otherwise first check it at its next tick,
// 0.3 seconds later, and could lie over an open page until then.
void ZombieAttack_new::static_FlyHint(int kind)
{
    create(kind)->setVisible(isCityInView());
}

// Searches all stored mails for the hunt report with the latest createTime; of two with the same
// time the one met first stays. The fight is the first entry of its list. For a list of
// killedFirst and monsterKilled, false gives the first entry and true the second.
const MailMonsterInfo* ZombieAttack_new::newestFight(bool skipsFirstKill)
{
    const MailMonsterCellInfo* newest = nullptr;
    for (const MailInfo* mail : storedMails())
        if (const auto* hunts = dynamic_cast<const MailMonsterCellInfo*>(mail);
            hunts && (!newest || hunts->createTime > newest->createTime))
            newest = hunts;
    if (!newest || !newest->monsterList)
        return nullptr;
    const auto* fight = dynamic_cast<const MailMonsterInfo*>(newest->monsterList->first());
    if (skipsFirstKill && fight && fight->resultKind == MailMonsterInfo::killedFirst)
        return dynamic_cast<const MailMonsterInfo*>(newest->monsterList->get(1));
    return fight;
}

// m_kind must be set and the layout loaded before show, which chooses the texts by kind and writes
// to the bound nodes.
bool ZombieAttack_new::init(int kind)
{
    m_kind = kind;
    useSheets(this, {6, 206});
    CCBLoadFile("ZombieAttackCCB", this, this);
    touchesOnStage(this, -97, Swallow::yes);
    tickOnStage(this, &ZombieAttack_new::updateTime, 0.3f);
    show();
    return true;
}

bool ZombieAttack_new::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_iconNode, m_titleText, m_contentText, m_touchNode);
}

// What it shows

void ZombieAttack_new::show()
{
    Layer* notices = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelNotice);
    // The former banner goes before this one takes its tag, which keeps it to a single banner.
    // During endCountdown the one removed is the very countdown that is still running.
    notices->removeChildByTag(bannerTag);
    notices->addChild(this, 1000, bannerTag);
    const Size window = Director::shared()->getWinSize();
    setPosition(window.width / 2, CCCommonUtils::isPad() ? window.height * 0.8f : window.height - 150);
    // Starts flat and unfolds to full height within 0.2 seconds.
    setScaleY(0);
    runAction(EaseExponentialIn::create(ScaleTo::create(0.2f, 1, 1)));

    if (m_kind == countdown)
    {
        m_titleText->setString(localText("7100167"));
        // Taken before the attack is over, so that endCountdown can tell the new report from one
        // that was already stored.
        m_formerFight = markOf(newestFight(false));
        if (const EnemyInfo* enemy = MonsterAttackUp::getEnemyInfo())
        {
            m_arrivalTime = enemy->arrivalTime;
            const std::string picture = CCCommonUtils::getPropById(enemy->uid, "icon") + ".png";
            // Kept for the result banner, which reads the picture from the user defaults and does
            // not ask for the enemy.
            remember(pictureKey, picture);
            showMonster(picture);
        }
        // Shows the number and sets the visibility at once instead of at the first tick.
        updateTime(0);
    }
    else if (m_kind == result)
    {
        m_titleText->setString(localText("7100168"));
        m_titleText->setPositionY(0);
        showMonster(UserDefaults::shared()->getText(pictureKey));
    }
}

void ZombieAttack_new::showMonster(const std::string& picture)
{
    if (!picture.empty())
        m_iconNode->addChild(
            CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(picture), pictureSize));
}

void ZombieAttack_new::updateTime(float seconds)
{
    // endCountdown may take the banner off the stage, yet setVisible below still needs the object.
    const CCSafeObject<ZombieAttack_new> keep = this; // the next banner takes its place
    // The count goes down by elapsed time from ten; the arrival time has no part in it and serves
    // only the check for a retreat.
    m_secondsLeft -= seconds;
    // Enemy info that vanishes with a second or less to go counts as the arrival, not as a
    // retreat, and the banner stays to wait for the report.
    if (m_arrivalTime - worldTime() > 1 && !MonsterAttackUp::getEnemyInfo())
        return removeFromParent(); // they have turned round
    if (m_kind == countdown && m_secondsLeft > 0)
        m_contentText->setString(CC_ITOA(static_cast<double>(m_secondsLeft)));
    else if (m_kind == countdown)
        endCountdown();
    setVisible(isCityInView());
}

/** Again with each tick, until the attack's own report is there. */
void ZombieAttack_new::endCountdown()
{
    // A tap during the countdown has set both to "1". They go back to "0" here, and showResult
    // opens the rewards only when it finds "0" under winKey.
    remember(watchedKey, "0");
    remember(winKey, "0");
    const MailMonsterInfo* fight = newestFight(false);
    // With "a/100" kept from the start, a newest mark of "a/100" means waiting for the next tick,
    // while "b/160" goes on.
    if (!fight || markOf(fight) == m_formerFight)
        return;
    remember(guideKey, isWon(*fight) ? "2" : "3");
    if (isWon(*fight))
        static_FlyHint(result);
    // A lost fight creates no result banner that would push this one out, so it has to leave by
    // itself.
    removeFromParent();
}

// What a tap does

bool ZombieAttack_new::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The visibility is refreshed only with the ticks, so the city is checked again here for a
    // page opened since the last one.
    if (!m_touchNode || !isTouchInside(m_touchNode, touch) || !isCityInView())
        return false;
    // showResult takes the banner off its parent while this method is still running.
    const CCSafeObject<ZombieAttack_new> keep = this;
    if (m_kind == countdown)
        watchAttack();
    else if (m_kind == result)
        showResult();
    return true;
}

// The banner stays and goes on counting; away from the city the ticks hide it. Without enemy info
// the scene does not change, but the flags are set all the same.
void ZombieAttack_new::watchAttack()
{
    if (const EnemyInfo* enemy = MonsterAttackUp::getEnemyInfo())
        SceneController::getInstance()->gotoScene(SceneController::sceneWorld, false, true, enemy->defXy);
    remember(winKey, "1");
    remember(watchedKey, "1");
}

// The banner goes whatever the flag says. The flag turns to "1" before the popup opens, so the
// same result is not shown twice. The hunt guide is tried even when no popup could be opened.
void ZombieAttack_new::showResult()
{
    removeFromParent();
    if (UserDefaults::shared()->getText(winKey) != "0")
        return;
    remember(winKey, "1");
    remember(guideKey, "4");
    if (const MailMonsterInfo* fight = newestFight(false); fight && isWon(*fight))
        openPopup(ZombieAttackWin::create());
    beginHuntGuide();
}

/** Once the player's army can take the next monster and the watch tower calls for it. */
void ZombieAttack_new::beginHuntGuide()
{
    ArmyController* army = ArmyController::getInstance();
    ImperialScene* city = SceneController::getInstance()->getImperialScene();
    // Outside the city there is no scene to ask, and a null tower ends the method below.
    FunBuild* tower = city ? city->getFunBuildByType(FunBuildController::watchTower) : nullptr;
    // The army must exceed the need: 500 against 500 is not enough. The tower is tested for null
    // before it is asked anything, so the order of these conditions matters.
    if (GuideController::share()->isInTutorial() ||
        army->refreshCurArmsMax() <= army->refreshNextMonsterArms() || !ArmyController::hasStaminaForHunt() ||
        !tower || !tower->isVisible() || !tower->isCallingForHunt())
        return;
    UIComponent::getInstance()->onHideNpcBuild();
    GuideController::share()->setGuide("3060100");
}
