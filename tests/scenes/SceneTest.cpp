/*
 * Drives the shared SceneController through its levels and its switches between scenes, and checks
 * what is on screen after chosen spans of time. In the first group of tests plain layers stand for
 * the loading scene, the city and the world: the fixture builds a container with one tagged node
 * for each level, hands it to the controller and stores the three layers there. A test then calls
 * go() and pass(), and compares shown() with the stored layers and isSwitching() with the expected
 * state of the gate. The second group runs in the real container, where draw calls and pixels tell
 * whether a covered scene is left out.
 */
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "controller/SoundController.h"
#include "controller/WorldController.h"
#include "engine/action/Action.h"
#include "engine/director/Director.h"
#include "engine/draw/RenderTexture.h"
#include "kit/Find.h"
#include "kit/Screen.h"
#include "model/GlobalData.h"
#include "scene/SceneContainer.h"
#include "scene/SceneTransition.h"
#include "view/guiExt/FlyHint.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/hud/UIComponent.h"

#include <GLES2/gl2.h>

#include <functional>

namespace
{
// An opaque layer that counts the touches reaching it. The counter belongs to the fixture and is
// only pointed to, so it has to outlive the layer.
class TouchedLayer : public LayerColor
{
public:
    static TouchedLayer* create(int& touches)
    {
        auto* layer = new TouchedLayer;
        layer->initWithColor({70, 110, 60, 255});
        layer->m_touches = &touches;
        layer->setTouchMode(TouchMode::oneByOne);
        layer->setTouchEnabled(true);
        layer->autorelease();
        return layer;
    }
    // The count is raised before it is returned, so the result is nonzero and converts to true:
    // the layer claims the touch it has counted.
    bool ccTouchBegan(Touch*, TouchEvent*) override { return ++*m_touches; }

private:
    int* m_touches = nullptr;
};

/** The eleven levels with plain layers for scenes, which were saved there before. */
class Scenes : public Screen
{
protected:
    // The container has to be known to the controller before save() runs, because save() asks the
    // controller for the node of level 0. Each level's number is the tag of its node. The
    // controller and the global data are shared by the whole process, so the scene id, the loading
    // mode and the map type are set here and not taken over from an earlier test.
    void begin() override
    {
        container = Scene::create();
        for (int level = 0; level < SceneController::levelCount; ++level)
        {
            Node* node = Node::create();
            node->setContentSize(container->getContentSize());
            container->addChild(node, 0, level);
        }
        Director::shared()->runWithScene(container);
        scenes()->sceneContainer = container;
        scenes()->currentSceneId = SceneController::sceneLoading;
        GlobalData::shared()->asyncSceneLoading = 0;
        WorldController::getInstance()->currentMapType = MapType::normal;
        for (const int id : {int(SceneController::sceneLoading), city, world})
            layers[id] = save(id);
    }

    /** Or the next game of the process would begin on one of these plain layers. */
    void TearDown() override
    {
        for (const auto& [sceneId, layer] : layers)
            scenes()->clearLayerByLevelAndSceneId(SceneController::levelScene, sceneId);
        Screen::TearDown();
    }

    // Sends a new layer the way a scene goes when it is left: it is tagged as one to be saved, put
    // on level 0 and then cleared from there. The tag has to come first, since it carries the
    // scene id and the wish to be saved; scene 5 would get 1005.
    Layer* save(int sceneId)
    {
        Layer* layer = TouchedLayer::create(touches);
        scenes()->setLayerTag(layer, sceneId, true, false);
        scenes()->getLevelNode(0)->addChild(layer);
        scenes()->doLastSceneClear(sceneId);
        return layer;
    }
    static SceneController* scenes() { return SceneController::getInstance(); }
    void go(int sceneId) { scenes()->gotoScene(sceneId, true, false); }
    Layer* shown() { return scenes()->getCurrentLayerByLevel(0); }
    // A running switch is recognised by a direct child of the container with this tag. If the tag
    // changed in the game alone, the checks that no switch runs would pass without testing
    // anything; the ones that expect a switch would fail.
    bool isSwitching() { return container->getChildByTag(3479) != nullptr; }

