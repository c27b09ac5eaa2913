/*
 * Plays the search for an alliance from the side of a player who has just left his own: finding,
 * applying, joining and founding. Many tests first hold a command on the server, so that its
 * answer comes when the test gives it through server.replies; the views can then be looked at
 * between request and answer. Time moves on through pass, and giveUp stands for an answer that
 * stays away. Commands that are not held are answered by the server itself. The checks compare
 * what the views show with the commands the server has received, a list that grows through the
 * test.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "Net/command/AllianceAdminCommands.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/ShakeController.h"
#include "engine/control/Button.h"
#include "engine/control/EditBox.h"
#include "engine/control/TableView.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Listener.h"
#include "kit/Player.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AlertAddAllianceView.h"
#include "view/popup/alliance/AllianceApplyInfoView.h"
#include "view/popup/alliance/AllianceApplyMessageView.h"
#include "view/popup/alliance/AllianceInfoView.h"
#include "view/popup/alliance/AllianceNewPlayerTalkUI.h"
#include "view/popup/alliance/CheckAllianceInfoView.h"
#include "view/popup/alliance/CreateAllianceView.h"
#include "view/popup/alliance/JoinAlliaceCell.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/popup/alliance/JoinRecAllianceTipView.h"
#include "view/popup/alliance/QJAllianceShakeLayer.h"
#include "view/popup/dialogs/YesNoDialog.h"

namespace
{
/** A player who has left his alliance. */
class AllianceFinder : public Player
{
protected:
    // The leave goes through the real command, so that client and server agree that he has no
    // alliance. The second lets the answer arrive, and what it opens is closed, because the tests
    // count popups from zero.
    void SetUp() override
    {
        Player::SetUp();
        (new LeaveAllianceCommand("", 0, "", "", nullptr))->sendAndRelease();
        pass(1s);
        closeAll();
    }
    static PlayerInfo& player() { return GlobalData::shared()->playerInfo; }
    static std::vector<JoinAlliaceCell*> rows(Node* view) { return findDownwards<JoinAlliaceCell>(view); }
    std::string nameIn(Node* row) { return text(row, "m_nameTxt"); }
    // Fills the alliance from JSON through updateAllianceInfo, as an answer of the server would,
    // so a test names just the fields it is about. A second call replaces the fixture's alliance,
    // even while an earlier page is still open.
    CheckAllianceInfoView* openPage(const std::string& reply)
    {
        alliance = new AllianceInfo;
        // Gives up the reference that came with new; the one held by the member keeps the object
        // alive. It must come after the assignment, or nothing would hold it.
        alliance->release();
        alliance->updateAllianceInfo(serverData(reply));
        return openPanel<CheckAllianceInfoView>(alliance.getObject());
    }
    // Ends the input directly instead of playing the keyboard. The touch makes this box the one
    // that is being edited, and the half second gives the view time to react, for instance by
    // asking about a name.
    void type(EditBox* box, const std::string& text)
    {
        touch(box);
        EditBox::inputEnded(text, true);
        pass(500ms);
    }

    // Outlives openPage, because the test of the three ways to join takes the alliance from here
    // for the ways that have no page.
    CCSafeObject<AllianceInfo> alliance;
};

/** "A1" to "A10". */
std::string page(int first, int count, int total)
{
    // page(11, 2, 12) lists A11 and A12 and gives 12 as the total. With a count of 0 the list is
    // empty while the total stays as given, which is how a page beyond the last one looks.
    std::string list;
    for (int i = first; i < first + count; ++i)
        list += (i > first ? "," : "") + json(R"({"uid": ?, "abbr": "T", "alliancename": ?})",
                                              std::to_string(i), "A" + std::to_string(i));
    return json(R"({"total": ?, "list": [...]})", total, list);
}
} // namespace

