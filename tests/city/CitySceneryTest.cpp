/*
 * Checks what lives in the city around its buildings: zones, night, fireworks, the ship and the
 * crane in the port, the merchant, talking citizens, fires and flying rewards. A test sets the
 * state in a controller or in GlobalData, then posts a notification or enters the city anew, and
 * looks for nodes by their type. Much of it is timing, so checks often stand just before and just
 * after the moment at which something has to change. The ship's directions and the encoding of
 * reports are tested without a city.
 */
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCFlagWaveSprite.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/ActivityController.h"
#include "controller/CommodityController.h"
#include "controller/FunBuildController.h"
#include "controller/PortActController.h"
#include "engine/base/Clock.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "engine/node/Layer.h"
#include "engine/particle/ParticleSystem.h"
#include "kit/Find.h"
#include "kit/FullCity.h"
#include "kit/Listener.h"
#include "kit/Player.h"
#include "model/ActivityEventObj.h"
#include "model/QuestInfo.h"
#include "scene/cropscene/AllianceShip.h"
#include "scene/cropscene/CommodityCCB.h"
#include "scene/cropscene/ElevatorCCB.h"
#include "scene/cropscene/FlyCell.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/Person.h"
#include "scene/cropscene/SpeBuild.h"
#include "scene/cropscene/TalkNoticeCell.h"
#include "view/popup/CrossServiceActivity/ServerWar.h"
#include "view/popup/alliance/AllianceSignView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/offers/VipDetailView.h"

#include <gmock/gmock.h>

#include <ctime>

using testing::ElementsAre;

