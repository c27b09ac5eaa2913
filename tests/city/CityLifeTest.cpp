/*
 * Runs a living city on simulated time and checks what comes and goes in it: particles, bubbles,
 * flying numbers, patrols and the signs for gained experience and power. Most tests count nodes of
 * one type below the city, change the shared data or post a message, let time pass and count
 * again, so the difference matters and not the total. The first fixture feeds a fixed set of
 * buildings to the controllers and must empty the shared data afterwards. The second plays as a
 * player through taps and server replies, and watches the signs in the display over the city.
 */
#include "Ext/CCBatchNode.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ParticleBatches.h"
#include "Ext/QJSkeletonAnimation.h"
#include "controller/DynamicResourceController.h"
#include "controller/FunBuildController.h"
#include "controller/ParticleController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "engine/draw/SpriteBatch.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Listener.h"
#include "kit/Player.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/FunBuildState.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/flyAddExp.h"
#include "scene/cropscene/flyAddPower.h"
#include "view/popup/buildings/BuildCreateView.h"
#include "view/popup/buildings/BuildUpgradeView.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>
#include <gmock/gmock.h>

using testing::ElementsAre;

namespace
{
// A key is the item id times 1000 plus the slot: 415000 at position 33 gives 415000033. These must
// agree with the buildings that SetUp sends.
constexpr int castle = 400000000;
constexpr int academy = 403000003;
constexpr int forge = 429000010;
constexpr int workshop = 430000011;
constexpr int farm = 415000033;
constexpr int barracks = 423000034;

template <class T>
int countBelow(Node* parent)
{
    // Finds nodes at any depth, so the sum also holds whatever was there before the test acted;
    // callers compare it with an earlier count.
    return static_cast<int>(findAll<T>(parent).size());
}

/** A city with the buildings that smoke, burn or glitter. */
class CityLife : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        GlobalData::shared()->buildingPicStyle = 2;
        GlobalData::shared()->maxBuildingLevel = 30;
        // The farm's para1 is its hourly output, on which the tests of effects and of the harvest
        // skill build their numbers.
        FunBuildController::getInstance()->retDataFromServer(serverData(R"({"building": [
            {"itemId": 400000, "pos": 0, "level": 12, "uuid": "castle"},
            {"itemId": 403000, "pos": 3, "level": 1, "uuid": "academy"},
            {"itemId": 421000, "pos": 8, "level": 1, "uuid": "temple"},
            {"itemId": 405000, "pos": 9, "level": 1, "uuid": "guarded"},
            {"itemId": 429000, "pos": 10, "level": 1, "uuid": "forge"},
            {"itemId": 430000, "pos": 11, "level": 1, "uuid": "workshop"},
            {"itemId": 401000, "pos": 12, "level": 1, "uuid": "market"},
            {"itemId": 427000, "pos": 22, "level": 1, "uuid": "drill1"},
            {"itemId": 427000, "pos": 23, "level": 1, "uuid": "drill2"},
            {"itemId": 415000, "pos": 33, "level": 3, "uuid": "farm", "para1": 1800, "para2": 90000},
            {"itemId": 423000, "pos": 34, "level": 3, "uuid": "barracks"}]})"));
        SceneController::getInstance()->gotoScene(SceneController::sceneCity);
        pass(100ms);
        city = SceneController::getInstance()->getImperialScene();
        ASSERT_TRUE(city);
    }
    void TearDown() override
    {
        // This data is shared by the whole process, so a fire, job, status or effect left here
        // would show up in the next test's city.
        GlobalData::shared()->cityFireEndTime = 0;
        GlobalData::shared()->queueMap.clear();
        GlobalData::shared()->statusEndTimes.clear();
        GlobalData::shared()->effectValues.clear();
        Game::TearDown();
        FunBuildController::purgeData();
        ToolController::purgeData();
    }

    FunBuild* building(int key)
    {
        // The last three digits are the slot, which is both the number in the holder's name and
        // the tag of the building in it. The holder must exist, as it is used unchecked.
        const int slot = key % 1000;
        return static_cast<FunBuild*>(node(city, "m_node" + std::to_string(slot))->getChildByTag(slot));
    }
    // Puts one job into the queue under type * 100 + 1, so type 12 is found again as 1201. It
    // lasts 900 seconds in all: with 600 left it began 300 seconds ago, and a negative number
    // makes a job that is already over.
    static void hasJob(int queueType, int secondsLeft)
    {
        const int qid = queueType * 100 + 1;
        QueueInfo& job = GlobalData::shared()->queueMap[qid];
        job.qid = qid;
        job.type = queueType;
        job.key = "107000";
        job.updateTime = worldTime() + secondsLeft;
        job.startTime = job.updateTime - 900;
    }
    // Counts particle systems, not the single particles they throw out.
    int particles() const { return countBelow<ParticleSystem>(city); }
    // Takes a close picture of a node, and does nothing unless pictures are wanted. The node must
    // lie somewhere below a child of the city, since the climb ends only there. Time moves on by
    // more than a second when it does run.
    void look(const Node* at, const std::string& name)
    {
        if (!wantsPictures())
            return;
        pass(1200ms);
        Node* ground = at->getParent();
        while (ground->getParent() != city)
            ground = ground->getParent();
        // A running action could move or scale the layer again before the picture is taken.
        ground->stopAllActions();
        ground->setScale(1.2f);
        // Measured after the scaling, which shifts the point on the screen.
        const Point shown = at->convertToWorldSpace({160, 100});
        // The way to the middle is in screen units, the position in the city's. At a city scale of
        // 2, a point 200 too far left needs a shift of only 100.
        ground->setPosition(ground->getPosition() +
                            (Point(width / 2, height / 2) - shown) * (1 / city->getScale()));
        frame();
        picture("CityLife-" + name);
    }

    ImperialScene* city = nullptr;
};

