/*
 * Checks buying in the alliance shop, for the player himself with his own points and for the
 * alliance's stock with its points. Goods are found by their shown names, so a test taps an item
 * wherever the list has placed it. openShop must run first, as goods and tapGood search the view
 * it sets. After a purchase the tests compare the items owned, the points and the stock, and check
 * that the shop is still on top.
 */
#include "view/popup/alliance/AllianceShopView.h"

#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/control/EditBox.h"
#include "kit/Find.h"
#include "kit/Player.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllToolNumSelectView.h"
#include "view/popup/alliance/AllianceShopCell.h"
#include "view/popup/store/StoreBuyConfirmDialog.h"

#include <gmock/gmock.h>

namespace
{
constexpr int fiveMinutes = 200201; // 40 points, 12 of them in stock
constexpr int shield = 200601;      // 1500 points, one
constexpr int chest = 200501;       // 150 points, without limit
constexpr auto flight = 6s;         // of what was bought

/** The local server's player: of rank 4, with 1,800 points of his own. */
class AllianceShop : public Player
{
protected:
    static AllianceInfo& own() { return AllianceInfo::own(); }
    static ToolInfo& item(int id) { return ToolController::getInstance()->getToolInfoById(id); }
    void openShop()
    {
        view = openPanel<AllianceShopView>(0, 1);
        pass(1s);
    }
    /** The names from the top left on. */
    std::vector<std::string> goods()
    {
        std::vector<std::string> names;
        for (auto* row : findDownwards<AllianceShopCell>(view))
            for (const char* slot : {"1", "2", "3"})
                if (node(row, std::string("m_upnode") + slot)->isVisible())
                    names.emplace_back(text(row, std::string("m_nameText") + slot));
        return names;
    }
    // Turns the place in the list into row and slot: place 4 is row 1 (4 / 3) and slot 2 (4 % 3 +
    // 1). This holds as long as no hidden slot lies between visible ones. A missing good ends only
    // this helper, and the test goes on after the failure.
    void tapGood(int id)
    {
        const std::vector<std::string> names = goods();
        const auto place = std::ranges::find(names, item(id).getName()) - names.begin();
        ASSERT_LT(place, static_cast<long>(names.size()));
        tap(findDownwards<AllianceShopCell>(view).at(place / 3), "m_hintNode" + std::to_string(place % 3 + 1),
            500ms);
    }

    AllianceShopView* view = nullptr;
};

class AllianceShopOnALongScreen : public AllianceShop
{
protected:
    static constexpr int added = 250;
    // Only the height grows, so any shift in the layout comes from the added 250.
    Size pixels() const override { return {width, height + added}; }
};
} // namespace

TEST_F(AllianceShop, AMemberBuysWhatTheStockAndHisPointsAllow)
{
    meansToDiffer(); // of the contribution
    openShop();
    EXPECT_EQ(goods().size(), 5u);
    const int owned = item(fiveMinutes).getCNT();
    tapGood(fiveMinutes);
    auto* choice = top<AllToolNumSelectView>();
    picture("AllToolNumSelectView");
    touch(findIn<EditBox>(choice));
    EditBox::inputEnded("-5", false); // one
    tap(choice, "m_addBtn");
    // The -5 typed was raised to 1 and the button made it 2, so the price is 2 * 40 = 80. That
    // leaves 1800 - 80 = 1720 points and 12 - 2 = 10 in stock.
    EXPECT_EQ(text(choice, "m_numLabel"), "80");
    tap(choice, "m_useBtn");
    sayYes();
    pass(flight);
    EXPECT_EQ(item(fiveMinutes).getCNT(), owned + 2);
    EXPECT_EQ(own().accPoint, 1720);
    EXPECT_EQ(item(fiveMinutes).allianceStock, 10);
    EXPECT_EQ(top<AllianceShopView>(), view);

    // The last one goes at once, and with it its place.
    tapGood(shield);
    // With one in stock the number can't rise, so 1720 - 1500 = 220 points remain.
    tap(top<AllToolNumSelectView>(), "m_addBtn");
    tap(top<AllToolNumSelectView>(), "m_useBtn");
    pass(flight);
    EXPECT_EQ(own().accPoint, 220);
    EXPECT_EQ(goods().size(), 4u);

    own().accPoint = 30;
    // Empties the hints gathered so far, so that the comparison below sees only the new one. At 30
    // points the chest for 150 is out of reach, and no choice of number may open.
    takeHints();
    tapGood(chest);
    EXPECT_EQ(takeHints(), localText("115826"));
    EXPECT_EQ(top<AllianceShopView>(), view);
}

TEST_F(AllianceShop, WhoHasTheRightAddsToTheStock)
{
    meansToDiffer(); // of the alliance's points
    openShop();
    tap(view, "m_storeBtn");
    picture("AllianceShopView-store");
    EXPECT_EQ(goods().size(), 8u);
    EXPECT_THAT(goods(), testing::Not(testing::Contains(item(chest).getName())))
        << "of which there is no end";
    // First one rank too low, then back to 4: the same tap is refused and then opens the dialog.
    own().rank = 3;
    tapGood(fiveMinutes);
    EXPECT_EQ(takeHints(), localText("115828"));
    EXPECT_EQ(top<AllianceShopView>(), view);

    own().rank = 4;
    tapGood(fiveMinutes);
    auto* dialog = top<StoreBuyConfirmDialog>();
    tap(dialog, "m_addBtn");
    tap(dialog, "m_btnOk");
    sayYes();
    pass(flight);
    // The dialog starts at one and the button adds another: 12 + 2 = 14.
    EXPECT_EQ(item(fiveMinutes).allianceStock, 14);
    EXPECT_EQ(own().alliancepoint, 51920);
    EXPECT_EQ(top<AllianceShopView>(), view);

    // One point less than a single piece costs.
    own().alliancepoint = 39;
    takeHints();
    tapGood(fiveMinutes);
    EXPECT_EQ(takeHints(), localText("115827"));
}

TEST_F(AllianceShopOnALongScreen, TheListReachesFromTheBalanceToTheLowerEdge)
{
    openShop();
    Node* list = node(view, "m_infoList");
    EXPECT_EQ(list->convertToWorldSpace({}).y, 12);
    // The upper edge moves up by all that the screen has gained while the lower one stays at 12,
    // so the list takes the whole of the added height.
    EXPECT_EQ(list->convertToWorldSpace({0, list->getContentSize().height}).y, 912 + added);
    picture("AllianceShopView-long");
}

TEST_F(AllianceShop, ADragOverAGoodBuysNothing)
{
    openShop();
    const Point place =
        node(findDownwards<AllianceShopCell>(view).at(0), "m_hintNode1")->convertToWorldSpace({100, 100});
    // 31 to the side is enough to count as a drag, although it starts and may end on the same
    // good.
    drag(place, place + Point(31, 0));
    pass(500ms);
    EXPECT_EQ(top<AllianceShopView>(), view);
}

TEST_F(AllianceShop, APurchaseSurvivesMishaps)
{
    // The shop is opened by the second function, so the purchase itself can rely on an open list.
    // The shield suits the case, as there is only one to be had.
    survivesMishaps(
        "al.shop.buy.usr",
        [this]
        {
            tapGood(shield);
            tap(top<AllToolNumSelectView>(), "m_useBtn");
        },
        [this] { openShop(); });
}
