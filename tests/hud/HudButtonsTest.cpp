/*
 * Presses the HUD's buttons by handler name, feeds its badges and chat line, and checks what is
 * then announced, opened or written on the labels. A test first puts its values into the player's
 * data or a controller, and after that posts a message or calls the HUD, which reads them at that
 * moment. The controllers are shared instances, so the order of data first and message second
 * matters throughout. Pauses made with pass() let animations and delayed updates run before a node
 * is looked at.
 */
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/AllianceAdminCommands.h"
#include "controller/ChatController.h"
#include "controller/GuideController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PortActController.h"
#include "engine/control/Button.h"
#include "engine/text/SystemLabel.h"
#include "kit/Hud.h"
#include "kit/Listener.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/lord/UseSkillPopUpView.h"
#include "view/popup/mail/MailPopUpView.h"

class HudButtons : public HudGame
{
};

TEST_F(HudButtons, TellTheTutorialWhatThePlayerDid)
{
    // Two handlers share the key UI_head, since the role button and the face both stand for the
    // player's head.
    const std::pair<const char*, const char*> rows[] = {{"onStoreBtnClick", "UI_goods"},
                                                        {"onQuestBtnClick", "UI_achievement"},
                                                        {"onRoleBtnClick", "UI_head"},
                                                        {"onFaceClick", "UI_head"},
                                                        {"onMailBtnClick", "UI_mail"}};
    for (const auto& [handler, key] : rows)
    {
        // A new listener for each row hears this press alone. Comparing with a vector of one key
        // also fails if the key is announced twice.
        const Listener guide({GuideController::guideIndexChange});
        press(hud, handler);
        EXPECT_EQ(guide.heard, std::vector<std::string>{key}) << handler;
        closeAll(); // a panel hides the buttons
    }
    // The way back home is pressed in the world scene, so the id is set before the message that
    // makes others look at it. The listener comes after closeAll(), so that nothing the
    // introduction announces is counted.
    SceneController::getInstance()->currentSceneId = SceneController::sceneWorld;
    post(PopupViewController::sceneChanged);
    closeAll(); // the world's introduction
    const Listener guide({GuideController::guideIndexChange});
    press(hud, "OnHomeBackBtnClick");
    EXPECT_EQ(guide.heard, std::vector<std::string>{"UI_world_back"});
}

/** A tablet that shows the telephones' layouts: the list below the player's head reaches the buttons. */
class HudInALowWindow : public HudGame
{
    Size pixels() const override { return {768, 1024}; }
};

TEST_F(HudInALowWindow, TheOpenListTakesTheTouchesOfWhatItHides)
{
    pass(1s); // the list closes itself first
    // The place is taken in world coordinates while the list is closed, so both touches below hit
    // the same spot, whether or not the list lies over it.
    const Point skills = node(hud, "m_skillNode")->convertToWorldSpace({42, 10});
    press(hud, "onFaceClick");
    pass(1s);
    touch(skills);
    pass(1s);
    EXPECT_FALSE(top());
    // The second press folds the list again. The touch that opened nothing before must now reach
    // the skills, which shows that the list had taken it.
    press(hud, "onFaceClick");
    pass(1s);
    touch(skills);
    pass(1s);
    EXPECT_TRUE(top<UseSkillPopUpView>());
}

TEST_F(HudButtons, ReturnGoesBackToWhatWasOpenBefore)
{
    YesNoDialog* below = YesNoDialog::show("below");
    ASSERT_TRUE(below);
    YesNoDialog::show("above");
    // Going back proves something only if the second dialog really became the top one.
    ASSERT_NE(top(), below);
    hud->showPopupView(0);
    hud->onPopupReturnClick(nullptr, 0);
    pass(1s);
    EXPECT_EQ(top(), below);
    // Return uncovers one panel, while close ends the whole stack, hence the count of 0 although
    // "below" was still open.
    hud->onCloseBtnClick(nullptr, 0);
    EXPECT_EQ(PopupViewController::getInstance()->getCurrViewCount(), 0);
}

TEST_F(HudButtons, ReturnFromTheMailBoxLeavesNothingOpen)
{
    // A panel lies below the mail box, so a plain step back as in the test above would uncover it.
    // Here both the view and the go-back count must be gone.
    openPanel<PopupBaseView>();
    openPanel<MailPopUpView>(0);
    hud->onPopupReturnClick(nullptr, 0);
    EXPECT_FALSE(top());
    EXPECT_EQ(PopupViewController::getInstance()->getGoBackViewCount(), 0);
}

TEST_F(HudButtons, TheAllianceBadgeCountsWhatWaits)
{
    AllianceInfo& alliance = player().allianceInfo;
    alliance.helpcount = 2;
    alliance.militaryNum = 1;
    PortActController::getInstance()->m_isValid = 0;
    player().setAllianceId("a1");
    post("msg_alliance_help_num_change");
    EXPECT_TRUE(hud->m_helpNumNode->isVisible());
    EXPECT_STREQ(hud->m_helpNum->getString(), "4");
    // The alliance channel is chosen first, so that the end of the membership has to switch the
    // line back. Otherwise the country icon might have been visible all along.
    hud->changeChatChannel(2);
    AllianceExitCommand::endMembership();
    EXPECT_FALSE(hud->m_helpNumNode->isVisible());
    EXPECT_TRUE(hud->m_countryIcon->isVisible()) << "his former alliance's chat is closed to him";
}

