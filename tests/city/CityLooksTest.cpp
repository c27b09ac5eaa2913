/*
 * Checks looks that last only for a while, such as a commander's other dress, a damaged tower or a
 * boosted farm, and then the helper and the ring of special buildings. The fixture adds the
 * display before it enters the city, because the helper and the ring live there, and takes both
 * down again. Tests change a building's record or post a message, let time run past the end, and
 * check that the usual look is back.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/SceneController.h"
#include "controller/WorldTaskController.h"
#include "engine/control/Button.h"
#include "engine/control/MenuItem.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/files/UserDefaults.h"
#include "engine/particle/ParticleSystem.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "scene/cropscene/DragonCDBar.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/HelperBtnView.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SpeBuild.h"
#include "scene/cropscene/SpeBuildBtnsView.h"
#include "view/popup/army/ProductionSoldiersView_New.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>

using testing::Contains;

namespace
{
// Item id times 1000 plus slot, matching the buildings sent in SetUp.
constexpr int drillGround = 427000021;
constexpr int watchTower = 417000014;
constexpr int farm = 415000033;

/** A city with what changes its look for a while, and the helper. */
class CityLooks : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        GlobalData::shared()->buildingPicStyle = 2;
        FunBuildController::getInstance()->retDataFromServer(serverData(R"({"building": [
            {"itemId": 400000, "pos": 0, "level": 12, "uuid": "castle"},
            {"itemId": 416000, "pos": 4, "level": 3, "uuid": "fort"},
            {"itemId": 423000, "pos": 9, "level": 3, "uuid": "barracks"},
            {"itemId": 417000, "pos": 14, "level": 1, "uuid": "tower"},
            {"itemId": 427000, "pos": 21, "level": 1, "uuid": "ground", "lockState": 1},
            {"itemId": 415000, "pos": 33, "level": 3, "uuid": "farm"}]})"));
        SceneController::getInstance()->addGUI();
        SceneController::getInstance()->gotoScene(SceneController::sceneCity);
        pass(1s);
        city = SceneController::getInstance()->getImperialScene();
        ASSERT_TRUE(city);
    }
    void TearDown() override
    {
        SceneController::getInstance()->removeGUI();
        // The stock of traps outlives the city, and the next test must not find it.
        GlobalData::shared()->fortMap.clear();
        Game::TearDown();
        FunBuildController::purgeData();
    }

    FunBuild* building(int key) { return city->getFunBuildById(key); }
    // Asking for an unknown key adds an empty record instead of failing.
    static FunBuildInfo& record(int key) { return GlobalData::shared()->buildingMap[key]; }
    void look(int key, const std::string& name)
    {
        const Point place = city->getTileCenterPos(key);
        // Aims the camera below the building, so that it appears somewhat above the middle of the
        // screen.
        city->onMoveToPos(place.x, place.y - 0.16f * height, 6, 0, 1.2f, false);
        pass(100ms);
        picture(name);
    }

    ImperialScene* city = nullptr;
};