    static constexpr int city = SceneController::sceneCity;
    static constexpr int world = SceneController::sceneWorld;
    Scene* container = nullptr;
    // Tests compare these with shown() by identity, so a scene that was built anew instead of
    // being fetched from the store counts as wrong.
    std::map<int, CCSafeObject<Layer>> layers;
    int touches = 0; // that reached a scene
};

// Runs a function at each notice of one name for as long as the object lives. The name is kept as
// a pointer and used again in the destructor, so the string has to outlive the observer.
class Observer : public RefObject
{
public:
    Observer(const char* name, std::function<void()> hear) : m_name(name), m_hear(std::move(hear))
    {
        CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(this, &Observer::notice, name);
    }
    ~Observer() override
    {
        CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, m_name);
    }

private:
    void notice(RefObject*) { m_hear(); }
    const char* m_name;
    std::function<void()> m_hear;
};
} // namespace

TEST_F(Scenes, ALevelAlwaysHasALayer)
{
    // Nothing was put on level 7, so the first call has to supply the layer; the second has to
    // return that same one, not add another.
    Layer* layer = scenes()->getCurrentLayerByLevel(7);
    ASSERT_TRUE(layer);
    EXPECT_EQ(scenes()->getCurrentLayerByLevel(7), layer);
    EXPECT_EQ(layer->getParent(), scenes()->getLevelNode(7));
}

TEST_F(Scenes, ALayersTagTellsItsSceneAndItsFate)
{
    const struct
    {
        // The last three digits are the scene, the thousands are its fate: 0 for neither, 1 for
        // saved, 2 for cleaned, 3 for both. So 2011 is scene 11, to be cleaned, and 3000 is scene
        // 0 with both flags.
        int tag;
        int scene;
        bool saved;
        bool cleaned;
    } cases[] = {{7, 7, false, false},    {1005, 5, true, false},   {1999, 999, true, false},
                 {2011, 11, false, true}, {2500, 500, false, true}, {3000, 0, true, true},
                 {3013, 13, true, true}};
    for (const auto& each : cases)
    {
        EXPECT_EQ(scenes()->getSceneIdByTag(each.tag), each.scene);
        EXPECT_EQ(scenes()->shouldSaveSceneByTag(each.tag), each.saved) << each.tag;
        EXPECT_EQ(scenes()->shouldCleanUpSceneByTag(each.tag), each.cleaned) << each.tag;
        Layer* layer = Layer::create();
        scenes()->setLayerTag(layer, each.scene, each.saved, each.cleaned);
        EXPECT_EQ(layer->getTag(), each.tag);
    }
    // 1000 is the first id that does not fit into three digits: without flags its tag would read
    // as scene 0, to be saved. The log line has to be announced before the call that writes it.
    expectLog("Scene ID should bigger than -1");
    scenes()->setLayerTag(Layer::create(), 1000, false, false);
}

TEST_F(Scenes, TheHudStandsOnItsLevelOnce)
{
    Node* level = scenes()->getLevelNode(3);
    scenes()->addGUI();
    scenes()->addGUI();
    EXPECT_EQ(level->getChildrenCount(), 1);
    // Clearing a scene from the level must leave the HUD where it is; only removeGUI() takes it
    // away.
    scenes()->clearLayerByLevelAndSceneId(3, 11);
    EXPECT_EQ(level->getChildrenCount(), 1);
    scenes()->removeGUI();
    scenes()->removeGUI(); // as by a log-out on the loading scene
    EXPECT_EQ(level->getChildrenCount(), 0);
    // Asking for the current layer fills the empty level with a plain one. The HUD that follows
    // must not end up as a second child beside it.
    scenes()->getCurrentLayerByLevel(3);
    scenes()->addGUI();
    EXPECT_EQ(level->getChildrenCount(), 1);
    scenes()->removeGUI();
    EXPECT_EQ(level->getChildrenCount(), 0);
}

