/*
 * Plays a saved formation from end to end through the screens. The player taps the flag in the
 * city, saves one soldier as the first formation, goes to the map and sends a march with it. The
 * two halves are joined by the stored SavedFormation, so the saving has to succeed before the map
 * is entered.
 */
#include "kit/Shown.h"
#include "rings/Rings.h"

#include "engine/files/UserDefaults.h"
#include "model/ArmyInfo.h"
#include "model/SavedFormation.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SpeBuild.h"
#include "view/popup/army/BattleView.h"
#include "view/popup/army/MarchFormationView.h"
#include "view/popup/army/NewTroopsView.h"
#include "view/popup/army/TroopsView.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
/** Begins in the city. */
class FormationsPlay : public Rings
{
protected:
    // Goes straight to Player's set-up and passes over that of Rings.
    void SetUp() override { Player::SetUp(); }
    bool beginsWithLogIn() const override { return true; }

    static UIComponent* hud() { return UIComponent::getInstance(); }
    void tapFlag()
    {
        const auto places = findAll<SpeBuild>(city());
        SpeBuild* flag = *std::ranges::find(places, SpeBuild::militaryFlag, &SpeBuild::getBuildId);
        const Point corner = flag->getParent()->getPosition();
        // The flag has to be brought into view before it can be touched.
        city()->onMoveToPos(corner.x, corner.y, 6, 0, 0.7f, false);
        touch(flag);
        pass(1s);
    }
    void enterMap()
    {
        // Must be set before the map opens; the key contains the player's uid.
        UserDefaults::shared()->setInt(player().uid + "isFirstPop", 1); // no introduction
        touch(node(hud(), "m_worldBtn"));
        await([] { return map() && map()->isRunning(); });
        awaitArea();
        pass(2s);
    }
};

TEST_F(FormationsPlay, TheCitysFlagLeadsToThemAndAMarchLeavesInTheSavedOne)
{
    meansToDiffer(); // about the castle
    record(FunBuildController::mainCityKey).level = 15;
    tapFlag();
    ASSERT_TRUE(top<NewTroopsView>());
    picture("city-troops");
    touch(findIn<Button>(top()));
    pass(1s);
    ASSERT_TRUE(top<TroopsView>());
    tap(top(), "m_formationBtn1");
    ASSERT_TRUE(top<MarchFormationView>());
    press(findDownwards<MarchFormationCell>(top()).at(0), "onAddClick");
    picture("city-formation");
    tap(top(), "m_marchBtn");
    // One press on the plus saved exactly one soldier, and the numbers on the map rest on that.
    ASSERT_EQ(SavedFormation(1).getTotal(), 1);
    // The three panels opened above lie on top of each other and are closed one at a time.
    for (int panels = 3; panels > 0; --panels)
        tap(hud(), "m_popupReturnBtn");
    ASSERT_EQ(popups(), 0);

    enterMap();
    tapTile(farm);
    choose(TileButtonOccupy);
    pass(1s);
    auto* march = top<BattleView>();
    ASSERT_TRUE(march);
    // Checked before the formation is chosen, so that the "1/" below is known to come from that
    // tap.
    EXPECT_NE(text(march, "m_msg1Label"), "1/");
    tap(march, "m_formationBtn1");
    picture("march-formation");
    EXPECT_EQ(text(march, "m_msg1Label"), "1/");
    tap(march, "m_marchBtn");
    // Sums the marching soldiers over every kind, because the formation does not say here which
    // kind it holds.
    int away = 0;
    for (const auto& [id, soldiers] : GlobalData::shared()->armyMap)
        away += soldiers.march;
    EXPECT_EQ(away, 1);
}
} // namespace
