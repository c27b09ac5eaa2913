/*
 * Plays through the choice of soldiers for a march: the popup is opened, the server's answers are
 * scripted, and the rows, labels and sent commands are read back. deploy opens BattleView and
 * answers its question about the drill grounds, which is what lets the march be filled; a press on
 * the march button then leads to world.march, for some targets after world.march.check. Soldiers
 * move from free to march only when the march is known to have left. The last tests do the same
 * for MarchFormationView, which stores formations that BattleView applies. The army, the drill
 * grounds and the world's tiles are shared singletons, so tests set them up before opening a
 * popup.
 */
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCSliderBar.h"
#include "Ext/InitData.h"
#include "Net/LogInData.h"
#include "Net/command/WorldMarchCommands.h"
#include "controller/LocalController.h"
#include "controller/SceneController.h"
#include "controller/TrainDragonController.h"
#include "controller/TroopsController.h"
#include "controller/WorldController.h"
#include "engine/files/UserDefaults.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "kit/WithArmy.h"
#include "model/SavedFormation.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/army/BattleViewOfDragon.h"
#include "view/popup/army/MarchFormationView.h"
#include "view/popup/buildings/UnlockItemInfoView.h"

using enum MarchMethodType;

/** 100 of a better kind above 300 of the first; drill grounds for 250 and 350. */
class MarchPopup : public WithArmy
{
protected:
    // The tile that each march here heads for, and the key under which targetIs describes it.
    static constexpr unsigned target = 5000;

    void SetUp() override
    {
        WithArmy::SetUp();
        // The uid begins the keys of what is stored for a player, as in "adaformation2".
        global()->playerInfo.uid = "ada";
        global()->troopEditKey.clear();
        global()->troopSwitch = 2;
        global()->resourceWeights[0] = 10;
        // With no base and no bonus, the size of a march is that of its drill ground alone, 250 or
        // 350.
        FunBuildController::getInstance()->m_marchBase = 0;
        build(400000000, 0).level = 15;
        addDrillGround("small", 21, 250);
        addDrillGround("large", 22, 350).level = 2;
    }

    static WorldController* world() { return WorldController::getInstance(); }
    // A ground is known in three places: as a building, by its size in drillsArmy and by whether
    // it is out in curMarchTroops. The last two get their entries together, so that index 0 is
    // "small" and 1 is "large" in both.
    static FunBuildInfo& addDrillGround(const std::string& uuid, int position, int troops)
    {
        FunBuildInfo& ground = build(427000000 + position, troops);
        ground.uuid = uuid;
        ground.pos = position;
        ground.isUnlocked = true;
        global()->drillsArmy.push_back({uuid, troops});
        world()->curMarchTroops.push_back({uuid, 0});
        return ground;
    }
    // Must be called before deploy, which itself passes WorldCityType::empty for any target; the
    // kind that matters to these tests comes from the tile.
    static WorldCityInfo& targetIs(WorldCityType kind)
    {
        WorldCityInfo& tile = world()->cityInfo[target];
        tile.cityType = kind;
        return tile;
    }

    // A room of 0 sets no limit, while any other caps the march below the size of its ground.
    // schools holds the entries of the server's list, in which a value of 1 means that the ground
    // is out.
    void deploy(MarchMethodType kind = ordinary, int room = 0, const std::string& schools = "")
    {
        closeAll();
        view = openPanel<BattleView>(1u, target, 0u, 1.f, room, kind, 2, "team", WorldCityType::empty);
        reply("build.get_school_info", json(R"({"schools": [...]})", schools));
    }
    // Rows are counted from the top, the better soldiers first: with both kinds at home, 0 is
    // "107101" and 1 is "107000".
    MarchTroopsRow* row(size_t index) { return findDownwards<MarchTroopsRow>(view).at(index); }
    /** What the rows' boxes say, from the top. */
    std::string counts()
    {
        std::string all;
        for (EditBox* box : findDownwards<EditBox>(view))
            all += (all.empty() ? "" : " ") + box->getText();
        return all;
    }
    // The touch makes the row's box the one being edited; the static inputEnded then delivers the
    // text to it.
    void type(size_t index, const std::string& text)
    {
        touch(findIn<EditBox>(row(index)));
        EditBox::inputEnded(text, false);
    }
    bool canPress(const char* name) { return isEnabled(view, name); }
    /** Closes the dialog that says so. */
    bool wasTold(const std::string& text)
    {
        auto* dialog = dynamic_cast<YesNoDialog*>(top());
        const bool says = std::ranges::any_of(findAll<SystemLabel>(dialog),
                                              [&](SystemLabel* line) { return line->getString() == text; });
        // Whatever dialog is on top gets closed, also one that says something else. The labels are
        // read before that, while they still exist.
        if (dialog)
            dialog->closeSelf();
        frame();
        return says;
    }