TEST_F(CityLife, ParticlesOfEqualBlendingShareABatch)
{
    Node* holder = Node::create();
    scene()->addChild(holder);
    ParticleBatches batches;
    // The answer is true when a new batch had to be made and false when the particles joined one
    // that was there.
    const auto add = [&](const char* name)
    { return batches.add(ParticleController::createParticle(name), holder); };
    EXPECT_TRUE(add("Smoke_1"));
    EXPECT_FALSE(add("Smoke_2"));
    EXPECT_TRUE(add("TempleStar"));
    // Joins the first batch although another was made since, so the search isn't limited to the
    // latest one.
    EXPECT_FALSE(add("Smoke_1"));
    ASSERT_EQ(holder->getChildrenCount(), 2);
    EXPECT_EQ(holder->getChildren()[0]->getChildrenCount(), 3);

    // The batches vanish from the holder without the collection being told. The next particles
    // must get a new batch and not join one that is no longer shown.
    holder->removeAllChildren();
    EXPECT_TRUE(add("Smoke_1"));
    batches.clear();
    EXPECT_EQ(holder->getChildrenCount(), 0);
}

TEST_F(CityLife, EachTypeHasItsParticlesAndTakesThemAlong)
{
    struct Case
    {
        int key, particles;
    };
    // Two drill grounds of one type differ, 4 against 2, so the key decides and not the type
    // alone.
    for (const Case& c : {Case{academy, 4}, Case{421000008, 10}, Case{405000009, 0}, Case{workshop, 3},
                          Case{401000012, 0}, Case{427000022, 4}, Case{427000023, 2}, Case{castle, 0}})
    {
        look(building(c.key)->getParent(), std::to_string(c.key));
        building(c.key)->removeFreeState(c.key / 1000); // it comes back with the next second
        const int before = particles();
        const int sprites = countBelow<Sprite>(city);
        // Setting up the building anew must replace its particles and sprites one for one; a
        // higher count would mean that old ones stayed behind.
        city->onUpgradeNewBuild(c.key);
        EXPECT_EQ(particles(), before) << c.key;
        EXPECT_EQ(countBelow<Sprite>(city), sprites) << c.key;
        // The building is looked up again, because the one from before the upgrade may have been
        // replaced.
        building(c.key)->onBuildDelete();
        EXPECT_EQ(before - particles(), c.particles) << c.key;
    }
}

