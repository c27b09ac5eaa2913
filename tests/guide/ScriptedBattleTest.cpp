/*
 * Plays short battle scripts and checks who appears, moves, falls and when the battle ends. The
 * script says when something happens, while the tests advance a clock to moments just before and
 * just after it, so the waits are tied to the numbers in the scripts. Posted actions stand in for
 * the tutorial, popups and other parts of the game. Battles take themselves off the scene when
 * they are over, which is why the tests search for them anew instead of using the old pointer. The
 * last tests look at arrows, an army and the request for a report without a script.
 */
#include "Ext/CCLoadSprite.h"
#include "controller/GuideController.h"
#include "controller/ParticleController.h"
#include "controller/PopupViewController.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/files/CCFileUtils.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Listener.h"
#include "kit/Shown.h"
#include "kit/WithRows.h"
#include "scene/battle/BattleArmy.h"
#include "scene/battle/BattleCargoSceneNew.h"
#include "scene/battle/BattleManager.h"
#include "scene/battle/BattleSoldier2.h"
#include "scene/battle/BattlefieldScene.h"
#include "scene/battle/BattlefieldSceneNew.h"
#include "scene/battle/GongJian2.h"
#include "scene/battle/GuideUnit.h"
#include "view/popup/alliance/AllianceIntroTip.h"
#include "view/popup/guide/CommanderGetView.h"
#include "view/popup/guide/DragonFireView.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
/** Battles that are played from scripts of the test's own. */
class ScriptedBattle : public WithRows
{
protected:
    void TearDown() override
    {
        // The paths are shared by all tests, and the scripts of this one would otherwise be found
        // by the next.
        CCFileUtils::shared()->setSearchPaths({""});
        WithRows::TearDown();
    }

    // The same script is written under the names of both battles, so either class finds it. The
    // files and the search path have to be ready before the battle is made. The remaining
    // arguments go to its create().
    template <class Battle, class... Args>
    Battle* play(const std::string& people, const std::string& operations, Args... args)
    {
        const std::string folder = CCFileUtils::shared()->getWritablePath() + "scripts/";
        const std::string script = "<database><Group id=\"people\">" + people +
                                   "</Group><Group id=\"Operation\">" + operations + "</Group></database>";
        std::filesystem::create_directories(folder + "local");
        for (const char* name : {"local/guide_battle.xml", "local/cargo_battle.xml"})
            CCFileUtils::writeFile(folder + name, script);
        CCFileUtils::shared()->setSearchPaths({folder, ""});
        auto* battle = Battle::create(args...);
        scene()->addChild(battle);
        return battle;
    }

    static std::vector<GuideUnit*> units(Node* battle) { return findAll<GuideUnit>(battle); }
    // The dead stay on the field as units, so this can be less than units() counts.
    static int standing(Node* battle)
    {
        const auto all = units(battle);
        return static_cast<int>(std::ranges::count_if(all, [](GuideUnit* unit) { return !unit->isDead(); }));
    }
    // Rounding to whole points lets a place be compared as text, without trouble from fractions.
    static std::string place(const GuideUnit* unit)
    {
        const Point at = unit->getSprPosition();
        return std::to_string(std::lround(at.x)) + "," + std::to_string(std::lround(at.y));
    }
};
} // namespace

TEST_F(ScriptedBattle, AnActorLivesByItsLineOfTheScript)
{
    // They appear after 0.1 s and begin to act 0.1 s later.
    auto* battle = play<BattleCargoSceneNew>(R"(
        <p id="10000" born="0.1" type="1" png="1" resource="a010_0" position="100,100|200,100|200,100|200,200"
           speed="50" action="0.1,4,5|0.1,1,5"/>
        <p id="10001" born="0.1" type="2" png="1" resource="banman" position="300,300|300,400" speed="100"
           action="0,4,5" delay="0.5" repeat="3"/>
        <p id="10002" born="0" type="1" png="1" resource="a010_0" position="0,0"/>
        <p id="10004" born="0.1" type="1" png="1" resource="a010_0" position="0,0"/>)",
                                             "", false, false);
    pass(210ms);
    ASSERT_THAT(units(battle), SizeIs(2)) << "nothing is born at 0, nor read behind a gap";
    GuideUnit* soldier = units(battle)[0];
    GuideUnit* zombie = units(battle)[1];
    // The soldier begins to act at 0.2 s and waits the 0.1 s of his first action, so he walks from
    // 0.3 s. At 1.31 s he has walked for about 1 s at speed 50, from x 100 to 150.
    pass(1100ms);
    EXPECT_NEAR(soldier->getSprPosition().x, 150, 3);
    pass(2s);
    // After 3 s of walking he has finished the 100 points to the right and half of the 100 points
    // upwards.
    EXPECT_NEAR(soldier->getSprPosition().y, 150, 3);
    EXPECT_EQ(place(zombie), "300,400") << "after its last round it walks on";
    pass(2s);
    EXPECT_EQ(place(soldier), "200,200");
    // At the end of his way he goes on to his second action, the attack.
    EXPECT_THAT(spritesShownIn(battle, "a010_0_N_attack_0.png"), SizeIs(1));
}

