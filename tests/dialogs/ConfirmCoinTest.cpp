/*
 * Checks the dialog that appears when gold is short: which store offer it advertises and how it is
 * closed. The fixture replaces the shared list of offers with a few made from short rows, and each
 * view is then created anew so that it chooses from that list.
 */
#include "Ext/Everyday.h"
#include "controller/PopupViewController.h"
#include "kit/Game.h"
#include "model/GlobalData.h"
#include "model/GoldExchangeItem.h"
#include "view/popup/dialogs/ConfirmCoinView.h"
#include "view/popup/dialogs/YesNoDialog.h"

class ShortOfGold : public Game
{
protected:
    struct Offer
    {
        const char* type;
        const char* banner;
        int priority;
        int secondsLeft;
        bool bought;
    };
    /** They are called Stone, Wood, Iron and Food. */
    static void storeHas(const std::vector<Offer>& offers)
    {
        auto& items = GlobalData::shared()->goldExchangeItems;
        items.clear();
        for (const Offer& each : offers)
        {
            // The id is taken from the size before the entry is added, so the offers get "0", "1"
            // and so on in order, and the name tells which one was chosen.
            const std::string id = std::to_string(items.size());
            GoldExchangeItem& item = items[id];
            item.type = each.type;
            item.popup_image = each.banner;
            item.popup = each.priority;
            // With 0 seconds left an offer has already ended.
            item.end = worldTime() + each.secondsLeft;
            item.bought = each.bought;
            item.name = "10201" + id;
        }
    }
};

TEST_F(ShortOfGold, TheBestRunningOfferIsOnShow)
{
    // The second case has priorities 1, 5 and 5, and the first of the two best wins. In the third,
    // type "3" comes before type "1" even with priority 0 against 9. The fourth rules out a
    // "close" banner, an ended offer, a bought one and type "5"; the fifth an empty and a "hide"
    // banner.
    const struct
    {
        std::vector<Offer> offers;
        const char* shown;
    } cases[] = {
        {{}, ""},
        {{{"3", "a", 1, 60, false}, {"3", "a", 5, 60, false}, {"3", "a", 5, 60, false}}, "Wood"},
        {{{"1", "a", 9, 60, false}, {"3", "a", 0, 60, false}}, "Wood"},
        {{{"3", "close", 9, 60, false},
          {"3", "a", 9, 0, false},
          {"3", "a", 9, 60, true},
          {"5", "a", 9, 60, false}},
         ""},
        {{{"1", "", 9, 60, false}, {"1", "hide", 9, 60, false}, {"1", "a", 1, 60, false}}, "Iron"},
    };
    for (const auto& each : cases)
    {
        storeHas(each.offers);
        auto* view = ConfirmCoinView::create();
        EXPECT_EQ(text(view, "m_titleLabel"), each.shown);
    }
}

TEST_F(ShortOfGold, ATapBesideClosesIt)
{
    YesNoDialog::gotoPayTips();
    auto* popups = PopupViewController::getInstance();
    ASSERT_EQ(popups->getCurrViewCount(), 1);
    PopupBaseView* view = top();
    EXPECT_FALSE(node(view, "m_confirmBtnFree")->isVisible());
    EXPECT_EQ(node(view, "m_confirmBtn")->getPositionX(), 0);
    // The first tap lands on the dialog and must leave it open; the second lands above it.
    touch({320, 600});
    EXPECT_EQ(popups->getCurrViewCount(), 1);
    touch({320, 1100});
    EXPECT_EQ(popups->getCurrViewCount(), 0);
}
