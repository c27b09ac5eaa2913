/*
 * Checks the city wall's panel: how much defence a fire has left, how long it burns and what it
 * costs to put it out. The first fixture sets defence, ground and fire times by hand and gives the
 * server's replies itself; the others play against a server that keeps its own account of the
 * player. The defence shown is worked out from the stored value and the time burnt, and the stored
 * value changes only when the server agrees.
 */
#include "kit/Listener.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "kit/WithArmy.h"

#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/WorldController.h"
#include "engine/node/Scene.h"
#include "view/popup/army/CityDefenseView.h"
#include "view/popup/dialogs/YesNoDialog.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::IsEmpty;

namespace
{
// In milliseconds, like the world's clock and the fire's times.
constexpr double hour = 3600000;

/** Of 1,000 defence; a fire takes 7,200 an hour on open ground and 18 elsewhere. */
class Wall : public WithArmy
{
protected:
    void SetUp() override
    {
        WithArmy::SetUp();
        ParticleController::initParticle();
        WorldController::getInstance()->resetTime(1000 * hour);
        build(419000001, 0, 1000);
        std::ranges::copy(std::array{30, 0, 60, 50}, global()->worldConfig.cityFireTimes);
        std::ranges::copy(std::array{18, 0, 7200}, global()->worldConfig.cityFireValues);
        global()->cityDefInterval = 30;
    }
    // Places the fire around the present moment: it began hoursBurnt ago and ends in hoursLeft,
    // where a negative value means it is already out. Open panels are closed first, so that a new
    // one reads these values.
    Node* look(int defence, int ground, double hoursBurnt, double hoursLeft)
    {
        closeAll();
        const double now = WorldController::getInstance()->getTime();
        global()->cityDefenceValue = defence;
        global()->cityGridType = ground;
        global()->cityFireBaseTime = now - hoursBurnt * hour;
        global()->cityFireEndTime = now + hoursLeft * hour;
        return openPanel<CityDefenseView>(400000000);
    }
};

using WallPlay = Player;

class NewWall : public Player
{
protected:
    void begin() override
    {
        // The kind of player must be chosen before the base class begins the session.
        Server::beginsAs("new");
        Player::begin();
    }
};
} // namespace

TEST_F(Wall, ItShowsWhatTheFireHasLeftAndHowLongItBurns)
{
    const struct
    {
        int defence, ground;
        double burnt, left;
        const char* shown;
        std::string note;
        // Two hours at 18 take 36 from 800, leaving 764; on open ground 14,400 would go, so the
        // wall stops at 0. An undamaged wall doesn't burn, and a fire that is over takes nothing
        // more. 0.01 hours are 36 seconds, shown as 1min. The other notes give points and seconds:
        // 18 an hour is 1 in 200 seconds, 7,200 is 2 in 1.
        size_t flames;
    } cases[] = {
        {1000, 1, 0, 1, "1,000", localText("102331"), 0},
        {800, 1, 2, -1, "800", localText("102344"), 0},
        {800, 1, 2, 0.01, "764", localText("102338", {"1min"}), 20},
        {800, 1, 2, 49, "764", localText("102337", {"1", "200"}), 20},
        {800, 0, 2, 1.5, "0", localText("102337", {"2", "1"}), 5},
    };
    for (const auto& wall : cases)
    {
        Node* view = look(wall.defence, wall.ground, wall.burnt, wall.left);
        picture("Wall" + std::to_string(&wall - cases));
        EXPECT_THAT(textsShownIn(view), Contains(localText("102170", {wall.shown, "1,000"})));
        EXPECT_THAT(textsShownIn(view), Contains(wall.note));
        EXPECT_EQ(findAll<ParticleSystem>(view).size(), wall.flames);
        EXPECT_EQ(isEnabled(view, "m_fufeiBtn"), wall.flames > 0);
    }
    // Without any settings the rate is zero, and the note has to cope with it instead of dividing
    // by it.
    global()->worldConfig = {};
    EXPECT_THAT(textsShownIn(look(800, 1, 2, 1)), Contains(localText("102337", {"1", "0"})));
}

TEST_F(Wall, TheFireGoesOutOnlyForGoldAndWithTheServersConsent)
{
    const Listener hud({"msg_show_city_fire"});
    Node* view = look(800, 1, 2, 1);
    const auto putOut = [&]
    {
        touch(node(view, "m_fufeiBtn"));
        touch(node(findIn<YesNoDialog>(scene()), "m_btnOk"));
    };
    // One short of the price of 50: he can still say yes, but nothing is sent.
    global()->playerInfo.gold = 49;
    putOut();
    EXPECT_THAT(server.sent("buy.citydef"), IsEmpty());

    global()->playerInfo.gold = 50;
    view = look(800, 1, 2, 1);
    putOut();
    // A refusal leaves the flames burning; its message is closed so that the button can be reached
    // again.
    reply("buy.citydef", R"({"errorCode": "102152"})");
    PopupViewController::getInstance()->removeLastPopupView();
    pass(1s);
    EXPECT_TRUE(findIn<ParticleSystem>(view));

    putOut();
    reply("buy.citydef", R"({"remainGold": 0})");
    // What the fire had taken by now is settled for good, 800 - 36, and the city is told once, for
    // the success alone.
    EXPECT_EQ(global()->cityDefenceValue, 764);
    EXPECT_FALSE(findIn<ParticleSystem>(view));
    EXPECT_EQ(hud.heard.size(), 1u);
}

TEST_F(WallPlay, TheServerRepairsOnceInAWhileAndPutsTheFireOut)
{
    const auto fireEnd = static_cast<long long>(WorldController::getInstance()->getTime() + hour);
    // The fire is given to the server's player and reaches the client through the new login.
    Server::changesPlayer(json(R"({"world": {"gridType": 1, "ft": ?}})", fireEnd));
    logInAgain();
    const GlobalData* global = GlobalData::shared();
    const int gold = global->playerInfo.gold;
    Node* view = openPanel<CityDefenseView>(400000000);
    tap(view, "m_defBtn");
    EXPECT_EQ(global->cityDefenceValue, 1060);
    EXPECT_FALSE(isEnabled(view, "m_defBtn"));
    picture("WallRepaired");

    // Just over half an hour: repairing is possible again, and the fire, set for an hour, still
    // burns and can be put out.
    wait(1801s);
    pass(1s);
    EXPECT_TRUE(isEnabled(view, "m_defBtn"));
    tap(view, "m_fufeiBtn");
    sayYes();
    // Half an hour at 18 an hour took 9.
    EXPECT_EQ(global->cityDefenceValue, 1060 - 9);
    EXPECT_EQ(global->playerInfo.gold, gold - 50);
}

TEST_F(NewWall, ItIsWhole)
{
    EXPECT_THAT(shownTexts(openPanel<CityDefenseView>(400000000)), testing::HasSubstr("200/200"));
}
