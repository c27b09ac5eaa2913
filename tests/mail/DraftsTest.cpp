/*
 * Checks that text a player has typed but not sent comes back when he opens the same page again,
 * and is gone once the server has taken it. The helpers open a page and return its text field. The
 * tests write there, interrupt with a phone call, a closed page, a refusal or a lost request, then
 * open the page anew and compare. The new page has a new field, so the text must come from a
 * stored draft, and a field has to be fetched again after its page has closed.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCEditText.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "controller/ChatController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "engine/control/EditBox.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/platform/JavaBridge.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/alliance/AllianceApplyInfoView.h"
#include "view/popup/alliance/AllianceChangeFunCell.h"
#include "view/popup/alliance/AllianceEditAnnounceView.h"
#include "view/popup/alliance/AllianceJoinPushPopupView.h"
#include "view/popup/alliance/CreateAllianceView.h"
#include "view/popup/alliance/UpdateAllianceInfoView.h"
#include "view/popup/chat/ChatView.h"
#include "view/popup/friends/FriendChangeDesView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/lord/QJSupermanTip.h"
#include "view/popup/mail/MailDialogView.h"
#include "view/popup/mail/MailWritePopUpView.h"
#include "view/popup/settings/SuggestionView.h"

#include <functional>

namespace
{
class Drafts : public Player
{
protected:
    /** Each opens a page to write on, and gives the field for the text. */
    struct Place
    {
        // Also goes into the text written there, so names must differ for a mix-up between two
        // drafts to show.
        const char* name;
        std::function<Node*()> open;
        bool opensBlank = false; // when he has closed the page himself
    };

    // The three kinds of field are tried in turn. A field of another kind ends in std::bad_cast,
    // so it is not mistaken for an empty one. A new kind has to be added to write as well.
    static std::string textIn(Node* field)
    {
        if (auto* box = dynamic_cast<EditBox*>(field))
            return box->getText();
        auto* text = dynamic_cast<CCEditText*>(field);
        return text ? text->getString() : dynamic_cast<InputFieldMultiLine&>(*field).getText();
    }
    static void write(Node* field, const std::string& text)
    {
        if (auto* box = dynamic_cast<EditBox*>(field))
            box->setText(text);
        else if (auto* area = dynamic_cast<CCEditText*>(field))
            area->setString(text);
        else
            dynamic_cast<InputFieldMultiLine&>(*field).setText(text);
    }

    // The page has two fields of this kind: the recipient comes first, the text second.
    InputFieldMultiLine* letter()
    {
        return findDownwards<InputFieldMultiLine>(openPanel<MailWritePopUpView>("", "", "", ""))[1];
    }
    // The same page as for a letter, but made with a gift. Its draft is kept apart from the
    // letter's, for the test of the calls expects a different text in each.
    InputFieldMultiLine* gift()
    {
        auto* view = MailWritePopUpView::createWithGift("Cato", 0, ItemId::gift);
        PopupViewController::getInstance()->addPopupInView(view);
        pass(1s);
        return findDownwards<InputFieldMultiLine>(view)[1];
    }
    // The type helps to tell drafts apart: Cato as a private partner and Cato as a moderator's
    // have the same name and uid.
    InputFieldMultiLine* conversation(const std::string& name, const std::string& uid, int type)
    {
        MailController::getInstance()->openMailDialogViewFirst(name, uid, "", type);
        pass(1s);
        return findIn<InputFieldMultiLine>(top());
    }
    /** Cato has written there first. */
    InputFieldMultiLine* room()
    {
        MailInfo* hall = storedRoom("hall");
        hall->type = MailType::chatRoom;
        hall->fromUid = cato;
        hall->dialogs = ValueArray::create();
        return findIn<InputFieldMultiLine>(openPanel<MailDialogView>(hall));
    }
    InputFieldMultiLine* chat(int channel, const std::string& allianceId = "")
    {
        return findIn<InputFieldMultiLine>(openPanel<ChatView>(channel, allianceId, 0));
    }
    EditBox* introduction()
    {
        Node* page = openPanel<UpdateAllianceInfoView>(AllianceChangeFunCell::introduction);
        Node* row = findDownwards<AllianceChangeFunCell>(page)[0];
        // Editing has to be begun before the field is looked for; the celebrity's page works the
        // same way.
        press(row, "onEditClick");
        return findIn<EditBox>(node(row, "m_announceNode"));
    }
    EditBox* celebritysWords()
    {
        auto* tip = open<QJSupermanTip>(QJSupermanTip::own, "I came.");
        press(tip, "onEditClick");
        return findIn<EditBox>(tip);
    }
    InputFieldMultiLine* remark()
    {
        return findIn<InputFieldMultiLine>(open<FriendChangeDesView>("1000002"));
    }
    /** He comes back to the city, where all pages have closed; after a long absence he has logged in anew. */
    void takeCall(Seconds length)
    {
        constexpr const char* renderer = "org/glintbox/lib/GlintboxRenderer";
        JavaBridge::run({renderer, "nativeOnPause", "()V"});
        wait(length);
        JavaBridge::run({renderer, "nativeOnResume", "()V"});
        pass(1s);
        // A new login takes its own time to reach the city, so the city is awaited. No page may be
        // left open after it, or a later comparison could read an old field.
        await(shownCity);
        pass(2s);
        EXPECT_EQ(popups(), 0);
    }

    static constexpr const char* cato = "1000005";
};

