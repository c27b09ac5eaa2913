/*
 * Plays a lord's talents through their popups: skills are bought, unlearned and used, and at the
 * end the lines between two levels are walked. The fixture loads a lord with some learned skills;
 * a test then opens a popup, touches it, looks at the requests the server got and feeds it an
 * answer. Popups and replies work on the same lord and global data, so levels, items and points
 * that matter are set before the popup opens. Between the steps, pass and frame let time go by for
 * animations, cool-downs and closing popups.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/LogInData.h"
#include "controller/GeneralManager.h"
#include "controller/SceneController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "kit/Find.h"
#include "kit/Shown.h"
#include "kit/WithGold.h"
#include "model/ArmyInfo.h"
#include "model/GeneralInfo.h"
#include "model/GeneralSkillInfo.h"
#include "model/ItemId.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/lord/GeneralSkillCell.h"
#include "view/popup/lord/GeneralSkillListPopUpView.h"
#include "view/popup/lord/GeneralSkillUpdatePopUpView.h"
#include "view/popup/lord/LinePath.h"
#include "view/popup/lord/UseCKFSkillView.h"
#include "view/popup/lord/UseSkillPopUpView.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
constexpr int runestone = 200041;

/** Learned are 600100 to the top, 601000, 602700, 612000, 610700 and 622300. */
class Talents : public WithGold
{
protected:
    void SetUp() override
    {
        WithGold::SetUp();
        // Skills are grouped by tree, and just the learned ones are named. Tests still look up
        // 600200 and 622000, so a skill missing here must be found as well, unlearned.
        InitData::initGeneral(serverData(R"({"userGenerals": [{"uuid": "g1", "generalId": 240001, "level": 12,
            "ability": [{"id": 50000, "600100": 5, "600300": 1, "601000": 1, "602700": 1},
                        {"id": 50001, "610100": 2, "610700": 1, "612000": 1}, {"id": 50002, "622300": 1}]}]})"));
        item(runestone).setCNT(9);
    }
    static GeneralInfo* lord() { return GeneralManager::getLord(); }
    static GeneralSkillInfo* skill(const std::string& id) { return lord()->findSkill(id); }
    // Gives null when the tree shows no cell for the skill; AnUnknownSkillLeadsToItsTree relies on
    // that for its last check.
    static GeneralSkillCell* cell(Node* tree, const std::string& id)
    {
        for (auto* cell : findAll<GeneralSkillCell>(tree))
            if (cell->getSkill()->skillId == id)
                return cell;
        return nullptr;
    }
    GeneralSkillListPopUpView* openTree(const std::string& buffSource = "423000")
    {
        return openPanel<GeneralSkillListPopUpView>(lord(), "50000", buffSource, "");
    }
    // Counts requests, not levels gained: a refused order is included, and the number grows over
    // the whole test.
    size_t bought() const { return server.sent("skill.level.up").size(); }
};
} // namespace

