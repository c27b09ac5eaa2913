/*
 * Checks the popups that list an alliance's people: members by rank, applicants, the picker of
 * players, and with them the news and the comment board. A test opens a popup with openPanel,
 * gives it answers from a scripted server, touches nodes or posts manager messages, and compares
 * what is then shown with the requests that went out. The server keeps requests by command name,
 * so sent() serves both to count them and to read their parameters. Requests, answers and layout
 * need time, which is why frame() or pass() often stands between an act and its check.
 */
#include "Ally.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "controller/ChatController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/control/EditBox.h"
#include "engine/control/ScrollView.h"
#include "kit/OnTablet.h"
#include "kit/Shown.h"
#include "model/AllianceInfo.h"
#include "model/AllianceInfoMember.h"
#include "view/popup/alliance/AllianceApplyView.h"
#include "view/popup/alliance/AllianceCommentView.h"
#include "view/popup/alliance/AllianceInfoMembersCell.h"
#include "view/popup/alliance/AllianceInfoMembersView.h"
#include "view/popup/alliance/AllianceInfoRows.h"
#include "view/popup/alliance/AllianceInfoView.h"
#include "view/popup/alliance/AllianceInviteView.h"
#include "view/popup/alliance/AllianceRankAttrView.h"
#include "view/popup/alliance/AllianceUserCell.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/mail/ChooseUserView.h"

namespace
{
// Supplies a members popup with a fixed cast: a leader of rank 5, three members of rank 2 and one
// applicant. Tests about other popups use the class for its helpers alone and leave list at null.
class AllianceMembers : public Ally
{
protected:
    /** Of each row in view from above: a heading with its number, or the members in it. */
    static std::string rowsOf(Node* list)
    {
        // Rows are joined by a space and the members within a row by a plus, so "strong+weak away"
        // means two rows, the first with two members side by side.
        std::string rows;
        for (AllianceInfoMembersCell* row : findDownwards<AllianceInfoMembersCell>(list))
        {
            // The first text shown in a member's cell is taken for the name; a cell that shows no
            // text at all would break front().
            std::string names;
            for (AllianceOneMembersCell* member : findAll<AllianceOneMembersCell>(row))
                names += (names.empty() ? "" : "+") + textsShownIn(member).front();
            // A row without member cells counts as a heading and gives all its texts, such as
            // "Rank 4|0".
            rows += (rows.empty() ? "" : " ") + (names.empty() ? shownTexts(row) : names);
        }
        return rows;
    }
    // The name doubles as uid, so a later message about "away" means the member who is shown as
    // "away".
    static std::string member(const std::string& name, int rank, int power, bool online)
    {
        return json(R"({"uid": ?, "name": ?, "rank": ?, "power": ?, "online": ?})", name, name, rank, power,
                    online);
    }
    // The six flags belong to the headings from above: ranks 5, 4, 3, 2 and 1, then the
    // applicants; 1 means unfolded. "0,0,0,1,0,1" thus unfolds rank 2 and the applicants. They
    // have to be stored before the popup is opened, as it starts from them.
    void open(const std::string& states)
    {
        UserDefaults::shared()->setText("alliance_member_btn_status", states);
        // In json() a question mark takes a value, while three dots take JSON that is ready made,
        // here one member each. Only rank 5 gets a name of its own, so the other headings show the
        // usual "Rank 4" and so on.
        server.replies("al.rank", json(R"({"rankName": {"5": "Kings"}, "list": [..., ..., ..., ...]})",
                                       member("weak", 2, 10, true), member("boss", 5, 99, false),
                                       member("away", 2, 90, false), member("strong", 2, 50, true)));
        server.replies("al.applylist", R"({"list": [{"playerId": "new", "playerName": "new", "power": 7}]})");
        list = openPanel<AllianceInfoMembersView>("a1", false, 0);
        pass(1s);
    }

