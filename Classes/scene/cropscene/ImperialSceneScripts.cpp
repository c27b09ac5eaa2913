/*
 * Plays the scripted scenes of the city: it closes the first battles, shows the alarm lamp, and
 * marches fifteen soldiers from the landing place to the camp. Timers and action callbacks carry
 * the story on, and the guide is told at the points where it takes over. The troops share one
 * parent node that does the travelling, while the soldiers under it only walk on the spot, fade
 * and change formation. The end of one march starts the next, except after the first, where the
 * troops wait until troopsEnterCity is called.
 */
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCFlagWaveSprite.h"
#include "Net/command/ZombieCommands.h"
#include "controller/ArmyController.h"
#include "controller/GuideController.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "engine/action/Animation.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/Easings.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Scene.h"
#include "model/GlobalData.h"
#include "scene/battle/BattlefieldSceneNew.h"
#include "scene/cropscene/ElevatorCCB.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/Particles.h"

#include <utility>

// What a new player sees happen in his city: battles, an alarm, troops that come to help.

namespace
{
// Tags by which later steps find these children again. The flag and pole hang under the bearer, so
// their tags cannot clash with the soldiers' own, 0 to 14.
constexpr int alarmShadeTag = 1236;
constexpr int flagTag = 999;
constexpr int poleTag = 998;

// The backup troops: five rows of three
constexpr int troopCount = 15;
constexpr int standardBearer = 1;
// Both the camera's target and the place where the troops' node is first put.
constexpr Point arrival(2886, 894);

enum Formation
{
    atRest,
    northWest,
    southWest
};

/** From the block's corner to the soldier's place. */
Point offsetIn(int formation, int soldier)
{
    const auto row = static_cast<float>(soldier / 3);
    const auto column = static_cast<float>(soldier % 3);
    switch (formation)
    {
    case northWest:
        return {55 * row + 35 * column, -20 * row + 25 * column};
    case southWest:
        // The second row has its own start: soldier 4 stands at (15, 65), where the general
        // formula would give (20, 55).
        return row == 1 ? Point(45 - 30 * column, 35 + 30 * column)
                        : Point(50 * row - 30 * column, 25 * row + 30 * column);
    default:
        return {row == 0 ? 35 * column : 55 * row + 35 * column, -25 * row + 25 * column};
    }
}

// The kind changes by row: one row of the first, two of the second, two of the third. Soldier 4
// facing north-west gets "a010_0_NW_move_", to which the frame number is added. At rest counts as
// north-west.
std::string walkOf(int soldier, int formation)
{
    const char* kind = soldier < 3 ? "a020_0_" : soldier < 9 ? "a010_0_" : "a030_1_";
    return std::string(kind) + (formation == southWest ? "SW" : "NW") + "_move_";
}

/** Again and again. */
Action* getTroopMoveAni(const std::string& prefix, int count)
{
    ValueArray* frames = ValueArray::create();
    for (int i = 0; i < count; ++i)
    {
        // A frame that is not in the cache is left out, and the loop is just shorter by 0.1
        // seconds.
        if (SpriteFrame* frame =
                SpriteFrameCache::shared()->spriteFrameByName(prefix + std::to_string(i) + ".png"))
            frames->add(AnimationFrame::create(frame));
    }
    return RepeatForever::create(Animate::create(Animation::create(frames, 0.1f)));
}

// Stops whatever the soldier was doing, or two walks would run at once. That ends a running fade
// too, so fades have to be started after this call. The tag gives the number; the front row's walk
// has 6 frames, the others' 8.
void walk(Sprite* soldier, int formation)
{
    soldier->stopAllActions();
    const int number = soldier->getTag();
    soldier->runAction(getTroopMoveAni(walkOf(number, formation), number < 3 ? 6 : 8));
}

void lineUp(Sprite* soldier, int formation)
{
    const Point offset = offsetIn(formation, soldier->getTag());
    soldier->setPosition(offset);
    // Whoever stands lower is drawn in front: y = -15 gives 10015, y = 65 gives 9935.
    soldier->setZOrder(static_cast<int>(10000 - offset.y));
}

// Takes a maker of actions and not an action, because one action cannot run on two nodes. A part
// that was never added is passed over.
void fade(Node* standard, const std::function<Action*()>& fading)
{
    for (const int tag : {flagTag, poleTag})
    {
        if (Node* part = standard->getChildByTag(tag))
            part->runAction(fading());
    }
}

Sprite* addFaded(Node* parent, const std::string& frame, const Point& place, int z)
{
    Sprite* sprite = CCLoadSprite::createSprite(frame);
    sprite->setAnchorPoint({0, 0.5f});
    sprite->setPosition(place);
    sprite->setOpacity(0);
    parent->addChild(sprite, z);
    return sprite;
}
} // namespace

