/*
 * Drives the alliance popups the way a player would: a test opens one, touches it or presses a
 * handler by name, reads the command from server.sent, hands in the reply with server.replies and
 * then checks own(), player() and the number of open popups. Between command and reply the tests
 * look at what is already shown, and giveUp() stands for a reply that is lost. AllianceManagement
 * holds the helpers on which MemberBubble and AllianceInformation build. The fixture at the end
 * goes through expelling and leaving with a local server instead of written replies.
 */
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "Net/LogInData.h"
#include "Net/command/AllianceTerritoryCommands.h"
#include "alliance/Ally.h"
#include "controller/ChatController.h"
#include "controller/ToolController.h"
#include "engine/control/Button.h"
#include "engine/control/EditBox.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "model/AllianceInfoMember.h"
#include "view/popup/alliance/AllianceChangeFunCell.h"
#include "view/popup/alliance/AllianceCheckView.h"
#include "view/popup/alliance/AllianceEditAnnounceView.h"
#include "view/popup/alliance/AllianceFunView.h"
#include "view/popup/alliance/AllianceInfoMembersCell.h"
#include "view/popup/alliance/AllianceInfoMembersView.h"
#include "view/popup/alliance/AllianceInfoView.h"
#include "view/popup/alliance/AllianceManagerFunView.h"
#include "view/popup/alliance/AllianceMoveCityConfirmView.h"
#include "view/popup/alliance/AllianceOrderView.h"
#include "view/popup/alliance/LangList.h"
#include "view/popup/alliance/UpdateAllianceInfoView.h"
#include "view/popup/alliance/YuanJunDetailView.h"

class AllianceManagement : public Ally
{
protected:
    /** The text of the open question, which is answered with Yes. */
    std::string agree()
    {
        // Only the topmost popup counts. Without a question there the caller gets "no question",
        // which fails a comparison but passes unnoticed where the result is ignored, as in the
        // loops that answer twice.
        auto* dialog = dynamic_cast<YesNoDialog*>(top());
        if (!dialog)
            return "no question";
        // Copied before the press, since the answer may close the dialog and take the label with
        // it.
        const std::string text = findIn<SystemLabel>(node(dialog, "m_subNode"))->getString();
        press(dialog, "keyPressedBtnOk");
        frame();
        return text;
    }
    // Touches the parent of the first visible label whose whole text matches; a part of the text
    // is not enough. When nothing matches, the failure is recorded and the test goes on.
    void tapText(Node* view, const std::string& text)
    {
        for (CCLabelQJ* label : findAll<CCLabelQJ>(view))
            if (label->isVisibleInTree() && text == label->getString())
                return touch(label->getParent());
        ADD_FAILURE() << "nowhere: " << text;
    }
    static void type(EditBox* box, const std::string& text)
    {
        // inputEnded is called on the class and names no box, so opening the box first is what
        // directs the text to it.
        box->openInput();
        EditBox::inputEnded(text, true);
    }
    /** "push.al.leave": the player has been thrown out. */
    void kickPlayer()
    {
        push("push.al.leave", "{}");
        EXPECT_FALSE(player().isInAlliance());
    }
};

// The menu

TEST_F(AllianceManagement, TheMenuOffersWhatTheRankMayDo)
{
    // With 32 members the last entry is "Leave the alliance", for rank 1 as for rank 5. A leader
    // who taps it gets only the hint further down.
    own().curMember = 32;
    own().rank = 1;
    EXPECT_EQ(shownTexts(node(openPanel<AllianceFunView>(), "m_funList")),
              "Change the flag|Other alliances|Our page|Donations|Leave the alliance");
    own().rank = 5;
    AllianceFunView* menu = openPanel<AllianceFunView>();
    EXPECT_EQ(shownTexts(node(menu, "m_funList")),
              "Edit the information|Change the flag|Other alliances|Our page|Donations|Leave the alliance");
    tapText(menu, "Leave the alliance");
    EXPECT_EQ(readHint(), "Hand the leadership over before you leave your alliance.");

    // As the sole member the leader finds "Dissolve the alliance" in the menu.
    own().curMember = 1;
    menu = openPanel<AllianceFunView>();
    // The first al.dismiss is still unanswered in the second round, so the second tap must not
    // send another. The result of agree() is ignored because it doesn't matter whether a question
    // comes up again.
    for (int i = 0; i < 2; ++i) // nothing holds him back
    {
        pass(1s);
        tapText(menu, "Dissolve the alliance");
        agree();
    }
    EXPECT_THAT(server.sent("al.dismiss"), SizeIs(1));
    server.replies("al.dismiss", "{}");
    EXPECT_FALSE(player().isInAlliance());
    EXPECT_EQ(popups(), 0);
}

// Leaving passes two gates: the question about the contribution, and the reply to
// check.if.storage. With ret 1 a second question follows before al.leave.v2 is sent; with ret 0
// the command goes out at once.
TEST_F(AllianceManagement, WhoLeavesIsWarnedOfWhatHeHasStored)
{
    own().rank = 1;
    AllianceFunView* menu = openPanel<AllianceFunView>();
    tapText(menu, "Leave the alliance");
    EXPECT_EQ(agree(), "Do you want to leave your alliance? You lose your contribution.");
    // The answer to another question, about somebody who is to be expelled
    post(AllianceTerritoryCheckIfStorageCommand::received, serverData(R"({"uid": "you", "ret": 0})"));
    // The posted answer says ret 0, which would let the player go, but it carries the uid "you"
    // and so must not count for his own request.
    EXPECT_THAT(server.sent("al.leave.v2"), IsEmpty());
    server.replies("check.if.storage", R"({"ret": 1})");
    EXPECT_THAT(agree(), testing::StartsWith("You still have resources"));
    ASSERT_THAT(server.sent("al.leave.v2"), SizeIs(1));
    EXPECT_EQ(server.sent("al.leave.v2")[0]["msg"],
              "I am leaving the alliance. Farewell!  (automatic message)");

    giveUp(); // a lost reply is no way out
    EXPECT_TRUE(player().isInAlliance());
    EXPECT_EQ(popups(), 1);

    // Two entries are put in so that the empty list at the end proves that leaving clears the
    // alliance chat.
    ChatController::getInstance()->m_allianceList.resize(2);
    tapText(menu, "Leave the alliance");
    agree();
    // No second agree() is needed after ret 0. Two al.leave.v2 are now without a reply, and the
    // older one is answered first, so the second reply reaches a player who may already be out.
    server.replies("check.if.storage", R"({"ret": 0})");
    server.replies("al.leave.v2", "{}"); // the lost one
    server.replies("al.leave.v2", "{}");
    EXPECT_FALSE(player().isInAlliance());
    EXPECT_EQ(popups(), 0);
    EXPECT_THAT(ChatController::getInstance()->m_allianceList, IsEmpty());
}