    AllianceInfoMembersView* list = nullptr;
};

// Follows the list through changes that reach it as messages while it is open, and checks that it
// neither loads again nor forgets what was unfolded.
TEST_F(AllianceMembers, StandBelowTheirRanksAndFollowWhatIsTold)
{
    open("0,0,0,1,0,1");
    // Whoever is online comes first, then the stronger one: strong (50) and weak (10) stand before
    // away, who has 90 but is offline.
    EXPECT_EQ(rowsOf(list), "Kings|1 Rank 4|0 Rank 3|0 Rank 2|3 strong+weak away Rank 1|0 Applicants|1 new");

    // A dictionary tells of a new rank, while a bare uid tells that the member is gone. So rank 2
    // falls from 3 to 1: away moves to rank 4 and weak leaves. The accepted applicant moves from
    // the applicants to rank 1. Both newcomers stay hidden because their headings are folded.
    CCSafeObject<ValueDict> change = serverData(R"({"playerId": "away", "rank": "4"})");
    post(AllianceManager::memberChange, change);
    post(AllianceManager::memberChange, "weak");
    post(AllianceManager::applicantAccepted, "new");
    EXPECT_EQ(rowsOf(list), "Kings|1 Rank 4|1 Rank 3|0 Rank 2|1 strong Rank 1|1 Applicants|0");

    // The message names only the old leader and his new rank. The new one is read from the
    // player's own alliance, so leaderUid has to be set before the message is posted.
    own().leaderUid = "strong";
    change = serverData(R"({"playerId": "boss", "rank": "4"})");
    post(AllianceManager::leaderChange, change);
    // The first row is the leader's heading; the touch unfolds it, and strong appears below.
    touch(findDownwards<AllianceInfoMembersCell>(list)[0]);
    pass(1s);
    EXPECT_EQ(rowsOf(list), "Kings|1 strong Rank 4|2 Rank 3|0 Rank 2|0 Rank 1|1 Applicants|0");
    // The one request is that of the opening: the changes were worked into the list at hand.
    EXPECT_EQ(server.sent("al.rank").size(), 1u);

    closeAll();
    // The flags are written as the popup closes, so they are read after closeAll(). The first has
    // become 1 through the touch.
    EXPECT_EQ(UserDefaults::shared()->getText("alliance_member_btn_status"), "1,0,0,1,0,1");
}

TEST_F(AllianceMembers, TheNextListOpensAsThisOneIsLeft)
{
    // With an applicant waiting, the stored flags give way: ranks 5 and 3 were unfolded, yet the
    // popup opens with the applicants alone unfolded, and that is what it stores on closing.
    own().applyCount = 1;
    open("1,0,1,0,0,0");
    EXPECT_EQ(rowsOf(list), "Kings|1 Rank 4|0 Rank 3|0 Rank 2|3 Rank 1|0 Applicants|1 new");
    closeAll();
    EXPECT_EQ(UserDefaults::shared()->getText("alliance_member_btn_status"), "0,0,0,0,0,1");
}

// The row stays until the server has confirmed the refusal, even if a push about applicants
// arrives in between.
TEST_F(AllianceMembers, ARefusedApplicantLeavesTheList)
{
    open("0,0,0,0,0,1");
    // With all ranks folded, the applicant's cell is the first member cell in view.
    touch(findDownwards<AllianceOneMembersCell>(list).front());
    pass(1s);
    touch(node(top(), "m_nodeClick4"));
    // The push speaks of 2 applicants, but the heading goes on counting the one who is listed.
    push("push.alliance.apply", R"({"num": 2})");
    EXPECT_THAT(rowsOf(list), testing::EndsWith("Applicants|1 new"));
    reply("al.refuseapply", "{}");
    EXPECT_THAT(rowsOf(list), testing::EndsWith("Applicants|0"));
    // The menu that the touch had opened over the list is gone as well.
    EXPECT_EQ(top(), list);
}

// Between the question and its answer the member gets another rank from elsewhere. The
// confirmation then has to come to nothing, or it would act on a rank that is out of date.
TEST_F(AllianceMembers, ARankThatSomebodyElseHasGivenIsNotChangedOnceMore)
{
    own().rank = 5;
    open("0,0,0,1,0,0");
    // This is strong, who leads rank 2 as the stronger of those online.
    touch(findDownwards<AllianceOneMembersCell>(list).front());
    pass(1s);
    touch(node(top(), "m_nodeClick6"));
    frame();
    const CCSafeObject<ValueDict> change = serverData(R"({"playerId": "strong", "rank": "3"})");
    post(AllianceManager::memberChange, change);
    EXPECT_THAT(rowsOf(list), testing::HasSubstr("Rank 3|1"));
    // Without this stop the next line would press a button on whatever else lies on top.
    ASSERT_TRUE(top<YesNoDialog>());
    press(top(), "keyPressedBtnOk");
    frame();
    EXPECT_THAT(server.sent("al.setrank"), testing::IsEmpty());
}

TEST_F(AllianceMembers, WhoIsAwayHasBeenSoForAWhile)
{
    // Numbers are rounded down to whole units: 3599 s are 59 minutes, 86399 s are 23 hours, 172800
    // s are 2 days. Less than a minute is the exception, as 30 s show as 1 and not as 0.
    const struct
    {
        int seconds;
        const char* number;
        const char* unit;
    } cases[] = {
        {30, "1", "105590"}, {3599, "59", "105590"}, {86399, "23", "105591"}, {172800, "2", "105592"}};
    for (const auto& [seconds, number, unit] : cases)
    {
        // The offline time passes through a float in milliseconds. A power of two is exact there,
        // and so is its product with 1000, which needs few significant bits. Another number of
        // this size could be rounded by many seconds and spoil the cases at the edge of a unit.
        constexpr long since = 1L << 30; // a float keeps it whole
        data().setWorldTime(since + seconds, 0);
        const CCSafeObject<AllianceInfoMember> away = AllianceInfoMember::create();
        away->setRank(2);
        away->setOffLineTime(static_cast<float>(since) * 1000);
        auto* cell = AllianceOneMembersCell::create(0);
        cell->setData(away);
        EXPECT_THAT(textsShownIn(cell), testing::Contains(number + localText(unit) + " ago"));
    }
}

// The picker

TEST_F(AllianceMembers, ThePickerAsksByItsPurpose)
{
    // Holds the command that fills the picker on opening and the one that its search button sends.
    // Inviting uses one command for both; the other purposes start from the alliance's members and
    // search elsewhere.
    struct Case
    {
        int office;
        int purpose;
        const char* first;
        const char* search;
    };
    const Case cases[] = {{0, AllianceInviteView::invite, "al.searchuser", "al.searchuser"},
                          {216001, AllianceInviteView::appoint, "al.rank", "world.search.user"},
                          {0, AllianceInviteView::kingsGift, "al.rank", "world.search.user"},
                          {0, AllianceInviteView::recipient, "al.rank", "world.search.user"}};
    madeUp({"216001"});
    for (const Case& c : cases)
    {
        // Requests add up over the cases, and three of them open with al.rank, so the growth by
        // one is checked and not the total.
        const size_t before = server.sent(c.first).size();
        auto* picker = openPanel<AllianceInviteView>(c.office, c.purpose, "", "");
        EXPECT_EQ(server.sent(c.first).size(), before + 1) << c.purpose;
        reply(c.first, R"({"total": 30, "list": [{"uid": "me", "name": "me"}, {"uid": "x", "name": "x"}]})");
        // The player, uid "me", is left out where a recipient is chosen, since nobody writes to
        // himself; the other purposes list him too.
        EXPECT_EQ(findAll<AllianceUserCell>(picker).size(),
                  c.purpose == AllianceInviteView::recipient ? 1u : 2u);
        press(picker, "onSearchClick");
        frame();
        EXPECT_EQ(server.sent(c.search).back()["page"], "1");
        // The search ends in an error, whose dialog readDialog() takes up before the next case
        // begins.
        reply(c.search, R"({"errorCode": "E100000"})");
        readDialog();
    }
}

TEST_F(AllianceMembers, APickedPlayerGetsWhatTheListIsFor)
{
    // A null in sent marks the purpose that asks the server for nothing: the choice is only told
    // to whoever listens.
    const struct
    {
        int office;
        int purpose;
        const char* sent;
        std::pair<const char*, const char*> param;
    } cases[] = {{216001, AllianceInviteView::appoint, "kingdom.king.exec", {"posId", "216001"}},
                 {0, AllianceInviteView::kingsGift, "Send.King.Present", {"presentId", "3"}},
                 {0, AllianceInviteView::recipient, nullptr, {}}};
    madeUp({"216001"});
    server.replies("al.rank", R"({"list": [{"uid": "x", "name": "Xaver"}]})");
    // Lives through all the cases, so it would also hear a name that one of the other purposes
    // gave out by mistake.
    const Listener letter({ChooseUserView::usersChosen});
    for (const auto& c : cases)
    {
        auto* picker = openPanel<AllianceInviteView>(c.office, c.purpose, "3", "110130");
        pass(1s);
        tap(findIn<AllianceUserCell>(picker), "m_clickNode2");
        // Appointing and giving ask for confirmation first and then send a request. A recipient is
        // chosen by the tap alone.
        if (c.sent)
        {
            press(top(), "keyPressedBtnOk");
            frame();
            ASSERT_EQ(server.sent(c.sent).size(), 1u);
            // The office goes out as posId, and the third argument of the picker, "3", as
            // presentId.
            EXPECT_EQ(server.sent(c.sent)[0][c.param.first], c.param.second);
            server.replies(c.sent, R"({"success": 1})");
            pass(1s);
        }
        closeAll();
    }
    // The message carries the name "Xaver" and not the uid "x".
    EXPECT_THAT(letter.heard, ElementsAre("Xaver"));
}

// The question is put about Xaver, then the list changes beneath it. The invitation must go to the
// player who was asked about, not to whoever now stands in the same row.
TEST_F(AllianceMembers, ASearchThatEndsMeanwhileInvitesNobodyElse)
{
    auto* picker = openPanel<AllianceInviteView>(0, AllianceInviteView::invite, "", "");
    server.replies("al.searchuser", R"({"total": 1, "list": [{"uid": "x", "name": "Xaver"}]})");
    pass(1s);
    // inputEnded() is not told which box it is for, so the box has to be touched first.
    touch(findIn<EditBox>(picker));
    EditBox::inputEnded("Yrsa", true);
    press(picker, "onSearchClick");
    frame();
    // The tap falls between the search and its answer, while Xaver is still listed.
    tap(findIn<AllianceUserCell>(picker), "m_clickNode2");
    server.replies("al.searchuser", R"({"list": [{"uid": "y", "name": "Yrsa"}]})");
    pass(1s);
    // Makes sure that the row really has changed hands before the question is confirmed.
    EXPECT_EQ(textsShownIn(findIn<AllianceUserCell>(picker)).front(), "Yrsa");
    press(top(), "keyPressedBtnOk");
    frame();
    ASSERT_EQ(server.sent("al.invite").size(), 1u);
    EXPECT_EQ(server.sent("al.invite")[0]["playerId"], "x");
}

TEST_F(AllianceMembers, AMemberIsInvitedToATile)
{
    // The tile is no argument of the popup: it is left with the manager, and the request carries
    // it as targetPoint.
    AllianceManager::getInstance()->invitePointIndex = 77;
    server.replies("al.rank", R"({"list": [{"uid": "boss", "name": "Boss", "rank": 5}]})");
    auto* members = openPanel<AllianceInfoMembersView>("a1", false, AllianceInfoMembersView::inviteToTile);
    pass(1s);
    tap(findIn<AllianceOneMembersCell>(members), "m_clickNode1");
    press(top(), "keyPressedBtnOk");
    frame();
    ASSERT_EQ(server.sent("al.invite.move").size(), 1u);
    EXPECT_EQ(server.sent("al.invite.move")[0]["targetPoint"], "77");
    server.replies("al.invite.move", "{}");
    pass(1s);
    // Once the invitation is accepted by the server, the member list closes along with the
    // question.
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
}

// The two pages overlap: p0 to p7 and p7 to p14 are 16 entries but 15 players. That equals the
// total, so further pulls must not ask for a third page.
TEST_F(AllianceMembers, PagesOfPlayersGoOnWithoutRepeats)
{
    auto* picker = openPanel<AllianceInviteView>(0, AllianceInviteView::invite, "", "");
    const auto page = [](int from)
    {
        std::string list;
        for (int i = from; i < from + 8; ++i)
            list += (list.empty() ? "" : ",") + member("p" + std::to_string(i), 0, 5, true);
        return json(R"({"total": 15, "list": [...]})", list);
    };
    server.replies("al.searchuser", page(0));
    pass(1s);
    drag({320, 300}, {320, 700});
    pass(1s);
    ASSERT_EQ(server.sent("al.searchuser").size(), 2u);
    EXPECT_EQ(server.sent("al.searchuser")[1]["page"], "2");
    server.replies("al.searchuser", page(7));
    pass(1s);
    // Several long pulls bring the end of the list into view and would set off another request if
    // one were still due.
    for (int i = 0; i < 3; ++i)
    {
        drag({320, 200}, {320, 900});
        pass(2s);
    }
    EXPECT_EQ(server.sent("al.searchuser").size(), 2u);
    EXPECT_THAT(shownTexts(picker), testing::HasSubstr("p14"));
}

// Unlike the invitation list, which grows page by page, a search by name shows one page at a time.
// It is run for three purposes that share this behaviour.
TEST_F(AllianceMembers, EachPageOfASearchByNameReplacesTheList)
{
    const auto page = [](int from, int count)
    {
        std::string list;
        for (int i = from; i < from + count; ++i)
            list += (list.empty() ? "" : ",") + member("Ann" + std::to_string(i), 0, 5, true);
        return json(R"({"total": 10, "list": [...]})", list);
    };
    for (const int purpose :
         {AllianceInviteView::kingsGift, AllianceInviteView::recipient, AllianceInviteView::giftPack})
    {
        SCOPED_TRACE(purpose);
        auto* picker = openPanel<AllianceInviteView>(0, purpose, "3", "110130");
        reply("al.rank", R"({"list": [{"uid": "x", "name": "Xaver"}]})");
        touch(findIn<EditBox>(picker));
        EditBox::inputEnded("Ann", true);
        press(picker, "onSearchClick");
        reply("world.search.user", page(0, 8));
        pass(1s);
        EXPECT_THAT(shownTexts(picker), testing::Not(testing::HasSubstr("Xaver")));

        // Taken after the first search, as requests from the earlier purposes are counted too.
        const size_t before = server.sent("world.search.user").size();
        // One pull at the end of the list together with the answer to the request it causes.
        const auto pull = [this](const std::string& answer)
        {
            drag({320, 200}, {320, 900});
            pass(1s);
            reply("world.search.user", answer);
            pass(1s);
        };
        // Ann8 and Ann9 take the place of Ann0 to Ann7, so Ann7 must be gone.
        pull(page(8, 2));
        EXPECT_EQ(server.sent("world.search.user").back()["page"], "2");
        EXPECT_THAT(shownTexts(picker), testing::Not(testing::HasSubstr("Ann7")));
        // Each of the two pulls asks again and gets an empty page. With the one before, that makes
        // 3 requests, and the empty pages leave Ann8 and Ann9 where they are.
        for (int i = 0; i < 2; ++i)
            pull(page(10, 0));
        EXPECT_EQ(server.sent("world.search.user").size(), before + 3);
        EXPECT_THAT(shownTexts(picker), testing::HasSubstr("Ann9")) << "there is no third page";
    }
}

// The second page holds nobody but the player, who is left out for this purpose. It therefore
// counts as empty and must not wipe out the first.
TEST_F(AllianceMembers, APageWithThePlayerAloneLeavesTheOthersWhoWereFound)
{
    auto* picker = openPanel<AllianceInviteView>(0, AllianceInviteView::recipient, "", "");
    touch(findIn<EditBox>(picker));
    EditBox::inputEnded("Ann", true);
    press(picker, "onSearchClick");
    reply("world.search.user", R"({"total": 2, "list": [{"uid": "x", "name": "Ann7"}]})");
    pass(1s);
    drag({320, 200}, {320, 900});
    pass(1s);
    ASSERT_EQ(server.sent("world.search.user").size(), 2u);
    reply("world.search.user", R"({"total": 2, "list": [{"uid": "me", "name": "Ann8"}]})");
    pass(1s);
    EXPECT_THAT(shownTexts(picker), testing::HasSubstr("Ann7"));
}

// The news

TEST_F(AllianceMembers, NewsComeInPagesAndShowTheTimeNowAndThen)
{
    std::string events;
    // The factor alternates, so the gaps fall by turns just below and just above ten minutes: 599
    // s from the first to the second, 601 s to the third. The last one, i = 19, is the oldest: 19
    // * 599'000 = 11'381'000 ms before the first.
    for (int i = 0; i < 20; ++i)
        events += (i ? "," : "") + json(R"({"t": 3, "p": ["u", "Ann"], "ct": ?})",
                                        1'700'000'000'000 - i * (i % 2 ? 599'000LL : 600'000LL));
    auto* panel = openPanel<AllianceInfoView>(&own());
    EXPECT_EQ(server.sent("al.event").at(0)["lastEventTime"], "0");
    // The server claims 21 events and sends 20, so one more page is due.
    server.replies("al.event", json(R"({"eventNum": 21, "event": [...]})", events));
    pass(1s);
    tap(panel, "m_EditNode");
    auto* list = findIn<ScrollView>(node(panel, "m_eventNode"));
    // Offset zero is the lower end of the list, where a pull asks for older news.
    list->setContentOffset({0, 0});
    drag({320, 200}, {320, 500});
    pass(1s);
    ASSERT_EQ(server.sent("al.event").size(), 2u);
    // The next page is asked for by the time of the oldest event so far: 1700000000000 - 11381000.
    EXPECT_EQ(server.sent("al.event")[1]["lastEventTime"], "1699988619000");
    // Now the total is 20, as many as are there, so the next pull sends nothing.
    server.replies("al.event", R"({"eventNum": 20, "event": []})");
    pass(1s);
    drag({320, 200}, {320, 500});
    pass(1s);
    EXPECT_EQ(server.sent("al.event").size(), 2u);
}

// The player's own help count stays at 3 while the other panel is open, so the badge has to depend
// on whose panel it is.
TEST_F(AllianceMembers, AnotherAlliancesPanelHasNoBadges)
{
    own().helpcount = 3;
    auto* panel = openPanel<AllianceInfoView>(&own());
    EXPECT_THAT(textsShownIn(panel), testing::Contains("3"));
    const CCSafeObject<AllianceInfo> other = new AllianceInfo;
    // The safe pointer holds a reference of its own; this gives up the one from new, so that the
    // object goes when the pointer does.
    other->release();
    other->uid = "a2";
    panel = openPanel<AllianceInfoView>(other.getObject());
    EXPECT_THAT(textsShownIn(panel), testing::Contains(localText("115025")));
    EXPECT_THAT(textsShownIn(panel), testing::Not(testing::Contains("3")));
}
TEST_F(AllianceMembers, ApplicantsAreTakenOrTurnedAway)
{
    server.replies("al.applylist",
                   R"({"list": [{"uid": "b", "name": "Bo", "power": 7}, {"uid": "a", "name": "Al"}]})");
    auto* view = openPanel<AllianceApplyView>("a1", true);
    pass(1s);
    picture("Applicants");
    // Al stands above Bo although the reply names Bo first, so the uids checked below also settle
    // the order of the rows.
    const std::vector<AllianceApplyCell*> rows = findDownwards<AllianceApplyCell>(view);
    ASSERT_EQ(rows.size(), 2u);
    // The handlers' names mislead: onManageBtnClick accepts the applicant and onMailClick refuses
    // him.
    press(rows[0], "onManageBtnClick");
    press(rows[1], "onMailClick");
    frame();
    EXPECT_EQ(server.sent("al.acceptapply").at(0)["playerId"], "a");
    EXPECT_EQ(server.sent("al.refuseapply").at(0)["playerId"], "b");
}

TEST_F(AllianceMembers, TheCommentBoardTakesOneCommentAtATime)
{
    ChatController::getInstance()->m_chatInterval = 5;
    server.replies("al.commentview", R"({"list": [{"msg": "A"}, {"msg": "B"}]})");
    auto* board = openPanel<AllianceCommentView>("a1");
    pass(1s);
    picture("Comments");
    findIn<InputFieldMultiLine>(board)->setText("Hail");
    press(board, "onPostBtnClick");
    reply("al.comment", "{}");
    EXPECT_EQ(server.sent("al.comment").at(0)["comment"], "Hail");
    // Two comments came from the server. The third is added by the client from its own text, as
    // the reply to al.comment is empty.
    EXPECT_EQ(ChatController::getInstance()->m_commentList.size(), 3u);
    EXPECT_EQ(ChatController::getInstance()->m_commentList.back().msg, "Hail");
    // A second press straight after the first has to end in a dialog, without another request.
    press(board, "onPostBtnClick");
    EXPECT_EQ(readDialog(), localText("105307"));
    EXPECT_EQ(server.sent("al.comment").size(), 1u);
}

using MembersOnTablet = OnTablet<AllianceMembers>;

TEST_F(MembersOnTablet, TheLeadersRowLiesBelowTheTitle)
{
    open("0,0,0,0,0,0");
    // The bounding box is measured in the parent's coordinates, so it is the parent that converts
    // its lower edge. The title below converts its own upper edge from its own coordinates. As y
    // grows upwards, the smaller value lies lower on the screen.
    const Rect bar = node(list, "m_topBar")->boundingBox();
    const float barEnd = node(list, "m_topBar")->getParent()->convertToWorldSpace({0, bar.minY()}).y;
    const auto rows = findDownwards<AllianceInfoMembersCell>(list);
    ASSERT_FALSE(rows.empty());
    Node* leader = node(rows.front(), "m_titleTxt");
    EXPECT_LT(leader->convertToWorldSpace({0, leader->getContentSize().height}).y, barEnd);
}

using AlliancesOnTablet = OnTablet<Ally>;

// Needs none of the member helpers, hence the plain Ally. The tablet fills this table with a cell
// type of its own, and those cells are counted.
TEST_F(AlliancesOnTablet, TheRightsAreATableOfTheirOwn)
{
    auto* rights = openPanel<AllianceRankAttrView>();
    EXPECT_EQ(findAll<AllRankAttrCellHd>(rights).size(), 25u);
}
} // namespace
