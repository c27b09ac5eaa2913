/*
 * Opens the battle, scout and picker windows on records made up by the tests and checks the texts
 * shown, the state of the buttons and the requests sent. Orders to the server are held, so a test
 * decides when an answer comes and whether it is a refusal. Records come in two ways: some pass
 * through the mail controller and can be saved or deleted, others are handed straight to a window.
 * The viewer's uid and alliance, which are shared state, decide how a battle is told and whether
 * it can be shared.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "engine/control/ScrollView.h"
#include "engine/text/SystemLabel.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "model/StoredMails.h"
#include "view/popup/mail/BattleReportMailPopUpView.h"
#include "view/popup/mail/ChooseUserView.h"
#include "view/popup/mail/DetectMailPopUpView.h"

using testing::Contains;
using testing::Not;

namespace
{
// Members without braces, to be put into a larger object. The fight takes place at the defender's
// point: warPoint equals his 5000, not the attacker's 4000.
const std::string sides = R"("warPoint": 5000, "atkGen": [], "defGen": [],
    "atkUser": {"uid": "a", "name": "Max", "alliance": "ABC", "pointId": 4000},
    "defUser": {"uid": "d", "name": "Mirela", "alliance": "", "pointId": 5000})";

// Collects depth-first in the order of the children, which needn't be the order on the screen; a
// test that relies on that sorts the rows itself.
void collectChoosable(Node* node, std::vector<Node*>& rows)
{
    if (dynamic_cast<ChooseUserCell*>(node))
        rows.push_back(node);
    for (Node* child : node->getChildren())
        collectChoosable(child, rows);
}

class ReportReaders : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        GlobalData::shared()->playerInfo.uid = "me";
        GlobalData::shared()->playerInfo.setAllianceId("oak");
        GlobalData::shared()->mailBoxLimits[MailController::savedBox] = 1;
        // Held orders stay unanswered until a test replies or gives up, so the time in between can
        // be examined.
        for (const char* key :
             {"mail.read", "mail.save", "mail.cancel.save", "mail.delete", "al.msg", "al.rank"})
            Server::holds(key);
    }
    // Goes through the controller, so the mail lies in the box under "r", where notices, saving
    // and deleting find it. Its content is still unread, and a window opened on it asks the server
    // for it.
    static MailInfo* receive(int type)
    {
        MailController::getInstance()->addMail(serverData(json(R"({"uid": "r", "type": ?})", type)), false,
                                               false, 0);
        return storedMail("r");
    }
    // Builds a record that is not in the box. It is marked as read after its content is filled in,
    // so the window shows it without a request.
    static MailInfo* battle(const std::string& content)
    {
        MailInfo* mail = MailInfo::create();
        mail->uid = "r";
        mail->readBattle(serverData("{" + content + "}"));
        mail->isReadContent = true;
        return mail;
    }
};

TEST_F(ReportReaders, ABattleIsToldAndSharedFromTheViewersSide)
{
    const struct
    {
        const char* viewer;
        const char* winner;
        const char* result;
        const char* line;
        const char* shared;
    } cases[] = {
        {"a", "a", "Victory", "My troops attacked Mirela", "I attacked Mirela and won!"},
        {"a2", "a", "Victory", "(ABC)Max attacked Mirela", "I attacked Mirela and won!"},
        {"a", "d", "Defeat", "My troops attacked Mirela", "I attacked Mirela and lost."},
        {"d", "d", "Victory", "(ABC)Max attacked My city", "(ABC)Max attacked me, and I held!"},
        {"d2", "a", "Defeat", "(ABC)Max attacked Mirela", "(ABC)Max attacked me, and I lost."},
        {"d", "", "Draw", "(ABC)Max attacked My city", "(ABC)Max attacked me, and neither side prevailed."},
    };
    size_t shares = 0;
    for (const auto& one : cases)
    {
        // Must be set before the window opens, as the side is judged from the viewer's uid.
        GlobalData::shared()->playerInfo.uid = one.viewer;
        auto* view = openPanel<BattleReportMailPopUpView>(
            battle(json(R"(..., "battleType": 3, "atkHelper": ["a2"], "defHelper": ["d2"], "winner": ?)",
                        sides, one.winner)));
        expectTexts(view, {one.result, one.line});
        press(view, "onShareClick");
        press(view, "onShareClick"); // too soon
        pass(100ms);
        // Two presses send one request, so the count grows by exactly one in each case.
        ASSERT_EQ(server.sent("al.msg").size(), ++shares);
        EXPECT_EQ(server.sent("al.msg").back()["msg"], one.shared);
        EXPECT_EQ(server.sent("al.msg").back()["reportUid"], "r");
        closeAll();
    }
}

TEST_F(ReportReaders, AReportThatWasSharedInVainCanBeSharedAgainAtOnce)
{
    // The record is opened in one window after another with time passing in between, so the test
    // holds on to it.
    const CCSafeObject<MailInfo> mail = battle(sides);
    const auto share = [&]
    {
        press(openPanel<BattleReportMailPopUpView>(mail.getObject()), "onShareClick");
        pass(100ms);
        return server.sent("al.msg").size();
    };
    EXPECT_EQ(share(), 1u);
    // A refusal lets the report be shared again at once, from a new window.
    reply("al.msg", R"({"errorCode": "E100000"})");
    EXPECT_THAT(takeDialog(), Contains(localText("E100000")));
    EXPECT_EQ(share(), 2u);
    // Giving up on an unanswered request frees the report as well.
    giveUp();
    closeAll();
    EXPECT_EQ(share(), 3u);
    // Only an accepted share starts the waiting time, so the next press sends nothing and the
    // count stays at 3.
    reply("al.msg", "{}");
    closeAll();
    EXPECT_EQ(share(), 3u) << "once in ten minutes";
}

TEST_F(ReportReaders, TheSidesOfABattleFillTheWindowThoughTheirPanelStillSlidesIn)
{
    auto* view = openPanel<BattleReportMailPopUpView>(battle(sides));
    // Imitates the panel on its way in, 200 to the right of its place, while the sides are laid
    // out. A layout measured on the screen during that time would be off by far more than the 30
    // allowed below.
    view->setPositionX(200);
    pass(500ms);
    view->setPositionX(0);
    Node* right = node(view, "m_playerNode");
    EXPECT_NEAR(right->convertToWorldSpace({0, 0}).x, width * 3 / 4, 30);
}

TEST_F(ReportReaders, EachKindOfBattleHasItsSections)
{
    madeUp({"_common.png"}); // a soldier stands in for a foe with a picture of his own
    // The last two cases need some arithmetic or absence: in "monsters" 1 dead, 1 hurt and 6 left
    // make 8, and 1 of 8 is 12.5%. "lost" has a winner but no armies, so a single sentence takes
    // the place of the sections.
    const struct
    {
        const char* name;
        std::string content;
        // Numbers get separators and losses a minus, so 12345 becomes "-12,345". Bonuses are cut,
        // not rounded: 14.6 shows as "+14%".
        std::vector<std::string> texts;
    } cases[] = {
        {"full",
         sides +
             R"(, "winner": "d", "atkPowerLost": 12345, "reward": [{"t": 0, "v": 25000}, {"t": 3, "v": 7}],
            "atkArmyTotal": {"kill": 100, "dead": 5, "hurt": 7, "num": 80}, "atkGenKill": ["3", "4"],
            "defArmyTotal": {"kill": 50}, "defGenKill": ["2"], "defTowerKill": [{"kill": 10}],
            "defFortLost": [{"dead": 2, "kill": 6}], "atkDragon": {"dead": 1},
            "atkWarEffect": [{"301": "9", "302": "3"}, {"301": "14.6"}], "dfWarEffect": [{"301": "8", "302": "21"}])",
         {"25,000", "Power: -12,345", "107", "67", "+14%", "+21%"}},
        {"shield",
         sides +
             R"(, "winner": "a", "isResourceShieldState": 1, "ckfWarInfo": {"score": "9", "winNum": "3"})",
         {"The resources were under a shield and could not be taken.",
          "Your streak of victories has ended after 3."}},
        {"npc",
         R"("atkGen": [], "defGen": [], "atkUser": {"uid": "me"}, "defUser": {"npcId": "107000"},
            "defReport": [{"dead": 1, "num": 3}])",
         {"My troops attacked Spearmen", "Troops that are left"}},
        {"lost", R"("winner": "d")", {"None of your troops came back to tell of the battle."}},
        {"monsters",
         R"("battleType": 6, "atkUser": {"monster": 1, "uid": "107000"}, "defUser": {"name": "Mirela"},
            "defGen": [], "atkReport": [{"dead": 1, "num": 6, "hurt": 1}], "defPowerLost": 500)",
         {"12.5%", "-500", "Mirela"}},
    };
    for (const auto& one : cases)
    {
        auto* view = openPanel<BattleReportMailPopUpView>(battle(one.content));
        picture(std::string("battle-") + one.name);
        expectTexts(view, one.texts);
        EXPECT_THAT(textsShownIn(view), Not(Contains("+8"))) << "only an attacker's bonus";
        closeAll();
    }
}

TEST_F(ReportReaders, AReportFromTheChatIsToldFromItsOwnersSideAndCanOnlyBeRead)
{
    MailInfo* fight = MailInfo::create();
    fight->parseBattleMail(serverData(json(R"({..., "winner": "d"})", sides)));
    fight->isReadContent = true;
    // The reader "me" took no part. The report is told as its owner "a" saw it, and since "d" won,
    // it reads "Defeat" and "My troops".
    fight->reportOwnerUid = "a";
    Node* view = openPanel<BattleReportMailPopUpView>(fight);
    expectTexts(view, {"Defeat", "My troops attacked Mirela", "Shared battle report"});
    // A report from the chat isn't the reader's own mail, so the row of buttons at the bottom
    // stays empty.
    EXPECT_EQ(shownTexts(node(view, "m_downNode")), "");

    MailInfo* seen = receive(MailType::scoutReport);
    seen->isReadContent = true;
    seen->isFromChat = true;
    seen->pointType = 23;
    // There is no defence section, only noDef, and the window has to show "~0" for the troops
    // instead of leaving them out.
    seen->detectReport = serverData(R"({"user": {"noDef": 1, "level": 1, "abbr": "OAK", "name": "Ford"},
        "resource": {"wood": 5, "food": 1, "iron": 2, "isResourceShieldState": 1}})");
    view = openPanel<DetectMailPopUpView>(seen);
    picture("scout-banner");
    expectTexts(view, {"(OAK)Ford", "~0", "These resources are under a shield."});
    EXPECT_EQ(shownTexts(node(view, "m_downNode")), "");
}

TEST_F(ReportReaders, TheBodyIsBuiltOnceAndOnlyFromItsOwnContent)
{
    auto* view = openPanel<BattleReportMailPopUpView>(receive(MailType::battleReport));
    ASSERT_EQ(server.sent("mail.read").size(), 1u);
    // The notice doesn't mean that this mail's content has come. As long as the record is unread,
    // the list must stay empty.
    post(MailController::mailContentRead);
    EXPECT_EQ(shownTexts(node(view, "m_listContainer")), "");

    storedMail("r")->readBattle(serverData("{" + sides + "}"));
    // The window goes by this mark, so it is set only after the content is in the record and
    // before the notice is sent.
    storedMail("r")->isReadContent = true;
    post(MailController::mailContentRead);
    const std::string body = shownTexts(node(view, "m_listContainer"));
    EXPECT_NE(body, "");
    // A repeated notice must not add the sections a second time.
    post(MailController::mailContentRead);
    EXPECT_EQ(shownTexts(node(view, "m_listContainer")), body);
}

TEST_F(ReportReaders, ASavedMailIsNotDeletedAndOneThatIsGoneIsNotDeletedAgain)
{
    auto* view = openPanel<DetectMailPopUpView>(receive(MailType::scoutReport));
    // The save isn't answered, but the mail already counts as saved: the delete button then opens
    // no question, and only the report window remains.
    touch(node(view, "m_unSaveBtn"));
    touch(node(view, "m_deleteBtn"));
    EXPECT_EQ(popups(), 1);
    tap(view, "m_addSaveBtn", 100ms);
    EXPECT_EQ(server.sent("mail.save").size(), 1u);
    EXPECT_EQ(server.sent("mail.cancel.save").size(), 1u);

    tap(view, "m_deleteBtn", 500ms);
    // The mail goes by another way while the question is still open. Confirming afterwards must
    // send no second deletion, and both windows close.
    MailController::getInstance()->removeMail("r", "8", -1);
    tap(top(), "m_btnOk");
    EXPECT_EQ(server.sent("mail.delete").size(), 1u);
    EXPECT_EQ(popups(), 0);
}

TEST_F(ReportReaders, ARefusedSaveOrReleaseTakesTheMarkBack)
{
    auto* view = openPanel<DetectMailPopUpView>(receive(MailType::scoutReport));
    const char* refusal = R"({"errorCode": "E100001"})";
    touch(node(view, "m_unSaveBtn"));
    reply("mail.save", refusal);
    // The mark was set before the answer came, so a refusal has to undo it both in the record and
    // on the button.
    EXPECT_EQ(storedMail("r")->save, 0);
    EXPECT_TRUE(node(view, "m_unSaveBtn")->isVisible());
    PopupViewController::getInstance()->goBackPopupView(); // the refusal's text

    pass(1s); // or it would be a double tap
    touch(node(view, "m_unSaveBtn"));
    reply("mail.save", "{}");
    pass(1s);
    touch(node(view, "m_addSaveBtn"));
    // The same in the other direction: a refused release leaves the mail saved, with save back at
    // 1.
    reply("mail.cancel.save", refusal);
    EXPECT_EQ(storedMail("r")->save, 1);
    EXPECT_TRUE(node(view, "m_addSaveBtn")->isVisible());
}

TEST_F(ReportReaders, AScoutReportShowsAllThatWasSeen)
{
    GlobalData::shared()->playerInfo.setAllianceId("");
    MailInfo* mail = receive(MailType::scoutReport);
    mail->isReadContent = true;
    // An "about" of 1 puts "~" before a number, so 1500 shows as "~1,500". The helpers' troops are
    // added up over both kinds, 10 + 5 = 15. The 7 among the arms is no object, and Ida has
    // neither a level nor troops; neither may keep the rest from showing.
    mail->detectReport = serverData(R"({"user": {"name": "Mirela", "abbr": "OAK", "lv": 9, "pointId": 5000},
        "resource": {"wood": 25000, "wood_not_collected": 250, "food": 1, "iron": 2, "cityDefValue": 12000,
                     "cityDefMax": 15000},
        "defence": {"total": 1500, "about": 1, "arms": [{"id": "107000", "num": 1400}, 7]},
        "rein_detail": [{"name": "Bram", "level": 4}, {"name": "Ida"}],
        "rein_about_detail": [[{"armyId": "107000", "count": 10, "about": 1}, {"armyId": "107100", "count": 5}]],
        "fort": {"total": 30, "forts": [{"id": "107900", "num": 30}]}, "science": [{"id": "200201"}],
        "talent": [{"id": "200201", "level": 3}, {"id": "200201"}],
        "ability": [{"id": "200201"}, {"id": "200201"}, {"id": "200201"}]})");
    auto* view = openPanel<DetectMailPopUpView>(mail);
    expectTexts(view, {"(OAK)Mirela", "Lv.9", "25,000 +", "250", "12,000/15,000", "~1,500", "~1,400", "15",
                       "~10", "Ida", "30"});
    EXPECT_FALSE(shows(view, "m_shareBtn")) << "he has no alliance to tell";
    // The list is the container's first child.
    auto* list = static_cast<ScrollView*>(node(view, "m_listContainer")->getChildren()[0]);
    // The report is longer than the window, so it is pictured in two positions; at offset 0 the
    // lower end is in view.
    for (const int y : {-800, 0})
    {
        list->setContentOffset(Point(0, y));
        picture("scout" + std::to_string(y));
    }
    GlobalData::shared()->playerInfo.setAllianceId("oak");
    // A new window is opened because the alliance has changed since the first one was built.
    EXPECT_TRUE(shows(openPanel<DetectMailPopUpView>(mail), "m_shareBtn"));
}

TEST_F(ReportReaders, WhatOthersWroteIsShownAsAShortText)
{
    // Holds what could be mistaken for something else: format signs, markup, a placeholder, a
    // backslash with an n, bytes that aren't valid UTF-8, and a hundred thousand letters.
    const std::string hostile = "%s%n[b]{1}\\n\xff\xc3" + std::string(100'000, 'W');
    MailInfo* fight = battle(sides);
    fight->atkUser->set("name", hostile);
    auto* view = openPanel<BattleReportMailPopUpView>(fight);
    const auto* line = node<SystemLabel>(view, "m_attackText");
    // The beginning has to appear letter for letter, with nothing expanded or read as markup.
    EXPECT_TRUE(std::string(line->getString()).starts_with("(ABC)%s%n[b]{1}\\n")) << line->getString();
    EXPECT_LE(line->boundingBox().size.width, 600);
    // Measures the whole window, so the long name must be shortened wherever it appears.
    EXPECT_LT(shownTexts(view).size(), 1000u);

    MailInfo* warning = receive(MailType::scouted);
    warning->isReadContent = true;
    warning->contents = hostile;
    warning->title = hostile;
    auto* reader = openPanel<DetectMailPopUpView>(warning);
    picture("scouted");
    EXPECT_LT(shownTexts(reader).size(), 1000u);
    EXPECT_FALSE(node(reader, "m_shareBtn")->isVisible());
    // A shortened title must also leave room for the time that stands beside it.
    EXPECT_FALSE(
        node(reader, "m_mailTitle")->boundingBox().intersectsRect(node(reader, "m_timeText")->boundingBox()));
}

// Stands in for the window that asked for the users. The answer is an array of the uids, the names
// and the number chosen, which is kept as one line of text.
struct Composer : RefObject
{
    void hear(RefObject* object)
    {
        const auto* choice = static_cast<ValueArray*>(object);
        heard = choice->getText(0) + " " + choice->getText(1) + " " + std::to_string(choice->getInt(2));
    }
    std::string heard;
};

TEST_F(ReportReaders, ThePickerAnswersWithThoseTickedWithinItsLimit)
{
    // Up to three may be chosen, and "gone" is already ticked, so there is room for two more.
    auto* view = openPanel<ChooseUserView>(USER_SOURCE::allianceMembers, 3, "105570", ",gone,");
    server.replies("al.rank", R"({"rankName": {"5": "King"}, "list": [{"uid": "me", "rank": 5, "name": "I"},
        {"uid": "b", "rank": 5, "name": "Bram"}, {"uid": "c", "rank": 1, "name": "Cato", "power": 9},
        {"uid": "i", "rank": 1, "name": "Ida", "online": "1"}, {"uid": "x", "rank": 9}]})");
    pass(100ms);
    std::vector<Node*> rows;
    collectChoosable(view, rows);
    // Five members are sent, but "me" and "x", whose rank is 9, get no row.
    ASSERT_EQ(rows.size(), 3u);
    const auto heightOf = [](Node* row) { return row->convertToWorldSpace({}).y; };
    // From the top of the screen down: Bram by his rank, then Ida, who is online, then Cato, who
    // has more power but is offline.
    std::ranges::sort(rows, std::greater(), heightOf);
    for (Node* row : rows)
        touch(row->convertToWorldSpace({540, 37}));
    // Bram and Ida fill the limit together with "gone". The touch on Cato opens a message instead
    // of ticking him.
    EXPECT_EQ(popups(), 2) << "one too many";
    PopupViewController::getInstance()->removePopupView(top());
    pass(500ms);
    picture("picker");

    // Touching the heading folds the rank and hides Bram's row, but he must stay chosen.
    touch(rows[0]->convertToWorldSpace({300, 105})); // his rank's heading
    EXPECT_EQ(shownTexts(view).find("Bram"), std::string::npos);
    Composer composer;
    auto* notices = CCSafeNotificationCenter::sharedNotificationCenter();
    notices->addObserver(&composer, &Composer::hear, ChooseUserView::usersChosen);
    touch(node(view, "m_btnOK"));
    // The composer lives on the stack, so it is taken off the list before the test ends.
    notices->removeObserver(&composer, ChooseUserView::usersChosen);
    // "gone" counts and keeps his uid, though he isn't among the members and so has no name to
    // give.
    EXPECT_EQ(composer.heard, "gone,b,i Ida;Bram 3");
}

TEST_F(ReportReaders, ThePickersListStaysFilledWhenItsLastRankCloses)
{
    // Twenty members of rank 2 make the list longer than the window, with a single member of rank
    // 1 below them.
    std::string members;
    for (int i = 0; i < 20; ++i)
        members += (i ? ", " : "") + json(R"({"uid": ?, "rank": 2})", "m" + std::to_string(i));
    auto* view = openPanel<ChooseUserView>(USER_SOURCE::allianceMembers, 0, "", "");
    server.replies("al.rank",
                   json(R"({"rankName": {}, "list": [..., {"uid": "last", "rank": 1}]})", members));
    pass(100ms);
    auto* list = findIn<ScrollView>(view);
    // Scrolls to the lower end, where the heading of the last rank can be touched.
    list->setContentOffset({0, 0});
    touch(list->getContainer()->convertToWorldSpace({300, 105}));
    // Closing the rank makes the content shorter. The offset has to be 0 again, so that the list
    // still ends at the lower edge and leaves no gap there.
    EXPECT_EQ(list->getContentOffset().y, 0);
}
} // namespace
