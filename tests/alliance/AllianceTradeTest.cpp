/*
 * Checks how a player sends resources to an ally, from the market in the city, from the list of
 * members and from the ally's city on the map. The fixtures are layered: Trading adds the slider
 * gesture to a given base, and Trader also gives the player a market, once for the city and once
 * for the map. The map tests follow a single cart through its journey by the times in its march
 * record. The others look at limits, repeated orders, refusals and page titles.
 */
#include "Ally.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCSliderBar.h"
#include "controller/FunBuildController.h"
#include "controller/PopupViewController.h"
#include "kit/FullCity.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/MarchInfo.h"
#include "rings/Rings.h"
#include "scene/cropscene/FunBuildBtnsView.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/alliance/AllianceMarketView.h"
#include "view/popup/alliance/AllianceResourceCell.h"
#include "view/popup/alliance/AllianceResourceTradeView.h"

namespace
{
std::vector<AllianceResourceCell*> rows(Node* view)
{
    return findDownwards<AllianceResourceCell>(view);
}
} // namespace

template <class Fixture>
class Trading : public Fixture
{
protected:
    /** As a finger does. */
    void slide(Node* row, float from, float to)
    {
        Node* slider = findIn<CCSliderBar>(row);
        const auto at = [&](float share) {
            return slider->convertToWorldSpace({20 + 250 * share, slider->getContentSize().height / 2});
        };
        // The base class depends on the template parameter, so its methods are found only through
        // "this".
        this->drag(at(from), at(to), 300ms);
        this->pass(200ms);
    }
};

class AllianceTrade : public Trading<Player>
{
};

/** He has a market, as all else. */
template <class Fixture>
class Trader : public Trading<Fixture>
{
protected:
    void begin() override
    {
        Fixture::begin();
        std::string city = fullCity::buildings();
        const std::string market = R"("uuid": "full16")";
        // The market's entry is extended in the JSON text, right after its uuid. The search must
        // succeed: with no "full16" in the text, replace would throw. The base's begin runs first,
        // so this city is laid over what it set up.
        city.replace(city.find(market), market.size(), market + R"(, "para1": 10000, "para2": 42)");
        Server::changesPlayer(city);
    }
};

class TraderInCity : public Trader<Player>
{
};

class TraderOnMap : public Trader<Rings>
{
protected:
    static int wood() { return GlobalData::shared()->resourceInfo.wood; }
    /** Some wood, from the ring of the ally's city. */
    int send()
    {
        tapTile(allyCity);
        picture("PlayerTile-ally");
        choose(TileButtonResourceHelp);
        pass(1s);
        auto* view = top<AllianceResourceTradeView>();
        slide(rows(view)[0], 0, 0.5f);
        picture("AllianceResourceTradeView-ally");
        const int chosen = rows(view)[0]->getValue();
        // The texts and the amount are gathered before the tap, because the page closes once the
        // trade is sent. They are needed afterwards to compare the promised travel time with the
        // real one.
        const auto shown = textsShownIn(view);
        tap(view, "m_btnTrade");
        pass(1s);
        EXPECT_FALSE(top());
        EXPECT_EQ(world->marchInfo.size(), 1u);
        const std::string way = CC_SECTOA(static_cast<int>(cart().endTime - cart().startTime) / 1000);
        EXPECT_THAT(shown, testing::Contains(way)) << "the way takes as long as the page said";
        return chosen;
    }
    // Needs a march on the map; on an empty map there is nothing to refer to.
    MarchInfo& cart() { return world->marchInfo.begin()->second; }
    void waitForEndOfWay()
    {
        // Waits just for the rest of the current leg, by the world's own clock in milliseconds.
        // The short pass after it lets the arrival take effect. A full journey takes two calls,
        // since the end time is that of the leg and not of the whole trip.
        wait(std::chrono::duration<double, std::milli>(cart().endTime - world->getTime()));
        pass(500ms);
    }
};

TEST_F(TraderInCity, TheMarketLeadsToTheAlliesAndBack)
{
    tapPlace(fullCity::keyAt(16));
    tap(UIComponent::getInstance()->getFunBuildBtnview(), "m_btn3");
    auto* allies = top<AllianceMarketView>();
    ASSERT_TRUE(allies);
    tap(findDownwards<AllianceMarketCell>(allies).at(0), "m_btnHelp");
    EXPECT_TRUE(top<AllianceResourceTradeView>());
    // The first return leads from the trade page to the market, the second from the market to the
    // city.
    for (int i = 0; i < 2; ++i)
        tap(UIComponent::getInstance(), "m_popupReturnBtn");
    EXPECT_EQ(popups(), 0);
}

TEST_F(TraderOnMap, ATransportThatTurnsRoundBringsItsLoadHome)
{
    shieldCity();
    const int before = wood();
    const double shield = GlobalData::shared()->playerInfo.protectionEndTime;
    ASSERT_GT(shield, 0);
    const int sent = send();
    EXPECT_GT(sent, 0);
    EXPECT_EQ(wood(), before - sent);
    EXPECT_EQ(GlobalData::shared()->playerInfo.protectionEndTime, shield) << "who helps attacks nobody";

    // The cart is turned round while still on its way out, so one leg brings it home with its
    // load. In the second journey it unloads at the ally's first, and the wood stays gone.
    WorldMapView::afterMarchCancel(serverData(json(R"({"marchId": ?})", cart().uuid)));
    pass(500ms);
    waitForEndOfWay();
    EXPECT_TRUE(world->marchInfo.empty());
    EXPECT_EQ(wood(), before);

    EXPECT_EQ(send(), sent);
    waitForEndOfWay(); // there
    waitForEndOfWay(); // and back
    EXPECT_TRUE(world->marchInfo.empty());
    EXPECT_EQ(wood(), before - sent);
}

