/*
 * Opens the ring of each building in a running city and checks that every promised button brings
 * up its panel, then does the same for places that open a panel without a ring. Two tables say
 * what is expected, and the tests walk through them, so a new building or button needs a new row.
 * After each tap the panel on top is compared and everything is closed, since the next tap needs a
 * clear view of the city. A second fixture repeats the city on a small tablet to check that the
 * ring leaves the building's name uncovered.
 */
#include "controller/FunBuildController.h"
#include "controller/GameController.h"
#include "controller/SceneController.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SpeBuild.h"
#include "view/popup/DailyActive/DailyActiveView.h"
#include "view/popup/alliance/AllianceHelpView.h"
#include "view/popup/alliance/AllianceMarketView.h"
#include "view/popup/alliance/AllianceWarView.h"
#include "view/popup/alliance/YuanJunDetailView.h"
#include "view/popup/army/BuildingHospitalPopUpView.h"
#include "view/popup/army/CityDefenseView.h"
#include "view/popup/army/NewTroopsView.h"
#include "view/popup/army/ProductionSoldiersView_New.h"
#include "view/popup/army/WatchtowerView.h"
#include "view/popup/buildings/BuildUpgradeView.h"
#include "view/popup/buildings/ChooseUnlockBigTile.h"
#include "view/popup/buildings/FunBuildView.h"
#include "view/popup/city/MainCityView.h"
#include "view/popup/city/SacrificePopUpView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/equipment/EquipSiteView.h"
#include "view/popup/equipment/EquipmentBagView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/items/ItemStatusView.h"
#include "view/popup/monsters/HuntMonsterView.h"
#include "view/popup/research/ScienceView.h"
#include "view/popup/store/MerchantView.h"
#include "view/popup/world/WorldTaskPopView.h"