TEST_F(AllianceFinder, PullingBeyondTheEndLoadsTheNextPageOnce)
{
    // Held before the panel opens, since opening it already sends the first search.
    Server::holds("al.search");
    auto* view = openPanel<JoinAllianceView>(11);
    // Ten of twelve, so that there is something left to load.
    server.replies("al.search", page(1, 10, 12));
    pass(500ms);
    EXPECT_EQ(nameIn(rows(view)[0]), "(T) A1");
    auto* table = findIn<TableView>(view);
    // Starts from the same offset whatever the pull before has left, so that the length of the
    // drag alone decides: 60 is too short to load anything, 400 is enough.
    const auto pull = [&](float way)
    {
        table->setContentOffset({0, 0});
        drag({300, 300}, {300, 300 + way}, 500ms);
        pass(1s);
    };
    pull(60);
    EXPECT_EQ(server.sent("al.search").size(), 1u);
    pull(400);
    ASSERT_EQ(server.sent("al.search").size(), 2u);
    EXPECT_EQ(server.sent("al.search")[1]["page"], "2");
    // The second page has not been answered yet, so this pull must not ask for it again; the count
    // stays at 2.
    pull(400);
    EXPECT_EQ(server.sent("al.search").size(), 2u) << "the page is under way";
    server.replies("al.search", page(11, 2, 12));
    pass(1s);
    // Ten and two alliances make twelve rows, and the table has one cell more than that. An empty
    // result below has no cells at all.
    EXPECT_EQ(view->numberOfCellsInTableView(nullptr), 13);
    // The first pull asks for a third page and gets an empty one. The second finds out that this
    // has settled it: with the first two pages that makes three searches, not four.
    for (int tap = 0; tap < 2; ++tap)
    {
        pull(400);
        if (tap == 0)
            server.replies("al.search", page(0, 0, 12)); // there is no third one
        pass(1s);
        EXPECT_EQ(table->getContentOffset().y, 0) << "the end of the list stays in its place";
    }
    EXPECT_EQ(server.sent("al.search").size(), 3u);

    type(findIn<EditBox>(view), "Wolf");
    tap(view, "m_btnSearch");
    // A search by name goes out with the same command as the pages, so it is the last one
    // received.
    EXPECT_EQ(server.sent("al.search").back()["key"], "Wolf");
    // With nothing found the list node gets a child with the tag 404 instead of rows.
    server.replies("al.search", page(0, 0, 0));
    pass(500ms);
    EXPECT_EQ(view->numberOfCellsInTableView(nullptr), 0);
    EXPECT_TRUE(node(view, "m_allianceList")->getChildByTag(404));
}

TEST_F(AllianceFinder, APageOffersOnlyWhatThePlayerCanDoThere)
{
    meansToDiffer(); // of the alliance
    // An open alliance takes the player whatever castle it asks for: with recruit 1 the
    // restriction of 40 changes nothing, with recruit 0 it replaces the ordinary application. A
    // full alliance still offers to join. The empty name stands for a page that has none of the
    // buttons looked for, here because the alliance is on another server.
    const struct
    {
        const char* alliance;
        const char* shown; // of the buttons at the bottom
    } cases[] = {
        {R"({"recruit": 1, "castleRestriction": 40})", "m_joinAlliance"},
        {R"({"recruit": 0})", "m_applyBtn"},
        {R"({"recruit": 0, "castleRestriction": 40})", "m_RestrictApply"},
        {R"({"recruit": 0, "applied": 1})", "m_rovkeBtn"},
        {R"({"recruit": 1, "serverId": 77})", ""},
        {R"({"recruit": 1, "curMember": 50, "maxMember": 50})", "m_joinAlliance"},
    };
    for (const auto& [reply, shown] : cases)
    {
        auto* view = openPage(reply);
        for (const char* button : {"m_joinAlliance", "m_RestrictApply", "m_rovkeBtn"})
            EXPECT_EQ(shows(view, button), std::string(button) == shown) << reply << button;
        closeAll();
    }
    // Set on the client alone, without a command. For a member the whole bottom goes, even on the
    // page of an alliance that is open to everyone.
    player().setAllianceId("a1");
    EXPECT_FALSE(shows(openPage(R"({"recruit": 1})"), "m_bottomNode"));
}

