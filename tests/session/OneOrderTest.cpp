#include "Net/command/ArmyCommands.h"
#include "Net/command/LordCommands.h"
#include "Net/command/MerchantCommands.h"
#include "Net/command/ProfileCommands.h"
#include "Net/command/WorldMarchCommands.h"
#include "Net/command/WorldMoveCommands.h"
#include "controller/ActivityController.h"
#include "kit/InSession.h"
#include "model/GlobalData.h"
#include "view/popup/items/StaminaInfoView.h"

/** On a slow line a page can be closed and opened again before the answer. */
TEST_F(InSession, WhatPaysIsOrderedOnceUntilTheServerHasAnswered)
{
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
        const int gold = global->playerInfo.gold;
        order();
        pass(500ms);
        EXPECT_EQ(server.sent(key).size(), 1u);
        EXPECT_EQ(global->playerInfo.gold, gold);
        giveUp();
        order();
        EXPECT_EQ(server.sent(key).size(), 2u) << "it can't be given again";
    }
}
