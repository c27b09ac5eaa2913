/*
 * Plays through a player's first steps in the city: a free place gets a building, the academy
 * grows by a level and the farm gives food. The steps share one game and run in order, and they
 * check the commands the server got, the player's records and the texts on the screen.
 */
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FunBuildController.h"
#include "controller/PopupViewController.h"
#include "controller/SceneController.h"
#include "engine/text/SystemLabel.h"
#include "kit/Player.h"
#include "model/GlobalData.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/ImperialScene.h"
#include "view/popup/BuildCreateView.h"
#include "view/popup/BuildUpgradeView.h"
#include "view/popup/UIComponent.h"
#include "view/popup/YesNoDialog.h"

namespace
{
constexpr int freePlace = 40;
constexpr int farm = 415000033;
constexpr int academy = 403000003;

class FirstMinutes : public Player
{
protected:
    /** The bubble that appeared last tells the time that is left. */
    void expectCountdown()
    {
        const auto* time = node<CCLabelQJ>(city(), "m_timeLabel");
        const std::string before = time->getString();
        pass(1100ms);
        // The texts are compared character by character, which orders times of equal width as
        // their numbers: "00:00:09" is less than "00:00:10". More than a second has passed, so the
        // seconds must have changed.
        EXPECT_LT(std::string(time->getString()), before);
    }
};

TEST_F(FirstMinutes, ABuildingRisesAnotherGrowsAndAStoreIsEmptied)
{
    // A free place gets its building.
    tapPlace(freePlace);
    picture("FirstMinutes-1-choice");
    auto* choice = top<BuildCreateView>();
    ASSERT_TRUE(choice);
    touch(node(choice, "m_buildBtn"));
    pass(4s);
    // The check must end the test on failure, because the first of these commands is read below.
    ASSERT_EQ(server.sent("build.create").size(), 1u);
    EXPECT_EQ(popups(), 0);
    // A building's key is its item's id times 1000 plus its place: item 415000 on place 40 gives
    // 415000040.
    const int built = atoi(server.sent("build.create")[0]["itemId"].c_str()) * 1000 + freePlace;
    ASSERT_EQ(record(built).state, FunBuildInfo::constructing);
    picture("FirstMinutes-2-site");
    expectCountdown();

    // So short a work ends with a tap.
    tapPlace(built);
    pass(2s);
    picture("FirstMinutes-3-built");
    EXPECT_EQ(server.sent("queue.ccd").size(), 1u);
    EXPECT_STREQ(node<SystemLabel>(UIComponent::getInstance(), "m_title")->getString(),
                 "Lumber Mill Lv1 is finished!");
    EXPECT_EQ(record(built).state, FunBuildInfo::idle);
    EXPECT_EQ(record(built).level, 1);

    // The ring leads to the upgrade.
    tapPlace(academy);
    picture("FirstMinutes-4-ring");
    touch(node(UIComponent::getInstance()->getFunBuildBtnview(), "m_btn1"));
    pass(1s);
    picture("FirstMinutes-5-upgrade");
    auto* upgrade = top<BuildUpgradeView>();
    ASSERT_TRUE(upgrade);
    // Noted before the tap, since the end of the work is measured against it.
    const int level = record(academy).level;
    touch(node(upgrade, "m_upBtn"));
    pass(2s);
    EXPECT_EQ(popups(), 0);
    ASSERT_EQ(record(academy).state, FunBuildInfo::upgrading);
    picture("FirstMinutes-6-upgrading");
    expectCountdown();
    // Unlike the first building, this work is not ended by a tap; its time has to run out.
    wait(5min);
    pass(2s);
    picture("FirstMinutes-7-upgraded");
    EXPECT_EQ(record(academy).state, FunBuildInfo::idle);
    EXPECT_EQ(record(academy).level, level + 1);

    // The farm has something to give.
    const int food = GlobalData::shared()->resourceInfo.food;
    tapPlace(farm);
    picture("FirstMinutes-collected");
    EXPECT_GT(GlobalData::shared()->resourceInfo.food, food);
}
} // namespace