    Node* view = nullptr;
};

TEST_F(MarchPopup, FillsTheMarchFromTheFirstDrillGroundAtHomeWithTheBestSoldiersFirst)
{
    deploy();
    // The small ground holds 250: all 100 of the better kind, then 150 of the other 300.
    EXPECT_EQ(counts(), "100 150");
    EXPECT_EQ(text(view, "m_msg1Label") + text(view, "m_msg3Label"), "250/250");
    // The better soldiers carry 9 each and the others 6: 100 * 9 + 150 * 6 = 1,800.
    EXPECT_EQ(text(view, "m_msg2Label"), "1,800");

    // There is no third ground, so its lock changes nothing.
    touch(node(view, "lock3"));
    EXPECT_EQ(counts(), "100 150");
    // Choosing another ground fills the march anew to its size, 100 + 250 = 350.
    touch(node(view, "flag2"));
    EXPECT_EQ(counts(), "100 250");
    EXPECT_FALSE(node(view, "selected1")->isVisible());
    // On a full march the quick button empties it; on an empty one it fills it.
    touch(node(view, "m_quickBtn"));
    EXPECT_EQ(counts(), "0 0");
    EXPECT_EQ(text(view, "m_timeLabel"), "00:00:00");

    // The small ground is out, so the large one is taken, and a touch on the first flag does not
    // change that. The rally has room for only 120 of its 350: 100 + 20.
    deploy(joinRally, 120, R"({"uuid": "small", "value": 1})");
    touch(node(view, "flag1"));
    EXPECT_EQ(global()->troopEditKey, "large");
    EXPECT_TRUE(node(view, "march1")->isVisible());
    EXPECT_EQ(counts(), "100 20");
    picture("BattleView-rally");

    touch(node(row(0), "m_nameLabel"));
    EXPECT_EQ(top(), view);
    touch(node(row(0), "m_headTouchNode"));
    EXPECT_TRUE(top<UnlockItemInfoView>());
}

TEST_F(MarchPopup, SendsNoMoreThanEmptyAFieldUnlessAnotherMarchIsHeadingThere)
{
    targetIs(WorldCityType::resource).resourceAmount = 100;
    deploy();
    // Loads are divided by the resource's weight of 10: (900 + 132) / 10 is 103 whole units,
    // enough for the 100 that are left in the field.
    EXPECT_EQ(counts(), "100 22"); // 900 and 132 carry 103 units
    EXPECT_EQ(text(view, "m_msg2Label"), "+103");
    picture("BattleView-field");
    press(view, "onClickQuickBtn");
    EXPECT_EQ(node<CCLabelQJ>(view, "m_msg2Label")->getColor(), Color3B(255, 0, 0));

    // With another march on its way to the same tile, the amount in the field no longer limits
    // this one, and the drill ground's 250 applies again.
    world()->marchInfo["other"].endPointIndex = target;
    press(view, "onClickQuickBtn");
    EXPECT_EQ(counts(), "100 150");
    press(view, "onClickMarchBtn");
    reply("world.march.check", "{}");
    EXPECT_TRUE(wasTold(localText("108897")));
    world()->marchInfo.clear();
}