TEST_F(CityLife, EachEventHasItsParticles)
{
    struct Case
    {
        int key, kind, more;
    };
    // The cases build on each other, as nothing is reset between them. The workshop gains 8, then
    // loses these for 3 others, 3 - 8 = -5, then loses the 3: it ends with as many as it had.
    for (const Case& c : {Case{barracks, 1, 4}, Case{barracks, 3, 0}, Case{barracks, 4, 2},
                          Case{barracks, 5, 3}, Case{barracks, 6, 1}, Case{barracks, 8, 3},
                          Case{workshop, 7, 8}, Case{workshop, 1, 3 - 8}, Case{workshop, 3, -3}})
    {
        const int before = particles();
        building(c.key)->onShowParticleByType(c.kind);
        EXPECT_EQ(particles() - before, c.more) << c.key << ", kind " << c.kind;
    }
}

TEST_F(CityLife, AnUpgradeForGoldGlittersOnlyWhileItsReplyIsAwaited)
{
    const int before = particles();
    FunBuildInfo& info = *building(academy)->getBuildInfo();
    info.state = FunBuildInfo::upgrading;
    info.updateTime = worldTime() + 600;
    info.goldUpgradePending = true;
    // A little over one second, so that the city's update of each second has surely run once.
    pass(1100ms);
    EXPECT_EQ(particles() - before, 4);
    info.state = FunBuildInfo::workCancelled;
    info.goldUpgradePending = false;
    pass(1100ms);
    EXPECT_EQ(particles(), before);
}

TEST_F(CityLife, TappedNumbersRiseOneAfterTheOther)
{
    // Lets the first second go by, so that sprites which come with it are already in the count.
    pass(1100ms);
    const int before = countBelow<Sprite>(city);
    // The second round shows that the queue starts again after it has run empty.
    for (int round = 0; round < 2; ++round)
    {
        city->onFlyClickTxt(barracks, "60"); // with a sign and a clock
        city->onFlyClickTxt(barracks, "5");
        pass(250ms);
        // Two digits, the sign and the clock make 4 sprites. The second number, with one digit
        // less, adds its 3 only after a further wait.
        EXPECT_EQ(countBelow<Sprite>(city) - before, 4);
        pass(200ms);
        EXPECT_EQ(countBelow<Sprite>(city) - before, 4 + 3);
        pass(1s);
        EXPECT_EQ(countBelow<Sprite>(city), before);
    }
}

TEST_F(CityLife, TheCastleBurnsUntilTheFireEnds)
{
    const Listener fire({"msg_show_city_fire"});
    const int before = particles();
    // An end so far ahead that the fire can't go out by itself during the test.
    GlobalData::shared()->cityFireEndTime = 1e15;
    pass(2100ms);
    EXPECT_EQ(particles() - before, 24);
    // Two seconds have passed, yet the message came once: it tells of the beginning and isn't
    // repeated with each update.
    EXPECT_EQ(fire.heard.size(), 1u);
    look(building(castle)->getParent(), "fire");
    GlobalData::shared()->cityFireEndTime = 0;
    pass(1100ms);
    EXPECT_EQ(particles(), before);
}