namespace
{
// The values are the numbers in the node names: the test joins them to "m_btn", so purpose taps
// m_btn3. The enum is unscoped because std::to_string needs the plain number.
enum Button
{
    upgrade = 1,
    details = 2,
    purpose = 3,
    second = 4,
    land = 6
};
// No building has type 0, so it can mark the rows that hold for all of them.
constexpr int everyBuilding = 0;
constexpr int guardhouse = 405000;

// Tells whether the popup is of the given class or derived from it; no popup at all counts as no.
// Each use is a plain function of one signature, which lets the tables hold pointers to it.
template <class View>
bool opens(PopupBaseView* top)
{
    return dynamic_cast<View*>(top);
}

/** What each button of each building's ring promises. */
struct Promise
{
    int type;
    Button button;
    bool (*isKept)(PopupBaseView* top);
};
// A building may have several rows, and the ones for every building come on top: the castle is
// tapped five times. A type without a purpose row must not show button 3; only the guardhouse is
// exempt from that.
constexpr Promise promises[] = {
    {everyBuilding, upgrade, opens<BuildUpgradeView>},
    {everyBuilding, details, opens<FunBuildView>},
    {400000, purpose, opens<MainCityView>},
    {400000, second, opens<ItemStatusView>},
    {400000, land, opens<ChooseUnlockBigTile>},
    {401000, purpose, opens<AllianceMarketView>},
    {402000, purpose, opens<AllianceHelpView>},
    {402000, second, opens<YuanJunDetailView>},
    {403000, purpose, opens<ScienceView>},
    {407000, purpose, opens<AllianceWarView>},
    {411000, purpose, opens<BuildingHospitalPopUpView>},
    {412000, purpose, opens<YesNoDialog>},
    {413000, purpose, opens<YesNoDialog>},
    {414000, purpose, opens<YesNoDialog>},
    {415000, purpose, opens<YesNoDialog>},
    {416000, purpose, opens<ProductionSoldiersView_New>},
    {417000, purpose, opens<WatchtowerView>},
    {417000, second, opens<HuntMonsterView>},
    {419000, purpose, opens<CityDefenseView>},
    {423000, purpose, opens<ProductionSoldiersView_New>},
    {424000, purpose, opens<ProductionSoldiersView_New>},
    {425000, purpose, opens<ProductionSoldiersView_New>},
    {426000, purpose, opens<ProductionSoldiersView_New>},
    {428000, purpose, opens<SacrificePopUpView>},
    {429000, purpose, opens<EquipSiteView>},
    {429000, second, opens<EquipmentBagView>},
};

/** What has no ring opens its panel at once. */
struct Place
{
    int id;
    bool (*isKept)(PopupBaseView* top);
};
// 9981 and 9986 are not among the zones that SetUp opens, so a tap on them still meets a closed
// zone.
constexpr Place places[] = {
    {SpeBuild::militaryFlag, opens<NewTroopsView>},
    {SpeBuild::tavern, opens<DailyActiveView>},
    {SpeBuild::merchant, opens<MerchantView>},
    {SpeBuild::worldTaskBoard, opens<WorldTaskPopView>},
    {9981, opens<ChooseUnlockBigTile>},
    {9986, opens<YesNoDialog>}, // a zone for members of an alliance
};

/** One building of each type that has a ring. */
class CityButtons : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        GlobalData::shared()->buildingPicStyle = 2;
        GlobalData::shared()->maxBuildingLevel = 30;
        // Joins one record per building, with a comma before each but the first. The castle gets
        // level 20 and all others level 3.
        std::string list;
        for (const auto& [type, slot] : buildings)
            list += (list.empty() ? "" : ",") +
                    json(R"({"itemId": ?, "pos": ?, "level": ?, "uuid": ?, "lockState": 1, "para2": 90000})",
                         type, slot, type == 400000 ? 20 : 3, "b" + std::to_string(slot));
        // The records have to be there before the scene is entered, because the city takes its
        // buildings from them.
        FunBuildController::getInstance()->retDataFromServer(
            serverData(json(R"({"building": [...]})", list)));
        FunBuildController::getInstance()->m_showOutPutPercent = 50; // no harvest waits
        for (const int zone : {9982, 9985})                          // where the tavern and the board stand
            FunBuildController::getInstance()->m_bigTiles[zone].setOpen();
        SceneController::getInstance()->addGUI();
        SceneController::getInstance()->gotoScene(SceneController::sceneCity);
        pass(500ms);
        // Fetched after the wait, since the scene has to be up before its pointer can be taken.
        city = SceneController::getInstance()->getImperialScene();
        ASSERT_TRUE(city);
        ring = UIComponent::getInstance()->getFunBuildBtnview();
        ASSERT_TRUE(ring);
    }
    void TearDown() override
    {
        SceneController::getInstance()->removeGUI();
        Game::TearDown();
        // The records go last, when the GUI that reads them has been removed.
        FunBuildController::purgeData();
    }

    void tapBuilding(int slot)
    {
        // The test taps the same building several times running, so the last one is forgotten
        // first and each tap counts as a first.
        city->onResetLastBuildId();
        // Aims a little below the centre of the tile, by 0.16 of the height.
        const Point place = city->getTileCenterPos(slot) - Point(0, 0.16f * height);
        city->onMoveToPos(place.x, place.y, 6, 0, 0.7f, false);
        // Turned into a screen position only now, because the move above has shifted the city
        // under the screen.
        touch(city->convertToWorldSpace(city->onGetSceenPt(place.x, place.y)));
        pass(900ms);
    }

    void tapPlace(int id)
    {
        // An id that is not found taps nothing; the caller then notices, as no panel is on top.
        for (SpeBuild* building : findAll<SpeBuild>(city))
        {
            if (building->getBuildId() != id)
                continue;
            // The parent stands at the lower left corner, so half the size is added to reach the
            // middle: a corner at (100, 200) and a size of 80 by 60 give (140, 230).
            const Point corner = building->getParent()->getPosition();
            const Size size = building->getContentSize();
            city->onMoveToPos(corner.x + size.width / 2, corner.y + size.height / 2, 6, 0, 0.7f, false);
            touch(building);
            pass(900ms);
        }
    }
    void expectOnTop(bool (*isIt)(PopupBaseView* top), const std::string& what)
    {
        // Has to come before closeAll, which removes the very panel in question.
        EXPECT_TRUE(isIt(top())) << what;
        closeAll();
        GameController::getInstance()->removeWaitInterface(); // no server answers
        pass(100ms);
    }

    // Type and place. The key of a record is made of both, as 423000 on place 9 gives 423000009.
    static constexpr std::pair<int, int> buildings[] = {
        {400000, 0},  {419000, 1},  {401000, 16}, {402000, 15}, {403000, 3},  {405000, 5}, {407000, 13},
        {411000, 31}, {412000, 36}, {413000, 27}, {414000, 37}, {415000, 26}, {416000, 4}, {417000, 14},
        {423000, 9},  {424000, 10}, {425000, 11}, {426000, 12}, {428000, 20}, {429000, 7}};
    ImperialScene* city = nullptr;
    FunBuildBtnsView* ring = nullptr;
};

