/*
 * Brings a player into the city on a tablet's window and opens the bag with two taps, the first on
 * the player's panel.
 */
#include "engine/director/Director.h"
#include "kit/OnTablet.h"
#include "kit/Player.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/store/StoreView.h"

using PlayerOnTablet = OnTablet<Player>;

TEST_F(PlayerOnTablet, ArrivesInAWideCityAndOpensTheBagByTouch)
{
    ASSERT_TRUE(CCCommonUtils::isIosAndroidPad());
    EXPECT_EQ(Director::shared()->getWinSize(), Size(1536, 2048));
    picture("TabletCity");
    const Node* alliance = UIComponent::getInstance()->m_allianceNode;
    // The empty braces are the node's own origin, so this is where it begins on the screen.
    EXPECT_GT(alliance->convertToWorldSpace({}).x, 1200); // the display is as wide as the window

    tap(UIComponent::getInstance(), "m_playerBG");
    tap(UIComponent::getInstance(), "m_bagBtn");
    EXPECT_TRUE(top<StoreView>());
    picture("TabletBag");
}