// The flag

TEST_F(AllianceManagement, AFlagIsTriedOnAndChosen)
{
    own().icon = "Tree";
    own().rank = 4;
    AllianceCheckView* view = open<AllianceCheckView>();

    auto* change = node<Button>(view, "m_btnChange");
    // The button stays disabled until a flag has been tapped in the list.
    EXPECT_FALSE(change->isEnabled());
    touch(middleOf(node(view, "m_flagList")));
    pass(500ms);
    EXPECT_TRUE(change->isEnabled());
    // Rank 4 may try a flag on, but the press ends in a refusal; the same steps with rank 5 send
    // al.attr.
    press(view, "onChangeClick");
    EXPECT_EQ(readDialog(), "Your rank does not allow you to change the flag.");

    own().rank = 5;
    view = open<AllianceCheckView>();
    touch(Point(30, 500));
    press(view, "onChangeClick");
    ASSERT_THAT(server.sent("al.attr"), SizeIs(1));
    EXPECT_EQ(server.sent("al.attr")[0]["icon"], "Blood");
    // The reply names no icon, so own().icon has to take the one that was sent, while the gold is
    // set to the 77 of the reply.
    server.replies("al.attr", R"({"gold": 77})");
    EXPECT_EQ(own().icon, "Blood");
    EXPECT_EQ(player().gold, 77);
    EXPECT_EQ(popups(), 0);
}

// A member

class MemberBubble : public AllianceManagement
{
protected:
    // Opens the bubble for a new member with the uid m1. Rank 0 makes him an applicant, and an
    // alliance other than "a1" makes him a stranger. The "{0}" in his name shows whether a name
    // put into a text is taken for a placeholder itself. Each call replaces member, so a bubble
    // from an earlier call no longer belongs to it.
    AllianceManagerFunView* show(int viewerRank, int memberRank, const std::string& alliance = "a1")
    {
        own().rank = viewerRank;
        member = AllianceInfoMember::create();
        member->parse(serverData(R"({"uid": "m1", "name": "Runa {0}", "pic": "g008"})"));
        member->setRank(memberRank);
        member->setAllianceId(alliance);
        return open<AllianceManagerFunView>(member, Point{100, 900});
    }
    /** "2 Mail, 7 Expel" */
    std::string buttons(Node* view)
    {
        // The slot number stays in the result, so a test pins down where a button sits as well as
        // its name.
        std::string all;
        for (int slot = 1; slot <= 11; ++slot)
            if (node(view, "m_node" + std::to_string(slot))->isVisible())
                all += (all.empty() ? "" : ", ") + std::to_string(slot) + " " +
                       text(view, "m_nameText" + std::to_string(slot));
        return all;
    }
    // Doesn't check what the slot holds, and that changes with the ranks: slot 6 is Promote when 5
    // looks at 2, but Make leader when 5 looks at 4. The table in OffersWhatBothRanksAllow tells
    // which slot to use.
    void tapSlot(Node* view, int slot)
    {
        touch(node(view, "m_nodeClick" + std::to_string(slot)));
        frame();
    }

    // The same object that the bubble shows, so a test can read what a tap has changed or change
    // it behind the bubble's back.
    CCSafeObject<AllianceInfoMember> member;
};

TEST_F(MemberBubble, OffersWhatBothRanksAllow)
{
    // The number of buttons moves them to other slots: Expel is in slot 8 for 5 looking at 4, but
    // in slot 7 for 4 looking at 3. An officer gets neither rank change nor Expel for his equal,
    // and an applicant of rank 0 has a set of his own with Accept and Refuse.
    const struct
    {
        int viewer;
        int member;
        const char* buttons;
    } cases[] = {
        {5, 4, "1 Invite, 2 Mail, 6 Make leader, 7 Demote, 8 Expel"},
        {5, 1, "1 Invite, 2 Mail, 6 Make leader, 7 Promote, 8 Expel"},
        {5, 2, "1 Invite, 2 Mail, 5 Make leader, 6 Promote, 7 Demote, 8 Expel"},
        {4, 3, "1 Invite, 2 Mail, 6 Demote, 7 Expel"},
        {4, 4, "1 Invite, 2 Mail"},
        {3, 5, "1 Invite, 2 Mail, 7 Replace leader"},
        {3, 1, "1 Invite, 2 Mail, 7 Promote"}, // the table of rights gives this rank no kick
        {1, 5, "2 Mail"},
        {4, 0, "1 Profile, 2 Mail, 3 Accept, 4 Refuse, 7 Message"},
    };
    for (const auto& [viewer, rank, expected] : cases)
    {
        EXPECT_EQ(buttons(show(viewer, rank)), expected) << viewer << " looks at " << rank;
        closeAll();
    }
    // In another alliance the viewer's rank 5 counts for nothing, and the one button left is in
    // slot 3.
    EXPECT_EQ(buttons(show(5, 3, "a2")), "3 Mail");
}