TEST_F(Drafts, WhatACallInterruptsIsThereAgainForWhomItWasMeant)
{
    const Place places[] = {
        {"letter", [this] { return letter(); }, true},
        {"a gift", [this] { return gift(); }, true},
        {"Cato", [this] { return conversation("Cato", cato, MailType::sent); }},
        {"Cato's room", [this] { return room(); }},
        {"Cato as a moderator", [this] { return conversation("Cato", cato, MailType::moderatorSent); }},
        {"all members",
         [this] { return conversation("Alliance", GlobalData::shared()->playerInfo.uid, MailType::sent); }},
        {"the chat", [this] { return chat(ChatInfo::kingdomChat); }},
        {"the announcement",
         [this] { return findIn<InputFieldMultiLine>(open<AllianceEditAnnounceView>("Hail!", true)); }, true},
        {"an application", [this] { return findIn<InputFieldMultiLine>(open<AllianceApplyInfoView>("a2")); },
         true},
        {"the introduction", [this] { return introduction(); }, true},
        {"a new alliance",
         [this] { return findIn<EditBox>(node(open<CreateAllianceView>(11), "m_step1Node")); }, true},
        {"a celebrity", [this] { return celebritysWords(); }, true},
        {"a suggestion", [this] { return findIn<CCEditText>(openPanel<SuggestionView>()); }, true},
        {"a remark", [this] { return remark(); }, true}};
    GlobalData::shared()->playerInfo.allianceInfo.rank = 5;
    size_t calls = 0;
    // All the texts are written before the first is read, so each draft also has to outlast the
    // writing of the later ones and their calls.
    for (const Place& place : places)
    {
        SCOPED_TRACE(place.name);
        write(place.open(), std::string("For ") + place.name);
        // Every fourth call is long, beginning with the second. With 14 places these are the
        // indexes 1, 5, 9 and 13: the gift, all members, the introduction and the remark.
        takeCall(calls++ % 4 == 1 ? 600s : 20s);
    }
    for (const Place& place : places)
    {
        const std::string text = std::string("For ") + place.name;
        EXPECT_EQ(textIn(place.open()), text);
        // The back key is the player's own decision to leave, unlike the call.
        KeyDispatcher::shared()->backClicked();
        pass(1s);
        // Compares two truths: where opensBlank is set the text must be gone, elsewhere it must
        // still be there.
        EXPECT_EQ(textIn(place.open()) == text, !place.opensBlank) << place.name;
        closeAll(1s);
    }
}

TEST_F(Drafts, ALetterOutlivesTheWelcomeThatClosesItButNotTheTitleBarsButtons)
{
    letter()->setText("Can you send spearmen?");
    open<AllianceJoinPushPopupView>();
    // This button closes the letter along with the window above it, though the player did not
    // choose to drop the letter.
    tap(top(), "m_btnOk");
    EXPECT_EQ(popups(), 0);
    EXPECT_EQ(letter()->getText(), "Can you send spearmen?");
    // The first button is tapped on the letter opened just above, the second on the one filled at
    // the end of the first round. Without that last step the second would be tried on an empty
    // letter and prove nothing.
    for (const char* button : {"m_popupReturnBtn", "m_closeBtn"})
    {
        tap(UIComponent::getInstance(), button);
        InputFieldMultiLine* next = letter();
        EXPECT_EQ(next->getText(), "") << button;
        next->setText("Can you send archers?");
    }
}

