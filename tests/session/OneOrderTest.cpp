/*
 * Checks that an order which pays for something is sent once until it is answered or given up, and
 * that orders with different contents don't hold each other back. Both tests walk through a table
 * of command keys, each with a function that gives the order, and count what the server got under
 * that key. The first repeats the same order, the second sends two variants in a row.
 */
#include "Net/command/AllianceAdminCommands.h"
#include "Net/command/ArmyCommands.h"
#include "Net/command/LordCommands.h"
#include "Net/command/MerchantCommands.h"
#include "Net/command/ProfileCommands.h"
#include "Net/command/WorldMarchCommands.h"
#include "Net/command/WorldMoveCommands.h"
#include "controller/ActivityController.h"
#include "kit/Game.h"
#include "model/GeneralSkillInfo.h"
#include "model/GlobalData.h"
#include "view/popup/items/StaminaInfoView.h"

/** On a slow line a page can be closed and opened again before the answer. */
TEST_F(Game, WhatPaysIsOrderedOnceUntilTheServerHasAnswered)
{
    // The gold is shared by all rows and not set back between them, so a row may only compare it
    // with an amount read during its own round.
    GlobalData* global = GlobalData::shared();
    global->playerInfo.gold = 1000;
    global->playerInfo.setAllianceId("oak");
    global->staminaHelp = {.max_help_cnt = 5, .buy_stamina_max_cnt = 5, .cost = 10};
    const struct
    {
        const char* key;
        std::function<void()> order;
    } cases[] = {
        {"stamina.buy", [this] { press(open<StaminaInfoView>(), "keyPressedBtnBuy"); }},
        {"request.alliance.help", [this] { press(open<StaminaInfoView>(), "keyPressedBtnHelp"); }},
        {"act.ex.flush",
         [global]
         {
             ActivityController::getInstance()->startAct6Refresh("57004", 50);
             // The price is taken here, after the call and on every round. For the gold to come
             // out unchanged the second time, a call that is turned down must make good the 50: g
             // becomes g + 50, then g again.
             global->playerInfo.gold -= 50;
         }},
        {"winpoints.use", [] { (new WinPointsUseCommand("610003"))->sendAndRelease(); }},
        {"world.march.spd", [] { (new WorldMarchSpeedUpCommand("m1", "item"))->sendAndRelease(); }},
        {"world.mv", [] { (new WorldCityMoveCommand(0, "item"))->sendAndRelease(); }},
        {"world.mv.gold", [] { (new WorldCityMoveGoldCommand(77))->sendAndRelease(); }},
        {"army.cd", [] { (new TrainSoldierWithCommand("107000", 5, 1))->sendAndRelease(); }},
        {"fort.cd", [] { (new FortStartUseGoldCommand("107000", 5, 1))->sendAndRelease(); }},
        {"pic.change", [] { (new ChangePicCommand("g008"))->sendAndRelease(); }},
        {"hot.item.v2.buy",
         [] { (new ToolMerchantBuyCommand("200201", 1, 50, 5, 1, nullptr))->sendAndRelease(); }},
    };
    for (const auto& [key, order] : cases)
    {
        SCOPED_TRACE(key);
        order();
        pass(500ms);
        // Read after the first order, whose cost is rightful; only the repetition must cost
        // nothing.
        const int gold = global->playerInfo.gold;
        order();
        pass(500ms);
        EXPECT_EQ(server.sent(key).size(), 1u);
        EXPECT_EQ(global->playerInfo.gold, gold);
        giveUp();
        order();
        EXPECT_EQ(server.sent(key).size(), 2u) << "it can't be given again";
        server.replies(key, R"({"errorCode": "E100000"})"); // to the lost one
        // The first reply falls to the order given up above, so it takes this second one to refuse
        // the order still under way.
        server.replies(key, R"({"errorCode": "E100000"})");
        order();
        EXPECT_EQ(server.sent(key).size(), 3u) << "it can't be given again after a refusal";
    }
}

/** Another march, item, kind of soldier or talent is no second tap, however slow the line. */
TEST_F(Game, OrdersThatDifferDoNotWaitForEachOther)
{
    const auto talent = [](const char* id) { return GeneralSkillInfo::create(id, 0, "lord", "tree", ""); };
    // Adds one parameter to a finished command, so that two commands otherwise alike differ in it
    // alone, as in uuid 0 and uuid 1.
    const auto with = [](CommandBase* command, const char* name, int which)
    {
        command->putParam(name, which);
        return command;
    };
    const struct
    {
        const char* key;
        // Builds the variant for 0 or 1; the two must differ in something that is sent.
        std::function<CommandBase*(int)> order;
    } cases[] = {
        {"winpoints.use", [&](int i) { return with(new WinPointsUseCommand("610003"), "uuid", i); }},
        {"al.kick", [&](int i) { return with(new AllianceKickMemberCommand, "playerId", i); }},
        {"skill.level.up",
         [&](int i) { return new SkillLevelUpCmd("lord", talent(i ? "610001" : "610002")); }},
        {"world.march.spd", [](int i) { return new WorldMarchSpeedUpCommand("m1", i ? "one" : "other"); }},
        {"world.mv", [](int i) { return new WorldCityMoveCommand(70 + i, "item"); }},
        {"world.mv.gold", [](int i) { return new WorldCityMoveGoldCommand(70 + i); }},
        {"army.cd", [](int i) { return new TrainSoldierWithCommand(i ? "107000" : "107100", 5, 1); }},
        {"fort.cd", [](int i) { return new FortStartUseGoldCommand(i ? "107900" : "107901", 5, 1); }},
        {"pic.change", [](int i) { return new ChangePicCommand(i ? "g008" : "g009"); }},
        {"hot.item.v2.buy",
         [](int i) { return new ToolMerchantBuyCommand(i ? "200201" : "200202", 1, 50, 5, 1, nullptr); }},
    };
    for (const auto& [key, order] : cases)
    {
        // No time passes between the two, so the second goes out while the first is unanswered. A
        // lock by key alone would let through just one: of the moves to 70 and 71, the latter
        // would be lost.
        for (const int which : {0, 1})
            order(which)->sendAndRelease();
        EXPECT_EQ(server.sent(key).size(), 2u) << key;
    }
}