TEST_F(Scenes, TheFirstSceneAfterTheLogInIsSimplyThere)
{
    // The loading scene is the current one here, so the city is in place when the call returns: no
    // gate and no waiting.
    go(city);
    EXPECT_EQ(shown(), layers[city]);
    EXPECT_EQ(scenes()->currentSceneId, city);
    EXPECT_FALSE(isSwitching());
    EXPECT_TRUE(scenes()->isGotoSelf(city, MapType::none));
}

TEST_F(Scenes, WhoLogsInToAWarWhoseMapIsMissingBeginsInHisCity)
{
    // Coming from the loading scene there is no earlier scene to stay in, so the city is shown
    // together with a hint. The same request from within the city leaves the player where he is.
    scenes()->gotoScene(world, true, false, -1, MapType::serverFight); // nobody offers its map
    pass(1s);
    EXPECT_FALSE(isSwitching());
    EXPECT_EQ(shown(), layers[city]);
    EXPECT_FALSE(findAll<FlyHint>(container).empty());
}

TEST_F(Scenes, AGateClosesOverTheOldSceneAndOpensOnTheNewOne)
{
    CCLoadSprite::loadCommonResource();
    go(city);
    go(world);
    // The request made while the gate is under way is turned down with this log line, and the
    // world stays the target.
    expectLog("There is a transition layer already!");
    go(SceneController::sceneLoading);
    // The waits add up: the gate is closing at 300 ms, closed with the scenes exchanged at 650 ms,
    // opening at 1050 ms and gone at 1650 ms. Until the exchange the old scene is still shown,
    // shrinking, and touches do not get through to it.
    pass(300ms);
    touch({320, 568});
    EXPECT_EQ(touches, 0);
    EXPECT_EQ(shown(), layers[city]);
    EXPECT_LT(shown()->getScale(), 0.97f);
    picture("GateCloses");
    pass(350ms);
    EXPECT_EQ(shown(), layers[world]);
    EXPECT_EQ(scenes()->getLevelNode(0)->getChildrenCount(), 1);
    picture("GateClosed");
    pass(400ms);
    picture("GateOpens");
    pass(600ms);
    EXPECT_FALSE(isSwitching());
    EXPECT_NEAR(shown()->getScale(), 1.1, 0.001);
    EXPECT_EQ(SoundController::sharedSound()->getBG_NAME(), "m_field");
    touch({320, 568});
    EXPECT_EQ(touches, 1);

    // The city was shrunk while the gate closed over it, and the stored layer is the same object.
    // It starts from its full size again before the way back is checked.
    layers[city]->setScale(1);
    go(city);
    pass(2s);
    EXPECT_EQ(shown(), layers[city]);
    EXPECT_NEAR(shown()->getScale(), 1, 0.001);
}

TEST_F(Scenes, NewsThatComeWhileTheGateClosesAreReadInTheNewScene)
{
    const PopupViewController* popups = PopupViewController::getInstance();
    int touchesOfNews = 0;
    const CCSafeObject<PopupBaseView> news = createWith<PopupBaseView>(&PopupBaseView::init);
    news->setModelLayerTouchCallback([&](Touch*) { ++touchesOfNews; });
    go(city);
    go(world);
    pass(300ms);
    openNews(news);
    // A popup that is opened during the switch is held back, and appears by itself once the gate
    // is gone.
    EXPECT_EQ(popups->getCurrViewCount(), 0);
    pass(2s);
    ASSERT_FALSE(isSwitching());
    ASSERT_EQ(popups->getCurrentPopupView(), news);
    // The popup has to receive the touch, which shows that nothing of the switch still lies over
    // it.
    touch({320, 568});
    EXPECT_EQ(touchesOfNews, 1);
}