TEST_F(CityLooks, ACommanderLooksAsUsualWhenHisSchoolsEffectEnds)
{
    FunBuild* ground = building(drillGround);
    ASSERT_TRUE(ground);
    record(drillGround).schoolEffect = 1;
    // Must outlast the pictures and frames looked at below, yet end within the 7 seconds that
    // follow.
    const int end = serverTime() + 6;
    record(drillGround).schoolEffectEndTime = end;
    auto* commander = node<Sprite>(ground, "m_commander");
    // Remembered before the change, which may move the commander; he has to stand here again at
    // the end.
    const Point usual = commander->getPosition();
    ground->checkChangeAvataor(end);
    ground->addDragonCDBar(end);
    ground->setCommanderAvataor(0, "Gain_%d.png", 0);
    // The pictures take turns, so one frame proves nothing. The answer is true if the second
    // picture of the series turned up at any time in 50 frames.
    const auto showsOther = [&]
    {
        bool isOther = false;
        for (int i = 0; i < 50; ++i) // longer than a round of its pictures
        {
            frame();
            isOther |=
                commander->isFrameDisplayed(SpriteFrameCache::shared()->spriteFrameByName("Gain_2.png"));
        }
        return isOther;
    };
    auto* bar = findIn<DragonCDBar>(city);
    ASSERT_TRUE(bar);
    look(drillGround, "Commander");
    EXPECT_TRUE(bar->isVisible());
    EXPECT_TRUE(showsOther());
    // Moves the camera away, so that finding the commander near the middle later proves that the
    // city itself moved it back.
    look(farm, "CommanderOutOfSight");
    pass(7s);
    EXPECT_LT(middleOf(commander).distance({width / 2, height / 2}), 200) << "the camera shows the change";
    EXPECT_EQ(commander->getScaleX(), 1);
    EXPECT_FALSE(bar->isVisible());
    EXPECT_FALSE(showsOther());
    EXPECT_EQ(commander->getPosition(), usual);
}

TEST_F(CityLooks, ADamagedWatchTowerIsRepairedByOneTap)
{
    FunBuild* tower = building(watchTower);
    const size_t pictures = findAll<Sprite>(city).size();
    // Without the stored mark the call must add nothing, which gives the count to compare with.
    tower->showFixBubble();
    EXPECT_EQ(findAll<Sprite>(city).size(), pictures) << "it is whole";
    // This mark makes the tower count as damaged. It is kept in the user's settings, and the
    // repair has to empty it.
    UserDefaults::shared()->setText("onFixWatchTower", "watchTowerUnFixed");
    tower->showFixBubble();
    look(watchTower, "DamagedTower");
    auto* bubble = findIn<MenuItemSprite>(tower);
    ASSERT_TRUE(bubble);
    bubble->activate();
    pass(1s);
    picture("TowerRepair");
    pass(3s);
    EXPECT_EQ(UserDefaults::shared()->getText("onFixWatchTower"), "");
    EXPECT_LE(findAll<Sprite>(city).size(), pictures + 4) << "nothing but the hidden bubble stays";
}

TEST_F(CityLooks, ABoostedFarmGlowsAsLongAsTheBoostLasts)
{
    const auto glows = [this] { return findAll<ParticleSystem>(city).size(); };
    const size_t before = glows();
    // After 2 seconds the boost still runs; after the further 4 it has been over for about two.
    record(farm).effectTime = worldTime() + 4;
    pass(2s);
    EXPECT_EQ(glows(), before + 2);
    look(farm, "BoostedFarm");
    pass(4s);
    EXPECT_EQ(glows(), before);
}

TEST_F(CityLooks, TrapsOfTheLordsSkillFlyIntoTheFortOnce)
{
    GlobalData::shared()->fortMap["107900"].free = 3;
    // Only the last text has the form of a name and a number. The first lacks the number and the
    // second has a part too many, so neither changes the stock.
    for (const char* pending : {"107900", "107900|5|1", "107900|20"})
    {
        GlobalData::shared()->fortSkillEffectName = pending;
        post("msg_show_fort_skill_effect");
        // The second message finds the name emptied and adds nothing: 3 + 20 = 23, where counting
        // twice would give 43.
        post("msg_show_fort_skill_effect");
    }
    EXPECT_EQ(GlobalData::shared()->fortMap["107900"].free, 23);
    EXPECT_EQ(GlobalData::shared()->fortSkillEffectName, "");
    pass(300ms);
    picture("FortSkill");
}