TEST_F(ScriptedBattle, TheCargoIsFoughtForUntilTheScriptOrAFingerEndsIt)
{
    const char* wave =
        R"(<o id="20000" born="0.1" type="4" origin="300,100" rect="200,100" aimpoint="100,900" num="9"/>
                          <o id="20001" born="6" type="3"/>)";
    auto* battle = play<BattleCargoSceneNew>("", wave, true, false);
    pass(200ms);
    EXPECT_THAT(units(battle), SizeIs(9));
    // The last argument of this battle is false, so the finger does not end it; the one played
    // below gets true and is gone after the same tap.
    touch({320, 600});
    // A popup stops the battle's clock. The 6 s that follow would otherwise reach the end at
    // second 6.
    post(PopupViewController::popupIn);
    pass(6s);
    post(PopupViewController::popupOut);
    EXPECT_THAT(spritesShownIn(battle, "sangshi_hurt_4.png"), IsEmpty()) << "the clock stood still";
    // The clock goes on from 0.2 s and stands at 5.7 s after this, shortly before the end. The
    // next 500 ms take it past second 6.
    pass(5500ms);
    EXPECT_THAT(spritesShownIn(battle, "sangshi_hurt_4.png"), SizeIs(9));
    pass(500ms);
    EXPECT_FALSE(findIn<BattleCargoSceneNew>(scene()));

    play<BattleCargoSceneNew>("", wave, true, true);
    pass(200ms);
    touch({320, 600});
    EXPECT_FALSE(findIn<BattleCargoSceneNew>(scene()));
}

TEST_F(ScriptedBattle, WhoSpeaksHoldsTheCargoBattleUpOnlyWhileHeSpeaks)
{
    madeUp({"4711"});
    play<BattleCargoSceneNew>(
        R"(<p id="10000" born="0.1" type="1" png="1" resource="a010_0" position="300,500" action="0,5,4711"/>)",
        R"(<o id="20000" born="1" type="3"/>)", false, false);
    // The script would end at second 1, but the man is still speaking at second 3, and the battle
    // has to wait for him.
    pass(3s);
    EXPECT_TRUE(findIn<BattleCargoSceneNew>(scene()));
    pass(2s);
    EXPECT_FALSE(findIn<BattleCargoSceneNew>(scene()));
}

TEST_F(ScriptedBattle, WhoActsAgainHasSpoken)
{
    madeUp({"4711"});
    auto* battle = play<BattlefieldSceneNew>(
        R"(<p id="10000" born="0.1" type="1" png="1" resource="a010_0" position="300,500"
              action="0,5,4711|1,1,5"/>)",
        "");
    pass(800ms);
    EXPECT_TRUE(findIn<AllianceIntroTip>(battle));
    // By now his second action has begun, which must take the speech bubble away.
    pass(5s);
    EXPECT_FALSE(findIn<AllianceIntroTip>(battle));
}

