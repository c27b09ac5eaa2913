/*
 * Runs the battle that a new account sees before the tutorial and checks the handover to the city.
 * While the battle lasts the display is hidden and the field music plays; afterwards both change
 * and the tutorial stands at its first step. One fixture uses the game's own script, the other
 * puts a short script in its place that stops for tutorial steps. Both prepare their data before
 * the login, since the battle starts with it.
 */
#include "controller/GuideController.h"
#include "controller/SoundController.h"
#include "engine/files/CCFileUtils.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Player.h"
#include "model/GlobalData.h"
#include "scene/battle/BattlefieldSceneNew.h"
#include "scene/battle/GuideUnit.h"
#include "view/popup/hud/UIComponent.h"

namespace
{
/** What a new account sees first. */
class FirstBattle : public Player
{
protected:
    void begin() override
    {
        // The kind of account has to be chosen before the login in Player::begin().
        Server::beginsAs("new");
        Player::begin();
    }

    BattlefieldSceneNew* battle() { return findIn<BattlefieldSceneNew>(static_cast<Node*>(scene())); }
    static std::string step() { return GuideController::share()->getCurGuideID(); }
};

/** In it, the script waits for the tutorial. */
class WaitingBattle : public FirstBattle
{
protected:
    // The script is written under the name the game looks for, and its folder is put in front of
    // the search paths. The empty second path keeps the other files reachable. All of it must be
    // done before the login starts the battle.
    void begin() override
    {
        const std::string folder = CCFileUtils::shared()->getWritablePath() + "scripts/";
        std::filesystem::create_directories(folder + "local");
        CCFileUtils::writeFile(folder + "local/guide_battle.xml", R"(<database>
            <Group id="people"><p id="10000" born="0.1" type="1" png="1" resource="a010_0" position="2500,900|2500,1900"
                speed="50" action="0.1,4,5"/></Group>
            <Group id="Operation">
                <o id="20000" born="1" type="7" isPause="1" guideId="no such step"/>
                <o id="20001" born="2" type="7" isPause="1" guideId="3900310"/>
                <o id="20002" born="3" type="3"/></Group></database>)");
        CCFileUtils::shared()->setSearchPaths({folder, ""});
        FirstBattle::begin();
    }
    void TearDown() override
    {
        // The search paths outlive the test, so the next one would find this script without the
        // reset.
        CCFileUtils::shared()->setSearchPaths({""});
        FirstBattle::TearDown();
    }
};
} // namespace

TEST_F(FirstBattle, IsFoughtBeforeTheTutorialBegins)
{
    ASSERT_TRUE(battle());
    EXPECT_FALSE(UIComponent::getInstance()->isVisible());
    EXPECT_EQ(SoundController::sharedSound()->getBG_NAME(), "m_field");
    // The loop stops as soon as the battle is gone and gives up after 20 seconds. Counting from 10
    // keeps the numbers at two digits, so the pictures sort in order.
    for (int i = 0; battle() && i < 20; ++i)
    {
        picture("first-battle-" + std::to_string(10 + i));
        pass(1s);
    }
    EXPECT_FALSE(battle());
    EXPECT_TRUE(UIComponent::getInstance()->isVisible());
    EXPECT_EQ(SoundController::sharedSound()->getBG_NAME(), "m_city");
    EXPECT_EQ(step(), "3010100");
}

TEST_F(FirstBattle, IsOverForWhoLeavesIt)
{
    ASSERT_TRUE(battle());
    logInAgain();
    EXPECT_FALSE(battle());
    EXPECT_EQ(SoundController::sharedSound()->getBG_NAME(), "m_city");
    EXPECT_TRUE(UIComponent::getInstance()->isVisible());
    EXPECT_EQ(step(), "3010100");
}

TEST_F(WaitingBattle, GoesOnWhenTheTutorialsStepIsOver)
{
    madeUp({"no such step"});
    // Four seconds have passed, and an unknown step has not held it up.
    ASSERT_TRUE(battle());
    EXPECT_EQ(step(), "3900310");
    const GuideUnit* soldier = findIn<GuideUnit>(battle());
    const Point place = soldier->getSprPosition();
    // He walks from about 0.3 s at 50 a second. Held up at second 1 he would stand near 935;
    // stopped at second 2 he stands near 985.
    EXPECT_GT(place.y, 950);
    pass(500ms);
    EXPECT_EQ(soldier->getSprPosition(), place);
    // This releases the pause at second 2. The script ends at second 3, so the 2.5 s that follow
    // are enough for it to finish.
    GuideController::share()->next();
    pass(500ms);
    EXPECT_GT(soldier->getSprPosition().y, place.y + 10);
    pass(2s);
    EXPECT_FALSE(battle());
    EXPECT_EQ(step(), "3010100");
}