// No reply to al.setrank is ever given here. The member's rank, the next question and the buttons
// must follow from the yes alone: 2 to 3, then 3 to 4.
TEST_F(MemberBubble, RanksChangeAtOnce)
{
    AllianceManagerFunView* view = show(5, 2);
    tapSlot(view, 6);
    EXPECT_EQ(agree(), "Do you want to change the rank of Runa {0} from 2 to 3?");
    ASSERT_THAT(server.sent("al.setrank"), SizeIs(1));
    EXPECT_EQ(server.sent("al.setrank")[0]["rank"], "3");
    EXPECT_EQ(member->getRank(), 3);
    pass(700ms);
    picture("MemberPromoted");
    tapSlot(view, 6);
    EXPECT_EQ(agree(), "Do you want to change the rank of Runa {0} from 3 to 4?");
    EXPECT_EQ(buttons(view), "1 Invite, 2 Mail, 6 Make leader, 7 Demote, 8 Expel");

    pass(500ms);
    // The same slot now means Make leader, because the member has reached rank 4.
    tapSlot(view, 6);
    agree();
    // The reply makes the viewer rank 4 and the member becomes leader, so the open bubble changes
    // to the buttons of an officer who looks at his leader.
    server.replies("al.leader.trans",
                   R"({"alliance": {"rank": 4}, "oldLeaderId": "me", "oldLeaderRank": 4})");
    EXPECT_EQ(buttons(view), "1 Invite, 2 Mail, 7 Replace leader");
}

TEST_F(MemberBubble, TheNewLeadersBadgeShowsAtOnceAndGoesWhenTheServerHasNotAgreed)
{
    AllianceManagerFunView* view = show(5, 4);
    // One bubble serves all three endings. "refused" and "lost" must bring the member back to rank
    // 4, or slot 6 would not offer Make leader in the next round; "done" comes last because it
    // can't be repeated.
    for (const std::string end : {"refused", "lost", "done"})
    {
        SCOPED_TRACE(end);
        tapSlot(view, 6);
        agree();
        // The badge is checked before there is a reply: it is drawn at once and nothing blocks the
        // screen meanwhile.
        EXPECT_FALSE(isWaiting());
        EXPECT_THAT(spritesShownIn(view, "icon_Alliance_05.png"), SizeIs(1));
        if (end == "lost")
            giveUp();
        else
            server.replies("al.leader.trans",
                           end == "done" ? R"({"alliance": {"rank": 4}})" : R"({"errorCode": "E100000"})");
        // The refusal's dialog lies over the bubble and would catch the tap of the next round.
        if (end == "refused")
            PopupViewController::getInstance()->removePopupView(top()); // its dialog
        pass(100ms);
        EXPECT_THAT(spritesShownIn(view, "icon_Alliance_05.png"), SizeIs(end == "done" ? 1 : 0));
        EXPECT_EQ(member->getRank(), end == "done" ? 5 : 4);
        pass(1s);
    }
}

// The question is opened at rank 2 and the member is set to 3 before the yes. The answer then
// refers to a rank that no longer holds, so nothing is sent.
TEST_F(MemberBubble, ARankThatAnotherOfficerHasChangedIsNotChangedOnceMore)
{
    tapSlot(show(5, 2), 6);
    member->setRank(3);
    agree();
    EXPECT_THAT(server.sent("al.setrank"), IsEmpty());
    EXPECT_EQ(member->getRank(), 3);
}

TEST_F(MemberBubble, WhoHasStoredSomethingIsExpelledOnASecondYes)
{
    // The count starts at 1 and is still 1 after the expulsion: it doesn't fall to 0, whereas from
    // 9 it falls to 8 in the next test.
    own().curMember = 1;
    Listener removed({AllianceManager::memberChange});
    AllianceManagerFunView* view = show(5, 4);
    tapSlot(view, 8);
    server.replies("check.if.storage", R"({"ret": 1})");
    // With ret 1 one yes is not enough; al.kick leaves only after the second.
    agree();
    EXPECT_THAT(server.sent("al.kick"), IsEmpty());
    agree();
    ASSERT_THAT(server.sent("al.kick"), SizeIs(1));
    EXPECT_EQ(server.sent("al.kick")[0]["playerId"], "m1");
    // Listeners hear of the member only after the reply to al.kick, and what they get is his uid.
    EXPECT_THAT(removed.heard, IsEmpty());
    server.replies("al.kick", "{}");
    EXPECT_EQ(own().curMember, 1);
    EXPECT_THAT(removed.heard, ElementsAre("m1"));
    EXPECT_EQ(popups(), 0);
}

TEST_F(MemberBubble, TheAllianceHearsOnlyOfWhatTheServerHasDone)
{
    own().curMember = 9;
    const struct
    {
        // The slots are those of rank 5 looking at 2: 6 promotes to 3, 7 demotes to 1, and 8
        // expels, which leaves the rank at 2 and takes the count from 9 to 8.
        int slot;
        const char* key;
        int rank; // afterwards
        int members;
    } cases[] = {{6, "al.setrank", 3, 9}, {7, "al.setrank", 1, 9}, {8, "al.kick", 2, 8}};
    // show() gives every round a fresh member of rank 2, but the count of 9 is set just once. That
    // works because only the very last round, the al.kick that is done, lowers it; a round added
    // after it would start from 8.
    for (const auto& [slot, key, rank, members] : cases)
        for (const std::string end : {"refused", "lost", "done"})
        {
            SCOPED_TRACE(key + (" " + end));
            // The list of sent messages grows through the rounds, so the number from before is the
            // measure: the same after the yes, one more after a reply without an error.
            const size_t told = server.sent("al.msg").size();
            tapSlot(show(5, 2), slot);
            agree();
            if (slot == 8)
            {
                server.replies("check.if.storage", R"({"ret": 0})");
                agree();
            }
            EXPECT_EQ(server.sent("al.msg").size(), told);
            if (end == "lost")
                giveUp();
            else
                server.replies(key, end == "done" ? "{}" : R"({"errorCode": "E100000"})");
            pass(100ms);
            const bool isDone = end == "done";
            EXPECT_EQ(server.sent("al.msg").size(), told + (isDone ? 1 : 0));
            // The new rank is shown before the reply, so a refusal or a lost reply has to set it
            // back to 2.
            EXPECT_EQ(member->getRank(), isDone ? rank : 2);
            EXPECT_EQ(own().curMember, isDone ? members : 9);
            closeAll();
        }
}