TEST_F(Talents, ATapOnASkillOpensItAndItsButtonBuysOneLevelAfterAnother)
{
    auto* tree = openTree();
    touch(cell(tree, "600400"));
    pass(500ms);
    picture("LockedSkill");
    ASSERT_TRUE(top<GeneralSkillUpdatePopUpView>());
    EXPECT_FALSE(node(top<GeneralSkillUpdatePopUpView>(), "m_updateBtn")->isVisible());
    // A touch near the corner, beside the popup, has to close it and bring back the same tree, not
    // a new one.
    touch(Point(20, 20));
    pass(500ms);
    ASSERT_EQ(top<GeneralSkillListPopUpView>(), tree);

    touch(cell(tree, "600200"));
    pass(500ms);
    auto* popup = top<GeneralSkillUpdatePopUpView>();
    ASSERT_TRUE(popup);
    picture("GeneralSkillUpdatePopUpView");
    auto* button = node<Button>(popup, "m_updateBtn");
    touch(button);
    EXPECT_FALSE(button->isEnabled());
    reply("skill.level.up", refusal);
    // Removes what the refusal has laid over the popup. The popup itself must still be there, as
    // its button is looked at next.
    top()->closeSelf();
    EXPECT_FALSE(button->isEnabled()) << "not before the popup is opened again";
    popup->closeSelf();
    pass(500ms);
    touch(cell(tree, "600200"));
    pass(500ms);
    // The popup and button found before belong to the closed popup, so both are looked up afresh.
    popup = top<GeneralSkillUpdatePopUpView>();
    ASSERT_TRUE(popup);
    button = node<Button>(popup, "m_updateBtn");
    touch(button);
    reply("skill.level.up", R"({"skillId": 600200, "skillLevel": 4})");
    EXPECT_TRUE(button->isEnabled());
    // The same level 4 gives 4.0 in the test of renewed data, where fewer skills are learned. The
    // 0.25 on top comes from the fixture's other skills.
    EXPECT_FLOAT_EQ(CCCommonUtils::getEffectValueByNum(66), 4.25f);

    // Held, it buys one after the other, until the finger goes, wherever.
    const Point place = button->convertToWorldSpace({30, 30});
    land({place});
    pass(1500ms);
    // The three are the refused tap, the answered tap and the first order of the held button.
    // Though held for 1.5 seconds, it sends no further order while that one is unanswered.
    EXPECT_EQ(bought(), 3u) << "the answer may bring the highest level";
    // Level 4 is still below the highest, 5, so the held button may order again.
    reply("skill.level.up", R"({"skillId": 600200, "skillLevel": 4})");
    pass(500ms);
    EXPECT_EQ(bought(), 4u);
    // The finger leaves the button before it is lifted, so the button never sees a release on
    // itself; the buying must stop all the same.
    slide({{320, 640}});
    lift();
    pass(1s);
    EXPECT_EQ(bought(), 4u);
    EXPECT_TRUE(button->isEnabled());

    reply("skill.level.up", R"({"skillId": 600200, "skillLevel": 5})");
    pass(500ms);
    EXPECT_EQ(top<GeneralSkillListPopUpView>(), tree) << "the highest level closes the popup";
    pass(2s);
    picture("UnlockedSkill");
    closeAll();
    frame();
    // Closing the tree after purchases saves the skills once, however many levels were bought.
    EXPECT_THAT(server.sent("skill.save"), SizeIs(1));
}

TEST_F(Talents, AnUnansweredPurchaseFreesTheButton)
{
    auto* popup = open<GeneralSkillUpdatePopUpView>(skill("600200"), lord());
    auto* button = node<Button>(popup, "m_updateBtn");
    touch(button);
    EXPECT_FALSE(button->isEnabled());
    // No answer at all enables the button at once, whereas after a refusal it stays disabled until
    // the popup is opened again.
    giveUp();
    EXPECT_TRUE(button->isEnabled());
}

TEST_F(Talents, AHeldButtonBuysNoMoreOnceTheDataAreRenewedDuringAnOrder)
{
    auto* popup = open<GeneralSkillUpdatePopUpView>(skill("600200"), lord());
    land({node(popup, "m_updateBtn")->convertToWorldSpace({30, 30})});
    pass(1500ms);
    ASSERT_EQ(bought(), 1u);
    // The order matters: the renewal falls between the request and its reply, and the finger lifts
    // in between. The late reply must not start another purchase.
    post(LogInData::renewed);
    lift();
    reply("skill.level.up", R"({"skillId": 600200, "skillLevel": 1})");
    pass(1s);
    EXPECT_EQ(bought(), 1u);
}