TEST_F(ScriptedBattle, CrowdsComeAndZombiesDieAtTheWallUnderBombsAndUnderTheDragon)
{
    // The number 20001 is left out: a gap ends the reading of people but not of operations. The
    // type 99 at the end is unknown and must not disturb the rest.
    auto* battle = play<BattlefieldSceneNew>("", R"(
        <o id="20000" born="0.1" type="12" resource="a010_0" num="3" origin="100,100" target="300,300" r="50"
           speedRect="50" action="0.1,4,5"/>
        <o id="20002" born="0.1" type="13" resource="a030_1" num="2" leftBottomPoint="0,0" rightUpPoint="100,100"
           dir="9,9" speedRect="50,60" action="0.1,4,5"/>
        <o id="20003" born="0.1" type="15" num="2" origin="0,0" topoint="90,90" rect="9,9" speedRect="50,60"/>
        <o id="20004" born="0.1" type="9" start="0" end="100" num="1.5"/>
        <o id="20005" born="0.5" type="4" moveType="2" num="4" origin="1000,100" rect="9,9" speedRect="1,2"/>
        <o id="20006" born="0.6" type="4" moveType="2" num="2" origin="2000,900" rect="9,9" speedRect="1,2"/>
        <o id="20007" born="0.7" type="4" moveType="2" num="9" origin="1000,900" rect="9,9" speedRect="1,2"/>
        <o id="20008" born="1" type="17" position="1000,100"/>
        <o id="20009" born="2" type="8" position="0,0" aimpoint="900,900" duration="1"/>
        <o id="20010" born="2.1" type="10" position="0,0" movePoint="90,90" moveTime="0.5" res="battle_missile"/>
        <o id="20011" born="2.1" type="11" position="0,0" movePoint="90,90" moveTime="0.5" res="battle_dust"/>
        <o id="20012" born="2.1" type="14" num="4" leftBottomPoint="0,0" rightUpPoint="100,0" delayRect="0.1,0.2"
           repeat="99" scale="1"/>
        <o id="20013" born="2.1" type="16" position="5,5|9,9" scale="1" resource="fristbattle_bomb_%d.png" framcount="9"/>
        <o id="20014" born="2.1" type="6" position="5,5|9,9" res="battle_pile"/>
        <o id="20015" born="2.1" type="99"/>)");
    pass(150ms);
    // The operations at 0.1 s bring 3, 2, 2 and 2 units, in the order of the script; the num of
    // 1.5 makes two.
    EXPECT_THAT(units(battle), SizeIs(3 + 2 + 2 + 2));
    pass(750ms);
    // At 0.9 s the three waves of 4, 2 and 9 have come as well. The two that start at x 2000 are
    // counted but dead.
    EXPECT_THAT(units(battle), SizeIs(9 + 4 + 2 + 9));
    EXPECT_EQ(standing(battle), 9 + 4 + 9) << "those behind the wall are dead";
    pass(900ms);
    // The bomb of second 1 falls on 1000,100, where the wave of four started, and leaves the nine
    // at 1000,900 alone.
    EXPECT_EQ(standing(battle), 9 + 9) << "so are those where the bomb fell";
    pass(450ms);
    std::vector<long> bullets;
    for (const char* frame : {"firstbattle_zidan_0.png", "firstbattle_zidan_1.png"})
        for (const Sprite* bullet : spritesShownIn(battle, frame))
            bullets.push_back(std::lround(bullet->getPosition().x));
    std::ranges::sort(bullets);
    // Four bullets share a stretch of 100 points and stand 25 apart, the first at its left end.
    // They are sorted because the order in which they are found means nothing.
    EXPECT_THAT(bullets, ElementsAre(0, 25, 50, 75));
    EXPECT_THAT(spritesShownIn(battle, "battle_pile.png"), SizeIs(2));
    pass(4s);
    // The dragon has taken the last nine zombies, and the nine units that came first remain.
    EXPECT_EQ(standing(battle), 9);

    post(BattlefieldSceneNew::isOver);
    EXPECT_FALSE(findIn<BattlefieldSceneNew>(scene()));
}