TEST_F(AllianceFinder, WhoHasJoinedFindsThePagesAsTheyWereOnTheWayBack)
{
    auto* finder = openPanel<JoinAllianceView>(11);
    pass(1s);
    EXPECT_TRUE(shows(finder, "m_btnAlliance_Qjoin"));
    auto* page = openPage(R"({"uid": "a3", "recruit": 1})");
    // Held so that he can open another page between the tap and his admission.
    Server::holds("al.apply");
    tap(page, "m_joinAlliance");
    openPage(R"({"uid": "a4", "recruit": 1})"); // he has gone on
    // Now the server answers by itself, and he becomes a member while two pages and the finder are
    // still open beneath.
    Server::releases("al.apply");
    pass(1s);
    EXPECT_TRUE(player().isInAlliance());
    for (int back = 0; back < 2; ++back) // from his alliance's panel to the other page, and from there
    {
        PopupViewController::getInstance()->goBackPopupView();
        pass(1s);
    }
    // The page that was open before still has its button, although he is a member by now: going
    // back shows it as he left it. The same holds for the finder under it.
    ASSERT_EQ(top(), page);
    EXPECT_TRUE(shows(page, "m_joinAlliance"));
    PopupViewController::getInstance()->goBackPopupView();
    pass(1s);
    ASSERT_EQ(top(), finder);
    EXPECT_TRUE(shows(finder, "m_btnAlliance_Qjoin"));
    // A finder opened anew goes by his membership, so it lacks the button that the old one still
    // shows.
    EXPECT_FALSE(shows(openPanel<JoinAllianceView>(11), "m_btnAlliance_Qjoin"));
}

TEST_F(AllianceFinder, WhetherHeIsAMemberDecidesWhatAPlayerHearsOfHisApplication)
{
    meansToDiffer(); // of the alliance
    Server::holds("al.apply");
    const auto read = [this](int recruit)
    { return openPage(json(R"({"uid": "a4", "alliancename": "Grail Seekers", "recruit": ?})", recruit)); };
    // Set by the first way alone, since the other two have no page whose buttons could be checked.
    Node* page = nullptr;
    // The order matters: the first way reads the alliance, and the shake layer and the tip then
    // use the one it has left in the fixture. In all three he means to join at once.
    const std::function<void()> ways[] = {[&] { tap(page = read(1), "m_joinAlliance"); },
                                          [&]
                                          {
                                              ShakeController::getInstance()->m_alliances = {*alliance};
                                              tap(open<QJAllianceShakeLayer>(), "m_okBtn");
                                          },
                                          [&]
                                          {
                                              AllianceManager::getInstance()->recAllianceList = {alliance};
                                              Node* tip = JoinRecAllianceTipView::create();
                                              scene()->addChild(tip);
                                              tap(tip, "m_joinBtn");
                                          }};
    for (const auto& join : ways)
    {
        join();
        // An answer without "join" means that he is an applicant, even though the alliance was
        // open when he tapped.
        server.replies("al.apply", "{}");
        pass(1s);
        EXPECT_THAT(shownTexts(top<YesNoDialog>()), testing::HasSubstr("You have applied to Grail Seekers."));
        EXPECT_TRUE(server.sent("al.msg").empty()) << "there is nobody to greet";
        if (page)
        {
            picture("JoinBecameAnApplication");
            EXPECT_TRUE(shows(page, "m_rovkeBtn") && !shows(page, "m_joinAlliance"));
        }
        // Forgotten before the next way, or the checks would look at a page that has been closed.
        page = nullptr;
        closeAll(500ms);
    }
    // The reverse case: the page offers an application, but the answer says "join", so he is a
    // member at once. His alliance's view opens and one greeting is sent.
    tap(read(0), "m_applyBtn"); // they have opened it meanwhile
    server.replies("al.apply", R"({"join": 1, "alliance": {"uid": "a4"}})");
    pass(1s);
    EXPECT_TRUE(findIn<AllianceInfoView>(scene()));
    EXPECT_EQ(server.sent("al.msg").size(), 1u);
}

