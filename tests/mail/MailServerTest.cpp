/*
 * Plays mail features against the test server and checks what both sides remember. A test acts
 * through the mail controller, a command or an open window, then lets time pass so that the
 * answers come in. Many tests then log in again, which loads the box anew from the server, so
 * expectations after that point show what the server kept and not what the client assumed.
 * Counters and stored mails are shared state of the client and are read afresh at each check.
 */
#include "Ext/GUI/InputFieldMultiLine.h"
#include "Net/LogInData.h"
#include "Net/command/MailUpkeepCommands.h"
#include "controller/MailController.h"
#include "controller/ToolController.h"
#include "engine/files/JsonItem.h"
#include "kit/Ask.h"
#include "kit/Player.h"
#include "kit/Shown.h"
#include "model/DenseFogInfo.h"
#include "model/GlobalData.h"
#include "model/MailDialogInfo.h"
#include "model/MailResourceInfo.h"
#include "model/StoredMails.h"
#include "view/popup/mail/HoldZoneMail.h"
#include "view/popup/mail/MailClearDenseFogPopVew.h"
#include "view/popup/mail/MailDragonActionListView.h"

#include <gmock/gmock.h>

#include <set>

namespace
{
constexpr int speedUp = 200201;

class MailServer : public Player
{
protected:
    static MailController* mails() { return MailController::getInstance(); }
    // Returned as a reference, so a value to be compared after a log-in has to be copied first.
    static MailCountObj& count() { return GlobalData::shared()->mailCount; }
    static int speedUps() { return ToolController::getInstance()->getToolInfoById(speedUp).getCNT(); }
};

TEST_F(MailServer, ANewLogInFindsTheBoxAsItWasLeft)
{
    // The player starts with items and mails of his own, so the test compares with these figures
    // instead of fixed numbers.
    const int before = speedUps();
    const std::pair all(count().sysR, count().total);
    mails()->openMailReadPop("m1");
    // Two parallel lists, each entry closed by a bar: m1 is of type 2 and m2 of type 1.
    mails()->readMailFromServer("m1|m2|", "2|1|");
    (new MailGetRewardCommand("m1", 2))->sendAndRelease();
    (new MailSaveCommand("m1", 2))->sendAndRelease();
    mails()->sendMail("Mirela", "", "I will come.", "", "m2", false, 0);
    pass(1s);
    EXPECT_EQ(storedMail("m1")->contents, "Your walls stand, my lord. May they hold.");
    EXPECT_EQ(storedMail("m2")->messages().size(), 2u);

    logInAgain();
    const MailInfo* welcome = storedMail("m1");
    EXPECT_EQ(std::tuple(welcome->status, welcome->rewardStatus, welcome->save), std::tuple(1, 1, 1));
    EXPECT_EQ(speedUps(), before + 5);
    // One system mail was read, so its unread count falls by 1. Reading, saving and taking a
    // reward remove nothing, and the total stays.
    EXPECT_EQ(std::pair(count().sysR, count().total), std::pair(all.first - 1, all.second));
    EXPECT_EQ(storedConversation("1000002", false)->messages().at(1)->contents, "I will come.");
}

TEST_F(MailServer, AFullBoxComesInPagesAndAFolderGoesAtOnce)
{
    // The box holds 51 mails: this report, 25 more of type 4 for the odd numbers and 25 gathering
    // reports of type 5 for the even ones.
    std::string box = R"({"uid": "prize", "type": 4, "rewardId": "5,0,10"})";
    for (int i = 1; i <= 50; ++i)
        box += json(R"(, {"uid": ?, "type": ?, "createTime": ?})", "m" + std::to_string(i), i % 2 ? 4 : 5,
                    i * 1000);
    Server::changesPlayer(json(R"({"mails": [...]})", box));
    logInAgain();
    // A log-in brings only the first 20 reports, while the counters cover the whole box: 25 + 1 =
    // 26 battles, and 25 unread gathering reports that count as a single system mail.
    EXPECT_EQ(mails()->getCountByType(MailFolder::reports), 20);
    EXPECT_EQ(std::tuple(count().fightT, count().sysT, count().sysR), std::tuple(26, 1, 25));
    mails()->reloadMailMore(6, 20, 20);
    mails()->reloadMailMore(5, 20, 20);
    pass(1s);
    EXPECT_EQ(mails()->getCountByType(MailFolder::reports), 26);
    // Gathering reports are joined into one mail under the uid of the newest, m50, and after the
    // next page it lists all 25.
    EXPECT_EQ(dynamic_cast<MailResourceCellInfo*>(storedMail("m50"))->resourceList->count(), 25);

    // Queues what removeAllOpMails then deletes in one go, so the order of the two calls matters.
    mails()->addToOpMails("", MailFolder::reports);
    mails()->removeAllOpMails();
    pass(1s);
    // Of the 26 reports one stays; "prize" is the only one that carries a reward.
    EXPECT_EQ(mails()->getCountByType(MailFolder::reports), 1);
    logInAgain();
    EXPECT_EQ(count().fightT, 1);
}

TEST_F(MailServer, AConversationGoesAlsoWhenItsNewestMessageWentBefore)
{
    // Takes away the newest message, after which the conversation is known by the one before it,
    // talk-23. The deletion that follows has to work with that uid.
    mails()->removeMailDialog("talk-24", "talk-24", "1");
    pass(1s);
    ASSERT_TRUE(storedMail("talk-23"));
    mails()->addToOpMails("talk-23", MailFolder::persons);
    mails()->removeAllOpMails();
    pass(1s);
    EXPECT_FALSE(storedConversation("1000005", false));
    logInAgain();
    EXPECT_FALSE(storedConversation("1000005", false));
}

TEST_F(MailServer, WhoeverGetsALetterHasOneConversationAndHisFace)
{
    // The lord of a city on the map, a friend, and an ally with namesakes elsewhere
    std::string lord;
    // The name the server gives for a tile without a lord. Starting with it makes the loop run at
    // least once, and it goes on until a tile's card bears another name.
    std::string lordsName = "Wanderer";
    for (int tile = 600000; lordsName == "Wanderer"; ++tile)
    {
        lord = "lord-" + std::to_string(tile);
        const JsonRoot card = JsonItem::parse(askServer("get.user.info", json(R"({"uid": ?})", lord)));
        lordsName = JsonItem::getText(JsonItem::getItem(card, "reply"), "name");
    }
    const std::pair<std::string, std::string> partners[] = {
        {lord, lordsName}, {"1000002", "Mirela"}, {"1000004", "Isolde"}};
    for (const auto& [uid, name] : partners)
    {
        // The letter is addressed by name, not by uid. The log-in below then shows that the server
        // found the right player, since the conversation is looked up by his uid.
        mails()->sendMail(name, "", "Well met!", "", "", false, 0);
        pass(1s);
    }
    logInAgain();
    for (const auto& [uid, name] : partners)
    {
        const MailInfo* talk = storedConversation(uid, false);
        ASSERT_TRUE(talk) << name;
        EXPECT_EQ(talk->messages().back()->contents, "Well met!");
        EXPECT_FALSE(talk->pic.empty()) << name;
    }
    EXPECT_EQ(storedConversation("1000002", false)->alliance, "OAK");
}

TEST_F(MailServer, WhoeverWritesOrSpeaksHasThePortraitOfHisCard)
{
    // Pairs, not a map: a writer with two different portraits gets two entries, and at least one
    // of them then fails against his card.
    std::set<std::pair<std::string, std::string>> portraits; // by uid
    const auto collect = [&](const JsonItem* messages, const char* writer, const char* portrait)
    {
        for (int i = 0; i < JsonItem::getSize(messages); ++i)
        {
            const JsonItem* message = JsonItem::getItem(messages, i);
            // Messages without a writer's uid have no card to compare with and are passed over.
            if (const std::string uid = JsonItem::getText(message, writer); !uid.empty())
                portraits.emplace(uid, JsonItem::getText(message, portrait));
        }
    };
    const JsonRoot player = JsonItem::parse(Server::player());
    collect(JsonItem::getItem(player, "mails"), "fromUid", "pic");
    for (const int channel : {0, 2}) // the kingdom's and the alliance's
    {
        const JsonRoot page =
            JsonItem::parse(askServer("chat.get", json(R"({"type": ?, "end": 99})", channel)));
        collect(JsonItem::getItem(JsonItem::getItem(page, "reply"), "msg"), "senderUid", "senderPic");
    }
    // Without enough writers the loop below would prove little or nothing.
    ASSERT_GT(portraits.size(), 5u);
    for (const auto& [uid, portrait] : portraits)
    {
        const JsonRoot card = JsonItem::parse(askServer("get.user.info", json(R"({"uid": ?})", uid)));
        EXPECT_EQ(portrait, JsonItem::getText(JsonItem::getItem(card, "reply"), "pic")) << uid;
    }
}

TEST_F(MailServer, AConversationBeyondTheBoxsPagesOpensWithoutARequest)
{
    // With 25 conversations, one log-in doesn't bring them all. The times rise with the number, so
    // p1 is the oldest and is left out.
    std::string box;
    for (int i = 1; i <= 25; ++i)
    {
        const std::string number = std::to_string(i);
        box +=
            (i > 1 ? ", " : "") + json(R"({"uid": ?, "type": 1, "fromUid": ?, "fromName": ?, "contents": ?,
            "createTime": ?})",
                                       "m" + number, "p" + number, "P" + number, "Text " + number, i * 1000);
    }
    Server::changesPlayer(json(R"({"mails": [...]})", box));
    logInAgain();
    const int conversations = count().perT;
    // The point of the test: the client doesn't hold this conversation when its window is opened.
    ASSERT_FALSE(storedConversation("p1", false));
    mails()->openMailDialogViewFirst("P1", "p1", "", MailType::sent);
    pass(1s);
    EXPECT_TRUE(server.sent("mread.chat").empty());
    findIn<InputFieldMultiLine>(top())->setText("At last!");
    press(top(), "onPostBtnClick");
    pass(1s);
    EXPECT_THAT(shownTexts(top()), testing::HasSubstr("At last!"));
    // The new line joins the conversation the server already has, so the number of conversations
    // must not rise.
    EXPECT_EQ(count().perT, conversations);
}