// The bubble closes at the tap, without a question and without waiting, but memberChange is heard
// only when the server has agreed. "done" has to stay the last ending, since the listener keeps
// what it has heard and the earlier rounds expect it to be empty.
TEST_F(MemberBubble, AnApplicantGoesOnlyWhenTheServerHasRefusedHim)
{
    constexpr int refuse = 4;
    Listener removed({AllianceManager::memberChange});
    for (const std::string end : {"refused", "lost", "done"})
    {
        SCOPED_TRACE(end);
        tapSlot(show(4, 0), refuse);
        EXPECT_EQ(popups(), 0);
        EXPECT_FALSE(isWaiting());
        EXPECT_THAT(removed.heard, IsEmpty());
        if (end == "lost")
            giveUp();
        else
            server.replies("al.refuseapply", end == "done" ? "{}" : R"({"errorCode": "E100000"})");
        EXPECT_THAT(removed.heard, SizeIs(end == "done" ? 1 : 0));
        closeAll();
    }
}

// The second member is expelled while the first al.kick is unanswered. Each reply must lower the
// count as it is then, 9 to 8 to 7; a count worked out when the command was sent would end at 8
// for both.
TEST_F(MemberBubble, TwoWhoAreExpelledOnASlowLineBothLeaveTheCount)
{
    own().curMember = 9;
    for (const char* uid : {"m1", "m2"})
    {
        AllianceManagerFunView* view = show(5, 2);
        // show() always makes "m1", so the second one needs a uid of his own to be another member.
        member->setUid(uid);
        tapSlot(view, 8);
        agree();
        server.replies("check.if.storage", R"({"ret": 0})");
        agree();
    }
    ASSERT_THAT(server.sent("al.kick"), SizeIs(2));
    server.replies("al.kick", "{}");
    server.replies("al.kick", "{}");
    EXPECT_EQ(own().curMember, 7);
}

TEST_F(MemberBubble, ALeaderIsReplacedAfterSevenDays)
{
    // The gold covers the price, 600 against 500, so whether the button is enabled depends only on
    // how long the leader has been away.
    data().allianceCosts[5] = 500;
    player().gold = 600;
    // The time is set in milliseconds. A float keeps about seven digits, so a large server time
    // comes out coarse; 6 and 8 days lie a whole day from the limit of seven, far more than that
    // rounding.
    const auto away = [this](int seconds)
    { member->setOffLineTime((static_cast<float>(serverTime()) - static_cast<float>(seconds)) * 1000); };
    AllianceManagerFunView* view = show(3, 5);
    member->setOnline(true); // then there is no time since when he is away
    tapSlot(view, 7);
    EXPECT_FALSE(isEnabled(top(), "m_btnOk"));
    // A question that can't be answered with yes is taken away by hand, or it would cover the
    // bubble at the next tap.
    PopupViewController::getInstance()->removePopupView(top());
    member->setOnline(false);
    away(6 * 86400);
    tapSlot(view, 7);
    EXPECT_FALSE(isEnabled(top(), "m_btnOk"));
    PopupViewController::getInstance()->removePopupView(top());
    away(8 * 86400);
    tapSlot(view, 7);
    EXPECT_TRUE(isEnabled(top(), "m_btnOk"));
    agree();
    server.replies("al.leader.replace", R"({"errorCode": "E100000"})");
    // The server's error comes up as a dialog of the same kind, so agree() both reads its text and
    // closes it. The bubble stays, and the next try starts from it.
    EXPECT_EQ(agree(), localText("E100000"));
    pass(500ms);
    tapSlot(view, 7);
    agree();
    server.replies("al.leader.replace", R"({"alliance": {"rank": 5}, "gold": 100})");
    EXPECT_EQ(own().rank, 5);
    EXPECT_EQ(player().gold, 100);
    EXPECT_EQ(popups(), 0);
}

// A touch within the popup keeps it open, and one beside it starts the way back. During that
// flight slot 3, Accept, must no longer do anything, although the bubble is still there.
TEST_F(MemberBubble, ATapBesideItLetsThePortraitFlyBack)
{
    AllianceManagerFunView* view = show(4, 0);
    touch(Point(320, 640));
    EXPECT_EQ(popups(), 1);
    touch(Point(320, 1130));
    tapSlot(view, 3); // too late
    pass(1s);
    EXPECT_EQ(popups(), 0);
    EXPECT_THAT(server.sent("al.acceptapply"), IsEmpty());
    tapSlot(show(4, 0), 3);
    EXPECT_EQ(popups(), 0);
    // This is a new bubble with a new member object, yet the uid is still m1. The acceptance under
    // way must therefore be remembered outside the bubble, or a second al.acceptapply would go
    // out.
    tapSlot(show(4, 0), 3);
    EXPECT_THAT(server.sent("al.acceptapply"), SizeIs(1)) << "he is being accepted";
}

/** A tablet without the HD pack: 640 by 853 units. */
class MemberBubbleOnASmallTablet : public MemberBubble
{
    // 768 pixels across are shown as 640 units, a scale of 1.2, which leaves 1024 / 1.2 = 853
    // units of height.
    Size pixels() const override { return {768, 1024}; }
};

TEST_F(MemberBubbleOnASmallTablet, ShowsAllButtons)
{
    own().rank = 5;
    member = AllianceInfoMember::create();
    member->setRank(2);
    auto* view = AllianceManagerFunView::create(member, Point{100, 700}, false);
    PopupViewController::getInstance()->addPopupView(view, false, false); // as the list of members does
    pass(1s);
    picture("MemberBubbleOnASmallTablet");
    const Size window = Director::shared()->getWinSize();
    for (int slot = 1; slot <= 11; ++slot)
    {
        // All 11 slots are measured, whether they are shown or not. The corners are converted to
        // world space so that the position and scale of the nodes above them count too; only the
        // height is checked.
        Node* button = node(view, "m_node" + std::to_string(slot));
        const Size size = button->getContentSize();
        const Point low = button->convertToWorldSpace({0, 0});
        const Point high = button->convertToWorldSpace({size.width, size.height});
        EXPECT_TRUE(low.y >= 0 && high.y <= window.height) << slot << ": " << low.y << " to " << high.y;
    }
}