TEST_F(MarchPopup, ARowKeepsAnyInputWithinItsSoldiersAndTheMarch)
{
    soldiers("107101").free = 22;
    deploy();
    // Row 0 keeps its 22, which leaves 250 - 22 = 228 for row 1. Input that is empty, negative or
    // not a number counts as 0, and a number too long for an int must end at the limit as well.
    const std::pair<const char*, const char*> typed[] = {
        {"", "22 0"}, {"999999999999", "22 228"}, {"-5", "22 0"}, {"37", "22 37"}, {"many", "22 0"}};
    for (const auto& [text, shown] : typed)
    {
        type(1, text);
        EXPECT_EQ(counts(), shown) << text;
    }

    // Both rows stand at their ends, 22 of 22 and 0, so neither button may go beyond.
    touch(node(row(0), "m_addBtn"));
    touch(node(row(1), "m_subBtn"));
    EXPECT_EQ(counts(), "22 0");
    type(0, "13"); // 13 / 22 * 22 is less than 13 in a float
    touch(node(row(0), "m_addBtn"));
    // The touch lands in the middle of the slider, which stands for half of the 300 soldiers.
    touch(findIn<CCSliderBar>(row(1)));
    EXPECT_EQ(counts(), "14 150");

    // The other row alone is too much now.
    global()->drillsArmy[0].troops = 100;
    // Row 1 already holds 150 of a march of 100, so the room for row 0 is -50. That has to count
    // as 0: the row drops from 14 to 0 instead of going negative, and the other row is left alone.
    touch(node(row(0), "m_addBtn"));
    EXPECT_EQ(counts(), "0 150");
}

TEST_F(MarchPopup, SoldiersWhoComeHomeAreOffered)
{
    soldiers("107000").free = soldiers("107101").free = 0;
    deploy();
    EXPECT_EQ(text(view, "m_hintText"), localText("102151"));
    press(view, "onClickMarchBtn");
    EXPECT_TRUE(wasTold(localText("105112")));

    soldiers("107000").free = 50;
    // The event makes the popup ask for the drill grounds again, so the reply has to follow before
    // the new soldiers are counted in.
    post(WorldController::troopsBack);
    reply("build.get_school_info", R"({"schools": []})");
    EXPECT_EQ(counts(), "50");
    EXPECT_EQ(text(view, "m_hintText"), "");

    touch(node(view, "flag2"));
    type(0, "20");
    // The better kind gets a new row above the one chosen by hand. It must start at 0, and the 20
    // must move down with their own kind rather than stay with the first row.
    soldiers("107101").free = 30;
    post(WorldController::troopsBack);
    reply("build.get_school_info", R"({"schools": []})");
    EXPECT_EQ(counts(), "0 20"); // as chosen by hand
    EXPECT_EQ(global()->troopEditKey, "large");
}

TEST_F(MarchPopup, SoldiersWhoFallInTheCityLeaveTheMarchThatIsBeingChosen)
{
    deploy();
    // Both kinds now have fewer at home than were chosen, so each row is cut to what is left: 100
    // to 60 and 150 to 120. Nobody is added to make up for them.
    push("army.info", R"({"soldiers": [{"id": "107101", "free": 60}, {"id": "107000", "free": 120}]})");
    EXPECT_EQ(counts(), "60 120");
    EXPECT_EQ(text(view, "m_msg1Label"), "180/");
}

TEST_F(MarchPopup, ASliderFollowsTheFingerWhileDataAreRenewed)
{
    deploy();
    touch(node(view, "m_quickBtn"));
    const Point middle = middleOf(findIn<CCSliderBar>(row(0)));
    land({middle});
    // Comes while the finger is down. If the renewal replaced the row under it, the slide that
    // follows would move nothing and the count would stay below 100.
    post(LogInData::renewed);
    slide({middle + Point(200, 0)});
    lift();
    EXPECT_EQ(counts(), "100 0");
}

TEST_F(MarchPopup, OnlyAnAnsweredCheckLetsTheMarchGo)
{
    targetIs(WorldCityType::camp);
    deploy();
    // A camp is not marched on at once: world.march.check goes first. When it reports a shield,
    // the player is asked, and closing that question sends nothing.
    press(view, "onClickMarchBtn");
    reply("world.march.check", R"({"needBreakShield": true})");
    EXPECT_TRUE(wasTold(localText("101438")));

    press(view, "onClickMarchBtn");
    // A refused check closes the popup, whereas the shield question above left it open for another
    // try.
    reply("world.march.check", R"({"errorCode": "103730"})");
    EXPECT_EQ(popups(), 0);

    deploy();
    press(view, "onClickMarchBtn");
    // No answer at all must not count as consent: the waiting ends and no march is sent.
    giveUp();
    EXPECT_FALSE(isWaiting());
    EXPECT_TRUE(server.sent("world.march").empty());
}