TEST_F(CityLife, SomebodyWorksBeforeTheWorkshopWhileItHasAJob)
{
    madeUp({"1070"});
    const int before = countBelow<QJSkeletonAnimation>(city);
    hasJob(12, 600);
    pass(2100ms);
    EXPECT_EQ(countBelow<QJSkeletonAnimation>(city), before + 1);
    look(building(workshop)->getParent(), "workshop");
    // The id that hasJob made for type 12; without the entry the workshop has no job.
    GlobalData::shared()->queueMap.erase(1201);
    pass(1100ms);
    EXPECT_EQ(countBelow<QJSkeletonAnimation>(city), before);
}

TEST_F(CityLife, TheForgeSmokesAndSparksOnlyWhileItWorks)
{
    madeUp({"1070"});
    hasJob(11, 600);
    // Adds up the children of all batches, so it doesn't matter how the systems are spread over
    // them.
    const auto batched = [this]
    {
        int count = 0;
        for (const Node* batch : findAll<ParticleBatchNode>(city))
            count += batch->getChildrenCount();
        return count;
    };
    const int before = batched();
    building(forge)->canShowState();
    EXPECT_EQ(batched() - before, 6 + 4);
    // Long enough for the effects to be renewed; the equal count shows that new ones take the
    // place of the old and don't pile up.
    pass(6100ms);
    EXPECT_EQ(batched() - before, 6 + 4);
    look(building(forge)->getParent(), "forge");

    GlobalData::shared()->queueMap.erase(1101); // called off
    building(forge)->canShowState();
    // Particles already in the air may live on for a while, so the count is taken only after this
    // wait.
    pass(6100ms);
    EXPECT_EQ(batched(), before);
}

TEST_F(CityLife, WhatWasForgedMeanwhileWaitsOverTheForge)
{
    madeUp({"1070"});
    // Over for 600 seconds already, so the result is there to be fetched when the city first
    // looks.
    hasJob(11, -600);
    GlobalData::shared()->queueMap[1101].uuid = "job";
    pass(1100ms);
    const std::vector<FunBuildState*> bubbles = findAll<FunBuildState>(city);
    const auto waiting = std::ranges::find_if(bubbles, &FunBuildState::isRecNodeDisplay);
    ASSERT_NE(waiting, bubbles.end());
    press(*waiting, "onRecBtnClick");
    EXPECT_EQ(server.sent("equip.q.finish").size(), 1u);
}

TEST_F(CityLife, AFieldThatIsRipeAgainAtOnceCanBeCollectedAgain)
{
    // 360000 an hour is 100 a second, so the two seconds before each click are enough for a new
    // harvest. The minute set below fills the field for the first.
    GlobalData::shared()->buildingMap[farm].para1 = 360000;
    GlobalData::shared()->buildingMap[farm].refreshTime = worldTime() - 60;
    for (size_t times = 1; times <= 3; ++times)
    {
        pass(2100ms);
        building(farm)->onClickThis(0);
        EXPECT_EQ(server.sent("build.collect").size(), times);
    }
}

TEST_F(CityLife, ASkinHasALayerAndParticlesOfItsOwn)
{
    EXPECT_FALSE(city->createCustomBatchLayer("not_downloaded"));
    CCBatchNode* layer = city->createCustomBatchLayer("pic401000_2");
    // The child put in here must be gone after the second call, which hands out the same layer but
    // emptied.
    ASSERT_TRUE(layer);
    layer->addChild(Node::create());
    EXPECT_EQ(city->createCustomBatchLayer("pic401000_2"), layer);
    EXPECT_EQ(layer->getChildrenCount(), 0);

    // Keeps the layer alive after the city lets go of it, so that its parent can still be asked
    // for below.
    const CCSafeObject<Node> old = layer;
    ToolController* tools = ToolController::getInstance();
    // Any picture will do under this name; it takes the place of the one that a download would
    // bring.
    SpriteFrameCache::shared()->addSpriteFrame(CCLoadSprite::loadResource("pic421000_2.png"),
                                               "city_winter.png");
    // The skin ends in 5 seconds, within the last wait of this test, and its particles must go
    // with it.
    GlobalData::shared()->statusEndTimes[502100] = worldTime() + 5;
    tools->checkMaincityCustom();
    post(DynamicResourceController::downloadFinish, "city_winter");
    tools->m_customSkinConfig = {
        {"pcnt", "3"},   {"bpt", "1|Effect_0000.png"},      {"p1", "Smoke_1,TempleStar,10,-5"},
        {"p2", "10,-5"}, {"p3", "../particle/Smoke_1,0,0"}, {"p4", "Smoke_1,0,0"}};
    const int before = particles();
    pass(1100ms);
    EXPECT_FALSE(old->getParent());
    // The 2 match the two names in p1. Of the others, p2 names no particles, p3 gives a path
    // instead of a plain name, and p4 lies beyond the count of 3.
    EXPECT_EQ(particles() - before, 2);

    pass(6s);
    EXPECT_EQ(particles(), before);
}

