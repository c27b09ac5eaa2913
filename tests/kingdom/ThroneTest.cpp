/*
 * Checks what the throne and a trebuchet on the map offer, and what the throne's popup shows, as
 * war times, holder and the player's office change. The fixture looks at the throne; setWar()
 * hands the world times relative to its own clock, and openRingOf() puts a new ring on a tile. The
 * ring tests set the state first and open the ring afterwards, then compare its buttons or the
 * popup that a button brings. The list tests set the server's replies before the popup opens, and
 * judge paging by the requests that the server has received.
 */
#include "rings/Rings.h"

#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "scene/world/FightInfoCell.h"
#include "scene/world/ThroneTile.h"
#include "scene/world/WarBuildInfoPopUpView.h"
#include "scene/world/WarNoticeInfoView.h"
#include "view/popup/kingdom/CheckKingdomView.h"
#include "view/popup/kingdom/ManagerKingdomView.h"

/** In the middle of the kingdom. */
class Throne : public Rings
{
protected:
    static constexpr Point throne = {600, 600};
    static constexpr Point trebuchet = {596, 596};

    void SetUp() override
    {
        Rings::SetUp();
        lookAt(throne);
        pass(1s);
    }
    /** Seconds from now; in state 3 the war runs. */
    void setWar(int open, int start, int end)
    {
        // The world's clock is divided down from milliseconds, so that the offsets can be added as
        // seconds.
        const double now = world->getTime() / 1000;
        const CCSafeObject<ValueDict> times = ValueDict::create();
        times->set("t", 0);
        // An opening of 0 stays a plain 0 instead of becoming the present moment; -9 means opened
        // nine seconds ago.
        times->set("opt", open == 0 ? 0 : now + open);
        times->set("st", now + start);
        times->set("et", now + end);
        world->updateWorldActivityTime(times.getObject());
    }
    template <class Ring>
    void openRingOf(const Point& place)
    {
        // A test may open several rings in a row, so the one before is closed first.
        map()->onCloseTilePopup();
        Ring::create(tile(place));
        pass(300ms);
    }
};

TEST_F(Throne, TheWarDecidesWhatThroneAndTrebuchetsOffer)
{
    EXPECT_EQ(tile(throne).cityType, WorldCityType::throne);
    EXPECT_EQ(tile(trebuchet).cityType, WorldCityType::trebuchet);
    picture("Throne");
    // In the third row the war has opened nine seconds ago but starts only in 90, so the throne
    // gives "2:11 3:18" while the trebuchet stays at "1:11". The last two rows have the same
    // running war and differ only in the holder, which alone turns "3:4 5:3" into "4:7 5:5".
    const struct
    {
        int open, start, end;
        const char* holder;
        const char* ofThrone;
        const char* ofTrebuchet;
    } cases[] = {{0, 0, 0, "", "1:11", "1:11"},
                 {60, 90, 99, "", "1:11", "1:11"},
                 {-9, 90, 99, "", "2:11 3:18", "1:11"},
                 {-9, -5, 99, "a2", "2:11 3:4 5:3", "2:11 3:4 5:3"},
                 {-9, -5, 99, "a1", "2:11 4:7 5:5", "2:11 4:7 5:5"}};
    for (const auto& each : cases)
    {
        SCOPED_TRACE(each.ofThrone);
        setWar(each.open, each.start, each.end);
        // Both tiles get the holder before their rings are created, and each row overwrites that
        // of the row before.
        tile(throne).kingActivityBuildInfo.allianceId = each.holder;
        tile(trebuchet).trebuchetInfo.allianceId = each.holder;
        openRingOf<ThroneTile>(throne);
        EXPECT_EQ(buttons(), each.ofThrone);
        openRingOf<TrebuchetTile>(trebuchet);
        EXPECT_EQ(buttons(), each.ofTrebuchet);
    }
    lookAt(trebuchet);
    pass(1s);
    picture("TrebuchetTile");
}

TEST_F(Throne, TheKingRulesFromItAndOthersLookOn)
{
    setWar(-9, 90, 99);
    openRingOf<ThroneTile>(throne);
    picture("ThroneTile");
    choose(TileButtonKingdom);
    EXPECT_TRUE(top<CheckKingdomView>());
    closeAll();
    meansToDiffer(); // of the office
    // Only the office changes between the two rings: the same button now leads to another popup.
    player().officer = "216000";
    pass(1s); // else it is a second tap on what has just closed
    openRingOf<ThroneTile>(throne);
    choose(TileButtonKingdom);
    EXPECT_TRUE(top<ManagerKingdomView>());
}

