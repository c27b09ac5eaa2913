#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/InputFieldMultiLine.h"
#include "controller/ChatController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "engine/platform/JavaBridge.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/chat/ChatView.h"
#include "view/popup/mail/MailDialogView.h"
#include "view/popup/mail/MailWritePopUpView.h"

#include <functional>

namespace
{
class Drafts : public Player
{
protected:
    /** Each opens a page to write on, and gives the field for the text. */
    struct Place
    {
        const char* name;
        std::function<InputFieldMultiLine*()> open;
    };

    InputFieldMultiLine* letter()
    {
        return findDownwards<InputFieldMultiLine>(openPanel<MailWritePopUpView>("", "", "", ""))[1];
    }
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
    /** He comes back to the city, where all pages have closed; after a long absence he has logged in anew. */
    void takeCall(Seconds length)
    {
        constexpr const char* renderer = "org/glintbox/lib/GlintboxRenderer";
        JavaBridge::run({renderer, "nativeOnPause", "()V"});
        wait(length);
        JavaBridge::run({renderer, "nativeOnResume", "()V"});
        pass(1s);
        await(shownCity);
        pass(2s);
        EXPECT_EQ(popups(), 0);
    }

    static constexpr const char* cato = "1000005";
};

TEST_F(Drafts, WhatACallInterruptsIsThereAgainForWhomItWasMeant)
{
    const Place places[] = {
        {"letter", [this] { return letter(); }},
        {"Cato", [this] { return conversation("Cato", cato, MailType::sent); }},
        {"Cato's room", [this] { return room(); }},
        {"Cato as a moderator", [this] { return conversation("Cato", cato, MailType::moderatorSent); }},
        {"all members",
         [this] { return conversation("Alliance", GlobalData::shared()->playerInfo.uid, MailType::sent); }},
        {"the chat", [this] { return chat(ChatInfo::kingdomChat); }}};
    bool isLong = false;
    for (const Place& place : places)
    {
        SCOPED_TRACE(place.name);
        InputFieldMultiLine* field = place.open();
        EXPECT_EQ(field->getText(), "");
        field->setText(std::string("For ") + place.name);
        takeCall(isLong ? 600s : 20s);
        isLong = !isLong;
    }
    for (const Place& place : places)
    {
        EXPECT_EQ(place.open()->getText(), std::string("For ") + place.name);
        closeAll(1s);
    }
    EXPECT_EQ(letter()->getText(), "") << "who closes a letter himself gives it up";
    closeAll(1s);
}

TEST_F(Drafts, TheChatHasOneUnsentTextForAllChannelsAndBoards)
{
    const std::string text = "Who sells wood?";
    InputFieldMultiLine* field = chat(ChatInfo::kingdomChat);
    field->setText(text);
    press(top(), "onUnionClick");
    EXPECT_EQ(field->getText(), text);
    closeAll(1s);
    EXPECT_EQ(chat(ChatInfo::commentBoard, "a2")->getText(), text);
    closeAll(1s);
    field = chat(ChatInfo::allianceChat);
    EXPECT_EQ(field->getText(), text);
    field->setText("");
    closeAll(1s);
    EXPECT_EQ(chat(ChatInfo::kingdomChat)->getText(), "");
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
        std::function<InputFieldMultiLine*()> open;
    } cases[] = {{"mail.send", [this] { return conversation("Cato", cato, MailType::sent); }},
                 {"chat.room.send", [this] { return room(); }},
                 {"chat.country", [this] { return chat(ChatInfo::kingdomChat); }},
                 {"al.msg", [this] { return chat(ChatInfo::allianceChat); }},
                 {"al.comment", [this] { return chat(ChatInfo::commentBoard, "a2"); }}};
    const std::string text = "Meet me at the old mill.";
    for (const auto& each : cases)
    {
        SCOPED_TRACE(each.command);
        InputFieldMultiLine* field = each.open();
        PopupBaseView* page = top(); // a refusal may open a dialog over it
        const auto send = [&]
        {
            Server::holds(each.command);
            pass(4s); // since the message before
            press(page, "onPostBtnClick");
            pass(1s);
            EXPECT_EQ(field->getText(), "");
        };
        field->setText(text);
        send();
        server.pushes(each.command, R"({"errorCode": "E100081"})");
        pass(1s);
        EXPECT_EQ(field->getText(), text) << "refused";
        send();
        closeAll(1s);
        Server::loses(each.command);
        giveUp();
        pass(1s);
        field = each.open();
        page = top();
        EXPECT_EQ(field->getText(), text) << "lost";
        EXPECT_EQ(server.sent(each.command).size(), 2u);
        send();
        server.pushes(each.command, R"({"uid": "sent", "toUid": "1000005", "comment": "Meet me"})");
        closeAll(1s);
        EXPECT_EQ(each.open()->getText(), "") << "sent";
        closeAll(1s);
    }
}

TEST_F(Drafts, ALetterWhosePageWasClosedOnTheWayIsThereAgainUnlessTheServerTakesIt)
{
    const auto fields = [this]
    { return findDownwards<InputFieldMultiLine>(openPanel<MailWritePopUpView>("", "", "", "")); };
    const auto send = [&]
    {
        Server::holds("mail.send");
        press(top(), "onSendClick");
        pass(1s);
        closeAll(1s);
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
    const auto next = fields();
    EXPECT_EQ(next[1]->getText(), "");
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

TEST_F(Drafts, APageBelowShowsNoTextThatWasSentFromTheOneAboveIt)
{
    const InputFieldMultiLine* below = conversation("Cato", cato, MailType::sent);
    findIn<InputFieldMultiLine>(top())->setText("Shall we trade?");
    EXPECT_EQ(conversation("Cato", cato, MailType::sent)->getText(), "Shall we trade?"); // from his profile
    press(top(), "onPostBtnClick");
    pass(1s);
    PopupViewController::getInstance()->goBackPopupView();
    pass(1s);
    ASSERT_EQ(findIn<InputFieldMultiLine>(top()), below);
    EXPECT_EQ(below->getText(), "");
}

TEST_F(Drafts, TheMembersOfARoomAreNoLettersRecipient)
{
    InputFieldMultiLine* text = letter();
    MailController::getInstance()->setChatRoomInfo("", "Cato|Mirela", "1000005|1000002");
    post("mail.room.name.refresh");
    text->setText("Welcome!");
    takeCall(20s);
    const auto fields = findDownwards<InputFieldMultiLine>(openPanel<MailWritePopUpView>("", "", "", ""));
    EXPECT_EQ(fields[0]->getText(), "");
    EXPECT_EQ(fields[1]->getText(), "Welcome!");
}
} // namespace