TEST_F(CityLooks, TheHelperLeadsToWorkThatCanBegin)
{
    UIComponent* hud = UIComponent::getInstance();
    hud->onShowHelperView();
    auto* helper = findIn<HelperBtnView>(hud);
    ASSERT_TRUE(helper);
    pass(500ms);
    picture("Helper");
    EXPECT_GT(helper->getFreeNum(), 0);
    const std::vector<CCLabelQJ*> titles = findAll<CCLabelQJ>(helper);
    // The entry is found by its title in the current language, as its place in the list may
    // change.
    const auto train = std::ranges::find_if(titles, [](CCLabelQJ* label)
                                            { return label->getString() == localText("122002"); });
    ASSERT_NE(train, titles.end());
    // The touch lands 40 above the corner of the title, on the entry itself.
    touch((*train)->convertToWorldSpace({}) + Point(0, 40));
    EXPECT_FALSE(helper->isVisible());
    pass(1200ms);
    EXPECT_TRUE(top<ProductionSoldiersView_New>());
}

TEST_F(CityLooks, TheHelperCollectsOnlyWhereTheFieldOffersIt)
{
    FunBuildController::getInstance()->m_showOutPutPercent = 1000; // from 200 on
    FunBuildInfo& field = record(farm);
    // 3600 an hour is one a second, so the seconds since the last harvest are also the amount: 100
    // stays below the limit of 200 and 300 is above it.
    field.para1 = 3600;
    field.para2 = 9000;
    UIComponent* hud = UIComponent::getInstance();
    for (const auto& [stored, isOffered] : {std::pair(100, false), {300, true}})
    {
        field.refreshTime = worldTime() - stored;
        hud->onShowHelperView();
        const std::string offers = shownTexts(findIn<HelperBtnView>(hud));
        EXPECT_EQ(offers.find(localText("122000")) != std::string::npos, isOffered)
            << stored << ": " << offers;
    }
}

TEST_F(CityLooks, TheHelperOffersATaskAsLongAsTheBoardTakesOne)
{
    UIComponent* hud = UIComponent::getInstance();
    const std::string task = R"({"id": 7001, "uuid": "task", "state": 2})";
    std::string held = task;
    // The text grows after each round, so the round with count n sends n tasks. They are all
    // alike, yet each must count.
    for (int count = 1; count <= 6; ++count, held += ", " + task)
    {
        WorldTaskController::getInstance()->getDataFromSever(
            serverData(json(R"({"info": {"max_accept_count": 20, "accept_count": ?}, "data": [...]})",
                            count < 6 ? 9 : 0, held)));
        hud->onShowHelperView();
        EXPECT_THAT(textsShownIn(findIn<HelperBtnView>(hud)),
                    Contains(localText(count < 6 ? "122006" : "122007")))
            << count;
    }
}

TEST_F(CityLooks, ASpecialBuildingsRingShowsItsButtonsAndGreyPlaces)
{
    struct Case
    {
        int id, buttons;
    };
    auto* ring = findIn<SpeBuildBtnsView>(UIComponent::getInstance());
    ASSERT_TRUE(ring);
    // Each case opens over the one before, so another id changes the ring while the same id would
    // close it.
    for (const Case& c : {Case{SpeBuild::dragonTraining, 1}, Case{SpeBuild::brotherhood, 2},
                          Case{SpeBuild::monthCardShip, 2}, Case{SpeBuild::titans, 0}})
    {
        city->onShowSpeBtnsView(2000, 1500, c.id);
        pass(500ms);
        EXPECT_TRUE(ring->isShow(c.id));
        int buttons = 0;
        int places = 0;
        for (int i = 1; i <= 6; ++i)
        {
            buttons += node(ring, "m_btn" + std::to_string(i) + "Node")->isVisible();
            places += node(ring, "m_node" + std::to_string(i))->isVisible();
        }
        EXPECT_EQ(buttons, c.buttons) << c.id;
        EXPECT_EQ(places, 6 - c.buttons) << c.id;
        picture("SpecialRing" + std::to_string(c.id));
    }
    city->onShowSpeBtnsView(2000, 1500, SpeBuild::titans); // once more closes it
    pass(500ms);
    EXPECT_FALSE(ring->isVisible());
}
} // namespace