TEST_F(HudButtons, TheMailBadgeCountsWhatIsUnread)
{
    MailCountObj& unread = data().mailCount;
    // Emptying the whole struct keeps other folders out of the sum: 1 saved and 2 system mails
    // make 3, and the 5 is left out.
    unread = {};
    unread.saveR = 1;
    unread.sysR = 2;
    unread.upR = 5; // not a folder
    hud->updateMailNum(nullptr);
    EXPECT_STREQ(hud->m_mailBtnTimes->getString(), "3");
    EXPECT_TRUE(hud->m_corwNode->isVisible());
    EXPECT_TRUE(hud->all_tipsNode->isVisible());

    // The counts fall to zero at once, but the message carries 10, and the badge keeps its old 3
    // for that many seconds: still there after 9, gone after 11.
    unread.sysR = unread.saveR = 0;
    post(MailController::mailListChange, BoxedFloat::create(10));
    pass(9s);
    EXPECT_STREQ(hud->m_mailBtnTimes->getString(), "3") << "the fight is still shown";
    pass(2s);
    EXPECT_FALSE(hud->m_mailBtnTimes->isVisible());
    EXPECT_FALSE(hud->m_corwNode->isVisible());
    EXPECT_FALSE(hud->all_tipsNode->isVisible());
}

TEST_F(HudButtons, MailsAreTickedUntilThePlayerCancels)
{
    const Listener lists({"mail_edit_msg", "mail_del_msg"});
    hud->showPopupView(3);
    hud->resetMailBtns();
    press(hud, "onDelMailOPClick");
    // The press only asks the list. No list is open in this test, so it gives the answer itself,
    // and the buttons change with that.
    hud->changeMailDelState(); // the list's answer
    EXPECT_TRUE(MailController::getInstance()->delState);
    EXPECT_TRUE(hud->m_cancelDelMailBtn->isVisible());
    EXPECT_FALSE(hud->m_delMailOpBtn->isVisible());
    press(hud, "onCancelDelMailClick");
    EXPECT_FALSE(MailController::getInstance()->delState);
    EXPECT_TRUE(hud->m_delMailOpBtn->isVisible());
    // One listener hears both messages, so this fixes their order across the two presses and not
    // just their number.
    EXPECT_EQ(lists.heard, (std::vector<std::string>{"1", "-", "-", "0"}));
}

TEST_F(HudButtons, TheChatLineShowsTheBeginningOfTheNewestMessage)
{
    ChatInfo message;
    message.senderUid = "7";
    message.senderName = "Ada";
    message.asn = "NOR";
    message.seqId = 1;
    player().setAllianceId("a1");
    // The first text has 40 characters and is cut after 30, the second is cut at its line break,
    // and the third, with 20, stays whole. Dots mark a cut in either case. The alliance's channel
    // leaves out the tag before the name.
    const struct
    {
        int channel;
        const char* text;
        const char* shown;
        const char* name;
    } rows[] = {
        {0, "0123456789012345678901234567890123456789", "012345678901234567890123456789...", "(NOR) Ada: "},
        {0, "Hello\nthere", "Hello...", "(NOR) Ada: "},
        {2, "twenty letters, once", "twenty letters, once", "Ada: "}};
    ChatController* chats = ChatController::getInstance();
    for (const auto& row : rows)
    {
        message.msg = row.text;
        (row.channel == 0 ? chats->m_lastCountryMsg : chats->m_lastAllianceMsg) = message;
        hud->changeChatChannel(row.channel);
        EXPECT_STREQ(hud->m_messageText->getString(), row.shown);
        EXPECT_STREQ(hud->m_chatPlayerName->getString(), row.name);
    }

    // Measured while the message has no VIP level, as the reference for the shifts below.
    const float home = hud->m_chatPlayerName->getPositionX();
    message.vip = 12;
    message.msg = "Who joins the rally at the northern gate?";
    chats->m_lastCountryMsg = message;
    hud->changeChatChannel(0);
    EXPECT_GT(hud->m_chatPlayerName->getPositionX(), home) << "makes room for the VIP mark";
    picture("HudChatLine");
    hud->refreshChatInfo(2);
    EXPECT_GT(hud->m_chatPlayerName->getPositionX(), home) << "the alliance's word changes another line";

    // Without an alliance, channel 2 shows a fixed text in place of a message, and the room for
    // the VIP mark must be given back.
    player().setAllianceId("");
    hud->changeChatChannel(2);
    EXPECT_EQ(hud->m_chatPlayerName->getPositionX(), home);
    EXPECT_EQ(hud->m_messageText->getString(), localText("105310"));
    EXPECT_STREQ(hud->m_chatPlayerName->getString(), "(NOR) Ada: ") << "who spoke last";
    pass(100ms);
    picture("HudChatLineWithoutMessage");
    // The controller outlives this test, so the messages are taken out of it again.
    chats->m_lastCountryMsg = {};
    chats->m_lastAllianceMsg = {};
}
