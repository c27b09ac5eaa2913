/*
 * Checks what the tutorial needs from the city: finding the node that a step names, bringing it
 * into view and playing the arrival of the backup troops. The fixture builds a small city from
 * server data and enters it, much as for the tests of the city itself but without a wall. The
 * steps find their targets by item id, slot or name, and the guide's notices show how far a scene
 * has got.
 */
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/GuideController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/draw/Sprite.h"
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/ServerData.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/dialogs/TipsView.h"

using testing::ElementsAre;

namespace
{
constexpr int farm = 415000033;
constexpr int barracks = 423000034;

/** What the tutorial asks of the city. */
class CityTutorial : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        GlobalData::shared()->buildingPicStyle = 2;
        FunBuildController::getInstance()->retDataFromServer(serverData(R"({"building": [
            {"itemId": 400000, "pos": 0, "level": 5, "uuid": "castle"},
            {"itemId": 415000, "pos": 33, "level": 3, "uuid": "farm"},
            {"itemId": 423000, "pos": 34, "level": 3, "uuid": "barracks"}]})"));
        SceneController::getInstance()->gotoScene(SceneController::sceneCity);
        pass(100ms);
        city = SceneController::getInstance()->getImperialScene();
        ASSERT_TRUE(city);
    }

    ImperialScene* city = nullptr;
};
} // namespace

TEST_F(CityTutorial, StepsFindBuildingsAndFreePlaces)
{
    FunBuild* fields = city->getFunBuildById(farm);
    // For the farm the search gives its picture, for the barracks the building node itself.
    EXPECT_EQ(city->getBuildById(415000), fields->getPicture());
    EXPECT_EQ(city->getBuildById(423000), city->getFunBuildById(barracks));
    EXPECT_TRUE(city->getUnMoveScence()) << "the pointer would lose what it points at";
    // Slot 40 is free and is found; 33 below is taken by the farm, and 424000 has not been built.
    EXPECT_TRUE(city->getBuildById(40));
    for (const int missing : {33, 424000, 9990013, 9993})
        EXPECT_FALSE(city->getBuildById(missing)) << missing;
    EXPECT_FALSE(city->getBuildNameById(423000, "roof"));
}

TEST_F(CityTutorial, NothingIsPointedAtUnderAPopup)
{
    const auto findsHarvest = []
    { return GuideController::share()->getNode("BU_415000_collect") != nullptr; };
    // The harvest can be pointed at only after the city has run for a while.
    pass(2s);
    EXPECT_TRUE(findsHarvest());
    PopupViewController::getInstance()->addPopupView(TipsView::create("a", 1));
    EXPECT_FALSE(findsHarvest()) << "the player could neither reach it nor close the popup";
    closeAll();
    EXPECT_TRUE(findsHarvest());
}

TEST_F(CityTutorial, TheCameraShowsTheBuildingThatAStepMeans)
{
    city->onMoveToBuild(423000, true);
    // The camera has to have arrived before its position is read.
    pass(1100ms);
    const FunBuild* building = city->getFunBuildById(barracks);
    const Point corner = building->getParent()->getPosition();
    // The parent's position is the corner of the building, so half its width and height are added
    // to get the middle.
    const Point shown = city->onGetSceenPt(corner.x + static_cast<float>(building->m_mainNodeW) / 2,
                                           corner.y + static_cast<float>(building->m_mainNodeH) / 2);
    EXPECT_NEAR(shown.x, width / 2, 5);
}

TEST_F(CityTutorial, BackupTroopsMarchInAndAreThePlayersOwn)
{
    const Listener guide({GuideController::guideIndexChange});
    // Starts at 7 to show that the number is replaced: the end result is 300, not 307.
    GlobalData::shared()->armyMap["107100"].free = 7;
    city->showBackupTroopCartoon();
    pass(8s);
    EXPECT_THAT(guide.heard, ElementsAre("backup_troops"));
    // The second notice belongs to this call; the first part alone stops after "backup_troops".
    city->troopsEnterCity();
    pass(12s);
    EXPECT_THAT(guide.heard, ElementsAre("backup_troops", "backup_troops2"));
    pass(6s);
    EXPECT_EQ(GlobalData::shared()->armyMap["107100"].free, 300);
    // Asked with contains(), because indexing would create the very entry that must not be there.
    EXPECT_FALSE(GlobalData::shared()->armyMap.contains("107200"));
}