TEST_F(Talents, UnlearningFreesTheEffectsAtOnceAndCostsGoldOnlyWithoutAScroll)
{
    global()->abilityResetCost = 500;
    auto* tree = openTree();
    press(tree, "onSkillReset");
    pass(500ms);
    sayYes(500ms);
    EXPECT_THAT(server.sent("skill.clear"), IsEmpty()) << "100 gold are too few";
    closeAll();

    item(ItemId::talentReset).setCNT(1);
    item(ItemId::talentReset).uuid = "scroll";
    tree = openTree();
    // The second round comes before the first request is answered, so it must not send another
    // one.
    for (int i = 0; i < 2; ++i)
    {
        press(tree, "onSkillReset");
        pass(500ms);
        sayYes(500ms);
    }
    ASSERT_THAT(server.sent("skill.clear"), SizeIs(1)) << "nobody pays twice";
    reply("skill.clear", "{}");
    EXPECT_EQ(server.sent("skill.clear").at(0)["itemUUid"], "scroll");
    // Checked straight after the reply, before any time passes: the effects must not wait for the
    // animation that the pictures and the texts below need.
    EXPECT_FLOAT_EQ(CCCommonUtils::getEffectValueByNum(65), 0);
    pass(700ms);
    picture("SkillReset");
    pass(3s);
    // 610100 belongs to tree 50001 while the popup shows 50000, so unlearning has to reach the
    // other trees too.
    EXPECT_EQ(skill("610100")->level, 0);
    expectTexts(cell(tree, "600100"), {"0/5"});
}

TEST_F(Talents, OnlyWhoHasLearnedSomethingCanUnlearnIt)
{
    for (const auto& [treeId, skills] : lord()->trees)
        for (const auto& [id, skill] : skills)
            skill->level = 0;
    auto* tree = openTree();
    EXPECT_FALSE(isEnabled(tree, "onSkillReset"));
    picture("NothingLearned");
    // Sends the event past the disabled state, so the handler itself has to notice that nothing is
    // learned and open no dialog.
    node<Button>(tree, "onSkillReset")->sendActionsForControlEvents(ControlEvent::touchUpInside);
    EXPECT_EQ(top(), tree) << "a layout may not name the button";

    touch(cell(tree, "600100"));
    pass(500ms);
    tap(top(), "m_updateBtn");
    reply("skill.level.up", R"({"skillId": 600100, "skillLevel": 1})");
    top()->closeSelf();
    pass(500ms);
    press(tree, "onSkillReset");
    pass(500ms);
    sayYes(500ms);
    reply("skill.clear", "{}");
    EXPECT_FALSE(isEnabled(tree, "onSkillReset"));
}

TEST_F(Talents, WhoLeavesBeforeTheSkillsAreUnlearnedDoesNotLearnThemAgain)
{
    item(ItemId::talentReset).setCNT(1);
    item(ItemId::talentReset).uuid = "scroll";
    auto* tree = openTree();
    // Marks the tree as changed; otherwise closing it would have nothing to save, and the check
    // for skill.save would prove nothing.
    post(GeneralManager::generalSkillUpdate); // a level was bought
    press(tree, "onSkillReset");
    pass(500ms);
    sayYes(500ms);
    ASSERT_THAT(server.sent("skill.clear"), SizeIs(1));
    closeAll(500ms);
    EXPECT_THAT(server.sent("skill.save"), IsEmpty());
    // The reply arrives after the tree is closed, so resetting the levels must not depend on the
    // popup.
    reply("skill.clear", "{}");
    EXPECT_EQ(skill("600100")->level, 0);
}

// Skills used by hand

TEST_F(Talents, TheSkillsThatHeKnowsComeFirstAndCoolDown)
{
    auto* popup = open<UseSkillPopUpView>();
    EXPECT_FALSE(node(popup, "m_useSkillNode")->isVisible());
    const auto cells = findAll<UseSkillItemCell>(popup);
    ASSERT_GE(cells.size(), 4u);
    tap(cells[1], "m_clickNode", 500ms);
    picture("ChosenSkill");
    expectTexts(popup, {"War cry"});

    press(popup, "onUseClick");
    // Another skill is chosen while the first is still on its way. The choice itself would enable
    // the button, so the pending request has to hold it back until the reply, even a refusal.
    touch(node(cells[2], "m_clickNode"));
    frame();
    EXPECT_FALSE(isEnabled(popup, "m_useBtn")) << "the next skill waits for the reply";
    reply("skill.use", refusal);
    EXPECT_TRUE(isEnabled(popup, "m_useBtn"));
}