TEST_F(AllianceManagement, AnOrderIsSentAfterAYes)
{
    AllianceOrderView* view = open<AllianceOrderView>("m1");
    // The touch alone sends nothing; the order waits for the yes. Its number is one below the
    // button's: m_btn4 sends 3.
    touch(node(view, "m_btn4"));
    EXPECT_THAT(server.sent("leader.command.send"), IsEmpty());
    EXPECT_EQ(agree(), "Do you want to send this order?");
    ASSERT_THAT(server.sent("leader.command.send"), SizeIs(1));
    EXPECT_EQ(server.sent("leader.command.send")[0]["command"], "3");
    EXPECT_EQ(server.sent("leader.command.send")[0]["uid"], "m1");
    EXPECT_EQ(popups(), 0);
    open<AllianceOrderView>("m1");
    touch(Point(320, 1100));
    EXPECT_EQ(popups(), 0);
}

// The alliance's information

class AllianceInformation : public AllianceManagement
{
protected:
    using Row = AllianceChangeFunCell;

    // Opens the panel with the row of this kind already unfolded, or with none for noRow. Rank 5
    // is needed for the rows that belong to the leader, and the texts are set first so that the
    // panel opens with them.
    UpdateAllianceInfoView* show(int kind)
    {
        own().rank = 5;
        own().intro = "We build together.";
        own().language = "9510002";
        auto* view = openPanel<UpdateAllianceInfoView>(kind);
        picture("UpdateAllianceInfoView" + std::to_string(kind));
        return view;
    }
    static Row* row(Node* view, int kind)
    {
        for (Row* row : findAll<Row>(view))
            if (row->getKind() == kind)
                return row;
        ADD_FAILURE() << "no row " << kind;
        return nullptr;
    }
    // Given the whole view instead of a row, it counts through all the boxes found there, so index
    // 0 fits as long as the open row is the one that has them.
    static EditBox* box(Node* row, size_t index = 0) { return findAll<EditBox>(row).at(index); }
};

TEST_F(AllianceInformation, OneRowOpensAtATime)
{
    UpdateAllianceInfoView* view = show(UpdateAllianceInfoView::noRow);
    EXPECT_THAT(findAll<Row>(view), SizeIs(6));
    auto* list = findIn<ScrollView>(view);
    EXPECT_EQ(list->getContentSize().height, 660);
    // A closed row is opened through m_bg and an open one is closed through m_bg2. Opening the
    // name must fold the introduction from 300 back to 96.
    touch(node(row(view, Row::introduction), "m_bg"));
    EXPECT_EQ(row(view, Row::introduction)->getHeight(), 300);
    touch(node(row(view, Row::name), "m_bg"));
    EXPECT_EQ(row(view, Row::introduction)->getHeight(), 96);
    EXPECT_EQ(row(view, Row::name)->getHeight(), 300);
    touch(node(row(view, Row::name), "m_bg2"));
    EXPECT_EQ(row(view, Row::name)->getHeight(), 96);

    // The name row is asked for, but an officer of rank 4 gets three rows instead of six and the
    // request must do no harm.
    own().rank = 4;
    EXPECT_THAT(findAll<Row>(openPanel<UpdateAllianceInfoView>(Row::name)),
                SizeIs(3)); // a name is the leader's
}

TEST_F(AllianceInformation, AnIntroductionIsWrittenAndSaved)
{
    UpdateAllianceInfoView* view = show(Row::introduction);
    press(row(view, Row::introduction), "onEditClick");
    type(box(view), "Bring wood.");
    press(row(view, Row::introduction), "onSaveClick");
    ASSERT_THAT(server.sent("al.attr"), SizeIs(1));
    EXPECT_EQ(server.sent("al.attr")[0]["intro"], "Bring wood.");
    // Unlike a rank, the introduction isn't changed ahead of the reply.
    EXPECT_EQ(own().intro, "We build together.");
    server.replies("al.attr", R"({"intro": "Bring wood."})");
    EXPECT_EQ(own().intro, "Bring wood.");

    madeUp({"E1"});
    const std::function<void()> ends[] = {[this] { giveUp(); },
                                          [this] { server.replies("al.attr", R"({"errorCode": "E1"})"); }};
    // Only the first round needs this press: each round ends by opening the editor again, which
    // leaves the box ready for the next.
    press(row(view, Row::introduction), "onEditClick");
    for (const auto& end : ends)
    {
        type(box(view), "Bring stone.");
        press(row(view, Row::introduction), "onSaveClick");
        end();
        pass(100ms);
        // After a failure the row shows the text that is in force, "Bring wood.", while the editor
        // brings back the draft, "Bring stone.", so that nothing typed is lost.
        EXPECT_EQ(text(row(view, Row::introduction), "m_announceTxt"), "Bring wood.");
        press(row(view, Row::introduction), "onEditClick");
        EXPECT_EQ(box(view)->getText(), "Bring stone.");
    }
}

TEST_F(AllianceInformation, TheSwitchSaysWhoMayJoin)
{
    data().allianceGiftLimits[0] = 30;
    data().allianceGiftLimits[1] = 1000;
    own().recruit = 1;
    UpdateAllianceInfoView* view = show(Row::recruitment);
    Row* row = this->row(view, Row::recruitment);
    const Point track = middleOf(node(row, "m_touchBtnBg"));
    pass(1s);
    // A touch 70 units left of the middle moves the switch. The second follows at once and must
    // not send a second al.attr.
    touch(track - Point(70, 0));
    touch(track - Point(70, 0)); // too soon to be meant
    ASSERT_THAT(server.sent("al.attr"), SizeIs(1));
    EXPECT_EQ(server.sent("al.attr")[0]["recruit"], "0");
    // own() still holds recruit 1 at this moment, so a refresh from it must not turn the switch
    // back while the reply is awaited.
    post(LogInData::renewed); // by data from before
    server.replies("al.attr", "{}");
    EXPECT_EQ(own().recruit, 0);
    // With recruit at 0 the row grows to make room for the requirements.
    EXPECT_EQ(row->getHeight(), 580);
    picture("Requirements");

    auto* save = node<Button>(row, "m_strictBtn");
    EXPECT_FALSE(save->isEnabled());
    // 99 is above the limit of 30 set at the start and is sent as 30. "1a" is not a number and is
    // sent as 0, not as 1.
    type(box(row, 0), "99");
    type(box(row, 1), "1a");
    frame();
    EXPECT_TRUE(save->isEnabled());
    press(row, "onStrictBtnclick");
    ASSERT_THAT(server.sent("al.attr"), SizeIs(2));
    EXPECT_EQ(server.sent("al.attr")[1]["castleRestriction"], "30");
    EXPECT_EQ(server.sent("al.attr")[1]["powerRestriction"], "0");
    server.replies("al.attr", "{}");
    EXPECT_EQ(own().castleRestriction, 30);
}

