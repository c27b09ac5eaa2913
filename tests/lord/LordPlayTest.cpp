/*
 * Plays through the lord's skills, talents, equipment, power and upkeep against a local server
 * that keeps the player's state itself. A test often changes the player on the server, logs in
 * again so that the client reads the change, acts through the interface and compares the client's
 * figures. A further log-in after the act shows whether the server came to the same result, since
 * the figures are then read anew. The spans from a minute to hours go through wait, and pass gives
 * the game time to react.
 */
#include "Ext/CCCommonUtils.h"
#include "Net/command/LogoutCommand.h"
#include "Net/command/ProfileCommands.h"
#include "Net/command/TrainDragonCommands.h"
#include "controller/ArmyController.h"
#include "controller/DragonBuildingController.h"
#include "controller/EquipmentController.h"
#include "controller/FunBuildController.h"
#include "controller/GeneralManager.h"
#include "controller/GuideController.h"
#include "controller/TalentController.h"
#include "controller/ToolController.h"
#include "controller/TrainDragonController.h"
#include "kit/Find.h"
#include "kit/Player.h"
#include "kit/ServerData.h"
#include "model/ArmyInfo.h"
#include "model/FunBuildInfo.h"
#include "model/GeneralInfo.h"
#include "model/GeneralSkillInfo.h"
#include "model/GlobalData.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/lord/GeneralSkillCell.h"
#include "view/popup/lord/GeneralSkillListPopUpView.h"
#include "view/popup/lord/GeneralSkillUpdatePopUpView.h"
#include "view/popup/lord/UseSkillPopUpView.h"
#include "view/popup/lord/UserUpgradeView.h"

using LordPlay = Player;

TEST_F(LordPlay, TheLocalServerGivesLordEquipmentAndDragonsAndALogOutLeavesNoneOfThem)
{
    // The first two are effect numbers: the lord's skills supply gathering and his equipment
    // supplies attack. After the log-out both are read through the common getEffectValueByNum.
    constexpr int gathering = 65;
    constexpr int attack = 301;
    constexpr int talent = 690001;
    (new OldUserGetDragon)->sendAndRelease();
    pass(100ms);
    ASSERT_EQ(TrainDragonController::getInstance()->m_dragonMap.size(), 1u);
    pass(31s);
    EXPECT_EQ(TrainDragonController::getInstance()->m_dragonMap.begin()->second.hp, 100)
        << "only a list tells it";
    EXPECT_EQ(popups(), 0);
    EXPECT_FLOAT_EQ(GeneralManager::getInstance()->getValueByEffect(gathering), 2);
    EXPECT_FLOAT_EQ(EquipmentController::getInstance()->m_effectValues[attack], 2);
    EXPECT_EQ(TalentController::getInstance()->getInfoById(talent)->level, 1);
    EXPECT_TRUE(DragonBuildingController::getInstance()->isExistBuildByTypeLv(450000, 1));

    // No log-in follows, so the checks below see the emptied client and no fresh data. The
    // talent's entry outlives the reset and just its level falls to 0, whereas the bag and the
    // dragons are emptied.
    LogoutCommand::resetClient();
    for (const int effect : {gathering, attack})
        EXPECT_FLOAT_EQ(CCCommonUtils::getEffectValueByNum(effect), 0);
    EXPECT_TRUE(EquipmentController::getInstance()->m_bagEquips.empty());
    EXPECT_EQ(TalentController::getInstance()->getInfoById(talent)->level, 0);
    EXPECT_TRUE(TrainDragonController::getInstance()->m_dragonMap.empty());
    EXPECT_EQ(DragonBuildingController::getInstance()->getBuildNumByType(450000), 0);
}