TEST_F(Talents, ASkillThatHasRestedCanBeUsed)
{
    InitData::initGeneral(
        serverData(json(R"({"userGenerals": [{"uuid": "g1", "generalId": 240001, "level": 12,
        "ability": [{"id": 50000, "602700": 1}], "skill": [{"skillId": "602700", "endTime": ?}]}]})",
                        in(5))));
    auto* popup = open<UseSkillPopUpView>();
    tap(findIn<UseSkillItemCell>(popup), "m_clickNode");
    EXPECT_FALSE(isEnabled(popup, "m_useBtn"));
    // Six seconds outlast the rest of five. The skill is not tapped again, so the open popup has
    // to enable its button by itself.
    pass(6s);
    picture("RestedSkill");
    touch(node(popup, "m_useBtn"));
    frame();
    EXPECT_THAT(server.sent("skill.use"), SizeIs(1));
}

TEST_F(Talents, WhatAUsedSkillDoesForThePlayer)
{
    struct
    {
        const char* skill;
        const char* reply;
        bool staysOpen;
    } const cases[] = {
        {"612000", "{}", true},
        {"610700", "{}", false},
        {"622300", R"({"itemEffectObj": {"stamina": 70, "lastStaminaTime": 5000}})", false},
        {"622000", R"({"trap": {"id": "107900", "free": 7}})", false},
    };
    // The fixture leaves 622000 unlearned, and using an unlearned skill opens its tree instead of
    // sending a request.
    skill("622000")->level = 1;
    global()->fortMap["107900"].free = 2;
    global()->worldConfig.staminaMax = 100;
    WorldController::getInstance()->currentStamina = 20;
    for (const auto& one : cases)
    {
        auto* popup = open<UseSkillPopUpView>();
        // Chooses the skill by the notice a cell would send, so the test needs no cell and no
        // scrolling.
        post(UseSkillItemCell::skillClick, one.skill);
        press(popup, "onUseClick");
        reply("skill.use", one.reply);
        EXPECT_EQ(popups() > 0, one.staysOpen) << one.skill;
        picture(std::string("Used-") + one.skill);
        closeAll(500ms);
    }
    // The reply's stamina replaces the old one: adding would give 20 + 70 = 90, still under the
    // maximum of 100. The traps below are added instead, 2 + 7 = 9.
    EXPECT_EQ(WorldController::getInstance()->currentStamina, 70);
    EXPECT_EQ(global()->fortMap["107900"].free, 9) << "also without a workshop for traps";
    global()->fortMap.clear();
}

TEST_F(Talents, OnTheMapTheRecallLeavesItsPopupOpen)
{
    SceneController::getInstance()->currentSceneId = SceneController::sceneWorld;
    auto* popup = open<UseSkillPopUpView>();
    post(UseSkillItemCell::skillClick, "601000");
    press(popup, "onUseClick");
    reply("skill.use", "{}");
    EXPECT_EQ(top<UseSkillPopUpView>(), popup);
}

TEST_F(Talents, RenewedDataBringTheLevelAndTheRestWhoseRepliesWereLost)
{
    // Held across the renewal on purpose: the new level must appear in this very object, because
    // whoever keeps such a pointer would otherwise see old data.
    GeneralSkillInfo* drill = skill("600200");
    InitData::initGeneral(
        serverData(json(R"({"userGenerals": [{"uuid": "g1", "generalId": 240001, "level": 12,
        "ability": [{"id": 50000, "600100": 5, "600200": 4, "602700": 1}],
        "skill": [{"skillId": "602700", "endTime": ?}]}]})",
                        in(900))));
    EXPECT_EQ(drill->level, 4);
    // The fixture had this skill at level 2. The new data do not name it, so it must fall back to
    // 0 rather than keep its level.
    EXPECT_EQ(skill("610100")->level, 0);
    EXPECT_FLOAT_EQ(CCCommonUtils::getEffectValueByNum(66), 4.0f);
    EXPECT_TRUE(GeneralManager::getInstance()->m_skillCDs.contains("602700"));
}