TEST_F(MarchPopup, ARefusedMarchTakesNobodyAndIsSentAgainFromANewPopup)
{
    deploy(rally);
    // A rally is sent without a check. The button is then locked, and stays so after a refusal, so
    // this popup cannot send the same march twice.
    touch(node(view, "m_marchBtn"));
    EXPECT_FALSE(canPress("m_marchBtn"));
    const Received sent = server.sent("world.march").at(0);
    EXPECT_EQ(sent["type"] + " " + sent["wtIndex"] + " " + sent["school_uuid"], "4 2 small");
    reply("world.march", R"({"errorCode": "103730"})");
    EXPECT_FALSE(canPress("m_marchBtn"));
    // The refusal has to drop the soldiers who were waiting to leave; otherwise this call would
    // take 150 of the 300.
    TroopsController::getInstance()->retSaveBattle(); // as on any news of an own march
    EXPECT_EQ(soldiers("107000").free, 300);

    soldiers("107000").free += 7; // trained meanwhile
    deploy(rally);
    pass(500ms);
    touch(node(view, "m_marchBtn"));
    TroopsController::getInstance()->retSaveBattle();
    // 307 at home less the 150 of the second march is 157. The 200 on the march are these 150 and
    // 50 who were out before.
    EXPECT_EQ(soldiers("107000").free, 157);
    EXPECT_EQ(soldiers("107000").march, 200);
    reply("world.march", R"({"allianceBattleTeam": {"uuid": "team"}})");
    EXPECT_FALSE(dynamic_cast<BattleView*>(top()));
}

TEST_F(MarchPopup, AMarchThatNobodyAnswersIsToldOnceAndMayBeSentAgain)
{
    // A reference to the controller's own field: assigning to it switches the scene for everything
    // else, so the test sets it again after the wait.
    int& scene = SceneController::getInstance()->currentSceneId;
    deploy(rally);
    touch(node(view, "m_marchBtn"));
    scene = SceneController::sceneCity;
    wait(70s);
    // The collected hints must equal a single text, so a message that was repeated would fail the
    // comparison below.
    const std::string told = takeHintsMeanwhile([this] { pass(1s); });
    scene = SceneController::sceneLoading;
    EXPECT_EQ(told, localText("marchNoAnswer"));
    EXPECT_TRUE(canPress("m_marchBtn"));
}

TEST_F(MarchPopup, AMarchThatLeavesTakesItsOwnSoldiersAlsoOutOfTheNextChoice)
{
    deploy(rally); // 100 and 150
    touch(node(view, "m_marchBtn"));
    deploy();
    touch(node(view, "flag2"));
    // The rally has been sent but has not left, so its 100 and 150 are still offered here.
    EXPECT_EQ(counts(), "100 250");

    const auto tell = [this](const std::string& uuid, int method, int state)
    {
        push("push.world.march",
             json(R"({"uuid": ?, "oType": 0, "mType": ?, "sType": ?})", uuid, method, state));
    };
    // News of a march of another kind, 1 instead of the rally's 4, must not be taken for the
    // departure of the one that was sent.
    tell("scout", 1, 0);
    EXPECT_EQ(soldiers("107000").free, 300);
    tell("rally", 4, 1);
    // Two pieces of news about the same rally take its soldiers once: 300 - 150 = 150, where
    // taking them twice would leave 0. The open popup follows and loses the row of the better
    // kind, who are all gone.
    tell("rally", 4, 0);
    EXPECT_EQ(soldiers("107000").free, 150);
    EXPECT_EQ(soldiers("107101").free, 0);
    EXPECT_EQ(counts(), "150");
    EXPECT_EQ(text(view, "m_msg1Label"), "150/");
    world()->marchInfo.clear();
}

