/*
 * Checks small parts of the display on their own: two currency counters, whose text is read frame
 * by frame while it rolls to a new amount, and the title bar, opened anew for each mode. Nodes are
 * looked up by name, and the tests move time on themselves with frame() and pass().
 */
#include "Ext/GUI/CCLabelQJ.h"
#include "kit/Game.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/hud/UIComponentGold.h"
#include "view/popup/hud/UIComponentLongJing.h"
#include "view/popup/hud/UIComponentOldTitle.h"

class HudParts : public Game
{
protected:
    /** What a counter shows, step by step, until it rests. */
    std::vector<std::string> roll(CurrencyCounter* counter, int amount, size_t steps)
    {
        counter->setGoldValue(amount);
        std::vector<std::string> numbers;
        // Repeated texts are dropped, so the loop ends once `steps` changes have been seen; ask
        // for no more than the roll has.
        while (numbers.size() < steps)
        {
            frame();
            if (numbers.empty() || numbers.back() != text(counter, "m_goldNum"))
                numbers.push_back(text(counter, "m_goldNum"));
        }
        return numbers;
    }
};

TEST_F(HudParts, AmountsRollInAndSlowDown)
{
    auto* gold = open<UIComponentGold>(1000);
    EXPECT_EQ(text(gold, "m_goldNum"), "1,000");
    // Half of what is left goes first, rounded so that 125 becomes 63; with 16 left the step is 5,
    // and with 11 left it is 1.
    EXPECT_EQ(roll(gold, 0, 10),
              (std::vector<std::string>{"1,000", "500", "250", "125", "63", "32", "16", "11", "10", "9"}));
    EXPECT_FALSE(node(gold, "m_goldStar")->isVisible());
    gold->setGoldValue(12); // while it rolls
    pass(1s);
    EXPECT_EQ(text(gold, "m_goldNum"), "12");
    EXPECT_TRUE(node(gold, "m_goldStar")->isVisible());
    EXPECT_EQ(node(gold, "m_goldIcon")->getScaleX(), 1);
    // A negative amount is ignored.
    gold->setGoldValue(-5);
    pass(1s);
    EXPECT_EQ(text(gold, "m_goldNum"), "12");

    auto* crystals = open<UIComponentLongJing>(0);
    EXPECT_EQ(roll(crystals, 20, 4), (std::vector<std::string>{"0", "5", "6", "7"}));
}

TEST_F(HudParts, TheTitleBarFollowsTheModeItWasMadeFor)
{
    const struct
    {
        int mode;
        bool title;
        bool resources;
    } cases[] = {{0, true, false}, {6, true, true}, {7, false, true}, {12, true, false}};
    for (const auto& each : cases)
    {
        SCOPED_TRACE(each.mode);
        auto* bar = open<UIComponentOldTitle>(each.mode);
        bar->setDelegate(UIComponent::getInstance());
        EXPECT_EQ(bar->m_popupTitleName->isVisible(), each.title);
        EXPECT_EQ(node(bar, "m_UserNode")->isVisible(), each.resources);
        // The second background is there exactly when the resources are not.
        EXPECT_EQ(node(bar, "m_popupTitleBg2")->isVisible(), !each.resources);
        press(bar, "onPopupReturnClick");
        bar->removeFromParent();
    }
}
