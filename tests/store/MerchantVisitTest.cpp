/*
 * Visits the merchant's stall in the player's city and checks that his goods outlast a closed
 * panel and two hours. The stall is reached by a touch on the map, and the offers are read from
 * ToolController.
 */
#include "controller/ToolController.h"
#include "kit/Player.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/SpeBuild.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/store/MerchantView.h"

namespace
{
/** The travelling merchant has his stall in the grown city. */
class MerchantVisit : public Player
{
protected:
    static std::vector<MerchantToolInfo>& offers() { return ToolController::getInstance()->m_merchantItems; }
};
} // namespace

TEST_F(MerchantVisit, HeIsThereAllDayWithGoodsThatOnlyGoldChanges)
{
    city()->onMoveToSpeBuildAndPlay(SpeBuild::merchant, false);
    pass(2s);
    const SpeBuild* stall = city()->getSpeBuildById(SpeBuild::merchant);
    ASSERT_TRUE(stall && stall->isVisible());
    picture("Merchant-stall");
    // The middle is reckoned in the stall's own coordinates, then converted to the screen's for
    // the touch.
    const Point middle(static_cast<float>(stall->m_width) / 2, static_cast<float>(stall->m_height) / 2);
    touch(stall->convertToWorldSpace(middle));
    pass(2s);
    auto* view = top<MerchantView>();
    ASSERT_TRUE(view);
    picture("Merchant-offers");
    const int first = offers().at(0).itemId;

    wait(7200s);
    // With the list emptied, the offer compared below must have been fetched anew.
    ToolController::getInstance()->m_merchantItems.clear();
    tap(UIComponent::getInstance(), "m_popupReturnBtn");
    EXPECT_EQ(popups(), 0);
    touch(stall->convertToWorldSpace(middle));
    pass(2s);
    EXPECT_EQ(offers().at(0).itemId, first);
}
