/*
 * Plays the search panel against a scripted server and checks both what the panel asks for and
 * what it then shows. The fixture opens one panel for each test; look() sends a search, answer()
 * delivers one page of results and pull() scrolls past the end to ask for the next. An answer has
 * to follow the search it belongs to, because the key it carries is compared with what is being
 * looked for. Requests pile up in the server's record, so the counts in a test are running totals.
 */
#include "Net/command/CountryChatCommand.h"
#include "controller/PopupViewController.h"
#include "engine/control/EditBox.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/AllianceInfo.h"
#include "view/popup/alliance/AllianceInfoView.h"
#include "view/popup/friends/SearchAllianceInfoView.h"
#include "view/popup/friends/SearchPlayerInfoBtnView.h"
#include "view/popup/friends/SearchView.h"
#include "view/shapes/ListView.h"

#include <gmock/gmock.h>

using testing::Contains;
using testing::HasSubstr;
using testing::SizeIs;

namespace
{
class Search : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        // Both ids equal the serverId that answer() writes into its entries, so the player and the
        // results belong to the same server.
        player().serverId = player().currentServerId = 1;
        view = openPanel<SearchView>();
    }

    void look(const std::string& key)
    {
        findIn<EditBox>(view)->setText(key);
        press(view, "onClickSearchBtn");
        pass(200ms);
    }
    // Entries are numbered from first on: first 20 and count 20 list "Ann 20" to "Ann 39". The
    // text in more goes into the answer as raw JSON fields; the tests send the totals with the
    // first page and leave it empty on later ones.
    void answer(const char* command, int page, const std::string& key, int first, int count,
                const std::string& more)
    {
        std::string list;
        for (int i = first; i < first + count; ++i)
            list += (i > first ? "," : "") +
                    json(R"({"uid": ?, "name": ?, "alliancename": ?, "abbr": "WLF", "serverId": 1,
                    "learderName": "Hakon", "intro": "Bring teeth.", ...})",
                         "u" + std::to_string(i), "Ann " + std::to_string(i), "Wolves " + std::to_string(i),
                         details);
        reply(command, json(R"({"page": ?, "key": ?, ..., "list": [...]})", page, key, more, list));
        pass(200ms);
    }
    /** Beyond the last row. */
    void pull()
    {
        // The jump to the offset comes first, so that one drag reaches beyond the end however many
        // rows have been added.
        findIn<ListView>(view)->setContentOffset({0, 0});
        drag({300, 300}, {300, 600}, 500ms);
        pass(1s);
    }
    // With at() a row that is not there throws and fails the test, instead of reading past the end
    // of the list.
    void touchCell(size_t index, const char* area) { tap(findDownwards<SearchCell>(view).at(index), area); }
    void closeDialog()
    {
        auto* dialog = findIn<YesNoDialog>(scene());
        // A failed ASSERT leaves just this helper, not the test that called it.
        ASSERT_TRUE(dialog);
        dialog->closeSelf();
        pass(200ms);
    }

    SearchView* view = nullptr;
    // A test that needs other fields must change this before it calls answer().
    std::string details = R"("recruit": 0)"; // of each entry of an answer
};
} // namespace

TEST_F(Search, PagesFollowUntilAllOrTheMostAreListed)
{
    EXPECT_THAT(shownTexts(view), HasSubstr("at least 3"));
    look("Ann");
    // The server has 57 matches but lists no more than 50, so the pages bring 20, 20 and 10
    // entries and a fourth is not asked for.
    answer("search.player", 1, "Ann", 0, 20, R"("total": 57, "max": 50)");
    picture("SearchView-players");
    pull();
    ASSERT_THAT(server.sent("search.player"), SizeIs(2));
    EXPECT_EQ(server.sent("search.player")[1]["page"], "2");
    // A second pull while page 2 is outstanding must not ask for it twice.
    pull();
    EXPECT_THAT(server.sent("search.player"), SizeIs(2)) << "the page is under way";
    answer("search.player", 2, "Ann", 20, 20, "");
    pull();
    EXPECT_EQ(server.sent("search.player").at(2)["page"], "3");
    answer("search.player", 3, "Ann", 40, 10, "");
    // All 50 that may be listed are there, so the count of requests stays at 3 and the panel says
    // that more exist.
    pull();
    EXPECT_THAT(server.sent("search.player"), SizeIs(3));
    EXPECT_THAT(shownTexts(view), HasSubstr("There are more."));
    press(view, "onClickAllianceBtn");
    press(view, "onClickPlayerBtn");
    pass(200ms);
    EXPECT_THAT(textsShownIn(view), Contains("Ann 0")) << "a tab begins at its first row";

    look("Ann");
    EXPECT_THAT(server.sent("search.player"), SizeIs(3)) << "that is what is shown";
    // Two letters are fewer than the three that are needed: a dialog says so and nothing is sent.
    look("An");
    closeDialog();
    EXPECT_THAT(shownTexts(view), HasSubstr("at least 3"));
    EXPECT_THAT(server.sent("search.player"), SizeIs(3));
}