TEST_F(AllianceFinder, AnApplicationIsSentWithAMessageAndCanBeWithdrawn)
{
    Server::holds("al.apply");
    auto* view = openPage(R"({"uid": "a4", "alliancename": "Grail Seekers", "abbr": "GRL", "icon": "Grail",
        "learderName": "Percival", "learderUid": "9", "intro": "Only those who ask are taken.",
        "curMember": 21, "maxMember": 50, "fightpower": 905000, "castleRestriction": 2})");
    // Locked from the tap until an answer comes or is given up, so that a second tap can't send
    // the application twice.
    tap(view, "m_applyBtn");
    EXPECT_FALSE(isEnabled(view, "m_applyBtn"));
    giveUp();
    EXPECT_TRUE(isEnabled(view, "m_applyBtn"));
    // Just the page is left. The panel for the message belongs to an application that has arrived,
    // and here that is unknown.
    EXPECT_EQ(popups(), 1) << "nobody knows whether the application has come";

    tap(view, "m_applyBtn");
    server.replies("al.apply", "{}");
    pass(500ms);
    picture("AllianceApplyInfoView");
    auto* message = top<AllianceApplyInfoView>();
    // Without text there is nothing to send; the other button is the one for going without a
    // message.
    EXPECT_FALSE(isEnabled(message, "m_sendBtn"));
    touch(node(message, "m_messageNode"));
    auto* field = findIn<InputFieldMultiLine>(message);
    field->setText("I bring two thousand archers.");
    pass(100ms);
    Server::holds("al.apply.message");
    tap(message, "m_sendBtn");
    // Both are locked while the message is on its way, as either of them would send another one.
    EXPECT_FALSE(isEnabled(message, "m_sendBtn"));
    EXPECT_FALSE(isEnabled(message, "m_nosendBtn"));
    picture("ApplicationOnItsWay");
    server.replies("al.apply.message", R"({"errorCode": "E100000"})");
    pass(100ms);
    EXPECT_EQ(top(), message) << "a refusal leaves the text where it can be changed";
    EXPECT_EQ(field->getText(), "I bring two thousand archers.");
    tap(message, "m_sendBtn");
    server.replies("al.apply.message", "{}");
    pass(500ms);
    EXPECT_EQ(popups(), 1);
    // The refused message and its repetition.
    EXPECT_EQ(server.sent("al.apply.message").size(), 2u);
    EXPECT_FALSE(shows(view, "m_applyBtn"));
    // After the withdrawal the page offers the application again, which the second round below
    // needs.
    tap(view, "m_rovkeBtn");
    EXPECT_TRUE(shows(view, "m_applyBtn"));

    tap(view, "m_applyBtn");
    server.replies("al.apply", "{}");
    pass(500ms);
    tap(top<AllianceApplyInfoView>(), "m_nosendBtn");
    EXPECT_EQ(popups(), 1);
    // Declining to write sends the command too, with an empty text, so the third message is this
    // one.
    ASSERT_EQ(server.sent("al.apply.message").size(), 3u);
    EXPECT_EQ(server.sent("al.apply.message")[2]["message"], "");
}