TEST_F(Scenes, ALogOutEndsTheSwitchThatRuns)
{
    go(city);
    for (const auto moment : {0ms, 300ms, 650ms, 1000ms}) // closing, closed, opening
    {
        go(world);
        pass(moment);
        ASSERT_TRUE(isSwitching());
        // The gate has to be gone when the call returns. The two seconds afterwards are longer
        // than a whole switch, so a leftover step of the old one would still bring up the world or
        // a second layer.
        scenes()->gotoLoading(false);
        EXPECT_FALSE(isSwitching());
        pass(2s);
        EXPECT_EQ(shown(), layers[SceneController::sceneLoading]);
        EXPECT_EQ(scenes()->getLevelNode(0)->getChildrenCount(), 1);
        // The next round needs this layer again, so it is marked to be saved before the city
        // replaces it.
        scenes()->setLayerTag(shown(), SceneController::sceneLoading, true, false);
        go(city);
        EXPECT_EQ(shown(), layers[city]);
    }
}

TEST_F(Scenes, ALogOutWithinTheNoticeOfANewSceneIsNoTrouble)
{
    // Hears it before the gate does, which is gone when its turn comes.
    const Observer logOut(SceneController::sceneChangeFinish,
                          []
                          {
                              // Limits the log-out to the arrival in the world; a notice about the
                              // city or the loading scene must not start one.
                              if (scenes()->currentSceneId == world)
                                  scenes()->gotoLoading(false);
                          });
    go(city);
    go(world);
    pass(2s);
    EXPECT_FALSE(isSwitching());
    EXPECT_EQ(shown(), layers[SceneController::sceneLoading]);
}

TEST_F(Scenes, ASceneWaitsForItsSheetsUnseen)
{
    GlobalData::shared()->asyncSceneLoading = 1;
    go(city);
    // With this loading mode the scene is not drawn at first, although it is already chosen;
    // drawing is back within 100 ms.
    EXPECT_FALSE(Director::shared()->isVisitingScene());
    pass(100ms);
    EXPECT_TRUE(Director::shared()->isVisitingScene());
    EXPECT_EQ(shown(), layers[city]);

    go(world);
    pass(600ms);
    // Goes on frame by frame to the moment behind the closed gate when drawing is suspended, so
    // that the log-out falls exactly into the wait. The log-out itself has to turn drawing on
    // again.
    while (Director::shared()->isVisitingScene())
        frame();
    GlobalData::shared()->asyncSceneLoading = 0; // as the log-out resets it
    scenes()->gotoLoading(false);
    EXPECT_TRUE(Director::shared()->isVisitingScene());
    pass(1s);
    EXPECT_EQ(shown(), layers[SceneController::sceneLoading]);
}

TEST_F(Scenes, SomeSwitchesHaveToWaitAndSomeLeadNowhere)
{
    go(city);
    container->setPositionY(300); // lifted by the keyboard
    // While the container is lifted, a request only brings it back from 300 to 0 and starts no
    // switch.
    go(world);
    EXPECT_FALSE(isSwitching());
    EXPECT_EQ(container->getPositionY(), 0);

    scenes()->gotoScene(world, true, false, -1, MapType::serverFight); // nobody offers its map
    pass(5s);
    EXPECT_FALSE(isSwitching());
    EXPECT_EQ(shown(), layers[city]);

    go(SceneController::sceneHud);
    EXPECT_FALSE(isSwitching());
    go(3); // nothing is there, and the gate does not stay closed
    pass(2s);
    EXPECT_FALSE(isSwitching());
}

namespace
{
/** The game's own container. Its scene is red. */
class UnderPanels : public Screen
{
protected:
    // Counts its own draws, because a pixel cannot tell a scene that was left out from one that
    // was drawn and then covered.
    struct RedScene : LayerColor
    {
        RedScene() { initWithColor({255, 0, 0, 255}); }
        void draw() override
        {
            ++draws;
            LayerColor::draw();
        }
        int draws = 0;
    };