TEST_F(Search, ASearchWithoutAnAnswerCanBeTriedAgain)
{
    look("Ann");
    answer("search.player", 1, "Ann", 0, 3, R"("total": 3)");
    touchCell(0, "m_clickNode1");
    EXPECT_EQ(popups(), 2);
    picture("SearchPlayerInfoBtnView");
    touch({320, 100});
    pass(500ms);
    EXPECT_EQ(popups(), 1);

    look("Bob");
    // The rows of the old search may still be there, but a tap on them must open nothing while Bob
    // is awaited.
    touchCell(0, "m_clickNode1");
    EXPECT_EQ(popups(), 1) << "Ann is no answer to this";
    reply("search.player", R"({"errorCode": "E100000"})");
    pass(200ms);
    EXPECT_FALSE(takeHints().empty());
    // The failed search has ended the wait. Ann is asked for anew, since the search for Bob came
    // in between, which makes three requests: Ann, Bob, Ann.
    look("Ann");
    EXPECT_THAT(server.sent("search.player"), SizeIs(3));
}

TEST_F(Search, AnAllianceThatWasFoundTakesAnApplication)
{
    press(view, "onClickAllianceBtn");
    look("Wolves");
    answer("search.alliance", 1, "Wolves", 0, 2, R"("total": 2)");
    picture("SearchView-alliances");
    touchCell(0, "m_clickNode");
    auto* page = findIn<SearchAllianceInfoView>(scene());
    ASSERT_TRUE(page);
    picture("SearchAllianceInfoView");
    // The names of the visible buttons are joined, so equality with one name also proves that the
    // other two are hidden. The page is captured by reference, so the lambda follows it when the
    // test opens a new one.
    const auto shown = [&]
    {
        std::string buttons;
        for (const char* button : {"m_joinAlliance", "m_applyBtn", "m_rovkeBtn"})
            buttons += shows(page, button) ? button : "";
        return buttons;
    };
    EXPECT_EQ(shown(), "m_applyBtn");
    press(page, "applyAlliacne");
    // A refusal brings up a dialog and leaves the button in view but disabled.
    reply("al.apply", R"({"errorCode": "E100000"})");
    closeDialog();
    EXPECT_EQ(shown(), "m_applyBtn");
    EXPECT_FALSE(isEnabled(page, "m_applyBtn")) << "not before the page is opened again";
    page->closeSelf();
    pass(500ms);
    // Opening the row again makes a new page, so the pointer has to be looked up again.
    touchCell(0, "m_clickNode");
    page = findIn<SearchAllianceInfoView>(scene());
    ASSERT_TRUE(page);
    touch(node(page, "m_applyBtn"));
    reply("al.apply", "{}");
    EXPECT_EQ(shown(), "m_rovkeBtn");
    press(page, "revokeAlliacne");
    reply("al.cancelapply", "{}");
    EXPECT_EQ(shown(), "m_applyBtn");
}

TEST_F(Search, WhoJoinsAnAllianceFindsItsPageBehindHisOwn)
{
    // The row claims a full alliance, 50 of 50, and joining must be offered all the same.
    details = R"("recruit": 1, "curMember": 50, "maxMember": 50)"; // the server knows if there is room by now
    press(view, "onClickAllianceBtn");
    look("Wolves");
    answer("search.alliance", 1, "Wolves", 0, 1, R"("total": 1)");
    touchCell(0, "m_clickNode");
    auto* page = top<SearchAllianceInfoView>();
    ASSERT_TRUE(page);
    touch(node(page, "m_joinAlliance"));
    reply("al.apply", R"({"join": 1, "alliance": {"uid": "u0", "alliancename": "Wolves 0", "abbr": "WLF"}})");
    pass(1s);
    EXPECT_TRUE(top<AllianceInfoView>());
    EXPECT_THAT(server.sent(CountryChatCommand::toAlliance), SizeIs(1)) << "he greets the others";
    // Going back from the member's page must uncover the very page the player joined from, not a
    // new one.
    PopupViewController::getInstance()->goBackPopupView();
    pass(1s);
    EXPECT_EQ(top(), page);
}