TEST_F(AllianceFinder, ANameIsCheckedWhileItIsTypedAndAFailedFoundingCanBeTriedAgain)
{
    Server::holds("al.name");
    Server::holds("al.create");
    auto* view = open<CreateAllianceView>(11);
    auto* button = node<Button>(view, "m_btnCreate");
    auto* box = findIn<EditBox>(node(view, "m_nameNode"));
    // Two letters are too short to be worth a question to the server.
    type(box, "ab");
    EXPECT_TRUE(server.sent("al.name").empty());
    type(box, "Wolfpack");
    // A result of 1 means that the name is taken, 0 that it is free.
    server.replies("al.name", R"({"result": 1})");
    pass(500ms);
    EXPECT_FALSE(button->isEnabled());
    EXPECT_EQ(text(view, "m_step1ContentLabel"), localText("115010"));
    // A single character, but three bytes in UTF-8, and it is checked where the two letters of
    // "ab" were not.
    type(box, "李");
    ASSERT_EQ(server.sent("al.name").size(), 2u);
    server.replies("al.name", R"({"result": 0})");
    pass(500ms);
    EXPECT_TRUE(button->isEnabled());
    picture("CreateAllianceViewNamed");

    tap(view, "m_btnCreate");
    // The language goes along although nothing has been chosen in the view.
    EXPECT_EQ(server.sent("al.create")[0]["language"], "9510001");
    EXPECT_FALSE(button->isEnabled());
    server.replies("al.create", R"({"errorCode": "115506"})");
    pass(500ms);
    // The refusal is told in a dialog. Once it is closed, the name that was called free can be
    // used for another try without a new check.
    PopupViewController::getInstance()->removePopupView(top<YesNoDialog>());
    EXPECT_TRUE(button->isEnabled());
    EXPECT_FALSE(player().isInAlliance());
}

TEST_F(AllianceFinder, ANameWhoseCheckFailedIsCheckedAgainWhenItChanges)
{
    Server::holds("al.name");
    auto* view = open<CreateAllianceView>(11);
    auto* box = findIn<EditBox>(node(view, "m_nameNode"));
    type(box, "Wolfpack");
    server.replies("al.name", R"({"errorCode": "E100000"})");
    pass(1s);
    // A refused check isn't repeated by itself; a second has passed and there is still one.
    EXPECT_EQ(server.sent("al.name").size(), 1u);
    EXPECT_FALSE(isEnabled(view, "m_btnCreate"));
    // The change of the text is what starts the next check.
    type(box, "Wolfpacks");
    EXPECT_EQ(server.sent("al.name").size(), 2u);
    server.replies("al.name", "{}"); // nobody has it
    pass(100ms);
    EXPECT_TRUE(isEnabled(view, "m_btnCreate"));
    // The answer to this check comes when the box is already empty. The same name typed once more
    // must still lead to a button that works.
    type(box, "Wolves");
    type(box, "");
    server.replies("al.name", "{}"); // too late
    pass(100ms);
    type(box, "Wolves");
    server.replies("al.name", "{}");
    pass(100ms);
    EXPECT_TRUE(isEnabled(view, "m_btnCreate"));
}

TEST_F(AllianceFinder, ANameWhoseCheckGotNoAnswerIsCheckedAgainWhileItIsInTheBox)
{
    Server::holds("al.name");
    auto* view = open<CreateAllianceView>(11);
    auto* box = findIn<EditBox>(node(view, "m_nameNode"));
    // Puts the names in the order in which they were asked about, so that one comparison covers
    // order, number and repetitions.
    const auto checks = [this]
    {
        std::string names;
        for (const Received& check : server.sent("al.name"))
            names += check["name"] + " ";
        return names;
    };
    // Two checks are open when they are given up, but Wolfpack alone is asked about again, because
    // Wolves is no longer in the box.
    type(box, "Wolves");
    type(box, "Wolfpack");
    giveUp();
    EXPECT_EQ(checks(), "Wolves Wolfpack Wolfpack ");
    // A lost connection counts like a missing answer: the name is asked about once more as soon as
    // there is a new one. Until an answer says that it is free, the button stays locked.
    Server::dropsLine();
    pass(10s); // the next connection
    EXPECT_EQ(checks(), "Wolves Wolfpack Wolfpack Wolfpack ");
    EXPECT_FALSE(isEnabled(view, "m_btnCreate"));
    server.replies("al.name", R"({"result": 0})");
    pass(100ms);
    EXPECT_TRUE(isEnabled(view, "m_btnCreate"));

    // With the view closed nobody waits for the answer, so giving up doesn't bring a second check
    // for Wolf.
    type(box, "Wolf");
    closeAll();
    giveUp();
    EXPECT_EQ(checks(), "Wolves Wolfpack Wolfpack Wolfpack Wolf ");
}