TEST_F(ScriptedBattle, VehiclesDriveInForTheTutorialAndPicturesFillTheScreenNoLongerThanTheBattle)
{
    std::string people;
    // Sixteen people with a born of 0, so the clock alone does not bring them on.
    for (int id = 10017; id <= 10032; ++id)
        people +=
            "<p id=\"" + std::to_string(id) +
            "\" born=\"0\" type=\"1\" png=\"1\" resource=\"a030_1\" position=\"9,9\" action=\"0.1,1,5\"/>";
    auto* battle = play<BattlefieldSceneNew>(people, "");
    const Listener guide({GuideController::guideIndexChange});
    post("guide_collect_troops");
    // Twelve seconds are ample for the troops to gather, and they must not become more than nine.
    pass(12s);
    EXPECT_THAT(units(battle), SizeIs(9));
    post("tank_appear");
    pass(1s);
    EXPECT_THAT(spritesShownIn(battle, "HummerCar_SW_move_0.png"), SizeIs(6));
    EXPECT_THAT(guide.heard, IsEmpty());
    // After 2.2 s the six vehicles have gone and fifteen more units stand there. Only now does the
    // tutorial hear of it; at 1 s it had not.
    pass(1200ms);
    EXPECT_THAT(spritesShownIn(battle, "HummerCar_SW_move_0.png"), IsEmpty());
    EXPECT_THAT(units(battle), SizeIs(9 + 15));
    EXPECT_THAT(guide.heard, ElementsAre("tank_appear"));

    // Counted with the battle but before the picture. The picture is added to the scene itself, so
    // the end of the battle has to remove it too: one child fewer than before, not the same
    // number.
    const size_t before = scene()->getChildren().size();
    post("ka_appear");
    pass(2500ms);
    picture("battle-pictures");
    EXPECT_THAT(spritesShownIn(scene(), "background_3.png"), SizeIs(1));
    post(BattlefieldSceneNew::isOver);
    EXPECT_EQ(scene()->getChildren().size(), before - 1);
}

TEST_F(ScriptedBattle, TheTimelineBattleAnswersEachBeatAndLeavesAfterTheFourth)
{
    auto* battle = BattlefieldScene::create();
    scene()->addChild(battle);
    EXPECT_TRUE(battle->getCCBCache("GuideShowWar"));
    // The first timeline is loaded from the beginning, the third not yet.
    EXPECT_FALSE(battle->getCCBCache("GuideShowWar3"));
    const Listener guide({GuideController::guideIndexChange});
    const Listener camera({"msg_move_to_position"});
    // True means that the battle keeps the touch. It does so before and during a beat and lets
    // touches through once the beat has been answered.
    EXPECT_TRUE(battle->ccTouchBegan(nullptr, nullptr));
    post("guide_begin1");
    EXPECT_THAT(camera.heard, SizeIs(1));
    EXPECT_THAT(findAll<ParticleSystem>(battle), SizeIs(20));
    // The first beat lasts 4 s: nothing is heard at 3.9 s, and 200 ms later it is over.
    pass(3900ms);
    picture("battle-beat1");
    EXPECT_THAT(guide.heard, IsEmpty());
    pass(200ms);
    EXPECT_FALSE(battle->ccTouchBegan(nullptr, nullptr));
    post("guide_begin2");
    // The count is still 1 from the first beat, as the second does not move the camera at once.
    EXPECT_THAT(camera.heard, SizeIs(1)) << "this camera waits";
    pass(1900ms);
    picture("battle-beat2");
    pass(2200ms);
    post("guide_begin3");
    EXPECT_TRUE(battle->ccTouchBegan(nullptr, nullptr));
    pass(2100ms);
    post("guide_begin4");
    pass(3100ms);
    EXPECT_THAT(guide.heard, ElementsAre("begin1", "begin2", "begin3", "begin4"));
    // The fourth answer comes first and the battle leaves within the 2 s after it, so the tutorial
    // can go on while it is still in view.
    EXPECT_TRUE(findIn<BattlefieldScene>(scene()));
    pass(2s);
    EXPECT_FALSE(findIn<BattlefieldScene>(scene()));
    EXPECT_EQ(UserDefaults::shared()->getText("Guide_Fake"), "battle");
}

TEST_F(ScriptedBattle, ItsPopupsLeadTheTutorialOn)
{
    table("guide", R"(<s id="1" rid="10" next="2"/><s id="2" rid="20" next="3"/><s id="3" rid="30" next="4"/>
                      <s id="4" rid="40"/>)");
    GuideController* guide = GuideController::share();
    guide->setGuide("1");
    press(open<CommanderGetView>(), "onGetBtnClick");
    pass(1s);
    EXPECT_EQ(guide->getCurGuideID(), "2");
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);

    auto* fireworks = open<DragonFireView>();
    press(fireworks, "onClickCostBtn");
    // Both presses count: the first leads from step 2 to 3, the second to 4, while the view stays
    // open.
    press(fireworks, "onClickCostBtn");
    EXPECT_EQ(guide->getCurGuideID(), "4");
    EXPECT_THAT(findAll<ParticleSystem>(fireworks), SizeIs(8));
    pass(500ms);
    picture("fireworks");
}

