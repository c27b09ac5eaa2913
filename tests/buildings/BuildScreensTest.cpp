/*
 * Walks through the build and upgrade panels over the whole city, reaching them by taps on places
 * and buttons and taking pictures on the way. A test first sets resources, building records or a
 * busy builder, then opens a panel and checks which buttons work and which question follows.
 * Panels may stay open at the end, since TearDown() uses them to check the log-out.
 */
#include "controller/FunBuildController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/ScrollView.h"
#include "kit/Figure.h"
#include "kit/Player.h"
#include "model/GlobalData.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "view/popup/buildings/BuildCreateView.h"
#include "view/popup/buildings/BuildUpgradeView.h"
#include "view/popup/buildings/UnlockItemInfoView.h"
#include "view/popup/dialogs/ConfirmDialogView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
// Buildings go by key, type * 1000 + place, as the tent 410000 at place 38. The field and the
// courtyard are bare places, where a tap opens the choice of buildings.
constexpr int castle = 400000000;
constexpr int academy = 403000003;
constexpr int stable = 424000010;
constexpr int tent = 410000038;
constexpr int field = 40;
constexpr int courtyard = 6;

/** The panels over the real city. Whatever a test leaves open is open when the player is logged out. */
class BuildScreens : public Player
{
protected:
    void TearDown() override
    {
        // The new login has to take open panels away. One that outlived it would get the touch
        // below and could send an order, which the check would then find.
        logInAnew();
        touch({320, 200}); // where the buttons were
        pass(1s);
        EXPECT_TRUE(server.sent("build.upgrade").empty() && server.sent("build.create").empty());
        Player::TearDown();
    }

    BuildUpgradeView* openUpgrade(int buildKey)
    {
        // The first tap brings up the buttons of the building, the second opens the panel. The
        // result is null if another view is on top.
        tapPlace(buildKey);
        tap(UIComponent::getInstance()->getFunBuildBtnview(), "m_btn1");
        return top<BuildUpgradeView>();
    }
    void occupyBuilder()
    {
        // A failure here leaves only this helper, not the test. The wait ends when the order is no
        // longer pending, so the builder is really at work when a panel is opened.
        ASSERT_TRUE(FunBuildController::getInstance()->startUpFunBuild(stable, 0, false, 0));
        await([] { return !record(stable).timedUpgradePending; });
    }
    Node* lastIn(Node* view, const char* list)
    {
        auto* rows = dynamic_cast<ScrollView*>(node(view, list)->getChildren().at(0));
        const auto& all = rows->getContainer()->getChildren();
        // The list must not be empty. In m_infoList the last row is the builder's while he is
        // busy.
        return all.at(all.size() - 1);
    }
};

using ChoiceScreen = BuildScreens;
using UpgradeScreen = BuildScreens;

TEST_F(ChoiceScreen, TheChoiceIsPagedByFingerAndByArrow)
{
    tapPlace(field);
    auto* choice = top<BuildCreateView>();
    picture("Build-choice-met");
    // The finger turns one page and the arrow another, which leads to the third.
    drag({500, 700}, {200, 700});
    pass(1s);
    tap(choice, "m_rightBtn");
    picture("Build-choice-third");
    tap(choice, "m_imeBuildBtn");
    EXPECT_TRUE(top<YesNoDialog>());
    picture("Build-choice-instant");
}

TEST_F(ChoiceScreen, TheButtonsFollowTheCityWithTheNextPage)
{
    occupyBuilder();
    GlobalData::shared()->resourceInfo.wood = 20;
    record(castle).level = 5;
    tapPlace(courtyard);
    picture("Build-choice-busy");
    auto* choice = top<BuildCreateView>();
    ASSERT_TRUE(choice);
    choice->getGuideNode("409000"); // which needs a castle of level 6
    pass(1s);
    picture("Build-choice-locked");
    EXPECT_FALSE(isEnabled(choice, "m_buildBtn"));
    // The castle reaches the needed level while the page is open. The button keeps its state even
    // as time passes, and only turning the page away and back reckons it anew.
    record(castle).level = 6;
    wait(10min);
    pass(2s);
    EXPECT_FALSE(isEnabled(choice, "m_buildBtn"));
    tap(choice, "m_leftBtn");
    tap(choice, "m_rightBtn");
    EXPECT_TRUE(isEnabled(choice, "m_buildBtn"));
}

TEST_F(UpgradeScreen, AnUpgradeThatLacksResourcesAndItemsOffersGold)
{
    GlobalData::shared()->resourceInfo.wood = 20;
    // Needs are parted by a bar, each with an id and a number joined by a semicolon.
    record(tent).item = "200801;9|200802;1";
    auto* view = openUpgrade(tent);
    picture("Build-upgrade-lacking");
    EXPECT_LT(figureIn(text(view, "m_inBtnGoldNum")), GlobalData::shared()->playerInfo.gold);
    tap(view, "m_upBtn");
    EXPECT_TRUE(top<ConfirmDialogView>());
    picture("Build-upgrade-gold");
}

TEST_F(UpgradeScreen, ABusyBuilderCanBeHurriedOrJoinedByAnother)
{
    occupyBuilder();
    auto* view = openUpgrade(academy);
    picture("Build-upgrade-busy");
    tap(lastIn(view, "m_infoList"), "m_touchBtn");
    picture("Build-upgrade-hurry");
    // Closes the question by a touch beside it, so that the panel is on top again for the next
    // tap.
    touch({320, 60});
    pass(1s);
    tap(top<BuildUpgradeView>(), "m_upBtn");
    EXPECT_TRUE(top<YesNoDialog>());
    picture("Build-upgrade-rent");
}

TEST_F(UpgradeScreen, TheCastleShowsWhatItOpens)
{
    record(castle).level = 1;
    record(castle).building = "419000;7|403000;2";
    auto* view = openUpgrade(castle);
    picture("Build-upgrade-unlocks");
    touch(lastIn(view, "m_iconList"));
    pass(1s);
    EXPECT_TRUE(top<UnlockItemInfoView>());
    picture("Build-unlock-preview");
}
} // namespace