TEST_F(AllianceFinder, OnlyTheNameThatWasCalledFreeHasTheTickAndCanBeFounded)
{
    Server::holds("al.name");
    Server::holds("al.create");
    auto* view = open<CreateAllianceView>(11);
    auto* box = findIn<EditBox>(node(view, "m_nameNode"));
    const auto answerFree = [&]
    {
        server.replies("al.name", R"({"result": 0})");
        pass(100ms);
    };
    // Also compares tick and button at every call, so that neither can run ahead of the other.
    const auto isFree = [&]
    {
        EXPECT_EQ(shows(view, "m_nameOkNode"), isEnabled(view, "m_btnCreate"));
        return isEnabled(view, "m_btnCreate");
    };
    // What can follow a name under check: one too short, an empty box and another name that needs
    // its own check. Wolf has to be the last, because its check is still open after the loop and
    // is answered there.
    for (const char* next : {"Wo", "", "Wolf"})
    {
        SCOPED_TRACE(next);
        type(box, "Wolves");
        answerFree();
        EXPECT_TRUE(isFree());
        type(box, "Wolfpack");
        EXPECT_FALSE(isFree()) << "it is being checked";
        type(box, next);
        // Answers come in the order of the checks, so this one is about a name that has left the
        // box. It must not free the text that stands there now.
        answerFree(); // about the Wolfpack
        EXPECT_FALSE(isFree());
    }
    answerFree();
    EXPECT_TRUE(isFree());

    tap(view, "m_btnCreate");
    // The founding fails after the name has changed. Its failure may give the button back for the
    // name that was checked, but not for this one.
    type(box, "Wo"); // meanwhile
    server.replies("al.create", R"({"errorCode": "E100000"})");
    pass(500ms);
    EXPECT_FALSE(isFree());
}

TEST_F(AllianceFinder, OnlyAConfirmedFoundingIsAnnounced)
{
    meansToDiffer(); // about the alliance
    Server::holds("al.create");
    for (const bool isConfirmed : {false, true})
    {
        // The round before has made him a member; he has to start as a stranger again.
        player().setAllianceId("");
        auto* view = open<CreateAllianceView>(11);
        type(findIn<EditBox>(node(view, "m_nameNode")), "Wolves");
        tap(view, "m_btnCreate");
        server.replies("al.create", R"({"alliance": {"uid": "a7", "alliancename": "Wolves"}})");
        pass(500ms);
        auto* dialog = top<YesNoDialog>();
        ASSERT_TRUE(dialog);
        // Set up before the dialog closes, since it hears what is posted from then on.
        const Listener ships({AllianceManager::addShip});
        if (isConfirmed)
            tap(dialog, "m_btnOk");
        else
            PopupViewController::getInstance()->removePopupView(dialog);
        pass(500ms);
        // The alliance has been founded either way. The dialog decides whether that is announced
        // and whether the popups close.
        EXPECT_TRUE(player().isInAlliance());
        EXPECT_EQ(popups(), isConfirmed ? 0 : 1);
        EXPECT_EQ(ships.heard.empty(), !isConfirmed);
        closeAll();
    }
}

TEST_F(AllianceFinder, EachShakeShowsAnotherAlliance)
{
    Server::holds("al.search");
    openPanel<JoinAllianceView>(11);
    const auto shake = [&]
    {
        post(ShakeController::userShake);
        pass(1s);
    };
    // Answers the search that the panel made when it opened, so that the next answer belongs to
    // the shake.
    server.replies("al.search", page(1, 0, 0));
    shake();
    EXPECT_EQ(server.sent("al.search").back()["type"], "2");
    // Two alliances for the next two shakes, shown from the end of the list: Wolfpack first, then
    // the oaks.
    server.replies("al.search", R"({"list": [{"abbr": "OAK", "alliancename": "Under the old green oaks"},
        {"uid": "a2", "abbr": "WLF", "alliancename": "Wolfpack", "recruit": 1, "learderName": "Hakon"}]})");
    pass(500ms);
    shake();
    picture("QJAllianceShakeLayer");
    auto* view = top<QJAllianceShakeLayer>();
    EXPECT_EQ(nameIn(view), "(WLF) Wolfpack");
    shake();
    // The layer that is already open changes its content; no second one is put on top.
    EXPECT_EQ(top<QJAllianceShakeLayer>(), view);
    // The long name is cut after eleven characters, and three dots follow.
    EXPECT_EQ(nameIn(view), "(OAK) Under the o...");
    shake();
    // The opening, the first shake and this last one, which finds both alliances used up and asks
    // again.
    EXPECT_EQ(server.sent("al.search").size(), 3u);
}