TEST_F(AllianceInformation, ANameIsCheckedBeforeItCanBeTaken)
{
    UpdateAllianceInfoView* view = show(Row::name);
    auto* change = node<Button>(row(view, Row::name), "m_modifyBtn");
    EditBox* name = box(view);
    // Two letters are too few to be worth asking the server.
    type(name, "ab");
    pass(100ms);
    EXPECT_THAT(server.sent("al.name"), IsEmpty());
    type(name, "Wolves");
    pass(100ms);
    ASSERT_THAT(server.sent("al.name"), SizeIs(1));
    // Two checks are now under way. The first reply says that "Wolves" is free, which must not
    // release the button for "Wolf"; the second, with result 1, says that "Wolf" is taken.
    type(name, "Wolf");
    pass(100ms);
    server.replies("al.name", R"({"result": 0})"); // the former name is free
    EXPECT_FALSE(change->isEnabled());
    server.replies("al.name", R"({"result": 1})");
    EXPECT_FALSE(change->isEnabled());
    // A name too short, none at all and another valid one each disable the button. Coming back to
    // "Wolverines" must enable it again, although that name has been typed before.
    for (const char* detour : {"ab", "", "Oakenhold"})
    {
        type(name, detour);
        pass(100ms);
        EXPECT_FALSE(change->isEnabled());
        type(name, "Wolverines");
        pass(100ms);
        server.replies("al.name", R"({"result": 0})");
        EXPECT_TRUE(change->isEnabled()) << detour;
    }
    press(row(view, Row::name), "modifyNameClick");
    EXPECT_FALSE(change->isEnabled()) << "it is being paid";
    // The box may change while the request is out; own().name takes the name that was sent, since
    // the reply brings only gold.
    type(name, "Wolverine"); // meanwhile
    server.replies("al.attr", R"({"gold": 1})");
    EXPECT_EQ(own().name, "Wolverines");
}

TEST_F(AllianceInformation, TheFirstNewTagIsFree)
{
    // With abbrRename at 0 the price is hidden and the button says "Free". After the first change
    // the price appears, without the panel being opened again.
    own().abbrRename = 0;
    UpdateAllianceInfoView* view = show(Row::tag);
    Row* row = this->row(view, Row::tag);
    EXPECT_FALSE(node(row, "m_brifGold")->isVisible());
    EXPECT_EQ(shownTexts(node(row, "m_modifyAbbrBtn")), "Free");
    type(box(view), "WOL");
    pass(100ms);
    server.replies("al.abbr", R"({"result": 0})");
    EXPECT_TRUE(isEnabled(row, "m_modifyAbbrBtn"));
    press(row, "modifyAbbrClick");
    server.replies("al.attr", "{}");
    EXPECT_EQ(own().abbr, "WOL");
    EXPECT_TRUE(node(row, "m_brifGold")->isVisible());

    type(box(view), "WLF");
    pass(100ms);
    server.replies("al.abbr", R"({"result": 0})");
    EXPECT_THAT(spritesShownIn(row, "green_yes.png"), SizeIs(1));
    type(box(view), "WLG");
    pass(100ms);
    // The tick for "WLF" must not stay for "WLG", whose check was never answered. Nor is the
    // question repeated by itself: the three al.abbr are those for WOL, WLF and WLG.
    giveUp(); // the answer is lost
    pass(100ms);
    EXPECT_FALSE(isEnabled(row, "m_modifyAbbrBtn"));
    EXPECT_THAT(spritesShownIn(row, "green_yes.png"), IsEmpty());
    EXPECT_THAT(server.sent("al.abbr"), SizeIs(3)) << "nobody has typed";
}

TEST_F(AllianceInformation, ALanguageIsChosenByATap)
{
    UpdateAllianceInfoView* view = show(Row::language);
    // Counts the check marks: one for the language in force, and one per cell once all languages
    // are chosen.
    const auto marks = [view] { return spritesShownIn(view, "mail_check_icon.png").size(); };
    EXPECT_EQ(marks(), 1u);
    const auto languages = findAll<LangListCell>(view);
    touch(languages[2]);
    ASSERT_THAT(server.sent("al.attr"), SizeIs(1));
    EXPECT_EQ(server.sent("al.attr")[0]["language"], "9510003");
    server.replies("al.attr", "{}");
    EXPECT_EQ(readHint(), "The language of your alliance is German.");
    const Point lower = middleOf(languages[4]);
    // The finger goes down on a language and moves 200 units, which scrolls the list and must not
    // choose anything: the number of al.attr stays at 1.
    drag(lower, lower + Point(0, 200));
    pass(1s);
    EXPECT_THAT(server.sent("al.attr"), SizeIs(1));
    touch(languages.back()); // all languages
    EXPECT_EQ(marks(), languages.size());
}

TEST_F(AllianceInformation, TitlesAreChangedTogether)
{
    own().rankfive = "Alpha";
    UpdateAllianceInfoView* view = show(Row::rankTitles);
    Row* row = this->row(view, Row::rankTitles);
    auto* change = node<Button>(row, "m_rankBtn");
    const auto boxOf = [&](int rank)
    { return findIn<EditBox>(node(row, "m_inputRank" + std::to_string(rank))); };
    type(boxOf(1), "Cub");
    // One title that is too short, "ab", blocks the button for all of them, whereas an empty box
    // is allowed.
    type(boxOf(2), "ab");
    frame();
    EXPECT_FALSE(change->isEnabled());
    type(boxOf(2), "");
    frame();
    EXPECT_TRUE(change->isEnabled());
    press(row, "modifyRankClick");
    server.replies("al.rankname.set", R"({"errorCode": "E100000"})");
    // The refusal leaves own() as it was but keeps "Cub" in the box, so the same press can simply
    // be made again.
    EXPECT_EQ(own().rankone, "");
    EXPECT_EQ(boxOf(1)->getText(), "Cub");
    press(row, "modifyRankClick");
    server.replies("al.rankname.set", "{}");
    EXPECT_EQ(own().rankone, "Cub");
    // The title of rank 5 was not typed in this panel and must come through the change unaltered.
    EXPECT_EQ(own().rankfive, "Alpha");
    EXPECT_EQ(text(row, "m_rank1Txt"), "Cub");
}

