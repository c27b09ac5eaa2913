/*
 * Shows the ranking panels made-up answers and checks what their rows say and where a touch on
 * them leads. The reply for a request is laid ready before the panel opens, half a second passes,
 * and then the cells found below the panel are read. The fixture supplies the list of alliances
 * and a point by which a row is touched or its position compared.
 */
#include "alliance/Ally.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "engine/draw/NineSprite.h"
#include "model/AllianceRankInfo.h"
#include "model/PlayerRankInfo.h"
#include "view/popup/alliance/AllRankListPopUpView.h"
#include "view/popup/alliance/AllianceRankView.h"
#include "view/popup/alliance/PlayerRankListView.h"
#include "view/shapes/ListView.h"

class Rankings : public Ally
{
protected:
    // The point lies at 100, 30 in the row's own coordinates and is turned into one on the screen,
    // so it also tells whether a row has moved.
    static Point middleOf(Node* row) { return row->convertToWorldSpace({100, 30}); }

    // The last two names differ only in the case of their first letter, which the test of the
    // exact name needs. The second entry matches selfRanking, one icon is empty, and one leader's
    // name is very long for the picture.
    static constexpr const char* alliances = R"({"selfRanking": 2, "allianceRanking": [
        {"uid": "a2", "alliancename": "Wolfpack", "abbr": "WLF", "icon": "Wolf", "fightpower": 3400000, "leader": "Hakon"},
        {"uid": "a1", "alliancename": "Oakenhold", "abbr": "OAK", "icon": "", "fightpower": 1200000, "leader": "Mirela"},
        {"uid": "a3", "alliancename": "Dawnguard", "abbr": "SUN", "icon": "Sun", "fightpower": 310000, "leader": "Maximiliana von und zu Hohenfels-Hohenfels"},
        {"uid": "a4", "alliancename": "dawnguard", "abbr": "GRL", "icon": "Grail", "fightpower": 905, "leader": "Percival"}]})";
};

TEST_F(Rankings, ARowOfTheMenuOpensItsRankingUnlessTheFingerScrolls)
{
    auto* menu = openPanel<AllRankListPopUpView>();
    const auto rows = findDownwards<AllRankListSmallCell>(menu);
    ASSERT_THAT(rows, SizeIs(6));
    EXPECT_EQ(text(rows[4], "m_nameLabel"), "Alliance Power Ranking");
    const Point first = middleOf(rows[0]);
    for (AllRankListCell* group : findAll<AllRankListCell>(menu))
        press(group, "onMoreBtnClick");
    pass(500ms);
    // Pressing the button of each group must not move the first row, as it would if there were
    // more rows to unfold.
    EXPECT_EQ(middleOf(rows[0]), first) << "all rows are there";
    // A finger that moves 21 points is scrolling, so letting go over the row must leave the menu
    // on top.
    drag(first, first + Point(0, 21));
    EXPECT_EQ(top(), menu);

    // The order is that of the rows in the menu: keys[i] is the request that row i must send, so a
    // new row needs its key at the same place.
    const char* keys[] = {"server.rank", "kill.rank",     "building.rank",
                          "level.rank",  "alliance.rank", "kill.al.rank"};
    for (size_t i = 0; i < std::size(keys); ++i)
    {
        server.replies(keys[i], "{}");
        // The ranking opened in the round before has to go, and the menu and its rows are built
        // and found anew.
        closeAll();
        menu = openPanel<AllRankListPopUpView>();
        touch(middleOf(findDownwards<AllRankListSmallCell>(menu)[i]));
        pass(500ms);
        EXPECT_NE(top(), menu);
        EXPECT_THAT(server.sent(keys[i]), SizeIs(1)) << keys[i];
    }
}

TEST_F(Rankings, AnAlliancesPageIsThatOfItsExactName)
{
    server.replies("alliance.rank", alliances);
    auto* view = openPanel<AllianceRankView>(1);
    pass(500ms);
    picture("AllianceRankView-full");
    const auto rows = findDownwards<AllianceRankListCell>(view);
    ASSERT_THAT(rows, SizeIs(4));
    EXPECT_EQ(text(view, "m_rankText"), "2");
    // The first place is shown by a picture in place of its number, while the fourth row below has
    // its number as text.
    EXPECT_TRUE(node(rows[0], "m_numspr1")->isVisible());
    EXPECT_FALSE(node(rows[0], "m_numText")->isVisible());
    EXPECT_TRUE(node(rows[1], "m_selfNode")->isVisible());
    EXPECT_EQ(text(rows[3], "m_numText") + " " + text(rows[3], "m_text3"), "4 905");

    // The touched row is the one spelt with a small d.
    touch(middleOf(rows[3]));
    frame();
    // Holds the row beyond the closing of its panel, so that it is still there when the reply to
    // its search arrives.
    const CCSafeObject<AllianceRankListCell> row = rows[3];
    closeAll(); // the reply comes all the same
    // The search finds only the alliance with the capital D. That is another name than the row's,
    // so no page may open.
    server.replies("al.search", R"({"list": [{"uid": "a3", "alliancename": "Dawnguard"}]})");
    pass(100ms);
    EXPECT_FALSE(top());
}

TEST_F(Rankings, WhoIsInNoAllianceReadsThatInPlaceOfARank)
{
    leave();
    server.replies("alliance.holdtile.rank", R"({"rank": []})");
    auto* view = openPanel<AllianceRankView>(3);
    pass(500ms);
    // Both labels are read as one text: together they must give just this sentence, with no rank
    // beside it.
    EXPECT_EQ(text(view, "m_rankTitle") + text(view, "m_rankText"), localText("108105"));
}

TEST_F(Rankings, PlayersShowTheirAllianceAndTheOwnRowItsMark)
{
    server.replies("server.rank", R"({"selfRanking": 2, "serverRanking": [
        {"uid": "u1", "name": "Hakon", "pic": "g015", "power": 1260000, "alliancename": "Wolfpack", "abbr": "WLF"},
        {"uid": "me", "name": "Ann", "pic": "", "power": 2300, "alliancename": "", "abbr": ""}]})");
    auto* view = openPanel<PlayerRankListView>(1);
    pass(500ms);
    picture("PlayerRankListView-full");
    const auto rows = findDownwards<PlayerRankListCell>(view);
    ASSERT_THAT(rows, SizeIs(2));
    // The two labels are joined without a space, hence the power directly after the name.
    EXPECT_EQ(text(rows[0], "m_text2") + text(rows[0], "m_text3"), "Alliance: Wolfpack1,260,000");
    // Without an alliance the whole label is empty, the word before the name included.
    EXPECT_EQ(text(rows[1], "m_text2"), "");
    EXPECT_FALSE(node(rows[0], "m_selfNode")->isVisible());
    EXPECT_TRUE(node(rows[1], "m_selfNode")->isVisible());
}
