/*
 * Drives the game's mail reader from opening a letter to answering it, with a test server whose
 * replies can be held back, refused or lost. Tests open a mail by uid, press what the popup
 * offers, then compare the shown texts, the stored mail and the requests the server received. A
 * request has to be held before the press that sends it, otherwise there is no waiting state to
 * look at. Stored mails and the player's alliance are changed directly where a test needs a
 * special case, and this has to happen before the letter is opened.
 */
#include "Ext/GUI/CCRichLabel/CCMenuItemColor.h"
#include "Ext/GUI/CCRichLabel/CCRichLabelTTF.h"
#include "Net/command/AllianceAdminCommands.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "model/MailDialogInfo.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/alliance/AllianceScienceView.h"
#include "view/popup/mail/ReportParts.h"

namespace
{
// Tests run as a logged-in player who belongs to an alliance, so those about joining one must
// first leave it or clear the alliance id.
class Letters : public Player
{
protected:
    static MailController* mails() { return MailController::getInstance(); }
    // Gives the popup a second to open and then returns whatever is on top. The result is a plain
    // pointer to that popup, so it must not be used after closeAll.
    PopupBaseView* read(const std::string& uid)
    {
        mails()->openMailReadPop(uid);
        pass(1s);
        return top();
    }
    // Collects the texts of the view once and looks for each fragment anywhere in them, so neither
    // order nor neighbouring text matters. A failure prints everything that was shown.
    static void expectTexts(Node* view, const std::vector<std::string>& texts)
    {
        const std::string shown = shownTexts(view);
        for (const std::string& text : texts)
            EXPECT_NE(shown.find(text), std::string::npos) << text << " in " << shown;
    }
};

TEST_F(Letters, EachKindShowsItsContent)
{
    // Each row is a stored mail and fragments its reader must show. Names, numbers and button
    // titles are mixed on purpose, because a match proves that this part of the layout was filled.
    const struct
    {
        const char* uid;
        std::vector<std::string> texts;
    } letters[] = {
        {"m1", {"Your walls stand", "Claim"}},
        {"letter-notice", {"The season of storms is over"}},
        {"letter-research", {"torches, rope"}},
        {"letter-studio", {"Reply", "Like", "Share"}},
        {"letter-update", {"Version 1.0.0", "Many small faults are gone.", "25,000"}},
        {"letter-invitation", {"Stonewatch", "21/40", "We hold the river", "Join"}},
        {"letter-application", {"Ida", "310000", "Accept"}},
        {"letter-move", {"Mirela invites you", "Move there"}},
        {"letter-removed", {"Stonewatch", "Bram has removed you"}},
        {"letter-refused", {"Stonewatch", "Other alliances"}},
        {"letter-gift", {"(OAK)Mirela", "You held the pass", "Collect"}},
        {"letter-war", {"The war of the kingdoms is over", "5,400"}},
        {"letter-rewards", {"1,500", "Claim", "Donate"}},
    };
    // An announcement shows what it has when it is opened.
    PopupBaseView* early = read("letter-update");
    // The first opening shows the announcement without its body. The loop below opens it again and
    // does expect the body, so this early look has to stay before the loop.
    EXPECT_EQ(shownTexts(early).find("Many small faults"), std::string::npos);
    closeAll(500ms);
    for (const auto& letter : letters)
    {
        PopupBaseView* view = read(letter.uid);
        picture(letter.uid);
        expectTexts(view, letter.texts);
        closeAll(500ms);
    }
    // A conversation is opened by the partner's name and uid rather than by a mail uid, so read()
    // can't be used and the wait is written out here.
    mails()->openMailDialogViewFirst("Cato", "1000005", "", MailType::sent);
    pass(1s);
    picture("conversation");
    expectTexts(top(), {"three good wheels", "Translate"});
}

TEST_F(Letters, TheBossCanBringAGeneral)
{
    // The reward is changed in the stored mail before the reader is opened, because the reader
    // takes it from there.
    storedMail("bossend")->rewardId = "general,240001,1";
    expectTexts(read("bossend"), {"|Lord|1|"});
    picture("general");
}

TEST_F(Letters, ALetterWhoseContentIsRefusedOrLostFreesTheReader)
{
    // The same letter is opened twice: the first round ends with an error code, the second with no
    // answer at all. Both must end the waiting state.
    for (const bool isLost : {false, true})
    {
        SCOPED_TRACE(isLost);
        // Without holding the answer, the check that the reader is waiting would have nothing to
        // see.
        Server::holds("mail.read");
        read("letter-notice");
        EXPECT_TRUE(isWaiting());
        if (isLost)
            giveUp();
        else
            server.replies("mail.read", R"({"errorCode": "E100081"})");
        pass(500ms);
        EXPECT_FALSE(isWaiting());
        closeAll(500ms);
    }
}

/** A refusal leaves what is attached in the mail. */
TEST_F(Letters, RewardsAreClaimedOnceAlsoAfterARefusal)
{
    // Fetches the announcement's content beforehand, since its reader shows what it has when it
    // opens. Both arguments are lists closed by a bar, uids in one and types in the other.
    mails()->readMailFromServer("letter-update|", "16|");
    pass(1s);
    const struct
    {
        const char* uid;
        bool waits; // or it shows the reward as claimed at once, and as unclaimed again after the refusal
        bool staysLocked; // until the letter is opened again
    } letters[] = {
        {"letter-rewards", true, true}, {"letter-update", false, false}, {"letter-gift", true, false}};
    for (const auto& [uid, waits, staysLocked] : letters)
    {
        PopupBaseView* view = read(uid);
        // Presses whichever button is titled Claim or Collect. It captures view by reference, so
        // after the letter is reopened below the same lambda works on the new reader.
        const auto claim = [&]
        {
            for (Button* button : findAll<Button>(view))
                if (const std::string title = button->getCurrentTitle();
                    title == "Claim" || title == "Collect")
                    touch(button);
            pass(1s);
        };
        // Requests add up over the whole test, so each letter is measured against the count it
        // starts with.
        const size_t before = server.sent("mail.reward").size();
        Server::holds("mail.reward");
        claim();
        EXPECT_EQ(isWaiting(), waits) << uid;
        picture(std::string("claiming-") + uid);
        // Deleting while the claim is still open must leave the reader on top, for otherwise the
        // mail would go before it is known whether the reward was given.
        press(view, "onDeleteClick");
        EXPECT_EQ(top(), view) << uid << " would go with its reward";
        server.replies("mail.reward", R"({"errorCode": "E100081"})");
        pass(500ms);
        EXPECT_FALSE(isWaiting()) << uid;
        EXPECT_EQ(storedMail(uid)->rewardStatus, 0) << uid;
        // The refusal opens a dialog over the reader. It is removed so that the next presses meet
        // the letter itself.
        PopupViewController::getInstance()->removePopupView(top<YesNoDialog>()); // says why
        pass(500ms);
        // A locked letter ignores a second claim: the count stays at before + 1, the refused
        // request. Opening it anew makes the button work again, which is why view is replaced.
        if (staysLocked)
        {
            claim();
            EXPECT_EQ(server.sent("mail.reward").size(), before + 1) << uid;
            closeAll();
            view = read(uid);
        }
        Server::loses("mail.reward");
        claim();
        // The second press must send nothing. One refused and one later claim make before + 2,
        // although the button was pressed three or four times.
        claim();
        EXPECT_EQ(storedMail(uid)->rewardStatus, 1) << uid;
        EXPECT_EQ(server.sent("mail.reward").size(), before + 2) << uid;
        closeAll(500ms);
    }
}

TEST_F(Letters, APlayersLinksOpenOnlyWebPages)
{
    const std::string store = "market://details?id=game";
    const std::string page = "https://news.game.test/";
    // Grows over both mails, because the recorded calls are not cleared between them.
    std::vector<std::string> opened;
    for (const char* uid : {"letter-studio", "m2"})
    {
        MailInfo* mail = storedMail(uid);
        // Marks the content as present, so that the text written on the next line is what the
        // reader has to show.
        mail->isReadContent = true;
        // Four links: a store address, an empty one, a web page and a tag that is not closed. The
        // second and the fourth must open nothing.
        mail->contents = R"(<a href=")" + store + R"(">one</a> <a href="">two</a> <a href=")" + page +
                         R"(">three</a> <a href="x">)";
        PopupBaseView* view = read(uid);
        for (CCMenuItemColor* link : findAll<CCMenuItemColor>(view))
            touch(link);
        // Both addresses are expected first. For a received mail the store link, second from the
        // end, is taken out again, so such a mail adds the page alone.
        opened.insert(opened.end(), {store, page});
        if (mail->type == MailType::received)
            opened.erase(opened.end() - 2);
        EXPECT_EQ(asked("gotoMarket"), opened) << uid;
        closeAll(500ms);
    }
}