// The scripted battles

void ImperialScene::onFristBattleOver(float /*unused*/)
{
    setIsInStartFight(false);
    m_canTouch = true;
    GuideController::share()->setGuide("3010100");
    SoundController::sharedSound()->stopAllEffects();
    GlobalData::shared()->guideBattlePlaying = false;
    post(BattlefieldSceneNew::isOver);
    post(PopupViewController::sceneChanged);
    if (m_elevator)
        m_elevator->setVisible(true);
}

void ImperialScene::showBlinkRed(float duration)
{
    Node* holder = Node::create();
    holder->setPosition(Director::shared()->getWinCentre());
    addChild(holder, 10000);
    constexpr float enlarged = 20;
    const Size window = Director::shared()->getWinSize();
    NineSprite* frame = NineSprite::create("Spine/Single/red_frame_test.png");
    // Without the picture the holder is taken away again, so no empty node stays behind.
    if (!frame)
        return holder->removeFromParent();
    frame->setAnchorPoint({0.5f, 0.5f});
    // Enlarging makes the border twenty times as thick, so the content size is divided by the same
    // factor. At scene scale 1 a width of 640 becomes 32 and is drawn as 640 again; dividing by
    // getScale() undoes the scene's zoom.
    frame->setScale(enlarged);
    frame->setContentSize({window.width / (enlarged * getScale()), window.height / (enlarged * getScale())});
    frame->setOpacity(0);
    frame->runAction(RepeatForever::create(Sequence::create(FadeTo::create(1, 200), FadeTo::create(1, 0))));
    holder->addChild(frame);
    // The blinking itself never ends. Removing the holder after the given time ends it, as the
    // frame is its child.
    holder->runAction(Sequence::create(DelayTime::create(duration), RemoveSelf::create()));
}

void ImperialScene::onFirstBattleGuide(const std::string& step)
{
    GuideController::share()->setGuide(step);
    setIsInStartFightGuide(true);
}

void ImperialScene::onCargoBattleOver()
{
    setUnMoveScence(false);
    setIsInCargoBattle(false);
    if (UIComponent* display = UIComponent::getInstance())
        display->setVisible(true);
    // The view was freed above and is locked again only if the first cargo battle's guide has not
    // been jumped over, since its next step follows now.
    if (getIsInFristCargoBattle() && !getIsJumpOverCargoClickGuide())
    {
        setUnMoveScence(true);
        GuideController::share()->setGuide("6120399");
    }
    SoundController::sharedSound()->playBGMusic("m_city");
    SoundController::sharedSound()->stopAllEffects();
}

// The alarm

