/*
 * Plays a scripted battle over the city in four beats. Each beat is started by its own
 * "guide_begin" notice, reads its camera entry from the XML script, moves the city's camera and
 * schedules an answer to the tutorial after the entry's delayTime. Timelines, particles and sounds
 * are started alongside where the beat has them. The camera belongs to the city: init places it by
 * a direct call, later moves are posted as a notice. The last beat schedules the end, which moves
 * the camera once more, stores a mark in the user defaults and takes the layer off the stage.
 */
#include "scene/battle/BattlefieldScene.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCRapidXMLParser.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/GuideController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/InstantActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/files/UserDefaults.h"
#include "engine/layout/LayoutReader.h"
#include "scene/battle/GuideActors.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"

#include <algorithm>

namespace
{
constexpr const char* script = "local/guide_battle.xml";
constexpr const char* citySheets = "Imperial/Imperial_%d.plist";
constexpr const char* cachedLayout = "GuideShowWar";
constexpr int noticeLevel = 8;

// Null when the lowest layer is missing or is not the imperial city, so callers test the result.
ImperialScene* cityBelow()
{
    return dynamic_cast<ImperialScene*>(SceneController::getInstance()->getCurrentLayerByLevel(0));
}

void play(const char* sound)
{
    SoundController::sharedSound()->playEffects(sound);
}

void showDisplay(bool visible)
{
    if (UIComponent* display = UIComponent::getInstance())
        display->setVisible(visible);
}
} // namespace

BattlefieldScene* BattlefieldScene::create()
{
    return createWith<BattlefieldScene>(&BattlefieldScene::init);
}

BattlefieldScene::BattlefieldScene() = default;

// The parser is held by a plain pointer, so its reference is given back by hand; the members in
// CCSafeObject need no such line.
BattlefieldScene::~BattlefieldScene()
{
    LOG_INFO("BattleScene");
    if (m_parser)
        m_parser->release();
}

bool BattlefieldScene::init()
{
    Layer::init();
    setTouchMode(TouchMode::oneByOne);
    // The layer swallows just those touches that ccTouchBegan claims, and that method returns
    // m_blockTouch. While the flag is true nothing behind this listener gets the touch; when it is
    // false touches pass through.
    setTouchPriority(100);
    setSwallowsTouches(true);
    setTouchEnabled(true);
    if (isHD())
        setScale(1.25f);

    CCLoadSprite::doResourceByPathIndex(citySheets, 1, true);
    CCLoadSprite::doResourceByPathIndex(citySheets, 28, true);
    SpriteFrameCache::shared()->addSpriteFramesWithFile("Battle/Battle_soldier.plist");
    SpriteFrameCache::shared()->addSpriteFramesWithFile("Battle/Battle_cammander2.plist");
    // The city and the display go on using the others.
    setCleanFunction([] { CCLoadSprite::doResourceByPathIndex(citySheets, 1, false); });

    // The layer is passed as owner too, so the reader can bind the fire nodes and the shake
    // callback to it. The root's user object is the animation manager; without a root none is set,
    // and playTimeline then does nothing.
    if (Node* root = loadCCB("GuideShow/GuideShowWar3", this, this, false))
        setActionManager(dynamic_cast<AnimationManager*>(root->getUserObject()));
    // Has to come before the first camera is read below: without a parser getGuideCameraByID
    // returns a camera of defaults.
    m_parser = CCRapidXMLParser::parseWithFile(script, script);
    m_ccbCache = ValueDict::create();
    m_ccbCache->set(cachedLayout, CCBLoadFile(cachedLayout, nullptr, nullptr));

    // The fourth argument is the duration, so zero puts the city in place at once and the battle
    // opens on the right spot.
    const GuideCamera camera = getGuideCameraByID("start");
    if (ImperialScene* city = cityBelow())
        city->onMoveToPos(camera.pos.x, camera.pos.y, 0, 0, camera.scale, false);
    onShowFrameEff();

    observeOnStage(this, "guide_begin1", &BattlefieldScene::begin1);
    observeOnStage(this, "guide_begin2", &BattlefieldScene::begin2);
    observeOnStage(this, "guide_begin3", &BattlefieldScene::begin3);
    observeOnStage(this, "guide_begin4", &BattlefieldScene::begin4);
    return true;
}

void BattlefieldScene::onEnter()
{
    Layer::onEnter();
    SoundController::sharedSound()->playBGMusic("m_field");
    play("guide_soldier");
    showDisplay(false);
    // The controller knows the battle just while it is on stage; onExit sets this back to null so
    // that no pointer to a removed layer stays behind.
    GuideController::share()->setBattlefieldScene(this);
}

void BattlefieldScene::onExit()
{
    GuideController::share()->setBattlefieldScene(nullptr);
    Layer::onExit();
}

// The layout