TEST_F(Throne, ItsPopupTellsOfHolderFightsAndKings)
{
    setWar(-9, 90, 99);
    openRingOf<ThroneTile>(throne);
    choose(TileButtonDetails);
    auto* info = top<WarBuildInfoPopUpView>();
    // Stops the test here, as everything below works on this popup.
    ASSERT_TRUE(info);
    pass(1s);
    picture("WarBuildInfoPopUpView");
    EXPECT_EQ(text(info, "m_occupyName"), "Maud");
    // The start set above is still 90 seconds ahead, hence a countdown to the next battle.
    EXPECT_EQ(text(info, "m_timeTitle"), "Next battle in");

    tap(info, "m_historyBtn");
    picture("WarBuildInfoPopUpView-fights");
    EXPECT_EQ(findAll<FightInfoCell>(info).size(), 3u);
    tap(info, "m_kingRecordBtn");
    picture("WarBuildInfoPopUpView-kings");
    const auto kings = findDownwards<FightInfoCell>(info);
    // An assertion rather than an expectation, because kings[0] is read next.
    ASSERT_EQ(kings.size(), 3u);
    EXPECT_EQ(text(kings[0], "m_txt1"), "Reign 3");
    // The same button leads back from the kings to the first page.
    tap(info, "m_kingRecordBtn");
    EXPECT_TRUE(node(info, "m_infoNode")->isVisible());

    // After the war the same times come again: nobody asks for them without end.
    server.changesPlayer(R"({"throneWar": {"opt": 1, "st": 2, "et": 3}})");
    closeAll();
    // Counted before the popup opens again, so that the requests made so far don't matter; three
    // seconds may add exactly one.
    const size_t asked = server.sent("kingdom.throne.info").size();
    openRingOf<ThroneTile>(throne);
    choose(TileButtonDetails);
    pass(3s);
    EXPECT_EQ(server.sent("kingdom.throne.info").size(), asked + 1);
}

TEST_F(Throne, ItsListsAreContinuedPageByPage)
{
    std::string fights;
    for (int i = 0; i < 40; ++i)
        fights += (i == 0 ? "" : ",") + json("?", R"({"type": 0, "time": 1, "att": {"name": "Bo"}})");
    server.replies("kingdom.fight.bulletin", json(R"({"result": [...]})", fights));
    // Reigns 0 to 8 are sent in ascending order, yet the top row must read "Reign 8": the list
    // shows the latest first.
    std::string kings;
    for (int i = 0; i < 9; ++i)
        kings += (i == 0 ? "" : ",") +
                 json(R"({"kName": "Bo", "kTime": ?, "kPeriodId": ?})", 1700000000000 + i, i);
    server.replies("Get.FightOfKing.Record", json(R"({"totalPage": 2, "list": [...]})", kings));
    const auto pull = [this]
    {
        drag({320, 400}, {320, 900}, 300ms);
        pass(1s);
    };

    auto* info = open<WarBuildInfoPopUpView>(tile(throne));
    tap(info, "m_historyBtn");
    pull();
    // One request came from opening the list and one from the pull. The second starts at 40, the
    // number of fights already received.
    ASSERT_EQ(server.sent("kingdom.fight.bulletin").size(), 2u);
    EXPECT_EQ(server.sent("kingdom.fight.bulletin")[1]["start"], "40");

    tap(info, "m_kingRecordBtn");
    EXPECT_EQ(text(findDownwards<FightInfoCell>(info).front(), "m_txt1"), "Reign 8");
    // The reply names two pages, so five pulls may bring only one request beyond the first. The
    // fights' count must stay at two as well, since their list is not the one shown.
    for (int i = 0; i < 5; ++i)
        pull();
    EXPECT_EQ(server.sent("Get.FightOfKing.Record").size(), 2u);
    EXPECT_EQ(server.sent("kingdom.fight.bulletin").size(), 2u);
}

TEST_F(Throne, ARefusalDoesNotMeanThatThereWereNoKings)
{
    server.replies("Get.FightOfKing.Record", R"({"errorCode": "E100000"})");
    auto* info = open<WarBuildInfoPopUpView>(tile(throne));
    tap(info, "m_kingRecordBtn");
    // The refusal brings up a question, which has to be answered before the popup can be tapped
    // again.
    sayYes();
    pass(1s);
    EXPECT_EQ(text(info, "m_noRecordText"), "");
    for (int i = 0; i < 2; ++i) // to the war and back
        tap(info, "m_kingRecordBtn");
    // The refused page doesn't count as received, so the latest request still names page 1.
    EXPECT_EQ(server.sent("Get.FightOfKing.Record").back()["page"], "1");
}

TEST_F(Throne, ItsWarIsExplained)
{
    open<WarNoticeInfoView>();
    // A touch in the middle leaves the popup open; one near the corner closes it.
    touch({320, 568});
    EXPECT_TRUE(top<WarNoticeInfoView>());
    touch({10, 20});
    EXPECT_EQ(popups(), 0);
}