/** Its push was dropped, and the log-in data that follow an absence count its soldiers already. */
TEST_F(MarchPopup, AMarchThatLeftDuringAnAbsenceTakesNobodyFromTheNextOne)
{
    deploy(rally); // 100 and 150
    touch(node(view, "m_marchBtn"));
    reply("world.march", R"({"allianceBattleTeam": {"uuid": "team"}})");
    // These numbers already count the 150 as marching, so the soldiers still noted for the sent
    // rally must be forgotten here. Otherwise the next march of the same kind would take them
    // again and leave 150 - 150 = 0.
    InitData::initArmy(serverData(R"({"army": [{"id": "107000", "free": 150, "march": 150}]})"));
    push("push.world.march", R"({"uuid": "next", "oType": 0, "mType": 4, "sType": 0})");
    EXPECT_EQ(soldiers("107000").free, 150);
    EXPECT_EQ(soldiers("107000").march, 150);
    world()->marchInfo.clear();
}

TEST_F(MarchPopup, OnlyTheFirstNewsOfTheDrillGroundsFillAMarchAndLaterOnesWhenItsGroundIsOut)
{
    // Plays news that the popup has not asked for itself: the command is sent from outside, and
    // its answer reaches the open view.
    const auto hear = [this](const std::string& schools)
    {
        (new WorldMarchTroopsCommand)->sendAndRelease();
        reply("build.get_school_info", json(R"({"schools": [...]})", schools));
    };
    deploy();
    touch(node(view, "m_quickBtn"));
    hear("");
    EXPECT_EQ(counts(), "0 0") << "an empty march is a choice, too";

    touch(node(view, "flag2"));
    type(1, "20");
    // The ground has been chosen and the row typed by hand, so news that does not put this ground
    // out must change neither.
    hear("");
    EXPECT_EQ(counts(), "100 20");
    EXPECT_TRUE(node(view, "selected2")->isVisible());
    // The chosen ground is out now, so the march moves to the small one and is filled anew, which
    // gives up the 20.
    hear(R"({"uuid": "large", "value": 1})");
    EXPECT_EQ(counts(), "100 150");
    EXPECT_TRUE(node(view, "selected1")->isVisible());

    type(1, "30");
    // The large ground is not named here and still counts as out from the news before. With
    // nowhere to move to, the march keeps its ground and its 30 until the small one is back.
    hear(R"({"uuid": "small", "value": 1})");
    hear(R"({"uuid": "small", "value": 0})");
    EXPECT_EQ(counts(), "100 30") << "no other was at home";
}

TEST_F(MarchPopup, WithoutNewsOfTheDrillGroundsAMarchIsFilledByWhatIsKnown)
{
    world()->curMarchTroops[0].out = 1;
    for (const bool isRefused : {false, true})
    {
        closeAll();
        // Opened without deploy, because deploy would answer the question that has to fail here.
        view = openPanel<BattleView>(1u, target, 0u, 1.f, 0, ordinary, 2, "team", WorldCityType::empty);
        if (isRefused)
            reply("build.get_school_info", R"({"errorCode": "E100001"})");
        else
            giveUp();
        // The small ground was already known to be out, so the large one is filled: 100 + 250.
        EXPECT_EQ(counts(), "100 250") << isRefused;
    }
}

/** His last march's ground is known before they come. */
TEST_F(MarchPopup, WhomThePlayerHasChosenBeforeTheFirstNewsHeKeeps)
{
    global()->troopEditKey = "large";
    view = openPanel<BattleView>(1u, target, 0u, 1.f, 0, ordinary, 2, "team", WorldCityType::empty);
    // No answer has come yet, so the rows still stand at 0. Typing now counts as the player's
    // choice, and the first news must not fill the march over it.
    type(1, "20");
    reply("build.get_school_info", R"({"schools": []})");
    EXPECT_EQ(counts(), "0 20");
    EXPECT_TRUE(node(view, "selected2")->isVisible());
}