/** The server names a conversation after its newest message. */
TEST_F(MailServer, AnOpenConversationGoesOnAfterALostLine)
{
    mails()->openMailDialogViewFirst("Cato", "1000005", "", MailType::sent);
    pass(1s);
    for (const char* text : {"Are you there?", "I was cut off."})
    {
        findIn<InputFieldMultiLine>(top())->setText(text);
        press(top(), "onPostBtnClick");
        pass(1s);
        picture(text);
        EXPECT_THAT(shownTexts(top()), testing::HasSubstr(text));
        // Logs in anew under the open window. The second line is then typed into a window that has
        // lived through this.
        LogInData::shared()->renew();
        pass(1s);
    }
}

TEST_F(MailServer, AnOpenMailTellsWhetherItWasSavedAfterALostAnswer)
{
    for (const auto& [uid, order] : {std::pair("m1", "mail.save"), std::pair("gathered1", "chatMail.save")})
    {
        mails()->openMailReadPop(uid);
        pass(1s);
        // Has to come before the tap, so that the answer is kept back and the state in between can
        // be checked.
        Server::holds(order);
        tap(top(), "m_unSaveBtn");
        // The mark changes at once, before the server has answered.
        EXPECT_TRUE(node(top(), "m_addSaveBtn")->isVisible());
        Server::loses(order);
        giveUp();
        // The new log-in brings the mail as the server knows it, and since the order was lost the
        // open window has to go back to unsaved.
        LogInData::shared()->renew();
        pass(1s);
        EXPECT_TRUE(node(top(), "m_unSaveBtn")->isVisible()) << uid;
        EXPECT_FALSE(node(top(), "m_addSaveBtn")->isVisible()) << uid;
        closeAll(1s);
    }
}

TEST_F(MailServer, ANewPlayerHasReportsOfManyKinds)
{
    mails()->readMailFromServer("camp1|dragon1|dragon2|", "9|43|43|");
    pass(1s);
    for (const char* uid : {"gathered1", "hunt2", "help1", "camp1"})
    {
        mails()->openMailReadPop(uid);
        pass(1s);
        EXPECT_EQ(popups(), 1) << uid;
        closeAll();
    }
    auto* fogs =
        openPanel<MailClearDenseFogPopVew>(dynamic_cast<MailClearDenseCellFogInfo*>(storedMail("fog1")));
    expectTexts(fogs, {"Under the fog your troops found: Farmland"});
    // These last two panels are only opened; that they can be built from the server's mails is
    // what is tested.
    openPanel<HoldZoneMail>(storedMail("held-zone"));
    openPanel<MailDragonActionListView>(storedMail("dragon1"));
}
} // namespace
