/*
 * Gives tests a player with a bound social account and ways to change the stored id and the mine.
 * The account the shell reports and the stored one start out equal, so a log-in succeeds unless a
 * test changes either.
 */
#pragma once

#include "Ext/FBUtilies.h"
#include "controller/PopupViewController.h"
#include "controller/SocialController.h"
#include "engine/files/UserDefaults.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/GlobalData.h"

#include <algorithm>
#include <array>
#include <gmock/gmock.h>

/** A player whose game is bound to the account "7" of the social network, which the shell plays. */
class Social : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        setProperty("shell.socialUid", "7");
        bound("7");
        std::ranges::copy(std::array{0, 5, 0, 2}, GlobalData::shared()->goldMineValues);
    }
    void TearDown() override
    {
        /* Logs out before Game takes the rest down, so no log-in reaches the next test. */
        FBUtilies::fbLogout();
        Game::TearDown();
    }

    static void bound(const char* id) { UserDefaults::shared()->setText("facebookUserID", id); }
    static std::string stored(const char* key) { return UserDefaults::shared()->getText(key); }
    static void mineHas(const std::string& numbers)
    {
        SocialController::getInstance()->parse(serverData(numbers));
    }
};