TEST_F(MarchPopup, ArmiesThatComeHomeDuringAQuestionLeaveTheMarchAsThePlayerHasOrderedIt)
{
    // Each return makes the popup ask for the drill grounds, and the question is answered before
    // the next army comes.
    const auto twoComeHome = [this]
    {
        for (int army = 0; army < 2; ++army)
        {
            post(WorldController::troopsBack);
            reply("build.get_school_info", R"({"schools": []})");
        }
    };
    targetIs(WorldCityType::camp);
    deploy();
    touch(node(view, "flag2"));
    type(1, "20");
    touch(node(view, "m_marchBtn"));
    twoComeHome();
    reply("world.march.check", R"({"needBreakShield": true})");
    // Runs once before the check is answered and again while the dialog is open, since a refill at
    // either time would change the order behind the player's back.
    twoComeHome();
    pass(500ms);
    touch(node(top(), "m_btnOk"));
    EXPECT_EQ(server.sent("world.march").at(0)["school_uuid"], "large");
    TroopsController::getInstance()->retSaveBattle();
    // 300 - 20 = 280; a march filled anew for the large ground would have taken 250 and left 50.
    EXPECT_EQ(soldiers("107000").free, 280);
}

TEST_F(MarchPopup, WhatResearchAndItemsAddToAMarchMayAllBeOfOneKind)
{
    FunBuildController::getInstance()->m_marchBase = 40;
    global()->effectValues[8] = 50;
    soldiers("107000").free = 1000;
    soldiers("107101").free = 0;
    deploy();
    // The base is added before the percentage: (250 + 40) * 1.5 = 435. The other way round it
    // would be 250 * 1.5 + 40 = 415.
    EXPECT_EQ(counts() + " of " + text(view, "m_msg3Label"), "435 of 435");
    touch(node(view, "m_quickBtn"));
    for (const auto& [text, shown] : {std::pair("400", "400"), {"500", "435"}})
    {
        type(0, text);
        EXPECT_EQ(counts(), shown);
    }
}

TEST_F(MarchPopup, DefendersLeaveTheWallOnlyAfterAQuestion)
{
    // One of the kinds in this march also stands on the wall, so the press only opens a question,
    // and the march goes once that is confirmed.
    TroopsController::getInstance()->defenceData["107000"] = 1;
    deploy(reinforce, 180);
    press(view, "onClickMarchBtn");
    EXPECT_TRUE(server.sent("world.march").empty());
    pass(500ms);
    touch(node(top(), "m_btnOk"));
    EXPECT_EQ(server.sent("world.march").size(), 1u);
    EXPECT_FALSE(TroopsController::getInstance()->warnDefenceLeave); // its box opens ticked
}

TEST_F(MarchPopup, OneRestedDragonMayJoinAHunt)
{
    // All three are marked as selected from the start, but a has 9 energy where the hunt costs 10,
    // and b is marching. Only c can join, and it has to be found unselected after opening, so old
    // choices do not carry over.
    auto& dragons = TrainDragonController::getInstance()->m_dragonMap;
    for (const char* uuid : {"a", "b", "c"})
        dragons[uuid] = {.forces = 60,
                         .limit_forces = 100,
                         .energy = 10,
                         .limit_energy = 50,
                         .level = 1,
                         .itemid = 5030000,
                         .uuid = uuid,
                         .selected = true};
    dragons["a"].energy = 9;
    dragons["b"].marching = true;
    global()->worldConfig.monsterStaminaCost = 10;
    targetIs(WorldCityType::monster);
    deploy(hunt);
    EXPECT_EQ(text(view, "m_msg2Label"), "Stamina-10");
    // A fixed point on the screen, worked out once. Later touches there hit whichever dragon has
    // been scrolled or sorted to that place: first a, then c, and a again at the end.
    const Point box = node(findIn<DragonCell>(view), "m_selectTouchNode")->convertToWorldSpace({45, 45});
    touch(box);
    EXPECT_EQ(takeHints(), localText("180033"));

    drag({630, box.y}, {0, box.y}, 1s);
    pass(1s);
    // A short drag across the box begins and ends on the same cell, yet must count as scrolling
    // and not as a choice.
    drag(box + Point(30, 0), box - Point(30, 0));
    pass(1s);
    EXPECT_FALSE(dragons["c"].selected) << "the finger has scrolled";
    touch(box);
    EXPECT_TRUE(dragons["c"].selected);
    picture("BattleView-dragon");
    touch(box); // it has come to the front
    EXPECT_FALSE(dragons["c"].selected);
    // Energy equal to the cost is enough. The change shows only after the table is told to reload.
    dragons["a"].energy = 10;
    post(TrainDragonController::reloadTableView);
    touch(box);
    press(view, "onClickMarchBtn");
    EXPECT_EQ(server.sent("world.march").at(0)["my_dragon"], "a");
}