TEST_F(Talents, AStrongerStateIsKeptAndAnEqualOneOnlyReplacedWhenThePlayerWants)
{
    constexpr int warFever = 501051;
    // A state with a minute left makes the popup ask first; the request may go out only after the
    // yes.
    global()->statusEndTimes[warFever] = worldTime() + 60;
    auto* popup = open<UseSkillPopUpView>();
    post(UseSkillItemCell::skillClick, "602700");
    press(popup, "onUseClick");
    pass(500ms);
    EXPECT_THAT(server.sent("skill.use"), IsEmpty());
    ASSERT_TRUE(top<YesNoDialog>());
    sayYes(0s);
    frame();
    EXPECT_THAT(server.sent("skill.use"), SizeIs(1));
}

TEST_F(Talents, AnUnknownSkillLeadsToItsTree)
{
    auto* popup = open<UseSkillPopUpView>();
    post(UseSkillItemCell::skillClick, "622000");
    press(popup, "onUseClick");
    pass(500ms);
    ASSERT_TRUE(top<GeneralSkillListPopUpView>());
    EXPECT_TRUE(cell(top<GeneralSkillListPopUpView>(), "622000"));
}

TEST_F(Talents, WinPointsBuyASkillOnlyWhenSomeAreLeftAfterwards)
{
    global()->playerInfo.winPoint = 300;
    auto* popup = open<UseCKFSkillView>();
    const auto buy = [&](int cell)
    {
        tap(findAll<UseCKFSkillCell>(popup).at(cell), "m_clickNode", 500ms);
        sayYes(500ms);
        // A failed ASSERT leaves just this lambda, not the test, so the steps after the call still
        // run.
        ASSERT_EQ(top<UseCKFSkillView>(), popup) << cell;
    };
    buy(2);
    EXPECT_THAT(server.sent("winpoints.use"), IsEmpty()) << "it costs all of them";
    buy(0);
    // This skill costs fewer than the 300 points, so the request goes out; the popup then shows
    // the 200 that the reply names as left.
    ASSERT_THAT(server.sent("winpoints.use"), SizeIs(1));
    reply("winpoints.use", R"({"remainPoints": 200, "point": 1205})");
    EXPECT_EQ(WorldController::getInstance()->selfCityPoint, WorldController::getPointByIndex(1205));
    expectTexts(popup, {"200"});
    touch(node(findAll<UseCKFSkillCell>(popup).at(3), "m_clickNode"));
    EXPECT_TRUE(node(popup, "m_speedNode")->isVisible());
    picture("MarchesForWinPoints");
}

// The lines between two levels

TEST_F(Talents, LinesBetweenLevelsAreWalkedStepByStepAndBeginAnew)
{
    // From (1,0) one line goes down to row 1, splits there towards columns 3 and 0, and each
    // branch turns down at its column. The left one needs one step sideways, the right one two, so
    // it arrives a step later.
    LinePath* path =
        LinePath::create(std::vector<Point>{Point(1, 0)}, std::vector<Point>{Point(3, 2), Point(0, 2)},
                         std::vector<bool>{false, true});
    const auto step = [&]
    {
        path->next();
        std::string pieces;
        for (RefObject* object : *path->getCurrentPathLine())
        {
            const auto* line = static_cast<PathLine*>(object);
            pieces += CCCommonUtils::format("%.f,%.f-%.f,%.f ", line->start.x, line->start.y, line->end.x,
                                            line->end.y);
        }
        return pieces;
    };
    EXPECT_EQ(step(), "1,0-1,1 ");
    EXPECT_EQ(step(), "1,1-2,1 1,1-0,1 ");
    EXPECT_EQ(step(), "2,1-3,1 0,1-0,2 ");
    EXPECT_EQ(step(), "3,1-3,2 ");
    EXPECT_FALSE(path->isFinished());
    // The end shows one step late: after the last piece the path is not finished yet. An empty
    // step finishes it, and the next one starts again from the top.
    EXPECT_EQ(step(), "");
    EXPECT_TRUE(path->isFinished());
    EXPECT_EQ(step(), "1,0-1,1 ");
}