TEST_F(Drafts, AnAnnouncementThatWasBegunIsNotReplacedByTheFirstTap)
{
    const auto edit = [this] { return open<AllianceEditAnnounceView>("Hail!", true); };
    AllianceInfo::own().announce = "Hail!";
    // The touch begins editing but nothing is typed, so closing must not leave a draft.
    touch(node(edit(), "m_textNode"));
    closeAll(1s);
    AllianceInfo::own().announce = "Rallies at eight."; // by another officer
    auto* view = edit();
    EXPECT_EQ(findIn<InputFieldMultiLine>(view)->getText(), "") << "nobody had written anything";
    touch(node(view, "m_textNode"));
    findIn<InputFieldMultiLine>(view)->setText("Rallies at nine.");
    closeAll(1s);
    view = edit();
    picture("AnnouncementDraft");
    // The old announcement gives way to the draft, and the touch that follows must not put it in
    // the draft's place.
    EXPECT_EQ(text(view, "m_announceTxt"), "");
    touch(node(view, "m_textNode"));
    EXPECT_EQ(findIn<InputFieldMultiLine>(view)->getText(), "Rallies at nine.");
}

TEST_F(Drafts, TheChatHasOneUnsentTextForAllChannelsAndBoards)
{
    const std::string text = "Who sells wood?";
    InputFieldMultiLine* field = chat(ChatInfo::kingdomChat);
    field->setText(text);
    // Changing the channel keeps the page open, so the same field can still be read.
    press(top(), "onUnionClick");
    EXPECT_EQ(field->getText(), text);
    closeAll(1s);
    EXPECT_EQ(chat(ChatInfo::commentBoard, "a2")->getText(), text);
    closeAll(1s);
    field = chat(ChatInfo::allianceChat);
    EXPECT_EQ(field->getText(), text);
    // As the text is shared, emptying it in one channel empties it in the others.
    field->setText("");
    closeAll(1s);
    EXPECT_EQ(chat(ChatInfo::kingdomChat)->getText(), "");
    // Written once more so that there is a draft to withhold: it belongs to the player's uid, and
    // another player must not find it.
    findIn<InputFieldMultiLine>(top())->setText(text);
    closeAll(1s);
    GlobalData::shared()->playerInfo.uid = "another";
    EXPECT_EQ(chat(ChatInfo::kingdomChat)->getText(), "");
}

TEST_F(Drafts, ATextIsADraftAgainUnlessTheServerTakesIt)
{
    const struct
    {
        const char* command;
        std::function<Node*()> open;
    } cases[] = {{"mail.send", [this] { return conversation("Cato", cato, MailType::sent); }},
                 {"chat.room.send", [this] { return room(); }},
                 {"chat.country", [this] { return chat(ChatInfo::kingdomChat); }},
                 {"al.msg", [this] { return chat(ChatInfo::allianceChat); }},
                 {"al.comment", [this] { return chat(ChatInfo::commentBoard, "a2"); }},
                 {"suggestion.make", [this] { return findIn<CCEditText>(openPanel<SuggestionView>()); }}};
    const std::string text = "Meet me at the old mill.";
    for (const auto& each : cases)
    {
        SCOPED_TRACE(each.command);
        Node* field = each.open();
        PopupBaseView* page = top(); // a refusal may open a dialog over it
        // Holding the command before the button is pressed leaves a moment in which the request is
        // under way and the field already empty. The field and the page are captured by reference,
        // so both must be set anew once a page is reopened.
        const auto send = [&]
        {
            Server::holds(each.command);
            pass(4s); // since the message before
            press(page, "onPostBtnClick");
            pass(1s);
            EXPECT_EQ(textIn(field), "");
            EXPECT_EQ(top(), page) << "nobody is thanked yet";
        };
        write(field, text);
        send();
        // The refusal meets a page that is still open, so the text has to return to the field
        // itself.
        server.pushes(each.command, R"({"errorCode": "E100081"})");
        pass(1s);
        EXPECT_EQ(textIn(field), text) << "refused";
        if (top() != page)
            PopupViewController::getInstance()->removeLastPopupView();
        send();
        // This time the page closes first. With no field left to fill, the text has to become a
        // draft again and show in the next page.
        closeAll(1s);
        Server::loses(each.command);
        giveUp();
        pass(1s);
        field = each.open();
        page = top();
        EXPECT_EQ(textIn(field), text) << "lost";
        // One for the refusal and one for the loss: a lost message is not sent again by itself.
        EXPECT_EQ(server.sent(each.command).size(), 2u);
        send();
        server.pushes(each.command, R"({"uid": "sent", "toUid": "1000005", "comment": "Meet me"})");
        closeAll(1s);
        EXPECT_EQ(textIn(each.open()), "") << "sent";
        closeAll(1s);
    }
}