TEST_F(MarchPopup, ASavedFormationIsAppliedAsFarAsItCanBe)
{
    struct Case
    {
        const char* list;
        int total;
        const char* counts;
        const char* dialog;
    };
    deploy();
    press(view, "onFormation2Click");
    EXPECT_TRUE(wasTold(localText("103685")));
    UserDefaults::shared()->setBool("adaformation2", true);
    // Empty entries between bars are skipped, and a count that is missing or unreadable gives 0.
    // In the second case 120 are cut to the 100 at home, and a dialog says so. The last asks for
    // 351 where 250 fit, so nothing is applied and the rows keep the "0 50" of the case before.
    for (const Case& saved :
         {Case{"|107000,200||107101,50|", 250, "50 200", nullptr},
          Case{"107000,x|107101,120", 120, "100 0", "103697"}, Case{"107000,50|107101", 50, "0 50", "103686"},
          Case{"107000,351", 351, "0 50", nullptr}})
    {
        UserDefaults::shared()->setText("adaforMethod2", saved.list);
        UserDefaults::shared()->setInt("adaforNum2", saved.total);
        touch(node(view, "m_formationBtn2"));
        EXPECT_EQ(counts(), saved.counts) << saved.list;
        EXPECT_TRUE(saved.dialog ? wasTold(localText(saved.dialog)) : top() == view) << saved.list;
    }
    EXPECT_EQ(takeHints(), localText("103693"));
    EXPECT_EQ(SavedFormation(2).getPairs().at(0)->count, 351); // for days with a larger march

    // 300 are too many for the small ground's 250, but fit the large one's 350 once its flag is
    // touched.
    SavedFormation(1).save({{"107000", 300}}); // for the large drill ground
    press(view, "onFormation1Click");
    EXPECT_EQ(takeHints(), localText("103693"));
    touch(node(view, "flag2"));
    press(view, "onFormation1Click");
    EXPECT_EQ(counts(), "0 300");

    SavedFormation(1).save({{"107000", 200}});
    // The room of 150 limits a formation just as the ground does: 200 are refused as a whole, and
    // what is stored stays at 200.
    deploy(reinforce, 150);
    press(view, "onFormation1Click");
    EXPECT_EQ(takeHints(), localText("103693"));
    EXPECT_EQ(SavedFormation(1).getTotal(), 200);
}

TEST_F(MarchPopup, ArmiesThatComeHomeTakeNobodyOutOfAFormation)
{
    soldiers("107000").free = 60;
    soldiers("107000").march = 240;
    view = openPanel<MarchFormationView>(1);
    type(0, "100");
    type(1, "250");
    // A formation may use soldiers at home and on the march alike. 60 + 240 and 100 + 200 are both
    // 300, so the 250 stay possible.
    push("army.info", R"({"soldiers": [{"id": "107000", "free": 100, "march": 200}]})");
    post(WorldController::troopsBack);
    EXPECT_EQ(counts(), "100 250");

    push("army.info",
         R"({"soldiers": [{"id": "107000", "free": 80, "march": 0}]})"); // the others are wounded
    // Only 80 can be shown now, but the 250 that were asked for are kept. They are what gets saved
    // below, and they appear again once there are 320.
    post(WorldController::troopsBack);
    EXPECT_EQ(counts(), "100 80");
    touch(node(view, "m_marchBtn"));
    EXPECT_EQ(UserDefaults::shared()->getText("adaforMethod1"), "107000,250|107101,100");

    push("army.info", R"({"soldiers": [{"id": "107000", "free": 320}]})");
    post(WorldController::troopsBack);
    EXPECT_EQ(counts(), "100 250");
}