TEST_F(AllianceTrade, ResourcesForAMemberKeepWithinTheLoadAndLeaveTheCity)
{
    auto* members = openPanel<AllianceMarketView>();
    pass(1s);
    picture("AllianceMarketView");
    tap(findDownwards<AllianceMarketCell>(members).at(0), "m_btnHelp");
    auto* view = top<AllianceResourceTradeView>();
    picture("AllianceResourceTradeView");
    EXPECT_FALSE(isEnabled(view, "m_btnTrade"));

    slide(rows(view)[0], 0, 0.5f);
    const int wood = rows(view)[0]->getValue();
    EXPECT_GT(wood, 0);
    // Row 1 is pushed to the end and fills whatever room row 0 has left, which brings the total to
    // the limit exactly. Row 0 is then pushed on and may not go beyond it.
    slide(rows(view)[1], 0, 1);
    const int limit = AllianceManager::getInstance()->tradeLimit;
    EXPECT_EQ(AllianceManager::getInstance()->tradeTotal, limit);
    slide(rows(view)[0], 0.5f, 1);
    EXPECT_LE(AllianceManager::getInstance()->tradeTotal, limit)
        << "the other rows count, whichever moved last";
    picture("AllianceResourceTradeViewFull");

    const int before = GlobalData::shared()->resourceInfo.wood;
    // Read only now, since the last slide may have changed the amount from the one checked
    // earlier.
    const int sent = rows(view)[0]->getValue();
    tap(view, "m_btnTrade");
    pass(3s);
    EXPECT_EQ(GlobalData::shared()->resourceInfo.wood, before - sent);
    EXPECT_TRUE(shownMap());
}

TEST_F(AllianceTrade, WhoOpensThePageAgainOnASlowLineSendsNoSecondLoad)
{
    Server::holds("world.march");
    auto* members = openPanel<AllianceMarketView>();
    pass(1s);
    // The first round sends the load and gives no hint. The second finds that order still
    // unanswered and must only say so, though a different amount was chosen.
    for (const float share : {0.5f, 0.8f})
    {
        tap(findDownwards<AllianceMarketCell>(members).at(0), "m_btnHelp");
        auto* view = top<AllianceResourceTradeView>();
        ASSERT_TRUE(view);
        slide(rows(view)[0], 0, share);
        // Clears earlier hints, so that the next call returns only what the tap on the button
        // caused.
        takeHints();
        tap(view, "m_btnTrade");
        pass(1s);
        EXPECT_EQ(takeHints(), share == 0.5f ? "" : localText("orderWaits"));
        PopupViewController::getInstance()->goBackPopupView();
        pass(1s);
    }
    Server::releases("world.march");
    pass(1s);
    EXPECT_EQ(WorldController::getInstance()->marchInfo.size(), 1u);
}

TEST_F(AllianceTrade, WhoHasNoMarketGetsNothing)
{
    // Only the third reply opens the page: a market of 0 and an error are refusals, while a reply
    // that does not mention the market is not.
    const std::string replies[] = {R"({"name": "Ann", "market": 0})", R"({"errorCode": "E1"})",
                                   R"({"name": "Ann"})"};
    madeUp({"E1"});
    FunBuildController* castle = FunBuildController::getInstance();
    castle->m_ironOpenLv = castle->m_stoneOpenLv = 30;
    Server::holds("get.user.info");
    for (const std::string& reply : replies)
    {
        AllianceResourceTradeView::createResurceTradeByUid("u1", 600, 5);
        frame();
        server.replies("get.user.info", reply);
        pass(500ms);
        const bool isOpen = dynamic_cast<AllianceResourceTradeView*>(top());
        // Compares addresses to tell which reply this is, so the loop has to take the replies by
        // reference and not by copy.
        EXPECT_EQ(isOpen, &reply == &replies[2]) << reply;
        if (!isOpen)
            closeAll();
    }
    // The page from the last reply is still open, as the loop closes only after refusals. With
    // iron and stone both set to open at 30, two rows remain.
    Node* view = top();
    EXPECT_EQ(rows(view).size(), 2u) << "the castle has not opened the others";
}

TEST_F(AllianceTrade, TheMarketHasItsTitleAgainWhenThePlayerComesBack)
{
    auto* members = openPanel<AllianceMarketView>();
    pass(1s);
    // The trade page puts its own title in the shared bar, so going back must restore the market's
    // and not merely close the page on top.
    tap(findDownwards<AllianceMarketCell>(members).at(0), "m_btnHelp");
    UIComponent* hud = UIComponent::getInstance();
    EXPECT_EQ(hud->m_popupTitleName->getString(), localText("108729"));
    tap(hud, "m_popupReturnBtn");
    EXPECT_EQ(hud->m_popupTitleName->getString(), localText("115066"));
}