TEST_F(CityLife, EachSprayOfTheFountainLastsThreeSeconds)
{
    const int before = particles();
    city->playFountain();
    const int first = particles() - before;
    // The number differs from one spray to the next, so each is measured by itself.
    EXPECT_THAT(first, testing::AnyOf(2, 4, 6));
    pass(2s);
    city->playFountain();
    const int second = particles() - before - first;
    pass(1100ms);
    // At 3.1 seconds the first spray is over, while the second, begun at 2, still has almost two
    // seconds to go.
    EXPECT_EQ(particles() - before, second);
    pass(2s);
    EXPECT_EQ(particles(), before);

    city->playFountain();
    look(node(city, "m_FountainTouchNode"), "fountain");
}

TEST_F(CityLife, RiversFlowAndWavesComeAnew)
{
    Node* shore = Node::create();
    city->addToMovingLayer(shore);
    // Hands the nodes over by name, the way a layout being loaded does.
    city->onAssignCCBMemberVariable(city, "m_wave1", shore);
    for (int kind = 1; kind <= 7; ++kind)
        city->onAssignCCBMemberVariable(city, ("m_river" + std::to_string(kind)).c_str(), Node::create());
    const int before = particles();
    city->makeWater(1);
    const int rivers = particles() - before;
    EXPECT_GE(rivers, 7);
    pass(4100ms);
    ASSERT_EQ(shore->getChildrenCount(), 1);
    EXPECT_EQ(findAll<ParticleSystem>(shore)[0]->getTotalParticles(), 70);

    // The wave is in this count too. Stopping the water must take away exactly the rivers and
    // leave the wave.
    const int all = particles();
    city->makeWater(0);
    EXPECT_EQ(all - particles(), rivers);
    city->showFlowWaterLeft();
    city->showFlowWaterRight();
    city->showPenquan();
    EXPECT_EQ(particles(), all - rivers + 11 + 6 + 2);
}

TEST_F(CityLife, APatrolOfThirteenMarches)
{
    const int before = countBelow<Sprite>(city);
    city->addPatrols();
    // Two sprites for each of the thirteen.
    EXPECT_EQ(countBelow<Sprite>(city) - before, 2 * 13);
    look(node(city, "m_mcNode3"), "patrol");
}

TEST_F(CityLife, SoldiersAreGoldenWhileTheBoostLasts)
{
    auto& boosts = ToolController::getInstance()->m_statusItems;
    // The end lies far ahead, so only erasing the entry ends the boost.
    boosts[101] = serverData(R"({"endTime": 2000000000000})");
    pass(1100ms);
    EXPECT_TRUE(city->getSoldierIsGolden());
    // One batch with a shader of its own is enough; the plain ones have none.
    EXPECT_TRUE(std::ranges::any_of(findAll<SpriteBatch>(city), &Node::getShaderProgram));
    boosts.erase(101);
    pass(1100ms);
    EXPECT_FALSE(city->getSoldierIsGolden());
}