TEST_F(LordPlay, HisPowerIsThatOfWhatHeHas)
{
    const GlobalData& game = *GlobalData::shared();
    // Soldiers on the march count like those at home: a kind with power 2.5, 10 free and 4
    // marching adds 2.5 * 14 = 35.
    const auto sumOf = [](const std::map<std::string, ArmyInfo>& kinds)
    {
        double sum = 0;
        for (const auto& [id, kind] : kinds)
            sum += kind.power * static_cast<float>(kind.free + kind.march);
        return sum;
    };
    int buildings = 0;
    for (const auto* place : {&game.buildingMap, &game.dragonBuildingMap})
        for (const auto& [key, building] : *place)
        {
            // A building counts with the powers of all its levels so far, so one at level 3 adds
            // those of 1, 2 and 3. A drill ground that isn't unlocked adds nothing, because counts
            // ends the loop before its first round. A level without an entry makes at throw, which
            // fails the test.
            const bool counts = building.type != FunBuildController::drillGround || building.isUnlocked;
            for (int level = 1; counts && level <= building.level; ++level)
                buildings += building.powers.at(level);
        }
    // The tolerance of 1 allows for fractions in the sums of soldiers and fort weapons. The
    // buildings are added as whole numbers and have to match exactly.
    EXPECT_NEAR(game.playerInfo.armyPower, sumOf(game.armyMap), 1);
    EXPECT_NEAR(game.playerInfo.fortPower, sumOf(game.fortMap), 1);
    EXPECT_EQ(game.playerInfo.buildingPower, buildings);
}

TEST_F(LordPlay, HeLearnsInTheAcademyForgetsAndTheServerKnows)
{
    constexpr int academy = 403000003;
    constexpr int buildingSpeed = 68;
    constexpr int runestone = 200041;
    // Both are functions so that each check reads the present value; before and owned keep those
    // of the start.
    const auto speed = [] { return CCCommonUtils::getEffectValueByNum(buildingSpeed); };
    const auto stones = [] { return ToolController::getInstance()->getToolInfoById(runestone).getCNT(); };
    const float before = speed();
    const int owned = stones();

    tapPlace(academy);
    picture("AcademyRing");
    tap(UIComponent::getInstance()->getFunBuildBtnview(), "m_btn6");
    auto* tree = top<GeneralSkillListPopUpView>();
    ASSERT_TRUE(tree);
    picture("TreeInCity");
    touch(findAll<GeneralSkillCell>(tree).at(0)); // Building
    pass(1s);
    auto* popup = top<GeneralSkillUpdatePopUpView>();
    // Each tap learns one level for one runestone. Two taps therefore show 2.0%, add 2 to the
    // speed and take 2 stones.
    tap(popup, "m_updateBtn");
    tap(popup, "m_updateBtn");
    EXPECT_EQ(text(popup, "m_curProTxt"), "2.0%");
    EXPECT_FLOAT_EQ(speed(), before + 2);
    EXPECT_EQ(stones(), owned - 2);
    // Equal figures after the log-in mean that the server has stored the two levels as well as
    // their price.
    logInAgain();
    EXPECT_FLOAT_EQ(speed(), before + 2);
    EXPECT_EQ(stones(), owned - 2);

    tapPlace(academy);
    tap(UIComponent::getInstance()->getFunBuildBtnview(), "m_btn6");
    press(top<GeneralSkillListPopUpView>(), "onSkillReset");
    pass(1s);
    sayYes();
    pass(3s);
    EXPECT_FLOAT_EQ(speed(), before);
    const int back = stones();
    // The test demands only that no stone is lost by forgetting. Whatever number came back is then
    // the one that the log-in has to confirm.
    EXPECT_GE(back, owned);
    logInAgain();
    EXPECT_FLOAT_EQ(speed(), before);
    EXPECT_EQ(stones(), back);
    EXPECT_EQ(ToolController::getInstance()->getToolInfoById(200040).getCNT(), 0);
}