void ImperialScene::showAlarmLight(const Point& /*unused*/)
{
    UserDefaults::shared()->setText("onFixWatchTower", "");
    Node* lamp = Node::create();
    // The flight runs on the lamp node and not on the picture, so the story goes on even if the
    // layout fails to load.
    if (Node* picture = CCBLoadFile("jingdeng", lamp, nullptr))
        picture->setZOrder(2);
    lamp->setPosition(Director::shared()->getWinCentre());
    lamp->setScale(0);
    Scene* stage = Director::shared()->getRunningScene();
    stage->addChild(lamp, 10000);
    LayerColor* shade = LayerColor::create({0, 0, 0, 140});
    shade->setContentSize({5000, 5000});
    // One level below the lamp, which so stays bright over the darkened city.
    stage->addChild(shade, 9999, alarmShadeTag);
    addParticles(lamp, "MallBagUse_", 3, {-7, -25});
    const float right = Director::shared()->getWinSize().width - 45;
    // The lamp grows while rising, waits, then shrinks towards the right edge: 0.5 + 2 + 0.5 = 3
    // seconds until alarmLightFlyEnd.
    lamp->runAction(Sequence::create(Spawn::create(EaseBackOut::create(ScaleTo::create(0.5f, 1.5f)),
                                                   EaseBackOut::create(MoveBy::create(0.5f, {0, 170}))),
                                     DelayTime::create(2),
                                     Spawn::create(EaseBackIn::create(ScaleTo::create(0.5f, 0)),
                                                   EaseBackIn::create(MoveTo::create(0.5f, {right, 290}))),
                                     NodeCallback::create(this, &ImperialScene::alarmLightFlyEnd)));
    // Comes at 2.5 seconds, just as the lamp starts to fly away.
    scheduleOnce(&ImperialScene::callForZombie, 2.5f);
}

void ImperialScene::alarmLightFlyEnd(Node* lamp)
{
    lamp->removeFromParent();
    Director::shared()->getRunningScene()->removeChildByTag(alarmShadeTag);
    // Both values are stored before the guide is told, so whatever answers can already read them.
    UserDefaults::shared()->setText("zombieGuide", "11970300");
    UserDefaults::shared()->setText("onZombieGuide", "11970300");
    tellGuide("fixRadar");
}

void ImperialScene::callForZombie(float /*unused*/)
{
    (new ZombiePushCommand(""))->sendAndRelease();
    UserDefaults* saved = UserDefaults::shared();
    saved->setText("onZombieGuide_attackMail", "1");
    saved->setText("onZombieGuide_firstKillMail", "1");
    saved->flush();
}

void ImperialScene::moveToWatchTowerCrash()
{
    const FunBuild* tower = getWatchTowerNode();
    if (!tower)
        return;
    // The tower's place in the city is that of its parent. The camera aims at the middle of its
    // width, 50 above its height.
    const Point corner = tower->getParent()->getPosition();
    onMoveToPos(std::trunc(corner.x + static_cast<float>(tower->m_mainNodeW / 2)),
                std::trunc(corner.y + static_cast<float>(tower->m_mainNodeH) + 50), 2, 1, 1, true);
}

// The backup troops: a banner, then their way from the ships to the camp

void ImperialScene::showBackupTroopCartoon()
{
    Sprite* banner = CCLoadSprite::createSprite("backup_troop.png");
    banner->setPosition(Director::shared()->getWinCentre());
    banner->setOpacity(0);
    // The player's own icon is shown unless all three conditions hold together.
    const bool isReplaced = player().regCountry == "CN" && player().getFlagIcon() == "TW.png" &&
                            !GlobalData::shared()->taiwanFlagSwitch;
    const Point place(392, 900);
    Sprite* flag = addFaded(banner, isReplaced ? "CN.png" : player().getFlagIcon(), place, 1);
    flag->setScale(0.387f);
    // Changes the width alone; the height keeps 0.387 from the line above.
    flag->setScaleX(0.37f);
    Sprite* cover = addFaded(banner, "flag_cover.png", place - Point(2, 0), 2);
    // Banner, flag and cover start invisible and fade separately. The same times in their three
    // actions keep them looking like one picture.
    banner->runAction(backTroopCartoonAction(true));
    flag->runAction(backTroopCartoonAction(false));
    cover->runAction(backTroopCartoonAction(false));
    Director::shared()->getRunningScene()->addChild(banner, 100000);
    // The banner takes 0.5 + 2 + 0.5 = 3 seconds, so the troops appear just after it has gone.
    scheduleOnce(&ImperialScene::showBackUpTroops, 3.1f);
}