TEST_F(CityLife, EffectsRaiseTheHourlyOutputButNeverTurnItRound)
{
    // 25 percent more than 1800 is 2250. At -150 percent the sum would be -900, and the output
    // stops at 0 instead.
    for (const auto& [percent, output] : {std::pair(0, 1800), {25, 2250}, {-150, 0}})
    {
        GlobalData::shared()->effectValues[53] = static_cast<float>(percent);
        building(farm)->setTime(0, true);
        EXPECT_EQ(building(farm)->getHourlyOutput(), output);
    }
}

TEST_F(CityLife, AHarvestSkillShowsWhatItsSecondsMade)
{
    const auto texts = [this]
    {
        std::vector<std::string> gains;
        for (const CCLabelQJ* label : findAll<CCLabelQJ>(city))
            if (label->getString()[0] == '+')
                gains.emplace_back(label->getString());
        return gains;
    };
    // One second of 1800 an hour makes 0.5, too little for a label; 3600 seconds make the full
    // 1800.
    post("msg_show_skill_harvest", "1"); // less than one
    pass(2500ms);
    EXPECT_THAT(texts(), ElementsAre());
    post("msg_show_skill_harvest", "3600");
    pass(2300ms);
    EXPECT_THAT(texts(), ElementsAre());
    // The label comes between 2.3 and 2.5 seconds after the message, so the first wait was long
    // enough to have shown one.
    pass(200ms);
    EXPECT_THAT(texts(), ElementsAre("+1800"));
}

TEST_F(CityLife, TroopsThatAreReadyAtOnceGetTheirBubble)
{
    // Over since a second ago, so the troops count as ready.
    hasJob(1, -1);
    const int before = countBelow<FunBuildState>(city);
    // No building stands at slot 35, so the message must pass without a bubble.
    post("msg_quick_troops", "423000035;0");
    EXPECT_EQ(countBelow<FunBuildState>(city), before);
    post("msg_quick_troops", "423000034;0");
    EXPECT_EQ(countBelow<FunBuildState>(city), before + 1);
    post("msg_quick_troops", "423000034;1");
    EXPECT_EQ(countBelow<FunBuildState>(city), before);
}

TEST_F(CityLife, SparksReachTheDisplayOnce)
{
    const Listener power({"msg.show.power.particle"});
    const Listener experience({"msg.show.exp.particle"});
    const int before = particles();
    city->onFlyTroopParticle(320, 500, ImperialScene::experienceAndPower);
    // The repeats take no place or kind and use those of the call before. Three flights make the
    // 18 systems, and each reports once for power and once for experience.
    city->playFlyTroopParticle();
    city->playFlyTroopParticle();
    EXPECT_EQ(particles() - before, 18);
    pass(1s);
    EXPECT_EQ(power.heard.size(), 3u);
    EXPECT_EQ(experience.heard.size(), 3u);
    EXPECT_EQ(particles(), before);
}

class FlyUps : public Player
{
protected:
    static UIComponent* hud() { return UIComponent::getInstance(); }
    static double totalPower() { return GlobalData::shared()->playerInfo.getTotalPower(); }
    /** Without that of the soldiers, whom the barracks go on making. */
    static double power() { return totalPower() - GlobalData::shared()->playerInfo.armyPower; }
    /** Up to the moment when the building has its next level. */
    void upgrade(int key)
    {
        const int level = record(key).level;
        tapPlace(key);
        tap(hud()->getFunBuildBtnview(), "m_btn1");
        tap(top<BuildUpgradeView>(), "m_upBtn");
        finish(key);
        ASSERT_EQ(record(key).level, level + 1);
    }
    // Waits until the work on a building is over. The first second lets the reply bring the new
    // end time. Then most of the time is skipped in one go, and the last 3 seconds pass in small
    // steps, up to 6 seconds in all, so that the caller goes on right after the change and doesn't
    // miss the signs.
    void finish(int key)
    {
        pass(1s);
        wait(Seconds(record(key).updateTime - worldTime() - 3));
        for (int i = 0; i < 60 && record(key).state != FunBuildInfo::idle; ++i)
            pass(100ms);
    }
};

