#include "Net/command/MailUpkeepCommands.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "kit/Player.h"
#include "kit/ShownTexts.h"
#include "model/DenseFogInfo.h"
#include "model/GlobalData.h"
#include "model/MailDialogInfo.h"
#include "model/MailResourceInfo.h"
#include "model/StoredMails.h"
#include "view/popup/mail/HoldZoneMail.h"
#include "view/popup/mail/MailClearDenseFogPopVew.h"
#include "view/popup/mail/MailDragonActionListView.h"

namespace
{
constexpr int speedUp = 200201;

class MailServer : public Player
{
protected:
    static MailController* mails() { return MailController::getInstance(); }
    static MailCountObj& count() { return GlobalData::shared()->mailCount; }
    static int speedUps() { return ToolController::getInstance()->getToolInfoById(speedUp).getCNT(); }
};

TEST_F(MailServer, ANewLogInFindsTheBoxAsItWasLeft)
{
    const int before = speedUps();
    const std::pair all(count().sysR, count().total);
    mails()->openMailReadPop("m1");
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
    EXPECT_EQ(std::pair(count().sysR, count().total), std::pair(all.first - 1, all.second));
    EXPECT_EQ(storedConversation("1000002", false)->messages().at(1)->contents, "I will come.");
}

TEST_F(MailServer, AFullBoxComesInPagesAndAFolderGoesAtOnce)
{
    std::string box = R"({"uid": "prize", "type": 4, "rewardId": "5,0,10"})";
    for (int i = 1; i <= 50; ++i)
        box += R"(, {"uid": "m)" + std::to_string(i) + R"(", "type": )" + (i % 2 ? "4" : "5") +
               R"(, "createTime": )" + std::to_string(i * 1000) + "}";
    Server::tell(R"({"do": "player", "params": {"mails": [)" + box + "]}}");
    logInAgain();
    EXPECT_EQ(mails()->getCountByType(MailFolder::reports), 20);
    EXPECT_EQ(std::tuple(count().fightT, count().sysT, count().sysR), std::tuple(26, 1, 25));
    mails()->reloadMailMore(6, 20, 20);
    mails()->reloadMailMore(5, 20, 20);
    pass(1s);
    EXPECT_EQ(mails()->getCountByType(MailFolder::reports), 26);
    EXPECT_EQ(dynamic_cast<MailResourceCellInfo*>(storedMail("m50"))->resourceList->count(), 25);

    mails()->addToOpMails("", MailFolder::reports);
    mails()->removeAllOpMails();
    pass(1s);
    EXPECT_EQ(mails()->getCountByType(MailFolder::reports), 1);
    logInAgain();
    EXPECT_EQ(count().fightT, 1);
}

TEST_F(MailServer, AConversationGoesAlsoWhenItsNewestMessageWentBefore)
{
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

TEST_F(MailServer, ANewPlayerHasReportsOfManyKinds)
{
    mails()->readMailFromServer("camp1|dragon1|dragon2|", "9|43|43|");
    pass(1s);
    for (const char* uid : {"gathered1", "hunt2", "help1", "camp1"})
    {
        mails()->openMailReadPop(uid);
        pass(1s);
        EXPECT_EQ(popups(), 1) << uid;
        PopupViewController::getInstance()->removeAllPopupView();
    }
    auto* fogs =
        openPanel<MailClearDenseFogPopVew>(dynamic_cast<MailClearDenseCellFogInfo*>(storedMail("fog1")));
    expectTexts(fogs, {"Under the fog your troops found: Farmland"});
    openPanel<HoldZoneMail>(storedMail("zone1"));
    openPanel<MailDragonActionListView>(storedMail("dragon1"));
}
} // namespace