TEST_F(CityButtons, OpenWhatTheyPromise)
{
    for (const auto& [type, slot] : buildings)
    {
        for (const Promise& promise : promises)
        {
            if (promise.type != everyBuilding && promise.type != type)
                continue;
            const std::string what = std::to_string(type) + ", button " + std::to_string(promise.button);
            // The ring is opened afresh for each button, because the panel opened by the last one
            // has taken its place.
            tapBuilding(slot);
            ASSERT_TRUE(ring->isShow(type * 1000 + slot)) << what;
            tap(ring, "m_btn" + std::to_string(promise.button));
            expectOnTop(promise.isKept, what);
        }
    }
    // The first round proves that promised buttons work; this one also looks for a button 3 that
    // nobody has promised.
    for (const auto& [type, slot] : buildings)
    {
        // Rows for every building need no look here, as they concern only the buttons upgrade and
        // details. The binding is copied under its own name because not all compilers let a lambda
        // capture it directly.
        const bool isPromised =
            std::ranges::any_of(promises, [type = type](const Promise& promise)
                                { return promise.type == type && promise.button == purpose; });
        tapBuilding(slot);
        if (type == guardhouse) // its purpose only closes the ring
        {
            picture("RingOfTheGuardhouse");
            touch(node(ring, "m_btn3"));
            EXPECT_FALSE(ring->isVisible());
            EXPECT_EQ(popups(), 0);
            // Skips the comparison below: the guardhouse has a button 3 but no row, so it would
            // count as a mistake.
            continue;
        }
        EXPECT_EQ(shows(ring, "m_btn3"), isPromised) << type;
        // Closes the ring without opening anything, so that the next building can be tapped.
        ring->onHideShadow(true);
    }
    for (const Place& place : places)
    {
        tapPlace(place.id);
        expectOnTop(place.isKept, std::to_string(place.id));
    }
}

// The same city on a screen of 3 to 4, where the ring has less height to spread in than on a tall
// phone.
class CityButtonsOnASmallTablet : public CityButtons
{
    Size pixels() const override { return {768, 1024}; }
};

TEST_F(CityButtonsOnASmallTablet, LeaveTheNameOfTheBuildingToBeSeen)
{
    // The class serves twice: the ring with the buttons belongs to the UIComponent, while the
    // single one inside the city carries the name plate.
    const std::vector<FunBuildBtnsView*> plates = findAll<FunBuildBtnsView>(city);
    ASSERT_EQ(plates.size(), 1u);
    for (const int slot : {0, 3, 4, 9, 31})
    {
        tapBuilding(slot);
        ASSERT_TRUE(ring->isVisible()) << slot;
        // The text under the tip node is the highest thing to clear: the lower edge of the name
        // must lie above its upper edge. Both are compared on the screen, since the two nodes hang
        // in different parents.
        const Node* words = node(ring, "m_npcTipNode")->getChildren().front();
        const Node* name = node(plates.front(), "m_nameBgSpr");
        EXPECT_GT(name->convertToWorldSpace({}).y,
                  words->convertToWorldSpace({0, words->getContentSize().height}).y)
            << slot;
        picture("Ring" + std::to_string(slot));
        ring->onHideShadow(true);
        pass(500ms);
    }
}
} // namespace
