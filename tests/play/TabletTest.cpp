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

    tap(UIComponent::getInstance(), "m_cityStoreBtn");
    EXPECT_TRUE(top<StoreView>());
    picture("TabletBag");
}
