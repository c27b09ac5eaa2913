/*
 * Covers the change from one scene to another with a gate, and drives the change itself. After
 * createTransition the caller calls start, which closes the gate; at the middle the old scene is
 * cleared and the new one asked for, after waiting for the fight map's pack where that is needed.
 * The sceneChangeFinish notice, or forceTransitionFinish, then opens the gate, and doFinish
 * removes it and sees to the music. The HUD bars are away from init until the new scene arrives or
 * the switch is abandoned. hasOldScene marks the time in which news must wait.
 */
#include "scene/SceneTransition.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/DynamicResourceController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/input/TouchDispatcher.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
constexpr int transitionTag = 3479;
constexpr int onTop = 10000;
constexpr int touchPriority = -200; // before everything
constexpr float breath = 0.1f;      // after each movement of the gate
constexpr float zoomStep = 0.1f;    // the old scene draws back, the new one comes near

void moveHudBars(bool back)
{
    if (GlobalData::shared()->hudCreated)
        UIComponent::getInstance()->UIMove(back);
}

Layer* currentScene()
{
    return SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelScene);
}

bool isScene(Layer* layer, int sceneId)
{
    return layer && SceneController::getInstance()->getSceneIdByTag(layer->getTag()) == sceneId;
}

/** What came while the gate closed. */
void showNews()
{
    PopupViewController* popups = PopupViewController::getInstance();
    if (popups->getCurrViewCount() == 0)
        popups->showPushPop();
}
} // namespace

SceneTransition* SceneTransition::createTransition(int sceneId, bool save, bool cleanUp, bool animate,
                                                   int index, MapType mapType)
{
    Scene* running = Director::shared()->getRunningScene();
    if (!running)
        return nullptr;
    // The tag tells that a gate is there already; the second switch is refused and the first goes
    // on.
    if (running->getChildByTag(transitionTag))
    {
        LOG_INFO("There is a transition layer already!");
        return nullptr;
    }
    auto* made =
        createWith<SceneTransition>(&SceneTransition::init, sceneId, save, cleanUp, animate, index, mapType);
    // Adding it to the running scene calls onEnter, so the observer is in place before the caller
    // can start the switch.
    if (made)
        running->addChild(made, onTop, transitionTag);
    return made;
}

void SceneTransition::abandon()
{
    Scene* running = Director::shared()->getRunningScene();
    if (!running || !running->getChildByTag(transitionTag))
        return;
    // Leaving the scene runs onExit, which drops the touches, the observer and the timers.
    running->removeChildByTag(transitionTag);
    moveHudBars(true);
}

bool SceneTransition::isClosing()
{
    const Scene* running = Director::shared()->getRunningScene();
    const auto* gate =
        running ? dynamic_cast<SceneTransition*>(running->getChildByTag(transitionTag)) : nullptr;
    // True from the start of an animated closing, through a wait for the pack, until the old scene
    // is cleared.
    return gate && gate->hasOldScene;
}

void openNews(PopupBaseView* popup)
{
    // showNews takes it out of the queue again, when the new scene has arrived or the switch has
    // failed.
    if (SceneTransition::isClosing())
        PopupViewController::getInstance()->pushPop(popup, true);
    else
        openPopup(popup);
}

bool SceneTransition::init(int sceneId, bool save, bool cleanUp, bool animate, int index, MapType mapType)
{
    this->sceneId = sceneId;
    this->save = save;
    this->cleanUp = cleanUp;
    this->animate = animate;
    this->index = index;
    this->mapType = mapType;
    // Without its layout the gate is not seen, but the scenes change all the same.
    if (Node* gate = CCBLoadFile("guochang_men", this, this))
    {
        constexpr float designWidth = 640;
        constexpr float designHeight = 1136;
        const Size window = Director::shared()->getWinSize();
        gate->setPosition(window.width / 2, window.height / 2);
        // Each axis is stretched by itself so that the gate fills the window: 768 by 1024 gives
        // 1.2 across and about 0.9 down.
        gate->setScale(window.width / designWidth, window.height / designHeight);
    }
    moveHudBars(false);
    return true;
}

void SceneTransition::onEnter()
{
    CCAniNode::onEnter();
    CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(
        this, &SceneTransition::onSceneChangeFinish, SceneController::sceneChangeFinish);
    scheduleUpdate();
    TouchDispatcher::shared()->addTargetedDelegate(this, touchPriority, true);
}

void SceneTransition::onExit()
{
    TouchDispatcher::shared()->removeDelegate(this);
    unscheduleAllSelectors();
    CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this,
                                                                         SceneController::sceneChangeFinish);
    CCAniNode::onExit();
}

bool SceneTransition::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

bool SceneTransition::isToFightMap() const
{
    return sceneId == SceneController::sceneWorld && mapType == MapType::serverFight;
}

/** Seconds until what follows. */
float SceneTransition::play(const char* timeline)
{
    AnimationManager* manager = getAnimationManager();
    // With no manager the switch goes on after the 0.1 seconds alone; a timeline of 0.5 seconds
    // gives 0.6.
    if (!manager)
        return breath;
    manager->runAnimationsForSequenceNamed(timeline);
    return manager->getSequenceDuration(timeline) + breath;
}