FiniteTimeAction* ImperialScene::backTroopCartoonAction(bool withCamera)
{
    std::vector<FiniteTimeAction*> steps = {FadeIn::create(0.5f), DelayTime::create(2),
                                            FadeOut::create(0.5f)};
    if (withCamera)
    {
        // Goes in behind the fade-in, so the camera leaves only when the banner fully covers the
        // middle. Just the banner gets the extra steps: flag and cover are its children and vanish
        // with it.
        steps.insert(steps.begin() + 1, VoidCallback::create(this, &ImperialScene::moveToBackupTroops));
        steps.push_back(RemoveSelf::create());
    }
    return Sequence::create(steps);
}

void ImperialScene::moveToBackupTroops()
{
    onMoveToPos(arrival.x, arrival.y, 2, 1, 0.7f, true);
}

// Layer, node and soldiers are made only where they are lacking, so another call marches the same
// troops and adds no second block.
void ImperialScene::showBackUpTroops(float /*unused*/)
{
    if (!m_backupLayer)
    {
        m_backupLayer = Node::create();
        m_backupLayer->setContentSize({4339, 3141});
        m_touchLayer->addChild(m_backupLayer, 2000);
    }
    if (!m_backupTroopNode)
    {
        m_backupTroopNode = Node::create();
        m_backupTroopNode->setPosition(arrival);
        m_backupLayer->addChild(m_backupTroopNode);
    }
    if (m_backupTroops.empty())
        makeBackupTroops();
    troopsMoveOne();
}

void ImperialScene::makeBackupTroops()
{
    for (int number = 0; number < troopCount; ++number)
    {
        Sprite* soldier = CCLoadSprite::createSprite(walkOf(number, northWest) + "0.png");
        // Has to be set before lineUp and walk, which both read the soldier's number from it.
        soldier->setTag(number);
        m_backupTroopNode->addChild(soldier);
        lineUp(soldier, atRest);
        walk(soldier, northWest);
        // Added in order of number, so index and tag agree and m_backupTroops[standardBearer] is
        // the right man.
        m_backupTroops.emplace_back(soldier);
    }

    Sprite* bearer = m_backupTroops[standardBearer];
    const Size size = bearer->getContentSize();
    SpriteFrame* colours = SpriteFrameCache::shared()->spriteFrameByName(player().getFlagIcon());
    // If the flag's frame is not in the cache the bearer carries the bare pole.
    if (Sprite* flag = colours ? CCFlagWaveSprite::create(colours) : nullptr)
    {
        flag->setAnchorPoint({0, 0});
        flag->setScale(0.5f);
        flag->setPosition(size.width / 2 - 1, size.height);
        bearer->addChild(flag, 1, flagTag);
    }
    Sprite* pole = CCLoadSprite::createSprite("flagpole2.png");
    pole->setAnchorPoint({0.5f, 0});
    pole->setPosition(size.width / 2, size.height / 2);
    bearer->addChild(pole, 1, poleTag);
}

/** Speed in points a second. */
void ImperialScene::marchTroops(const Point& target, float speed, Handler<> arrived, bool follow)
{
    const float duration = m_backupTroopNode->getPosition().distance(target) / speed;
    FiniteTimeAction* march = MoveTo::create(duration, target);
    m_backupTroopNode->runAction(arrived ? Sequence::create(march, VoidCallback::create(this, arrived))
                                         : march);
    if (follow)
        focusOnTroops(target, duration);
}

// Turning changes the soldiers' offsets from the node, so the node is put at a new place along
// with it: the third leg ends at (599, 1043), but the fourth starts from (590, 997).
void ImperialScene::formTroops(const Point& place, int formation)
{
    if (!m_backupTroopNode)
        return;
    m_backupTroopNode->setPosition(place);
    for (Sprite* soldier : m_backupTroops)
    {
        lineUp(soldier, formation);
        walk(soldier, formation);
    }
}