namespace
{
/** Takes what the city shows besides its buildings. */
class CityScenery : public Player
{
protected:
    void TearDown() override
    {
        // GlobalData outlives the test, so an end time left here would set the next test's city on
        // fire.
        GlobalData::shared()->cityFireEndTime = 0;
        Player::TearDown();
    }
    /** A new visit. */
    static void enter()
    {
        // The old city is cleared before the new one is made. Nodes found earlier belong to the
        // old one, so look them up again after calling this.
        SceneController::getInstance()->doLastSceneClear(SceneController::sceneCity);
        SceneController::getInstance()->doSceneInit(SceneController::sceneCity, false, true, false, -1,
                                                    MapType::none);
    }
    template <class T>
    static T* shown()
    {
        // The first node of the type or null, which is why callers assert the result before using
        // it.
        return findIn<T>(city());
    }
    template <class T>
    static int count()
    {
        return static_cast<int>(findAll<T>(city()).size());
    }
    void look(const std::string& name, float x, float y, float scale = 0.9f)
    {
        // Without pictures neither the camera moves nor time passes, so a test must not rely on
        // either and has to place the city itself before it touches anything.
        if (!wantsPictures())
            return;
        city()->moveToPosQ(x, y, 2, 0, scale, true, false);
        pass(300ms);
        picture("City-" + name);
    }
    /** The device's clock, today. */
    static void setTime(int hour, int minute)
    {
        const auto now = static_cast<time_t>(Clock::now());
        tm parts{};
        localtime_r(&now, &parts);
        // Moves the clock by the difference to the wanted time, backwards too. At 14:20:30, asking
        // for 1:00 gives (-13 * 60 - 20) * 60 - 30, that is -48,030 seconds.
        Clock::pass(((hour - parts.tm_hour) * 60 + minute - parts.tm_min) * 60.0 - parts.tm_sec);
    }
};

TEST_F(CityScenery, AClosedZoneOpensWithWhatStandsOnIt)
{
    using Id = SpeBuild::Id;
    pass(1s);
    const auto count = [] { return findAll<SpeBuild>(city()).size(); };
    const size_t before = count();
    EXPECT_FALSE(city()->getSpeBuildById(Id::eventHall));
    EXPECT_FALSE(city()->getSpeBuildById(Id::tavern));
    city()->moveToPosQ(1300, 2900, 2, 0, 0.5f, true, false);
    pass(500ms);
    picture("City-zones");
    FunBuildController::getInstance()->testOpenTile(9982);
    // Still within the opening of the zone: what stands on it must not appear before the zone has
    // cleared.
    pass(1400ms);
    EXPECT_FALSE(city()->getSpeBuildById(Id::eventHall));
    pass(5s);
    EXPECT_TRUE(city()->getSpeBuildById(Id::eventHall));
    EXPECT_TRUE(city()->getSpeBuildById(Id::tavern));
    EXPECT_EQ(count(), before + 1) << "two came, the zone went";
    picture("City-zone-open");
    city()->moveToPosQ(1300, 900, 2, 0, 0.5f, true, false);
    pass(500ms);
    picture("City-special");
}

TEST_F(CityScenery, TheNightComesAndGoesWithinAnHour)
{
    fullCity::visit();
    // The night's shades lie in the city's first child, in a layer with the z-order 2020. Without
    // such a layer the list below stays empty, which is how the day is recognised.
    Node* ground = city()->getChildren().front();
    const auto opacities = [ground]
    {
        std::vector<int> shades;
        for (const Node* layer : ground->getChildren())
            if (layer->getZOrder() == 2020)
                for (Node* shade : layer->getChildren())
                    shades.push_back(shade->asColored()->getOpacity());
        return shades;
    };
    struct Case
    {
        int hour, minute;
        std::vector<int> shades;
    };
    // Counted before the clock is moved, as the base for the particles that the night adds.
    const int particles = count<ParticleSystem>();
    // The shades grow from 1:00, are full at 2:59 and are gone at 4:00. Half an hour into the
    // change they have half their strength: 90 and 200 become 45 and 100. At 1:00 they are there
    // already with opacity 0, while at 4:00 the layer itself is missing.
    for (const Case& c : {Case{0, 59, {}}, Case{1, 0, {0, 0, 0}}, Case{1, 30, {45, 45, 100}},
                          Case{2, 59, {90, 90, 200}}, Case{3, 30, {45, 45, 100}}, Case{4, 0, {}}})
    {
        setTime(c.hour, c.minute);
        // Called directly so that the city looks at the clock now and does not wait for its own
        // frame.
        city()->onEnterFrame(1);
        EXPECT_EQ(opacities(), c.shades) << c.hour << ":" << c.minute;
        EXPECT_GE(count<ParticleSystem>(), particles + (c.shades.empty() ? 0 : 24)) << "the torches are out";
        if (c.hour == 2)
            look("night", 2700, 1250, 0.7f);
    }
}

TEST_F(CityScenery, AFireworkEndsAfterItsBursts)
{
    struct Case
    {
        const char* firework;
        int bursts;
    };
    for (const Case& c : {Case{R"({"itemId": "200681"})", 21}, Case{R"({"itemId": "200680"})", 13}})
    {
        const auto bursts = []
        {
            return std::ranges::count_if(city()->getChildren(), [](Node* node)
                                         { return dynamic_cast<ParticleSystem*>(node) != nullptr; });
        };
        // Measured anew for each firework, so particles that were there before do not count.
        const auto before = bursts();
        post("showFirework", serverData(c.firework));
        long most = 0;
        // Samples four times a second for ten seconds and keeps the peak, since bursts come and
        // go.
        for (int i = 0; i < 40; ++i)
        {
            pass(250ms);
            most = std::max(most, static_cast<long>(bursts() - before));
            if (i == 4)
                picture("City-firework");
        }
        // Allows up to five particle systems for each burst: 105 at once for 21 bursts, 65 for 13.
        // The lower bound of five shows that something was fired at all.
        EXPECT_LE(most, c.bursts * 5);
        EXPECT_GE(most, 5);
    }
}

TEST_F(CityScenery, TheAlliancesShipLiesInThePortWhileThereIsSomethingToCollect)
{
    meansToDiffer(); // of the alliance
    AllianceInfo& alliance = GlobalData::shared()->playerInfo.allianceInfo;
    alliance.uid = "ours";
    // Nothing to collect from these two, so the ship depends on the port's state alone.
    alliance.allianceWageNum = alliance.allianceContributionRewardNum = 0;
    PortActController::getInstance()->m_isValid = 0; // all there is
    enter();
    auto* ship = shown<AllianceShip>();
    ASSERT_TRUE(ship);
    EXPECT_TRUE(ship->getGuideNode()) << "a ship that was there before the player came waits at the pier";
    look("ship", 3000, 2750);
    // Has to exist before the touch, because it hears only what is posted during its life.
    const Listener guide({"guide_index_change"});
    city()->moveToPosQ(3067, 2960, 2, 0, 0.9f, true, false);
    pass(300ms);
    touch(findIn<Button>(ship));
    EXPECT_THAT(guide.heard, testing::Contains("SMC_9990020"));
    EXPECT_TRUE(top<AllianceSignView>());

    PortActController::getInstance()->m_isValid = 1;
    post("msg_alliance_help_num_change");
    // The ship stops being a goal for the guide at once, yet stays visible while it leaves; ten
    // seconds later it is hidden but not removed.
    EXPECT_FALSE(ship->getGuideNode());
    EXPECT_TRUE(ship->isVisible());
    pass(10s);
    EXPECT_FALSE(ship->isVisible());

    PortActController::getInstance()->m_isValid = 0;
    post("msg_alliance_help_num_change");
    pass(10s);
    EXPECT_TRUE(ship->getGuideNode());
    // The ship that comes back is the same object, and its return must not add a second button to
    // the first.
    EXPECT_EQ(findAll<Button>(ship).size(), 1u);
    post("msg_remove_alliance_ship");
    EXPECT_FALSE(shown<AllianceShip>());
}

TEST(ShipTest, EachWayHasItsPicture)
{
    const Ship ship;
    // Five pictures serve eight directions: the eastern ones use those of the west. The points
    // with a 1 in them lie slightly off an axis, as (10, -1) does, and still have to count as that
    // axis.
    for (const auto& [to, dir, picture] : {std::tuple(Point(10, 0), east, "W"),
                                           {{10, 10}, northEast, "WN"},
                                           {{0, 10}, north, "N"},
                                           {{-10, 10}, northWest, "WN"},
                                           {{-10, -1}, west, "W"},
                                           {{-10, -10}, southWest, "WS"},
                                           {{1, -10}, south, "S"},
                                           {{10, -10}, southEast, "WS"},
                                           {{10, -1}, east, "W"}})
    {
        EXPECT_EQ(ship.getDir(to), dir) << to.x << ", " << to.y;
        EXPECT_EQ(Ship::getDirStr(dir), picture);
    }
}

TEST_F(CityScenery, ThePortsCraneBringsItsRewardWhenItIsDue)
{
    auto* port = PortActController::getInstance();
    port->m_cargoOpen = true;
    // Due in five seconds, and set before entering so that the crane is made with a countdown
    // running.
    port->m_cargoTime = serverTime() + 5;
    enter();
    auto* crane = shown<ElevatorCCB>();
    ASSERT_TRUE(crane);
    Node* button = node(crane, "m_upEffectNode");
    const Node* countdown = node(crane, "m_textNode");
    EXPECT_TRUE(countdown->isVisible());
    pass(2s);
    // Two of the five seconds have gone, so three are left.
    EXPECT_EQ(text(crane, "m_timeEventlabel"), "00:00:03");
    look("crane", 2740, 2750, 1.2f);
    EXPECT_EQ(button->getChildrenCount(), 0);
    // Eight seconds in all, past the five: the countdown gives way to the effect on the button.
    pass(6s);
    EXPECT_FALSE(countdown->isVisible());
    EXPECT_EQ(button->getChildrenCount(), 2);
    look("crane-reward", 2740, 2750, 1.2f);

    port->m_cargoTime = serverTime() + 900;
    // The new time alone does not restart the crane here; this tells it that the reward was taken,
    // and the effect has to go again.
    post(PortActController::cargoRewardEnd);
    EXPECT_TRUE(countdown->isVisible());
    pass(3s);
    EXPECT_EQ(button->getChildrenCount(), 0);
    // A time of zero means that nothing is on its way. The crane notices this by itself, without a
    // notification.
    port->m_cargoTime = 0;
    pass(2s);
    EXPECT_FALSE(countdown->isVisible());
}

TEST_F(CityScenery, TheDisplayTakesTheTouchWhereThePortsCraneLiesBehindIt)
{
    enter();
    pass(1s);
    Node* crane = findIn<Button>(shown<ElevatorCCB>());
    Node* vip = node(UIComponent::getInstance(), "m_vipNode");
    // The crane goes up under the display's bar as the player scrolls the city.
    const auto middle = [](const Node* node)
    {
        const Size size = node->getContentSize();
        return node->convertToWorldSpace({size.width / 2, size.height / 2});
    };
    city()->moveToPosQ(2750, 2730, 2, 0, 1, true, false);
    pass(300ms);
    // How far the crane has to travel to lie under the display's node. The camera goes the
    // opposite way: for (50, 900) it looks at (2700, 1830). The scale is 1, so distances in the
    // world and in the city are the same.
    const Point way = middle(vip) - middle(crane);
    city()->moveToPosQ(2750 - way.x, 2730 - way.y, 2, 0, 1, true, false);
    pass(300ms);
    // Makes sure that the two really overlap; otherwise the touch would prove nothing about which
    // of them takes it.
    ASSERT_TRUE(Rect({}, crane->getContentSize()).containsPoint(crane->convertToNodeSpace(middle(vip))));
    touch(vip);
    pass(1s);
    EXPECT_TRUE(top<VipDetailView>());
}

TEST_F(CityScenery, TheMerchantsStallTellsWhetherHeIsThere)
{
    enter();
    auto* merchant = CommodityController::getInstance();
    auto* stall = shown<CommodityCCB>();
    ASSERT_TRUE(stall);
    pass(1s);
    const Node* icon = findIn<Button>(stall);
    const Node* countdown = node(stall, "m_timeNode");
    // The bubbles are found in the order of their kinds, so the kind serves as the index; at()
    // throws if one is missing.
    auto* bubble = findAll<TalkNoticeCell>(city()).at(TalkNoticeCell::merchant);
    // Sets state and end time together and then posts the change, because the stall shows the new
    // state upon the notification.
    const auto tell = [merchant](int state, int seconds)
    {
        merchant->m_state = state;
        merchant->m_endTime = serverTime() + seconds;
        post(CommodityController::stateChange);
    };
    // In state 2 the merchant is there and his button shows; in state 1 he is away and the
    // countdown to his return takes its place.
    tell(2, 600);
    EXPECT_TRUE(icon->isVisible() && !countdown->isVisible());
    post(CommodityController::arrival);
    EXPECT_TRUE(bubble->isVisible());
    look("stall", 1000, 1350);
    tell(1, 3);
    EXPECT_TRUE(!icon->isVisible() && countdown->isVisible());
    EXPECT_FALSE(bubble->isVisible());
    look("stall-empty", 1000, 1350);

    // Held so that no answer changes the state, which lets the repeated asking be counted.
    server.holds("mysterious.get.info");
    const size_t asked = server.sent("mysterious.get.info").size();
    pass(5s);
    // The three seconds have run out, and that makes one request, not one for every frame. Without
    // an answer a single further one follows within the next ten seconds.
    EXPECT_EQ(server.sent("mysterious.get.info").size(), asked + 1) << "his time is over";
    pass(10s);
    EXPECT_EQ(server.sent("mysterious.get.info").size(), asked + 2) << "nobody has answered";

    merchant->m_cityLevel = 99;
    // With a required city level of 99 the stall shows neither button nor countdown, even though
    // the state says that he is there.
    tell(2, 600);
    EXPECT_FALSE(icon->isVisible() || countdown->isVisible());

    merchant->m_cityLevel = 1;
    enter();
    pass(21s);
    EXPECT_FALSE(findAll<TalkNoticeCell>(city()).at(TalkNoticeCell::merchant)->isVisible())
        << "he speaks only when he has just arrived";
}

TEST_F(CityScenery, CitizensSayEachLineOnceAndNeverTwoAtATime)
{
    auto* bubble = findAll<TalkNoticeCell>(city()).at(TalkNoticeCell::citizen);
    // Plain nodes suffice as speakers, for the bubble needs no more than a sender and its
    // position.
    Node* speaker = Node::create();
    Node* other = Node::create();
    city()->addToMovingLayer(speaker);
    city()->addToMovingLayer(other);
    speaker->setPosition(2900, 1100);
    const Listener silence({Person::stopTalk});
    for (int line = 0; line < 5; ++line)
    {
        post(Person::talks, speaker);
        post(Person::talks, other);
        frame();
        // The bubble stands 40 to the right of and 50 above its speaker. It stays at the first
        // one, so the second, who began while it was taken, was not heard.
        EXPECT_EQ(bubble->getPosition(), Point(2940, 1150));
        if (line == 0)
            picture("City-talk");
        // The one who leaves is not the one speaking, so the line must go on.
        post(Person::leaves, other);
        // A line lasts about five seconds: visible after 4.9, gone after 5.1.
        pass(4900ms);
        EXPECT_TRUE(bubble->isVisible());
        pass(200ms);
        EXPECT_FALSE(bubble->isVisible());
    }
    EXPECT_EQ(silence.heard.size(), 0u);
    post(Person::talks, speaker);
    // After five lines there are none left: the sixth attempt tells the citizens to stop and shows
    // no bubble.
    EXPECT_EQ(silence.heard.size(), 1u);
    EXPECT_FALSE(bubble->isVisible());
}

TEST_F(CityScenery, TheChampionsStandReadyUntilTheKingdomsWarIsOver)
{
    const auto* bubble = findAll<TalkNoticeCell>(city()).at(TalkNoticeCell::crossServerWar);
    const int flags = count<CCFlagWaveSprite>();
    await([bubble] { return bubble->isVisible(); });
    // Ends the war now, while the bubble is already in use, so it has to be silenced in the
    // running city and not just on the next visit.
    ServerWar::announced()->endTime = worldTime();
    pass(5s);
    for (int second = 0; second < 10; ++second) // it would blink
    {
        EXPECT_FALSE(bubble->isVisible());
        pass(1s);
    }
    // The flags are set up when the city is entered, so their absence is checked on a new visit.
    enter();
    EXPECT_LT(count<CCFlagWaveSprite>(), flags) << "they have gone home";
}

TEST_F(CityScenery, ALostDefenceLeavesFiresAndFallenSoldiers)
{
    // An end far in the future, set before the visit because the fires are laid when the city is
    // made.
    GlobalData::shared()->cityFireEndTime = 1e15;
    fullCity::visit();
    pass(300ms);
    Node* field = node(city(), "m_failEffectNode");
    EXPECT_EQ(findAll<Sprite>(field).size(), 8u + 21u);
    EXPECT_EQ(findAll<ParticleSystem>(field).size(), 35u + 2u);
    look("fires", 2600, 1100, 0.7f);
    GlobalData::shared()->cityFireEndTime = 0;
    fullCity::visit();
    EXPECT_EQ(node(city(), "m_failEffectNode")->getChildrenCount(), 0);
}

TEST_F(CityScenery, AClaimedQuestsRewardsRiseAndFlyToTheDisplay)
{
    UIComponent* hud = UIComponent::getInstance();
    // Stands in for the quest just claimed, which the display keeps for whoever handles the
    // notification below. In the entry of type 7 the label takes rewardAdd, so it reads +3
    // although num is 2.
    hud->m_claimedQuest = QuestInfo::create();
    hud->m_claimedQuest->reward =
        serverData(R"({"reward": [{"type": 6, "value": 50}, {"type": 0, "value": 900},
        {"type": 7, "value": {"id": "200202", "num": 2, "rewardAdd": 3}}]})")
            ->getArray("reward");
    post("playTaskOutPut");
    // The labels have to be complete by now: whatever still read the list after this would find it
    // empty.
    hud->m_claimedQuest->reward->clear(); // by the server's answer
    Node* holder = SceneController::getInstance()->getCurrentLayerByLevel(SceneController::levelPopup);
    std::vector<std::string> amounts;
    for (const CCLabelQJ* label : findAll<CCLabelQJ>(holder))
        amounts.emplace_back(label->getString());
    EXPECT_THAT(amounts, ElementsAre("+50", "+900", "+3"));
    pass(800ms);
    picture("City-quest-rewards");
    pass(400ms);
    // Counted 1.2 seconds after the claim, when the pieces are on their way; five seconds later
    // both they and the labels have to be gone.
    EXPECT_EQ(findAll<FlyCell>(hud).size(), 10u) << "only the wood flies";
    pass(5s);
    EXPECT_EQ(findAll<CCLabelQJ>(holder).size(), 0u);
    EXPECT_EQ(findAll<FlyCell>(hud).size(), 0u);
}