TEST_F(AllianceFinder, APlayerWhoNeverHadAnAllianceIsToldOfThem)
{
    player().isFirstJoinAlliance = 1;
    openPanel<JoinAllianceView>(11);
    pass(500ms);
    picture("AlertAddAllianceView");
    auto* prompt = top<AlertAddAllianceView>();
    touch(Point(320, 500)); // on the panel
    // The finder and the prompt over it. A touch on the prompt's panel doesn't close it, its
    // button does.
    EXPECT_EQ(popups(), 2);
    tap(prompt, "m_btnJoin");
    EXPECT_EQ(popups(), 1);
}

TEST_F(AllianceFinder, TheDisplayRecommendsAlliancesAndNewcomers)
{
    // With nothing to recommend create gives no node, so a caller has to expect null.
    EXPECT_FALSE(JoinRecAllianceTipView::create());
    EXPECT_FALSE(AllianceNewPlayerTalkUI::create());
    AllianceManager* manager = AllianceManager::getInstance();
    GlobalData::shared()->testSwitches["guide_4"] = 1;
    // The first call fetches the list, the second one shows a tip from it.
    manager->showRecAlliance();
    pass(1s);
    manager->showRecAlliance();
    pass(5s);
    picture("JoinRecAllianceTipView");
    auto* tip = findIn<JoinRecAllianceTipView>(scene());
    ASSERT_TRUE(tip);
    // The tip is on display while the list is emptied, and its button must still know which
    // alliance it is for.
    manager->recAllianceList.clear(); // a new list comes
    tap(tip, "m_joinBtn");
    EXPECT_EQ(server.sent("al.apply").size(), 1u);
    EXPECT_FALSE(findIn<JoinRecAllianceTipView>(scene()));
    closeAll(); // his new alliance

    server.pushes("push.newplayer.addal", R"({"uid": "7", "name": "Zoé", "msgType": 1})");
    pass(6s);
    picture("AllianceNewPlayerTalkUI");
    tap(findIn<AllianceNewPlayerTalkUI>(scene()), "m_joinBtn");
    ASSERT_EQ(server.sent("al.greet").size(), 1u);
    EXPECT_EQ(server.sent("al.greet")[0]["uid"], "7");
}

TEST_F(AllianceFinder, ANewcomerIsShownForTwentySecondsAlsoToWhoLeavesTheAlliance)
{
    server.pushes("push.newplayer.addal", R"({"uid": "7", "name": "Zoé", "msgType": 1})");
    pass(6s);
    ASSERT_TRUE(findIn<AllianceNewPlayerTalkUI>(scene()));
    // Seven seconds after the push the newcomer is still there in spite of the leaving; twenty
    // more are enough for him to go.
    server.pushes("push.al.leave", "{}");
    pass(1s);
    EXPECT_TRUE(findIn<AllianceNewPlayerTalkUI>(scene()));
    pass(20s);
    EXPECT_FALSE(findIn<AllianceNewPlayerTalkUI>(scene()));
}

TEST_F(AllianceFinder, AnApplicantsMessageClosesBesideItsPanel)
{
    open<AllianceApplyMessageView>("I have wood to spare, and a sharp axe.\nПривет! 李小龙");
    // The first touch lands on the panel and leaves it open, the second beside it and closes it.
    touch(Point(320, 568));
    EXPECT_EQ(popups(), 1);
    touch(Point(320, 100));
    EXPECT_EQ(popups(), 0);
}