// Soldiers

TEST_F(ScriptedBattle, AMissileTurnsOnItsWayAndIsGoneWhenItLands)
{
    // The way is relative to the start of the shot, and start and end are the rotations in degrees
    // at both ends of the flight.
    struct Flight
    {
        Point way;
        float seconds, start, end;
        bool isMirrored;
    };
    // The seconds fit the longer side of the way at 400 points a second: 500 gives 1.25 and 300
    // gives 0.75, also when both sides are 300. The last way of 30 would take 0.075 s but gets
    // 0.2, the shortest flight. In the second, 153.435 is the angle of the way itself, and 90
    // minus it turns it into a rotation.
    const Flight flights[] = {{{500, -350}, 1.25f, 70, 160, false},
                              {{-100, 50}, 0.25f, 0, 90 - 153.435f, false},
                              {{0, -300}, 0.75f, 0, 0, true},
                              {{-300, -300}, 0.75f, -150, -120, false},
                              {{30, 0}, 0.2f, 70, 160, false}};
    Node* sky = Node::create();
    scene()->addChild(sky);
    for (const Flight& flight : flights)
    {
        const CCSafeObject<GongJian2> shot =
            GongJian2::create(sky, {300, 500}, Point(300, 500) + flight.way, 1, "jian_0.png");
        // The arrow is held separately, as the shot lets go of it when it lands.
        const CCSafeObject<Sprite> arrow = shot->getJian();
        EXPECT_EQ(arrow->getRotation(), flight.start);
        EXPECT_EQ(arrow->isFlipY(), flight.isMirrored);
        // The check comes 10 ms before the landing, and the next one 50 ms after it, when neither
        // the arrow nor anything else may be left in the sky.
        pass(std::chrono::duration<double>(flight.seconds - 0.01));
        EXPECT_TRUE(shot->getJian()) << flight.seconds;
        EXPECT_NEAR(arrow->getRotation(), flight.end, 0.1);
        pass(60ms);
        EXPECT_FALSE(shot->getJian());
        EXPECT_EQ(sky->getChildrenCount(), 0);
    }
}

TEST_F(ScriptedBattle, AnArmyStandsInItsFormationAndLosesItsMenOneByOne)
{
    SpriteFrameCache::shared()->addSpriteFramesWithFile("Battle/Battle_soldier.plist"); // as a battle does
    Node* field = Node::create();
    scene()->addChild(field);
    BattleArmy* army = BattleArmy::create(field, field, {320, 700}, 0, 0, 0);
    scene()->addChild(army);
    const auto soldiers = findAll<BattleSoldier2>(army);
    ASSERT_THAT(soldiers, SizeIs(36));
    // The army is placed at 320,700, and its last soldier stands 80 points below that.
    EXPECT_EQ(soldiers.back()->getSoldierPosition(), Point(320, 620));
    picture("army");
    army->playAnimation(BattleSoldier2::stand, 0, nullptr, {}, 0, BattleArmy::together);
    pass(5100ms);
    // A range is allowed here, so the test does not depend on the exact moment at which each man
    // falls.
    EXPECT_THAT(spritesShownIn(field, "a010_0_NW_die_4.png"),
                testing::SizeIs(testing::AllOf(testing::Ge(8), testing::Le(10))));
    army->hideSoldier(1);
    pass(2s);
    EXPECT_EQ(field->getChildrenCount(), 36);
}

TEST_F(ScriptedBattle, OnlyGameMastersAskForTheCourseOfABattle)
{
    // The flag has to be exactly 1: neither 0 nor the higher 2 may send a request, so the one that
    // arrives is for "r1".
    for (const int flag : {0, 1, 2})
    {
        GlobalData::shared()->playerInfo.gmFlag = flag;
        BattleManager::shared()->mailFightReport("r" + std::to_string(flag));
    }
    pass(100ms);
    ASSERT_THAT(server.sent("fight.report"), SizeIs(1));
    EXPECT_EQ(server.sent("fight.report")[0]["reportUid"], "r1");
    reply("fight.report", "{}");
}