TEST_F(CityScenery, TheHarvestSkillIsShownOnce)
{
    const Listener shown({"msg_show_skill_harvest"});
    GlobalData::shared()->harvestEffectName = "3600|2350|700";
    post("msg_change_scence_and_show_harvest");
    // The first call uses up the stored text, so this one finds nothing to show.
    post("msg_change_scence_and_show_harvest");
    EXPECT_THAT(shown.heard, ElementsAre("3600"));
    // With a field missing nothing is posted, but the text is cleared all the same and cannot come
    // up again later.
    GlobalData::shared()->harvestEffectName = "3600|2350";
    post("msg_change_scence_and_show_harvest");
    EXPECT_EQ(shown.heard.size(), 1u);
    EXPECT_EQ(GlobalData::shared()->harvestEffectName, "");
}

TEST(TrackingTest, ReportsAreWrittenAsFormsDoIt)
{
    // Letters, digits and "-_.~" stay, a space becomes a plus, and the rest turns into a percent
    // sign with two capital hex digits. The last byte is above 127 and has to be taken as unsigned
    // to give FF.
    EXPECT_EQ(ImperialScene::UrlEncode("aZ9-_.~ &\xff"), "aZ9-_.~+%26%FF");
    // The caller provides the buffer, as long as the input. The question marks reveal whether a
    // refused call has written to it.
    std::string scrambled(7, '?');
    EXPECT_FALSE(ImperialScene::simple_xor("abcdefg", "", scrambled.data()));
    EXPECT_EQ(scrambled, "???????");
    // The key is repeated along the text. Its spaces flip the case of a letter, and its "@" turns
    // b into a quotation mark and e into a percent sign; the seventh letter meets the key's first
    // character again.
    EXPECT_TRUE(ImperialScene::simple_xor("abcdefg", " @ ", scrambled.data()));
    EXPECT_EQ(scrambled, "A\"CD%FG");
}
} // namespace