Node* BattlefieldScene::loadCCB(const std::string& name, Node* parent, RefObject* owner, bool batch)
{
    LOG_INFO("%s", name.c_str());
    GuideActor::registerLoaders();
    Node* root = LayoutReader::create()->readNodeGraphFromFile("ccbi/" + name, owner,
                                                               Director::shared()->getWinSize(), batch);
    // A null parent is allowed: the root is then returned without being attached, and placing it
    // is left to the caller.
    if (!root)
        LOG_ERROR("The layout %s cannot be read", name.c_str());
    else if (parent)
        parent->addChild(root);
    return root;
}

Node* BattlefieldScene::getCCBCache(const std::string& name)
{
    return m_ccbCache ? dynamic_cast<Node*>(m_ccbCache->get(name)) : nullptr;
}

bool BattlefieldScene::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_dragonfire, m_dragonfirenew1, m_dragonfirenew2, m_dragonfirenew3, m_dragonfirenew4,
                 m_longyan);
}

KeyframeHandler BattlefieldScene::onResolveCCBCCCallFuncSelector(RefObject* target, const char* name)
{
    // Lets a keyframe in the layout's timeline call playShake by name, so the moment of the shake
    // is set in the layout and not here.
    return bindHandlers<KeyframeHandler>(this, target, name).does("playShake", &BattlefieldScene::playShake);
}

void BattlefieldScene::playShake(Node* /*unused*/)
{
    if (ImperialScene* city = cityBelow())
        city->shake();
}

void BattlefieldScene::playTimeline(const char* name)
{
    if (AnimationManager* timelines = getActionManager())
        timelines->runAnimationsForSequenceNamed(name);
}

// The camera

GuideCamera BattlefieldScene::getGuideCameraByID(const std::string& id)
{
    GuideCamera camera;
    if (!m_parser)
        return camera;
    const ValueDict* item = m_parser->getObjectByKey(id);
    item->read("scale", camera.scale);
    item->read("time", camera.time);
    item->read("delayTime", camera.delayTime);
    item->read("delayStartTime", camera.delayStartTime);
    // A text of "1200,800" gives the position 1200, 800. With fewer than two parts the default
    // position stays, and parts after the second are ignored.
    const std::vector<std::string> pos = CCCommonUtils::splitString(item->getText("pos"), ",");
    if (pos.size() >= 2)
        camera.pos = {static_cast<float>(realOf(pos[0])), static_cast<float>(realOf(pos[1]))};
    return camera;
}

void BattlefieldScene::moveCamera(const std::string& id)
{
    moveCamera(getGuideCameraByID(id));
}

void BattlefieldScene::moveCamera(const GuideCamera& camera)
{
    // Kept in a member because the delayed call carries no camera. A second move replaces it even
    // while the first is still waiting for its start.
    m_camera = camera;
    if (m_camera.delayStartTime > 0)
        scheduleOnce(&BattlefieldScene::doMoveCamera, m_camera.delayStartTime);
    else
        doMoveCamera();
}

void BattlefieldScene::doMoveCamera(float /*unused*/)
{
    ValueDict* move = ValueDict::create();
    for (const auto& [key, value] :
         std::initializer_list<std::pair<const char*, float>>{{"time", m_camera.time},
                                                              {"x", m_camera.pos.x},
                                                              {"y", m_camera.pos.y},
                                                              {"scale", m_camera.scale}})
        move->set(key, CCCommonUtils::format("%f", static_cast<double>(value)));
    // The numbers travel as text with six decimals, a scale of 1.25 as "1.250000", under the keys
    // time, x, y and scale. Whoever receives the notice has to parse them back.
    post("msg_move_to_position", move);
}

// The red frame

void BattlefieldScene::onShowFrameEff()
{
    constexpr float enlarged = 20;
    const Size window = Director::shared()->getWinSize();
    m_frameEff = NineSprite::create("Spine/Single/red_frame_test.png");
    if (!m_frameEff)
        return;
    m_frameEff->setAnchorPoint({0.5f, 0.5f});
    m_frameEff->setScale(enlarged);
    // Laid out at a twentieth of the window and scaled up by twenty, the frame still covers the
    // window, but its borders come out twenty times as thick. A window of 960 by 640 gives a
    // content size of 48 by 32.
    m_frameEff->setContentSize(window * (1 / enlarged));
    m_frameEff->setPosition(window.width / 2, window.height / 2);
    m_frameEff->setOpacity(0);
    addChild(m_frameEff);
    // One second up to opacity 200 and one second back to 0, without end until onHideFrameEff
    // stops it.
    m_frameEff->runAction(
        RepeatForever::create(Sequence::create(FadeTo::create(1, 200), FadeTo::create(1, 0))));
}

