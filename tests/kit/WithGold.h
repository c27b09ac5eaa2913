#pragma once

#include "Ext/Everyday.h"
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"

/** A player with 100 gold. The test plays the server. */
class WithGold : public Game
{
protected:
    static constexpr const char* refusal = R"({"errorCode": "E100001"})";

    void SetUp() override
    {
        Game::SetUp();
        global()->playerInfo.gold = 100;
    }

    static GlobalData* global() { return GlobalData::shared(); }
    static ToolInfo& item(int id) { return ToolController::getInstance()->getToolInfoById(id); }
    /** As the server writes the time that many seconds from now. */
    static long long in(int seconds) { return (serverTime() + seconds) * 1000LL; }
};
