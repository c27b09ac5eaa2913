/*
 * Plays quick pairs of taps on the game's panels and counts the orders that reach the test server,
 * or looks at which panel is on top. The fixture finds a page in the album by feature and name and
 * opens it, with or without a second for it to settle. Taps 200 ms apart count as a pair, taps 500
 * ms or more apart as separate ones. A panel that opens or is uncovered between the taps of a pair
 * must not react to the second.
 */
#include "album/Album.h"
#include "controller/PopupViewController.h"
#include "engine/base/Clock.h"
#include "kit/Hesitation.h"
#include "kit/Shown.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/items/BatchBuyItemView.h"

namespace
{
/** With all that the album's pages need. */
class QuickFinger : public Album
{
protected:
    QuickFinger() : Album(chapter("alliance")) {}

    static const Chapter& chapter(const std::string& feature)
    {
        // The inner star is for the iterator, the outer for the element it leads to. The feature
        // must exist, as must the name in open().
        return **std::ranges::find(Chapter::all(), feature, &Chapter::feature);
    }
    // Lets no time pass, so that a test can tap while the page is still new.
    void open(const std::string& feature, const std::string& name)
    {
        const Pages& pages = chapter(feature).pages;
        Album::turnTo(*std::ranges::find(pages, name, &Page::name));
    }
    void turnTo(const std::string& feature, const std::string& name)
    {
        open(feature, name);
        pass(1s);
    }
};

TEST_F(QuickFinger, GivesOneOrderByADoubleTapAndSeveralOnlyWhereEachTapCounts)
{
    beforeTouch = nullptr;
    const struct
    {
        const char* feature;
        const char* page;
        const char* button;
        const char* order;
        // Orders sent after two taps 200 ms apart. With 1 the totals in the loop run 1, 2, 2, as
        // the slipping second tap adds nothing; with 2 they run 2, 3, 4.
        size_t byADoubleTap;
    } cases[] = {
        {"items", "BatchBuyItemView", "m_buyBtn", "item.buy", 1},
        {"items", "ComposeView", "m_cancelBtn", "item.compose", 1},
        {"army", "ProductionSoldiersView", "onImmediateBtnClick", "fort.cd", 1},
        {"alliance", "AllianceApplyView", "m_mail", "al.refuseapply", 1}, // the next applicant moves up
        {"lord", "GeneralSkillUpdatePopUpView", "m_updateBtn", "skill.level.up", 2},
    };
    // The server's list of orders grows through the whole test, so two rows must not share an
    // order: the later one would begin with the earlier one's count.
    for (const auto& [feature, page, button, order, byADoubleTap] : cases)
    {
        SCOPED_TRACE(page);
        turnTo(feature, page);
        Node* pressed = node(top(), button);
        ASSERT_TRUE(pressed);
        const Size size = pressed->getContentSize();
        const Point spot = pressed->convertToWorldSpace({size.width / 2, size.height / 2});
        touch(spot);
        pass(200ms);
        touch(spot);
        EXPECT_EQ(server.sent(order).size(), byADoubleTap);
        pass(500ms);
        touch(spot);
        EXPECT_EQ(server.sent(order).size(), byADoubleTap + 1) << "a tap of its own";
        pass(200ms);
        drag(spot, spot + Point(45, 0));
        EXPECT_EQ(server.sent(order).size(), 2 * byADoubleTap) << "a double tap that slips";
        closeAll();
    }
}

TEST_F(QuickFinger, PaysNothingInAPanelThatHasJustOpenedUnderIt)
{
    constexpr int speedUp = 200201;
    beforeTouch = nullptr;
    turnTo("items", "BatchBuyItemView");
    // The spot is measured on a panel that is then closed, for the first tap must fall before the
    // tested panel exists.
    const Point spot = middleOf(node(top(), "m_buyBtn"));
    closeAll();
    pass(1s);
    touch(spot);
    PopupViewController::getInstance()->addPopupInView(BatchBuyItemView::create(speedUp, 60));
    pass(200ms);
    touch(spot);
    EXPECT_TRUE(server.sent("item.buy").empty());

    TipsView* tip = TipsView::create("Cheap", 1);
    PopupViewController::getInstance()->addPopupView(tip);
    node(tip, "m_buildBG")->setPositionY(-2000); // a touch beside its ground closes it
    pass(1s);
    // This tap closes the tip and uncovers the panel below; the next one, 200 ms later, falls on
    // its buy button.
    touch(spot);
    ASSERT_TRUE(top<BatchBuyItemView>());
    pass(200ms);
    touch(spot);
    EXPECT_TRUE(server.sent("item.buy").empty()) << "what lay above has closed";
    pass(500ms);
    touch(spot);
    EXPECT_EQ(server.sent("item.buy").size(), 1u) << "a tap of its own";
}

TEST_F(QuickFinger, OrdersNothingInWhatItsFirstTapHasOpened)
{
    beforeTouch = nullptr;
    const struct
    {
        const char* feature;
        const char* page;
        const char* button;
        const char* order;
    } cases[] = {
        {"buildings", "BuildCreateView", "m_buildBtn", "build.create"},
        {"equipment", "MateCreateView", "m_crtBtn", "material.create"},
        {"store", "CommodityBoxDlg", "m_btnText", "mysterious.buy.item"},
        {"city", "MoveBuildView", "m_okBtn", "build.move"},
        {"items", "UseToolView portrait", "m_buyBtn", "item.buy"},
        {"events", "ActivityExcNewView", "m_refreshBtn", "act.ex.flush"},
    };
    for (const auto& [feature, page, button, order] : cases)
    {
        SCOPED_TRACE(page);
        turnTo(feature, page);
        const Point spot = middleOf(node(top(), button));
        closeAll();
        UIComponent::getInstance()->onCancelMoveBuild();
        pass(1s);
        touch(spot);
        // turnTo() would let a second pass, and the next tap would no longer be the second of a
        // pair.
        open(feature, page);
        pass(200ms);
        touch(spot);
        pass(1s);
        EXPECT_TRUE(server.sent(order).empty());
        touch(spot);
        pass(1s);
        EXPECT_EQ(server.sent(order).size(), 1u) << "a tap of its own";
        closeAll();
    }
}

TEST_F(QuickFinger, ClosesNoRewardsThatHaveJustOpened)
{
    constexpr Point besidePopups{4, 4};
    beforeTouch = nullptr;
    const std::pair<const char*, const char*> cases[] = {
        {"items", "ChestRDView"},          {"events", "DailyRwdPop"},
        {"city", "TimeRwdShowView"},       {"equipment", "EquipBreakItemView"},
        {"facebook", "BaoZangRewardView"}, {"lord", "UserUpgradeView"},
        {"monsters", "ZombieAttackWin"}};
    for (const auto& [feature, page] : cases)
    {
        SCOPED_TRACE(page);
        open(feature, page);
        // Kept for comparison alone: after the closing tap it may point to nothing and must not be
        // dereferenced.
        const PopupBaseView* rewards = top();
        pass(200ms);
        touch(besidePopups);
        pass(500ms);
        // About 700 ms after opening the rewards still stand, so the early tap was dropped and not
        // merely put off.
        EXPECT_EQ(top(), rewards);
        touch(besidePopups);
        pass(500ms);
        EXPECT_NE(top(), rewards) << "a tap of its own";
        closeAll();
    }
}
} // namespace