void SceneTransition::start()
{
    if (isToFightMap())
        DynamicResourceController::getInstance()->checkServerFightResource(); // fetches the pack meanwhile
    if (!animate)
    {
        onTransitionMiddleFinish();
        return;
    }
    hasOldScene = true;
    SoundController::sharedSound()->playEffects("world_cloud");
    const float duration = play("FadeIn");
    Layer* scene = currentScene();
    if (isScene(scene, SceneController::sceneCity) || isScene(scene, SceneController::sceneWorld))
    {
        // Kept for restoreScale, where 0 means that the old scene has not drawn back.
        sceneScale = scene->getScale();
        scene->runAction(ScaleTo::create(duration, sceneScale - zoomStep));
    }
    runAction(Sequence::create(DelayTime::create(duration),
                               VoidCallback::create(this, &SceneTransition::onTransitionMiddleFinish)));
}

void SceneTransition::onTransitionMiddleFinish()
{
    // Asked again each frame from update while the pack is on its way. The flag falls at the first
    // check that succeeds, so the change is started once.
    waitingForDownload =
        isToFightMap() && !DynamicResourceController::getInstance()->checkServerFightResource();
    if (!waitingForDownload)
        doWhenDownloadCompelete();
}

void SceneTransition::update(float /*unused*/)
{
    if (!waitingForDownload)
        return;
    auto* packs = DynamicResourceController::getInstance();
    // The fetch is over and the pack still missing: it has failed. Otherwise the pack is checked
    // again, which either goes on or keeps waiting.
    if (!packs->isFetchingServerFight() && !packs->checkServerFightResource())
        giveUp();
    else
        onTransitionMiddleFinish();
}

/** The fetch has failed: the old scene stays, and who has just logged in begins in his city. */
void SceneTransition::giveUp()
{
    hint("E100091");
    // There is no scene to stay in, so the target becomes the city, which needs no pack. Clearing
    // the flag keeps update from coming here again.
    if (!hasOldScene)
    {
        waitingForDownload = false;
        sceneId = SceneController::sceneCity;
        doWhenDownloadCompelete();
        return;
    }
    // abandon may end this object, so the scale is restored before it, and nothing after it
    // touches a member.
    restoreScale();
    abandon();
    showNews();
}

void SceneTransition::restoreScale()
{
    Layer* scene = currentScene();
    if (scene && sceneScale != 0)
        scene->setScale(sceneScale); // it may be saved, and comes back as it was
}

void SceneTransition::doWhenDownloadCompelete()
{
    SceneController* scenes = SceneController::getInstance();
    // Must come before the clearing, while currentScene is still the old one.
    restoreScale();
    scenes->doLastSceneClear(sceneId);
    // From here isClosing is false, and openNews opens popups directly.
    hasOldScene = false;
    if (GlobalData::shared()->asyncSceneLoading == 1)
        scenes->loadSceneResource(sceneId, save, cleanUp, true, index, mapType);
    else
        scenes->doSceneInit(sceneId, save, cleanUp, true, index, mapType);
}

void SceneTransition::forceTransitionFinish()
{
    onSceneChangeFinish(nullptr);
}

void SceneTransition::onSceneChangeFinish(RefObject* /*object*/)
{
    auto* notices = CCSafeNotificationCenter::sharedNotificationCenter();
    // The observer itself is the mark: a notice after forceTransitionFinish, or the reverse, finds
    // it gone, so the gate opens only once.
    if (!notices->observerExisted(this, SceneController::sceneChangeFinish))
        return; // it opens already
    notices->removeObserver(this, SceneController::sceneChangeFinish);
    moveHudBars(true);
    if (!animate)
        return doFinish();
    showNews();
    scheduleOnce(&SceneTransition::playTransitionEnd, breath);
}

void SceneTransition::playTransitionEnd(float /*seconds*/)
{
    const float duration = play("FadeOut");
    SoundController::sharedSound()->playEffects("open_door");
    Layer* scene = currentScene();
    const bool isCity = isScene(scene, SceneController::sceneCity);
    // Set back first, so that the growth below ends where the scale was: 1.0 drops to 0.9 and
    // grows to 1.0 again.
    if (isCity)
        scene->setScale(scene->getScale() - zoomStep);
    if (isCity || isScene(scene, SceneController::sceneWorld))
        scene->runAction(ScaleTo::create(duration, scene->getScale() + zoomStep));
    runAction(Sequence::create(DelayTime::create(duration),
                               VoidCallback::create(this, &SceneTransition::doFinish)));
}

void SceneTransition::doFinish()
{
    // removeFromParent may drop the last reference; this one keeps the object until the method
    // ends.
    const KeepAlive kept(this);
    removeFromParent();
    // It may be another one than was asked for, when that could not be made.
    const int shown = SceneController::getInstance()->currentSceneId;
    auto* city = dynamic_cast<ImperialScene*>(currentScene());
    if (city && city->getIsInStartFight())
        return; // the battle has music of its own, and began with the city
    if (shown == SceneController::sceneCity)
        SoundController::sharedSound()->playBGMusic("m_city");
    else if (shown == SceneController::sceneWorld)
        SoundController::sharedSound()->playBGMusic("m_field");
}