TEST_F(Letters, WhatPlayersWriteIsShownAsText)
{
    // Joins format specifiers, a colour tag, a placeholder, a backslash with an n, two bytes that
    // are not valid UTF-8 and a very long word, so that one text tries each way of going wrong.
    const std::string hostile = "%s%n[color=ff000000]{1}\\n\xff\xc3" + std::string(100'000, 'W');
    for (const char* uid : {"m2", "letter-gift", "letter-invitation", "letter-application", "letter-move"})
    {
        MailInfo* mail = storedMail(uid);
        mail->isReadContent = true;
        for (std::string* text :
             {&mail->contents, &mail->title, &mail->fromName, &mail->alliance, &mail->allianceName,
              &mail->leaderName, &mail->applicantName, &mail->inviterName, &mail->pic, &mail->applicantPic})
            *text = hostile;
        madeUp({plainLine(hostile) + ".png", plainLine(hostile) + "_middle.png", hostile});
        PopupBaseView* view = read(uid);
        picture(std::string("hostile-") + uid);
        // A rich label reads colour tags as markup, so the player's tag must not reach it in the
        // form he typed.
        for (const CCRichLabelTTF* label : findAll<CCRichLabelTTF>(view))
            EXPECT_EQ(std::string(label->getString()).find("[color=ff000000]"), std::string::npos) << uid;
        closeAll(500ms);
    }
    MailInfo* thread = storedConversation("1000002", false);
    thread->messages()[0]->contents = hostile;
    // The translation is tried with line breaks instead of letters, which would stretch the window
    // in height rather than width.
    thread->messages()[0]->translationMsg = std::string(100'000, '\n');
    mails()->openMailDialogViewFirst("Mirela", "1000002", "", MailType::sent);
    pass(1s);
    picture("hostile-conversation");
    // Message and translation hold over 100,000 characters each, yet the whole window may show
    // fewer than 3000, so long texts have to be cut.
    EXPECT_LT(shownTexts(top()).size(), 3000u);
}

/** Who can't join is told so, and the invitation stays open. */
TEST_F(Letters, AnInvitationIsAnsweredOnce)
{
    touch(node(read("letter-invitation"), "m_joinAllianceBtn"));
    EXPECT_EQ(takeHints(), "You are already in an alliance.");
    EXPECT_EQ(storedMail("letter-invitation")->deal, 0);
    // Uses top() because the failed attempt to join must have left the same letter open with its
    // answer still possible.
    tap(top(), "m_refuseAllianceBtn");
    EXPECT_EQ(server.sent("al.refuseinvite").back()["mailId"], "letter-invitation");
    EXPECT_FALSE(node(read("letter-invitation"), "m_joinAllianceBtn")->isVisible());
}

TEST_F(Letters, AnAllianceTakesItsAnswersByLetter)
{
    // Taken before the answer, so that the test doesn't depend on how many members the alliance
    // starts with.
    const int members = AllianceInfo::own().curMember;
    tap(read("letter-application"), "m_joinAllianceBtn");
    EXPECT_EQ(AllianceInfo::own().curMember, members + 1) << "Ida is in";
    EXPECT_TRUE(server.sent("get.user.info").empty()) << "an answer opens nobody's profile";
    // Logging in again loads the state from the server, which shows that the new member was not
    // just added on the client.
    logInAgain();
    EXPECT_EQ(AllianceInfo::own().curMember, members + 1);
    EXPECT_FALSE(node(read("letter-application"), "m_joinAllianceBtn")->isVisible());

    (new LeaveAllianceCommand("", 2, "", "", nullptr))->sendAndRelease();
    pass(1s);
    closeAll();
    tap(read("letter-invitation"), "m_joinAllianceBtn");
    EXPECT_EQ(AllianceInfo::own().abbr, "STW");
    logInAgain();
    EXPECT_EQ(AllianceInfo::own().abbr, "STW");
    // The invitation names 21 of 40 members, and the player himself makes 22.
    EXPECT_EQ(AllianceInfo::own().curMember, 22);
    EXPECT_FALSE(node(read("letter-invitation"), "m_joinAllianceBtn")->isVisible());
}

TEST_F(Letters, AMailCanAskForDonationsAlsoWhoIsInNoAlliance)
{
    // An empty id stands for no alliance. The donation view must open all the same.
    GlobalData::shared()->playerInfo.setAllianceId("");
    for (Button* button : findAll<Button>(read("letter-rewards")))
        if (std::string(button->getCurrentTitle()) == "Donate")
        {
            touch(button);
            // One press is enough, and the buttons were collected before it, so the loop stops
            // instead of going on with a view that may have changed.
            break;
        }
    pass(2s);
    picture("donate-without-alliance");
    EXPECT_TRUE(top<AllianceScienceView>());
}

TEST_F(Letters, ANewerVersionsRewardIsNotDeleted)
{
    // A version far above the game's own. Delete must then neither remove the letter nor open a
    // question, so the reader is still on top.
    storedMail("letter-update")->version = "99.0.0";
    PopupBaseView* reader = read("letter-update");
    press(reader, "onDeleteClick");
    pass(500ms);
    EXPECT_EQ(top(), reader) << "nobody is asked";
}

TEST_F(Letters, AnInvitationStaysOpenWhenTheAnswerIsLost)
{
    GlobalData::shared()->playerInfo.setAllianceId("");
    Server::holds("al.acceptinvite");
    // The button is kept to see that the very same one, in the reader still open, is disabled
    // while waiting and enabled after giving up.
    auto* join = node<Button>(read("letter-invitation"), "m_joinAllianceBtn");
    touch(join);
    pass(1s);
    EXPECT_FALSE(join->isEnabled());
    giveUp();
    EXPECT_TRUE(join->isEnabled());
    EXPECT_EQ(storedMail("letter-invitation")->deal, 0);
}

TEST_F(Letters, ALetterWhoseAnswerIsRefusedCanBeAnsweredAgain)
{
    // Remembered because the loop switches it: invitations need a player without an alliance,
    // while applications and the move are answered by a member.
    const std::string alliance = GlobalData::shared()->playerInfo.allianceId;
    const struct
    {
        const char* uid;
        const char* button;
        const char* key;
    } answers[] = {{"letter-invitation", "m_joinAllianceBtn", "al.acceptinvite"},
                   {"letter-invitation", "m_refuseAllianceBtn", "al.refuseinvite"},
                   {"letter-application", "m_joinAllianceBtn", "al.acceptapply"},
                   {"letter-application", "m_refuseAllianceBtn", "al.refuseapply"},
                   {"letter-move", "m_refuseBtn", "al.invite.move.refuse"}};
    mails()->setIsNewMailListEnable(true); // the app's window has a list of its own
    for (const auto& [uid, button, key] : answers)
    {
        SCOPED_TRACE(key);
        const bool isInvited = std::string(uid) == "letter-invitation";
        GlobalData::shared()->playerInfo.setAllianceId(isInvited ? "" : alliance);
        Server::holds(key);
        tap(read(uid), button);
        server.replies(key, R"({"errorCode": "E100000"})");
        pass(1s);
        closeAll(500ms);
        // Opened anew, so the buttons reflect what is stored in the mail and not what the old
        // popup remembered.
        PopupBaseView* again = read(uid);
        EXPECT_TRUE(shows(again, button) && isEnabled(again, button));
        // The app's list may hear of an answer when the server has taken it, hence nothing after a
        // refusal and exactly one entry after the accepted reply below.
        EXPECT_TRUE(asked("postMailDealStatus").empty());
        closeAll(500ms);
    }
    tap(read("letter-move"), "m_refuseBtn");
    server.replies("al.invite.move.refuse", "{}");
    pass(500ms);
    EXPECT_EQ(asked("postMailDealStatus"), std::vector<std::string>{"letter-move"});
}

TEST_F(Letters, AnApplicationCanBeAnsweredAgainWhenTheAnswerIsLost)
{
    for (const auto& [button, key] : {std::pair("m_joinAllianceBtn", "al.acceptapply"),
                                      std::pair("m_refuseAllianceBtn", "al.refuseapply")})
    {
        Server::holds(key);
        // Holds on to the mail object, so both checks look at the same one. Its deal becomes 1 as
        // soon as the button is pressed and must go back to 0 when no answer comes.
        const CCSafeObject<MailInfo> letter = storedMail("letter-application");
        tap(read("letter-application"), button);
        EXPECT_EQ(letter->deal, 1);
        Server::loses(key);
        giveUp();
        EXPECT_EQ(letter->deal, 0) << key;
    }
}
} // namespace
