/*
 * Drives the main city's skin through the end times of status effects. A test writes an end time
 * into GlobalData, has ToolController check it and then posts the notice that a pack has been
 * downloaded; the skin is chosen by the check and may be shown only after that notice. Time, an
 * error reply or a missing reply then decide whether it stays on. The end times are shared by the
 * whole program, so they are cleared around each test. The last test takes the player's way
 * instead, from buying the item to the world map.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "controller/DynamicResourceController.h"
#include "controller/SceneController.h"
#include "controller/ToolController.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/world/WorldMapView.h"

namespace
{
constexpr int winter = 502100;

class CitySkin : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        ends().clear();
    }
    void TearDown() override
    {
        Game::TearDown();
        ends().clear();
        // One test edits m_customSkins in place, so the controller's state must not outlast the
        // test.
        ToolController::purgeData();
    }

    static ToolController* tools() { return ToolController::getInstance(); }
    static std::map<int, double>& ends() { return GlobalData::shared()->statusEndTimes; }
    static void arrives(const char* pack) { post(DynamicResourceController::downloadFinish, pack); }
    // The order matters: the check makes the skin the current one, and only then does the arrival
    // of its pack count for it.
    static void wear(int seconds)
    {
        ends()[winter] = worldTime() + seconds;
        tools()->checkMaincityCustom();
        arrives("city_winter");
    }
};
} // namespace

TEST_F(CitySkin, WaitsForItsPackAndEndsWithItsEffect)
{
    const ToolCustomSkin& skin = tools()->m_customSkins[winter];
    EXPECT_EQ(skin.worldSkin + " " + skin.citySkin, "castle_1_winter city_winter");
    // An MD5 sum is 32 hexadecimal digits, so two of them make 64.
    EXPECT_EQ(skin.worldMd5.size() + skin.cityMd5.size(), 64u);
    // An effect that ended a second ago must not choose a skin.
    ends()[winter] = worldTime() - 1;
    tools()->checkMaincityCustom();
    EXPECT_EQ(tools()->getMaincitySkin(), "");

    ends()[winter] = worldTime() + 9;
    tools()->checkMaincityCustom();
    EXPECT_EQ(tools()->getMaincitySkin(), "city_winter");
    // The arrival of another pack must not release this one.
    arrives("city_autumn");
    EXPECT_FALSE(tools()->canChangeSkin());
    arrives("city_winter");
    EXPECT_TRUE(tools()->canChangeSkin());
    EXPECT_EQ(tools()->getCustomSkinOffPt(), "260,228");
    EXPECT_TRUE(SceneController::getInstance()->getMaincityCustom());
    // The effect has 9 seconds: after 8 it still holds, after 10 it is over.
    pass(8s);
    EXPECT_TRUE(tools()->canChangeSkin());
    pass(2s);
    EXPECT_FALSE(tools()->canChangeSkin());
}

TEST_F(CitySkin, OneForTheWorldMapLeavesTheCityAsItIs)
{
    ToolCustomSkin& skin = tools()->m_customSkins[winter];
    skin.citySkin.clear();
    skin.cityMd5.clear();
    wear(60);
    // Without a city skin the name falls back to the one for the world map, and the arrival posted
    // by wear() does not make the city change.
    EXPECT_EQ(tools()->getMaincitySkin(), "castle_1_winter");
    EXPECT_FALSE(tools()->canChangeSkin());
}

TEST_F(CitySkin, IsTakenOffOnlyWhenTheServerAgrees)
{
    tools()->cancelCustomSkin();
    // With no skin on there is nothing to ask the server for.
    EXPECT_TRUE(server.sent("status.remove").empty());
    for (const bool isRefused : {true, false})
    {
        wear(600);
        tools()->cancelCustomSkin();
        // The skin goes before the server has answered; a refusal and a missing answer both bring
        // it back.
        EXPECT_EQ(tools()->getMaincitySkin(), "");
        if (isRefused)
            reply("status.remove", R"({"errorCode": "104928"})");
        else
            giveUp();
        EXPECT_EQ(tools()->getMaincitySkin(), "city_winter");
    }
    tools()->cancelCustomSkin();
    // Index 2 is the third request, since the loop above has sent two.
    EXPECT_EQ(server.sent("status.remove")[2]["statusId"], "502100");
    reply("status.remove", "{}");
    EXPECT_TRUE(ends().empty());
    EXPECT_EQ(tools()->getMaincitySkin(), "");
}

using WinterCastle = Player;

TEST_F(WinterCastle, IsBoughtAndWornInTheCityAndOnTheMap)
{
    constexpr int item = 200140;
    ToolController* tools = ToolController::getInstance();
    tools->buyTool(item, 1);
    // The item has to be in the bag before it can be used.
    await([&] { return tools->getToolInfoById(item).getCNT() == 1; });
    tools->useTool(item);
    await([&] { return tools->canChangeSkin(); });
    pass(2s);
    EXPECT_EQ(spritesShownIn(city(), "city_winter.png").size(), 1u);
    picture("winter-castle");

    SceneController::getInstance()->gotoScene(SceneController::sceneWorld);
    // The map may not exist yet while the scenes change, hence the test for null first.
    await([] { return WorldMapView::instance() && WorldMapView::instance()->isRunning(); });
    await([] { return !spritesShownIn(WorldMapView::instance(), "10000.png").empty(); });
    closeAll(); // the introduction to the map
    picture("winter-castle-on-map");
}