void ImperialScene::troopsMoveOne()
{
    marchTroops({2369, 1170}, 150, &ImperialScene::troopsMoveOneEnd, true);
}

void ImperialScene::troopsMoveOneEnd()
{
    // Only the walking stops; the soldiers stay visible where they are.
    for (Sprite* soldier : m_backupTroops)
        soldier->stopAllActions();
    tellGuide("backup_troops");
}

/** Row after row disappears in the gate. */
void ImperialScene::troopsEnterCity()
{
    if (!m_backupTroopNode || !m_backupLayer)
        return;
    // Same place as before: the call is made to start the walks that troopsMoveOneEnd stopped.
    formTroops(m_backupTroopNode->getPosition(), northWest);
    // No handler here, because the last soldier's fade and not the arrival starts the next leg.
    marchTroops({2041, 1324}, 100, {}, true);
    for (Sprite* soldier : m_backupTroops)
    {
        const int number = soldier->getTag();
        // Row 0 fades at once, row 4 after 2 seconds. Soldier 14 is therefore gone after 2.5
        // seconds and calls troopsMoveTwo, before the march of about 3.6 seconds is over.
        std::vector<FiniteTimeAction*> steps = {DelayTime::create(0.5f * static_cast<float>(number / 3)),
                                                FadeOut::create(0.5f)};
        if (number == troopCount - 1)
            steps.push_back(VoidCallback::create(this, &ImperialScene::troopsMoveTwo));
        soldier->runAction(Sequence::create(steps));
        // The flag and pole need their own fade. The bearer is in row 0, so it has no delay.
        if (number == standardBearer)
            fade(soldier, [] { return FadeOut::create(0.5f); });
    }
}

void ImperialScene::troopsMoveTwo()
{
    // The march into the gate is still under way and would go on pulling the node away from its
    // new place.
    m_backupTroopNode->stopAllActions();
    formTroops({1856, 1150}, southWest);
    for (Sprite* soldier : m_backupTroops)
    {
        // After formTroops, whose walk call would stop the fade.
        soldier->runAction(FadeIn::create(0.3f));
        if (soldier->getTag() == standardBearer)
            fade(soldier, [] { return FadeIn::create(0.5f); });
    }
    marchTroops({1166, 823}, 200, &ImperialScene::troopsMoveTwoEnd, true);
}

void ImperialScene::troopsMoveTwoEnd()
{
    m_backupTroopNode->stopAllActions();
    formTroops({976, 890}, northWest);
    tellGuide("backup_troops2");
    // From this leg on the camera no longer follows, as the guide has just been told to go on.
    troopsMoveThree();
    showFixBubble();
}

void ImperialScene::troopsMoveThree()
{
    marchTroops({599, 1043}, 200, &ImperialScene::troopsMoveThreeEnd, false);
}

void ImperialScene::troopsMoveThreeEnd()
{
    m_backupTroopNode->stopAllActions();
    formTroops({590, 997}, southWest);
    troopsMoveFour();
}

void ImperialScene::troopsMoveFour()
{
    marchTroops({293, 733}, 200, &ImperialScene::troopsMoveFourEnd, false);
}

void ImperialScene::troopsMoveFourEnd()
{
    LOG_INFO("Backup Troops Move End");
    // Hidden and kept, so showBackUpTroops would find the node and soldiers still there. The
    // army's numbers are refreshed only now that the figures are out of sight.
    m_backupTroopNode->setVisible(false);
    addFakeTroopData();
}

void ImperialScene::addFakeTroopData()
{
    // Ids and amounts are passed as text, 310 for the first kind and 300 for the other two, with a
    // new dictionary for each call.
    for (const auto& [id, free] : {std::pair("107000", "310"), {"107100", "300"}, {"107200", "300"}})
    {
        ValueDict* soldiers = ValueDict::create();
        soldiers->set("free", free);
        soldiers->set("id", id);
        ArmyController::getInstance()->refreshArmyFreeNum(soldiers, true);
    }
}