TEST_F(MarchPopup, TheWoundedKeepTheirPlacesInAFormationUntilOthersAreGivenThem)
{
    SavedFormation(1).save({{"107000", 100}, {"107101", 150}, {"107102", 20}});
    view = openPanel<MarchFormationView>(1);
    EXPECT_EQ(counts(), "100 100"); // of the rest some are in hospital, or all
    // The hidden wounded keep their places while the march of 350 has room: 110 + 150 + 20 = 280.
    // With 220 typed and 100 shown, 30 places are left; "107101" gets them for 130 in all, and
    // "107102" gets none.
    const std::pair<const char*, const char*> steps[] = {{"110", "107000,110|107101,150|107102,20"},
                                                         {"220", "107000,220|107101,130|107102,0"}};
    for (const auto& [typed, saved] : steps)
    {
        type(1, typed);
        touch(node(view, "m_marchBtn"));
        EXPECT_EQ(UserDefaults::shared()->getText("adaforMethod1"), saved);
    }
}

TEST_F(MarchPopup, AFormationForALargerMarchWaitsForOne)
{
    // 300 + 80 = 380 exceeds the largest march of 350, so the rows open empty and saving is
    // locked, which keeps those zeros from replacing the stored formation.
    SavedFormation(1).save({{"107000", 300}, {"107101", 80}});
    view = openPanel<MarchFormationView>(1);
    picture("MarchFormationView-tooLarge");
    EXPECT_EQ(takeHints(), localText("103693"));
    EXPECT_EQ(counts(), "0 0");
    type(0, "0");
    EXPECT_FALSE(canPress("m_marchBtn")) << "nothing has changed";

    press(view, "onAddClick");
    pass(1s);
    // A bonus of 20 percent makes it 350 * 1.2 = 420. Coming back to the view has to measure the
    // formation again, and now 380 fit.
    global()->effectValues[8] = 20;
    PopupViewController::getInstance()->goBackPopupView();
    pass(1s);
    EXPECT_EQ(counts(), "80 300");
}

TEST_F(MarchPopup, AFormationIsSavedWholeAlsoBeforeTheFirstMarch)
{
    // Six more kinds make the list longer than its frame, so that rows leave the view and come
    // back when it is dragged.
    for (const char* id : {"107002", "107003", "107004", "107005", "107102", "107103"})
    {
        ArmyInfo& kind = global()->armyMap[id];
        kind.armyId = id;
        kind.isArmy = true;
        kind.grade = id[5] - '0';
        kind.march = 20;
    }
    SavedFormation(2).save({{"107000", 340}}); // its row is out of view
    view = openPanel<MarchFormationView>(2);
    EXPECT_FALSE(canPress("m_marchBtn"));
    const Point list = middleOf(node(view, "m_infoList"));
    drag(list, list + Point(0, 200));
    pass(1s);
    drag(list, list - Point(0, 200));
    pass(1s);
    EXPECT_FALSE(canPress("m_marchBtn")) << "rows that come into view change nothing";
    // 340 are taken by a row that is not on screen, so only 350 - 340 = 10 of the 20 are accepted.
    // The saved text then names each kind, also those with 0.
    type(0, "20");
    EXPECT_EQ(text(view, "m_msg1Label") + text(view, "m_msg3Label"), "350/350");
    touch(node(view, "m_marchBtn"));
    EXPECT_EQ(takeHints(), "Formation II is saved.");
    EXPECT_EQ(UserDefaults::shared()->getText("adaforMethod2"),
              "107000,340|107002,0|107003,0|107004,0|107005,10|107101,0|107102,0|107103,0");
    EXPECT_EQ(UserDefaults::shared()->getInt("adaforNum2"), 350);

    SavedFormation(1).save({{"107000", 351}});
    // Switching to a formation that is one soldier too large selects it but shows nobody. Saving
    // stays locked, so its 351 survive.
    touch(node(view, "m_formationBtn1"));
    EXPECT_TRUE(node<Button>(view, "m_formationBtn1")->isHighlighted());
    EXPECT_EQ(text(view, "m_msg1Label"), "0/");
    EXPECT_EQ(takeHints(), localText("103693"));
    EXPECT_FALSE(canPress("m_marchBtn"));
    EXPECT_EQ(SavedFormation(1).getTotal(), 351);
}