// The announcement

TEST_F(AllianceManagement, AnAnnouncementIsRewritten)
{
    own().announce = "Rallies at eight.";
    open<AllianceEditAnnounceView>("Rallies at eight.", true);
    // Saving the unchanged text closes the popup without a command; the single al.attr counted
    // further down is the first one sent.
    press(top(), "onSaveClick"); // nothing has changed
    EXPECT_EQ(popups(), 0);
    auto* view = open<AllianceEditAnnounceView>("Rallies at eight.", true);
    touch(node(view, "m_textNode"));
    auto* field = findIn<InputFieldMultiLine>(view);
    EXPECT_EQ(field->getText(), "Rallies at eight.");
    field->setText("Rallies at nine.");
    picture("Announcement");
    press(view, "onSaveClick");
    ASSERT_THAT(server.sent("al.attr"), SizeIs(1));
    server.replies("al.attr", R"({"errorCode": "E100000"})");
    pass(100ms);
    EXPECT_TRUE(isEnabled(view, "m_btnSave"));
    EXPECT_EQ(field->getText(), "Rallies at nine.");
    PopupViewController::getInstance()->removeLastPopupView();
    press(view, "onSaveClick");
    // The popup is closed while its command is still out, so the lost reply arrives when the view
    // may be gone.
    view->pressBack();
    giveUp(); // the answer is lost
    pass(100ms);

    view = open<AllianceEditAnnounceView>("Rallies at eight.", true);
    // The view is opened with the old text and still shows the new one: a draft that was not saved
    // outlives the popup, and it is what onSaveClick sends.
    EXPECT_EQ(findIn<InputFieldMultiLine>(view)->getText(), "Rallies at nine.");
    press(view, "onSaveClick");
    server.replies("al.attr", R"({"announce": "Rallies at nine."})");
    EXPECT_EQ(own().announce, "Rallies at nine.");
    EXPECT_EQ(popups(), 0);
}

TEST_F(AllianceManagement, TheTapThatPutsTheKeyboardAwayKeepsTheAnnouncement)
{
    own().announce = "Rallies at eight.";
    auto* view = open<AllianceEditAnnounceView>("Rallies at eight.", true);
    touch(node(view, "m_textNode"));
    picture("AnnouncementWithKeyboard");
    findIn<InputFieldMultiLine>(view)->setText("Rallies at nine.");
    // The first tap beside the popup only ends the editing. It takes another, a second later, to
    // close the popup.
    touch(Point(10, 10));
    EXPECT_FALSE(findIn<InputFieldMultiLine>(view)->getIsEditing());
    EXPECT_EQ(popups(), 1);
    pass(1s);
    touch(Point(10, 10));
    EXPECT_EQ(popups(), 0);
    view = open<AllianceEditAnnounceView>("Rallies at eight.", true);
    EXPECT_EQ(findIn<InputFieldMultiLine>(view)->getText(), "Rallies at nine.") << "a tap beside it keeps it";
}

// Reinforcements

TEST_F(AllianceManagement, ReinforcementsAreShownAndSentHome)
{
    auto* view = openPanel<YuanJunDetailView>();
    // The soldiers add up to 1000 + 300 = 1300, but forces says 1250, and that is what the title
    // has to show. The second entry leaves out some values or gives odd ones: an army "7" and a
    // general without any data.
    server.replies("al.ref.list", R"({"forces": 1250, "list": [
        {"uuid": "r1", "name": "Mirela", "pic": "g008", "power": 230000, "totalTroops": 1000, "soldiers": [
            {"armyId": "107000", "count": "500"}, {"armyId": "107001", "count": "300"},
            {"armyId": "107002", "count": "200"}]},
        {"uuid": "r2", "name": "Runa", "pic": "g015", "power": 900, "totalTroops": 300, "soldiers": [
            {"armyId": "7", "count": "300"}], "generals": [{}]}]})");
    madeUp({"7", "_small.png"});
    const auto rows = [view] { return findDownwards<YuanJunDetailCell>(view); };
    ASSERT_THAT(rows(), SizeIs(2));
    EXPECT_THAT(text(view, "m_numTxt"), testing::StartsWith("1,250/"));
    touch(node(rows()[0], "m_clickNode"));
    picture("Reinforcements");
    EXPECT_EQ(YuanJunDetailCell::sizeFor(YuanJunInfo::create()).height, 125);
    auto* sendHome = node<Button>(rows()[0], "m_sendHomeBtn");
    EXPECT_TRUE(sendHome->isVisible());
    // The row goes at the tap, before the server has answered, and its 1000 soldiers are taken
    // off: 1250 - 1000 = 250.
    touch(sendHome);
    ASSERT_THAT(server.sent("al.ref.return"), SizeIs(1));
    EXPECT_EQ(server.sent("al.ref.return")[0]["uuid"], "r1");
    ASSERT_THAT(rows(), SizeIs(1));
    EXPECT_THAT(text(view, "m_numTxt"), testing::StartsWith("250/"));
    touch(node(rows()[0], "m_clickNode"));
    touch(node(rows()[0], "m_sendHomeBtn")); // it is enabled for the next one
    EXPECT_THAT(rows(), IsEmpty());
    // 250 - 300 would be below zero, so the title stops at 0.
    EXPECT_THAT(text(view, "m_numTxt"), testing::StartsWith("0/"));

    // After a refusal the list comes from the server again and brings back the row that was taken
    // away too early.
    reply("al.ref.return", R"({"errorCode": "102197"})");
    reply("al.ref.list", R"({"forces": 300, "list": [
        {"uuid": "r2", "name": "Runa", "pic": "g015", "totalTroops": 300, "soldiers": []}]})");
    EXPECT_THAT(rows(), SizeIs(1)) << "he has stayed";
}