TEST_F(FlyUps, AFinishedUpgradeSendsItsGainsToTheDisplay)
{
    const double before = power();
    upgrade(academy);
    // The signs come a moment after the new level, so this looks for them for up to two seconds.
    for (int i = 0; i < 20 && countBelow<FlyAddEffect>(hud()) == 0; ++i)
        pass(100ms);
    EXPECT_EQ(countBelow<FlyAddExp>(hud()), 1);
    EXPECT_EQ(countBelow<FlyAddPower>(hud()), 1);
    for (const char* step : {"1", "2", "3"})
    {
        pass(330ms);
        picture(std::string("FlyUps-") + step);
    }
    pass(4s);
    EXPECT_EQ(countBelow<FlyAddEffect>(hud()), 0);
    const int gain = record(academy).powers[record(academy).level];
    EXPECT_GT(gain, 0);
    EXPECT_EQ(power(), before + gain);
    // The display shows the power with the soldiers, which the comparison above leaves out.
    EXPECT_EQ(text(hud(), "m_power"), CC_CMDITOAL(static_cast<long>(totalPower())));
}

TEST_F(FlyUps, SoDoesANewBuilding)
{
    constexpr int freePlace = 40;
    const double before = power();
    tapPlace(freePlace);
    tap(top<BuildCreateView>(), "m_buildBtn");
    pass(2s);
    // The player's choice is read from the request, as the menu decides which building it offers.
    // An item id of 415000 would give the key 415000040.
    const int built = std::stoi(server.sent("build.create").at(0)["itemId"]) * 1000 + freePlace;
    finish(built);
    for (int i = 0; i < 20 && countBelow<FlyAddEffect>(hud()) == 0; ++i)
        pass(100ms);
    EXPECT_EQ(countBelow<FlyAddEffect>(hud()), 2);
    pass(5s);
    EXPECT_EQ(power(), before + record(built).powers[1]);
}

TEST_F(FlyUps, ThePowerCountsAlsoWhenTheBuildingGoesBeforeItsFlyUp)
{
    const double before = power();
    upgrade(academy);
    // Sets the building up anew before its sign has flown. The gain must not be lost with the old
    // one.
    city()->onUpgradeNewBuild(academy);
    pass(5s);
    EXPECT_EQ(power(), before + record(academy).powers[record(academy).level]);
}

TEST_F(FlyUps, OnlyWhatWasGainedFlies)
{
    meansToDiffer(); // of what the farm brings
    struct Case
    {
        int experience, power, experienceSigns, powerSigns;
    };
    // A gain of zero gets no sign of its own, except when both are zero: then both signs fly.
    for (const Case& c : {Case{5, 0, 1, 0}, Case{0, 5, 0, 1}, Case{0, 0, 1, 1}})
    {
        record(farm).oldExp = c.experience;
        record(farm).powers[record(farm).level] = c.power;
        city()->flyBall(farm, 0, false);
        EXPECT_EQ(countBelow<FlyAddExp>(hud()), c.experienceSigns);
        EXPECT_EQ(countBelow<FlyAddPower>(hud()), c.powerSigns);
        // The signs of one case must be gone before the next is counted.
        pass(2s);
    }
    const double before = power();
    post("msg_science_power_add");
    EXPECT_EQ(countBelow<FlyAddExp>(hud()), 0);
    ASSERT_EQ(countBelow<FlyAddPower>(hud()), 1);
    EXPECT_EQ(countBelow<ParticleSystem>(findAll<FlyAddPower>(hud())[0]), 9);
    // This message only shows a sign; the power itself stays as it was.
    EXPECT_EQ(power(), before);
}
} // namespace