TEST_F(LordPlay, AFullBarIsANewLevelWhoseGiftsTeachHim)
{
    constexpr int runestone = 200041;
    const auto stones = [] { return ToolController::getInstance()->getToolInfoById(runestone).getCNT(); };
    const int owned = stones();
    // The reference follows the lord through the changes below, while level is a copy from before
    // them.
    PlayerInfo& lord = GlobalData::shared()->playerInfo;
    const int level = lord.level;
    // Experience equal to maxExp fills the bar exactly, so the new level starts at 0 with nothing
    // carried over. The command after it gets the client talking to the server, and await then
    // holds on until the popup is there.
    Server::changesPlayer(json(R"({"user": {"exp": ?}})", lord.maxExp));
    (new GetPowerInfoCommand)->sendAndRelease();
    await([] { return dynamic_cast<UserUpgradeView*>(top()); });
    EXPECT_EQ(lord.level, level + 1);
    EXPECT_EQ(lord.exp, 0);
    pass(1s);
    touch(Point(320, 1000));
    pass(1s);
    EXPECT_EQ(stones(), owned + 1);
}

TEST_F(LordPlay, TheHarvestSkillFillsTheStoresAsTheServerCountsIt)
{
    // Gives the lord one skill, 610700 at level 1, listed under tree 50001. The client knows
    // nothing of it before the next log-in.
    Server::changesPlayer(R"({"userGenerals": [{"uuid": "g1", "generalId": 240001, "level": 9,
        "ability": [{"id": 50001, "610700": 1}], "skill": []}]})");
    logInAgain();
    const int wood = GlobalData::shared()->resourceInfo.wood;
    tap(UIComponent::getInstance(), "m_skillNode");
    auto* popup = top<UseSkillPopUpView>();
    ASSERT_TRUE(popup);
    tap(findIn<UseSkillItemCell>(popup), "m_clickNode");
    picture("UseSkillInCity");
    tap(popup, "m_useBtn");
    pass(2s);
    const int harvested = GlobalData::shared()->resourceInfo.wood;
    EXPECT_GT(harvested, wood);
    logInAgain();
    // The stock now comes from the server and may differ from the client's by one percent. The
    // division is a whole one: 12345 allows 123 either way.
    EXPECT_NEAR(GlobalData::shared()->resourceInfo.wood, harvested, harvested / 100);
    // The cooldown is looked at after the log-in, so the server must have kept it too.
    EXPECT_TRUE(GeneralManager::getInstance()->m_skillCDs.contains("610700"));
}

TEST_F(LordPlay, WhoeverTakesTheCityFindsItsStoresEmptyWhileTheSanctuaryLasts)
{
    Server::changesPlayer(R"({"userGenerals": [{"uuid": "g1", "generalId": 240001, "level": 9,
        "ability": [{"id": 50001, "612000": 1}], "skill": []}]})");
    logInAgain();
    tap(UIComponent::getInstance(), "m_skillNode");
    auto* popup = top<UseSkillPopUpView>();
    ASSERT_TRUE(popup);
    tap(findIn<UseSkillItemCell>(popup), "m_clickNode");
    tap(popup, "m_useBtn");
    pass(1s);

    // Sends one attack that arrives after 60 seconds and tells whether the wood has become less;
    // the wait leaves it one second to strike. The added defeat proves that the city really fell,
    // so wood that stays must have been protected and not defended.
    const auto losesWood = [this]
    {
        const int wood = GlobalData::shared()->resourceInfo.wood;
        const int defeats = GlobalData::shared()->playerInfo.battleLose;
        Server::happens("attack", R"({"power": 9000, "seconds": 60})");
        wait(61s);
        logInAgain();
        EXPECT_EQ(GlobalData::shared()->playerInfo.battleLose, defeats + 1);
        return GlobalData::shared()->resourceInfo.wood < wood;
    };
    // The part of the wood above the protected amount, which is what an attacker could carry off.
    // While the skill works it is 0, as the protection then covers the whole stock.
    const auto openWood = []
    {
        const ResourceInfo& stock = GlobalData::shared()->resourceInfo;
        return stock.wood - stock.safeWood;
    };
    EXPECT_EQ(openWood(), 0);
    EXPECT_FALSE(losesWood());
    // Four hours outlast the effect of the skill. Part of the wood lies open again, and the same
    // attack now takes some.
    wait(4h);
    pass(1s);
    EXPECT_GT(openWood(), 0);
    EXPECT_TRUE(losesWood());
}

