#include "engine/files/UserDefaults.h"
#include "kit/Game.h"
#include "model/GlobalData.h"

/** The start of the game as a new player sees it. */
class RealStart : public Game
{
protected:
    void SetUp() override
    {
        UserDefaults::shared()->setText("game_uid", "");
        UserDefaults::shared()->setText("account_uuid", "");
        Game::SetUp();
    }
    bool beginsWithLogIn() const override { return true; }
};

TEST_F(RealStart, LeadsIntoTheGame)
{
    pass(100ms);
    picture("start-1-server");
    await([this] { return !server.sent("login").empty(); });
    pass(2s);
    picture("start-2-login");
    await([] { return GlobalData::shared()->initFinished; });
    picture("start-3-data");
    pass(3s);
    picture("start-4-game");
}
