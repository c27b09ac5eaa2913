/*
 * Plays the start of the game without a known account, from the choice of server through the
 * log-in into the city, with a picture at each stage, then scrolls and zooms with one and two
 * fingers. A second test shows the loading scene under another channel.
 */
#include "controller/SceneController.h"
#include "engine/files/UserDefaults.h"
#include "engine/platform/JavaBridge.h"
#include "kit/Game.h"
#include "model/GlobalData.h"

/** The start of the game as a new player sees it. */
class RealStart : public Game
{
protected:
    void SetUp() override
    {
        // Both are emptied before Game::SetUp(), so that the start finds no earlier player.
        UserDefaults::shared()->setText("game_uid", "");
        UserDefaults::shared()->setText("account_uuid", "");
        Game::SetUp();
    }
    bool beginsWithLogIn() const override { return true; }

    static void setChannel(const char* name)
    {
        JavaBridge::call<std::string>(
            {"java/lang/System", "setProperty", "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;"},
            "", "shell.publishChannel", name);
    }
};

TEST_F(RealStart, LeadsIntoTheGame)
{
    pass(100ms);
    picture("start-1-server");
    await([this] { return !server.sent("login").empty(); });
    pass(2s);
    picture("start-2-login");
    pass(3s);
    await([] { return GlobalData::shared()->initFinished; });
    pass(3s);
    picture("start-3-game");
    drag({150, 700}, {600, 450}, 400ms);
    pass(2s);
    picture("start-4-city-scrolled");
    land({{160, 420}, {480, 760}});
    // The fingers close from 320 x 340 to 60 x 30 apart, and the picture is taken before they
    // lift.
    slide({{290, 565}, {350, 595}}, 500ms);
    picture("start-5-city-far");
    lift();
    pass(2s);
    land({{270, 560}, {370, 600}});
    slide({{60, 420}, {580, 760}}, 500ms);
    picture("start-6-city-near");
    lift();
}

TEST_F(RealStart, BearsTheNoticeThatChinaAsksFor)
{
    setChannel("common");
    SceneController::getInstance()->gotoLoading(true);
    // The property holds for the whole process, so it is put back for the tests that follow.
    setChannel("market_global");
    pass(1s);
    picture("start-china");
}