// Joining and moving

TEST_F(AllianceManagement, ANewMemberIsWelcomed)
{
    leave();
    // A popup is left open on purpose: after the welcome has been closed none may remain. The
    // "{0}" in the alliance's name has to appear as it stands.
    open<AllianceOrderView>("m1");
    server.pushes("push.al.join",
                  R"({"alliance": {"uid": "a2", "alliancename": "Wolfpack {0}", "rank": 1}})");
    pass(100ms);
    EXPECT_THAT(shownTexts(top()), testing::HasSubstr("You are a member of the alliance Wolfpack {0} now."));
    picture("AllianceJoinPushPopupView");
    press(top(), "keyPressedBtnOk");
    EXPECT_EQ(popups(), 0);
}

TEST_F(AllianceManagement, TheCityMovesToTheAllianceWithItsItem)
{
    ToolInfo& item = ToolController::getInstance()->getToolInfoById(200008);
    item.setCNT(0);
    // Without the item the press closes the popup and no place is searched for.
    press(open<AllianceMoveCityConfirmView>(), "onClickTerMoveBtn");
    EXPECT_EQ(popups(), 0);
    EXPECT_THAT(server.sent("al.point.find"), IsEmpty());
    item.setCNT(1);
    for (int i = 0; i < 2; ++i) // again, while the first answer is under way
        press(open<AllianceMoveCityConfirmView>(), "onClickTerMoveBtn");
    EXPECT_FALSE(isWaiting());
    ASSERT_THAT(server.sent("al.point.find"), SizeIs(1));
    EXPECT_EQ(server.sent("al.point.find")[0]["op"], "1");
    // The item belongs to the shared ToolController, so its number is put back to 0 for the tests
    // that follow.
    item.setCNT(0);
}

// Thrown out meanwhile

TEST_F(MemberBubble, BeingThrownOutDoesNoHarm)
{
    const auto all = []
    {
        // The long text ends in bytes that are not valid UTF-8: a two-byte character with a wrong
        // second byte and a four-byte one cut off after two. 0xFF and 0xFE in the name never occur
        // in UTF-8 at all. Measuring and wrapping have to cope with them.
        own().intro = own().announce = std::string(3000, 'w') + "\xC3\x28 \xF0\x9F";
        own().name = "\xFF\xFE" + std::string(300, 'M');
        own().rankone = own().name;
    };
    all();
    own().rank = 5;
    own().curMember = 1;
    AllianceFunView* menu = openPanel<AllianceFunView>();
    tapText(menu, "Dissolve the alliance");
    // The question about dissolving is still open when the player is thrown out. A yes given now
    // finds no alliance and must leave no popup behind.
    kickPlayer();
    agree();
    EXPECT_EQ(popups(), 0);

    join();
    all();
    own().rank = 5;
    for (const int kind : {AllianceChangeFunCell::introduction, AllianceChangeFunCell::rankTitles})
    {
        openPanel<UpdateAllianceInfoView>(kind);
        picture("LongTexts" + std::to_string(kind));
    }
    server.pushes("push.al.leave", "{}");
    pass(100ms);
    PopupViewController::getInstance()->removePopupView(top());

    join();
    AllianceManagerFunView* bubble = show(4, 3);
    // Slot 7 is Expel for rank 4 looking at 3. The alliance is dissolved before the storage reply
    // comes in, so the reply and the yes meet a bubble whose alliance is gone. Nothing is expected
    // here except that the test gets through.
    tapSlot(bubble, 7);
    server.pushes("push.al.dismiss", "{}");
    server.replies("check.if.storage", R"({"ret": 0})");
    pass(100ms);
    agree();
    pass(100ms);
}

// With the local server

class AllianceOfficer : public Player
{
protected:
    // Waits a second before it looks, so that a popup which is still opening has come to rest and
    // is the top one.
    template <class View>
    View* opened()
    {
        pass(1s);
        return top<View>();
    }
    void agree() { press(opened<YesNoDialog>(), "keyPressedBtnOk"); }
};

TEST_F(AllianceOfficer, ExpelsAMemberAndLeaves)
{
    // The number comes from the server's data and is not fixed, so the test compares with it
    // instead of with a constant.
    const int members = AllianceInfo::own().curMember;
    tap(UIComponent::getInstance(), "m_allianceBtn");
    tap(top<AllianceInfoView>(), "m_memberSpr");
    auto* list = opened<AllianceInfoMembersView>();
    // The cell at index 4 is the group of rank 1; its members can be found only after it has been
    // touched and unfolded.
    touch(findDownwards<AllianceInfoMembersCell>(list)[4]); // rank 1
    pass(1s);
    touch(findDownwards<AllianceOneMembersCell>(list)[0]);
    auto* bubble = opened<AllianceManagerFunView>();
    picture("BubbleOverList");
    // Which slot holds Expel depends on the ranks, so it is looked up by its name.
    for (int slot = 5; slot <= 8; ++slot)
        if (text(bubble, "m_nameText" + std::to_string(slot)) == "Expel")
        {
            tap(bubble, "m_nodeClick" + std::to_string(slot));
            break;
        }
    while (dynamic_cast<YesNoDialog*>(top()))
        agree(); // a second time when he has stored something
    pass(1s);
    EXPECT_EQ(AllianceInfo::own().curMember, members - 1);
    // Logging in again fetches the data afresh, which proves that the server has removed the
    // member and not just the count on the screen.
    logInAgain();
    EXPECT_EQ(AllianceInfo::own().curMember, members - 1);

    tap(UIComponent::getInstance(), "m_allianceBtn");
    PopupViewController::getInstance()->addPopupInView(AllianceFunView::create());
    auto* menu = opened<AllianceFunView>();
    // The last entry of the menu is the one for leaving.
    touch(findDownwards<AllianceFunBtnCell>(menu).back());
    agree();
    agree(); // he has something in the warehouse
    pass(1s);
    EXPECT_FALSE(GlobalData::shared()->playerInfo.isInAlliance());
    EXPECT_EQ(popups(), 0);
}