TEST_F(Drafts, ALetterWhosePageWasClosedOnTheWayIsThereAgainUnlessTheServerTakesIt)
{
    const auto fields = [this]
    { return findDownwards<InputFieldMultiLine>(openPanel<MailWritePopUpView>("", "", "", "")); };
    // The page is closed while the request is under way, so its outcome finds no open letter
    // unless another has been begun.
    const auto send = [&]
    {
        Server::holds("mail.send");
        press(top(), "onSendClick");
        pass(1s);
        top()->pressBack();
        pass(1s);
    };
    const auto lose = [this]
    {
        Server::loses("mail.send");
        giveUp();
        pass(1s);
    };
    const auto written = fields();
    written[0]->setText("Isolde");
    written[1]->setText("Can you send spearmen?");
    send();
    lose();
    const auto again = fields();
    EXPECT_EQ(again[0]->getText(), "Isolde");
    EXPECT_EQ(again[1]->getText(), "Can you send spearmen?");
    send();
    // A letter on its way is no draft, so the new page starts blank.
    const auto next = fields();
    EXPECT_EQ(next[1]->getText(), "");
    // Now two letters compete for one draft. The one just begun wins, and the lost one must not
    // even add its recipient, Isolde.
    next[1]->setText("Shall we trade?");
    lose();
    EXPECT_EQ(next[0]->getText(), "") << "another letter has been begun";
    EXPECT_EQ(next[1]->getText(), "Shall we trade?");
    next[0]->setText("Mirela");
    send();
    Server::releases("mail.send");
    pass(1s);
    EXPECT_EQ(fields()[1]->getText(), "") << "sent";
}

TEST_F(Drafts, ARemarkAboutAFriendIsThereAgainUnlessTheServerTakesIt)
{
    const std::string text = "Sells iron";
    // The page closes on the tap without waiting for an answer, so the outcome shows in a page
    // opened later.
    const auto send = [&]
    {
        Server::holds("contact.desc");
        pass(100ms);
        tap(top(), "m_okBtn", 1s);
        EXPECT_EQ(popups(), 0);
    };
    remark()->setText(text);
    send();
    server.pushes("contact.desc", R"({"errorCode": "E100081"})");
    EXPECT_EQ(remark()->getText(), text) << "refused";
    send();
    Server::loses("contact.desc");
    giveUp();
    closeAll(1s);
    EXPECT_EQ(remark()->getText(), text) << "lost";
    send();
    Server::releases("contact.desc");
    pass(1s);
    EXPECT_EQ(remark()->getText(), "") << "taken";
}

TEST_F(Drafts, APageBelowShowsNoTextThatWasSentFromTheOneAboveIt)
{
    // The same conversation is opened twice, one page over the other. The upper one shows the text
    // while the lower is still open, so a draft does not wait for its page to close.
    const InputFieldMultiLine* below = conversation("Cato", cato, MailType::sent);
    findIn<InputFieldMultiLine>(top())->setText("Shall we trade?");
    EXPECT_EQ(conversation("Cato", cato, MailType::sent)->getText(), "Shall we trade?"); // from his profile
    press(top(), "onPostBtnClick");
    pass(1s);
    PopupViewController::getInstance()->goBackPopupView();
    pass(1s);
    // Makes sure that the lower page is the one returned to before its field is read.
    ASSERT_EQ(findIn<InputFieldMultiLine>(top()), below);
    EXPECT_EQ(below->getText(), "");
}

TEST_F(Drafts, TheMembersOfARoomAreNoLettersRecipient)
{
    InputFieldMultiLine* text = letter();
    // The members' names come from the choice for a room and not from typing, so after the call
    // the text returns without them.
    MailController::getInstance()->setChatRoomInfo("", "Cato|Mirela", "1000005|1000002");
    post("mail.room.name.refresh");
    text->setText("Welcome!");
    takeCall(20s);
    const auto fields = findDownwards<InputFieldMultiLine>(openPanel<MailWritePopUpView>("", "", "", ""));
    EXPECT_EQ(fields[0]->getText(), "");
    EXPECT_EQ(fields[1]->getText(), "Welcome!");
}
} // namespace