TEST_F(LordPlay, SoldiersEatEachHourWhatTheirUpkeepSaysWhichFrugalityLowers)
{
    // Stock before minus stock after one hour, so a positive result means that food was lost.
    const auto eaten = [this]
    {
        const int food = GlobalData::shared()->resourceInfo.food;
        wait(1h);
        pass(1s);
        return food - GlobalData::shared()->resourceInfo.food;
    };
    const int usual = eaten();
    EXPECT_GT(usual, 0);
    EXPECT_EQ(usual, ArmyController::getInstance()->getTotalUpKeep());
    Server::changesPlayer(R"({"userGenerals": [{"uuid": "g1", "generalId": 240001, "level": 9,
        "ability": [{"id": 50001, "610500": 10}], "skill": []}]})");
    logInAgain();
    const int less = eaten();
    EXPECT_LT(less, usual);
    // The upkeep is asked for again after the log-in, since the skill has to lower the figure
    // shown as well as what is really eaten.
    EXPECT_EQ(less, ArmyController::getInstance()->getTotalUpKeep());

    // With 7 left there is less than an hour's meal. The stock has to stop at 0, which makes the
    // result 7 - 0 and not the full upkeep.
    Server::changesPlayer(R"({"resource": {"food": 7}})");
    logInAgain();
    EXPECT_EQ(eaten(), 7);
}

TEST_F(LordPlay, TheRecallIsNotUsedUpWhileNobodyIsAway)
{
    Server::changesPlayer(R"({"userGenerals": [{"uuid": "g1", "generalId": 240001, "level": 9,
        "ability": [{"id": 50000, "601000": 1}], "skill": []}]})");
    logInAgain();
    tap(UIComponent::getInstance(), "m_skillNode");
    auto* popup = top<UseSkillPopUpView>();
    tap(findIn<UseSkillItemCell>(popup), "m_clickNode");
    tap(popup, "m_useBtn");
    pass(1s);
    picture("NobodyToRecall");
    // Without a cooldown and with the button still enabled, the skill remains at hand for when
    // somebody has marched out.
    EXPECT_FALSE(GeneralManager::getInstance()->m_skillCDs.contains("601000"));
    EXPECT_TRUE(isEnabled(popup, "m_useBtn"));
}

TEST_F(LordPlay, TheBarracksTeachALordHisFirstTalent)
{
    meansToDiffer(); // of the queues, which the server adds when it needs them
    constexpr int barracks = 423000009;
    // The empty ability list leaves the lord without a learned skill, and that brings up the
    // guide. It goes from 3160901 at the barracks to 3160902 in the tree and 3160903 at the skill,
    // and ends once the skill is learned.
    Server::changesPlayer(R"({
        "queue": [{"qid": 1, "type": 1, "uuid": "q3", "endTime": 0, "startTime": 0, "updateTime": 0, "itemObj": {}}],
        "userGenerals": [{"uuid": "g1", "generalId": 240001, "level": 9, "ability": [], "skill": []}]})");
    logInAgain();
    tapPlace(barracks);
    pass(1s);
    picture("TaughtInBarracks");
    EXPECT_EQ(GuideController::share()->getCurrentId(), "3160901");
    tap(UIComponent::getInstance()->getFunBuildBtnview(), "m_btn6");
    pass(1s);
    EXPECT_EQ(GuideController::share()->getCurrentId(), "3160902");
    picture("TaughtInTree");
    touch(findAll<GeneralSkillCell>(top<GeneralSkillListPopUpView>()).at(0));
    pass(1s);
    EXPECT_EQ(GuideController::share()->getCurrentId(), "3160903");
    picture("TaughtSkill");
    tap(top<GeneralSkillUpdatePopUpView>(), "m_updateBtn");
    EXPECT_FALSE(GuideController::share()->isInTutorial());
    EXPECT_EQ(GeneralManager::getLord()->findSkill("600100")->level, 1);
}