void BattlefieldScene::onHideFrameEff()
{
    if (!m_frameEff)
        return;
    // The endless pulse must stop first, or it would go on setting the opacity against the
    // fade-out.
    m_frameEff->stopAllActions();
    m_frameEff->runAction(FadeTo::create(1, 0));
}

// The beats. Each answers the tutorial, which then goes on to its next step.

void BattlefieldScene::answer(const char* beat, bool blockTouch)
{
    tellGuide(beat);
    m_blockTouch = blockTouch;
}

void BattlefieldScene::begin1(RefObject* /*unused*/)
{
    const GuideCamera camera = getGuideCameraByID("begin1");
    moveCamera(camera);
    // Counted from now, not from the camera's arrival. With a delayStartTime of 0.5, a time of 2
    // and a delayTime of 3, the tutorial is answered half a second after the camera has come to
    // rest.
    scheduleOnce(&BattlefieldScene::begin1Delay, camera.delayTime);
    playTimeline("start");
    for (Node* fire : partsOf(m_dragonfirenew1, m_dragonfirenew2, m_dragonfirenew3, m_dragonfirenew4))
        addParticles(fire, "WarFire_", 5);
}

void BattlefieldScene::begin1Delay(float /*unused*/)
{
    answer("begin1", false);
}

void BattlefieldScene::begin2(RefObject* /*unused*/)
{
    const GuideCamera camera = getGuideCameraByID("begin2");
    moveCamera(camera);
    addParticles(m_dragonfire, "huoyan_", 2);
    const ValueDict* item = m_parser->getObjectByKey("begin2");
    scheduleOnce(&BattlefieldScene::longyanPlay, static_cast<float>(item->getDouble("longyanDelay")));
    scheduleOnce(&BattlefieldScene::begin2Delay, camera.delayTime);
    playTimeline("attack");
    // This delay is fixed in the code, while longyanDelay comes from the script, so a change to
    // the "attack" timeline may need a change here as well.
    scheduleOnce(&BattlefieldScene::delayAttack, 1.8f);
}

void BattlefieldScene::longyanPlay(float /*unused*/)
{
    addParticles(m_longyan, {"guide_yan"});
}

void BattlefieldScene::delayAttack(float /*unused*/)
{
    play("guide_drago_attack");
}

void BattlefieldScene::begin2Delay(float /*unused*/)
{
    answer("begin2", false);
}

void BattlefieldScene::begin3(RefObject* /*unused*/)
{
    const GuideCamera camera = getGuideCameraByID("begin3");
    moveCamera(camera);
    scheduleOnce(&BattlefieldScene::begin3Delay, camera.delayTime);
    // Touches are held back from here until begin3Delay answers and lets them through again.
    m_blockTouch = true;
}

void BattlefieldScene::begin3Delay(float /*unused*/)
{
    answer("begin3", false);
}

void BattlefieldScene::begin4(RefObject* /*unused*/)
{
    const GuideCamera camera = getGuideCameraByID("begin4");
    moveCamera(camera);
    scheduleOnce(&BattlefieldScene::begin4Delay, camera.delayTime);
    showBlackScreen();
    play("firework_in1");
}

void BattlefieldScene::showBlackScreen()
{
    const ValueDict* item = m_parser->getObjectByKey("black");
    const auto time = [item](const char* name) { return static_cast<float>(item->getDouble(name)); };
    LayerColor* black = LayerColor::create({0, 0, 0, 0});
    black->setScale(3);
    // The black sheet hangs on the notice layer, not on this one, so it can finish its fade after
    // the battle has been removed. It then removes itself.
    SceneController::getInstance()->getCurrentLayerByLevel(noticeLevel)->addChild(black, 4000);
    black->runAction(Sequence::create(DelayTime::create(time("time1")), FadeIn::create(time("time2")),
                                      DelayTime::create(time("time3")), FadeOut::create(time("time4")),
                                      RemoveSelf::create()));
}

void BattlefieldScene::begin4Delay(float /*unused*/)
{
    PopupViewController::getInstance()->removeAllPopupView();
    onHideFrameEff();
    answer("begin4", m_blockTouch);
    const GuideCamera camera = getGuideCameraByID("begin4");
    // Waits delayTime + 1 - time, but not less than zero: a delayTime of 3 and a time of 2 give 2
    // seconds, a delayTime of 1 and a time of 4 would give -2 and end on the next turn.
    scheduleOnce(&BattlefieldScene::endAttack, std::max(0.f, camera.delayTime + 1 - camera.time));
}

void BattlefieldScene::endAttack(float /*unused*/)
{
    // With no start delay in the "end" entry the move is posted right here, before the layer goes.
    // A delayed one would hang on this layer's own schedule.
    moveCamera("end");
    UserDefaults::shared()->setText("Guide_Fake", "battle");
    showDisplay(true);
    removeFromParent();
}