    Scene* makeScene() const override { return SceneContainer::create(); }
    void begin() override
    {
        Screen::begin();
        shown = autoreleased(new RedScene);
        level(SceneController::levelScene)->addChild(shown);
    }
    static Node* level(int number) { return SceneController::getInstance()->getLevelNode(number); }
    // Tells whether red is strong at a pixel, counted from the lower left corner. The sign, black
    // with an alpha of 200, leaves about 55 of 255 and so counts as not red; a panel with an
    // opacity of 250 lets only about 5 through.
    static bool isRed(int x, int y)
    {
        uint8_t pixel[4];
        glReadPixels(x, y, 1, 1, GL_RGBA, GL_UNSIGNED_BYTE, pixel);
        return pixel[0] > 127;
    }

    RedScene* shown = nullptr;
};
} // namespace

TEST_F(UnderPanels, WhatAPanelHidesIsNotDrawnAndBackInTheSameFrame)
{
    // Two halves, as panels are put together from tiles.
    LayerColor* panel = LayerColor::create({0, 0, 255, 255}, width, height / 2.f);
    LayerColor* upper = LayerColor::create({0, 0, 255, 255}, width, height / 2.f);
    upper->setPositionY(height / 2.f);
    panel->addChild(upper);
    level(SceneController::levelPanel)->addChild(panel);
    LayerColor* sign = LayerColor::create({0, 0, 0, 200}, width, height);
    sign->setVisible(false);
    level(SceneController::levelNotice)->addChild(sign);
    // The steps build on each other, each starting from what the one before left behind, so their
    // order matters. Being drawn and being seen are separate: a faintly transparent panel needs
    // the scene drawn although no red shows, and an open corner shows red without a new draw of
    // the scene.
    const struct
    {
        const char* name;
        std::function<void()> change;
        bool isDrawn;
        bool isSeenAtTheSide;
        bool isSeenInTheCorner;
    } cases[] = {
        {"hidden", [] {}, false, false, false},
        {"half of it shimmers through", [&] { upper->setOpacity(250); }, true, false, false},
        {"hidden again", [&] { upper->setOpacity(255); }, false, false, false},
        {"the panel slides away", [&] { panel->setPositionX(20); }, true, true, false},
        {"and back", [&] { panel->setPositionX(0); }, false, false, false},
        {"only a round corner is left open",
         [&]
         {
             constexpr float corner = 30;
             // The upper half becomes 30 narrower, and the side piece fills that strip except for
             // its top 30. That leaves a square of 30 by 30 open in the upper right corner, where
             // the last pixel is read.
             upper->setContentSize({width - corner, height / 2.f});
             LayerColor* side = LayerColor::create({0, 0, 255, 255}, corner, height / 2.f - corner);
             side->setPosition(width - corner, height / 2.f);
             panel->addChild(side);
             sign->setVisible(true);
         },
         false, false, false},
        {"and the sign that dimmed it goes", [&] { sign->setVisible(false); }, false, false, true},
        {"a snapshot is taken", [&] { RenderTexture::create(8, 8)->drawNode(scene()); }, false, false, true},
        {"the panel is gone", [&] { panel->removeFromParent(); }, true, true, true},
    };
    for (const auto& each : cases)
    {
        SCOPED_TRACE(each.name);
        each.change();
        shown->draws = 0;
        frame();
        EXPECT_EQ(isRed(10, 900), each.isSeenAtTheSide);
        // A scene that comes into view has to be drawn in the very first frame. One that gets
        // hidden may still be drawn in it, so its count is checked only two frames later.
        EXPECT_TRUE(!each.isDrawn || shown->draws == 1);
        frame(); // only now it is known that nothing shows through
        shown->draws = 0;
        frame();
        EXPECT_EQ(shown->draws, each.isDrawn ? 1 : 0);
        EXPECT_EQ(isRed(width - 3, height - 3), each.isSeenInTheCorner);
    }
}
