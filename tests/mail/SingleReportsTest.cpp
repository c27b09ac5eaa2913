/*
 * Opens stored or hand-built mails in their report popups and checks the texts, the layout and the
 * requests that go out. SingleReports holds back the answers to mail.read and mail.reward, so a
 * test decides when an answer arrives and can look at a popup before and after it. receive()
 * stores a mail without reading it, read() also has it read and answers with the given content;
 * both use the uid "r". A loop over cases therefore closes the popups and takes the mail out of
 * the store before its next round.
 */
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/WorldController.h"
#include "engine/control/ScrollView.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/OnMap.h"
#include "kit/ServerData.h"
#include "kit/Shown.h"
#include "kit/Told.h"
#include "model/GlobalData.h"
#include "model/StoredMails.h"
#include "view/popup/mail/ExplorePopUpView.h"
#include "view/popup/mail/HoldZoneMail.h"
#include "view/popup/mail/MailBattleDetailView.h"
#include "view/popup/mail/MailDragonActionListView.h"
#include "view/popup/mail/MailDragonCell.h"
#include "view/popup/mail/MailSystemListPopUp.h"
#include "view/popup/mail/MonsterAttackPopUpView.h"
#include "view/popup/mail/OccupyMailPopUpView.h"
#include "view/popup/mail/ResourceMailPopUpView.h"
#include "view/popup/mail/WorldBossMailView.h"

namespace
{
class SingleReports : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        for (const char* key : {"mail.read", "mail.reward"})
            Server::holds(key);
    }
    // Returns the stored object, so that what the controller changes later is seen through the
    // pointer. entry holds further JSON members that are put in beside uid and type.
    static MailInfo* receive(int type, const std::string& entry = "")
    {
        MailController::getInstance()->addMail(
            serverData(json(R"({"uid": "r", "type": ?, ...})", type, entry)), false, false, 0);
        return storedMail("r");
    }
    /** As the server tells it when the mail is read. */
    MailInfo* read(int type, const std::string& content)
    {
        MailInfo* mail = receive(type);
        // The request has to go out first, as the reply below answers one that is being held. Uid
        // and type each end with a bar.
        MailController::getInstance()->readMailFromServer("r|", std::to_string(type) + "|");
        server.replies("mail.read", json(R"({"result": [{"u": "r", ...}]})", content));
        pass(100ms);
        return mail;
    }
};

using ReportsOnMap = OnMap;

TEST_F(SingleReports, ABattlesDetailsHaveALineForEachKindTheHighestOnTop)
{
    const CCSafeObject<MailInfo> mail = MailInfo::create();
    // Two entries share the armId 107003 and have to keep a line each, 31 and 32 instead of a sum
    // of 63. Of the two, the later entry stands lower.
    mail->readBattle(
        serverData(R"({"atkGen": [], "defGen": [], "atkUser": {"name": "Max"}, "defUser": {"name": "Mirela"},
        "atkReport": [{"armId": "107003", "num": 31}, {"armId": "107000", "num": 1},
                      {"armId": "107003", "num": 32, "kill": 25000}, {"armId": "107001", "num": 11}],
        "atkDragon": {"remain": 1}, "atkGenKill": ["4", "5"],
        "atkHelpReport": [{"name": "Ida", "armyInfo": [{"armId": "107000", "num": 77}], "genKill": ["1"]}],
        "defReport": [], "defFortLost": [{"armId": "107900", "num": 9, "dead": 3}]})"));
    mail->defProtectActivate = true;
    for (const int gmFlag : {0, 1})
    {
        GlobalData::shared()->playerInfo.gmFlag = gmFlag;
        auto* view = open<MailBattleDetailView>(mail);
        const std::string texts = shownTexts(view);
        // As the lines are built, from below.
        const auto placeOf = [&](const char* count) { return texts.find(count, texts.find("|Max|")); };
        // The search starts at "|Max|", so that a number before the attacker's name is not taken
        // for a count. The bars keep "|1|" from matching inside "|11|".
        EXPECT_LT(placeOf("|1|"), placeOf("|11|"));
        EXPECT_LT(placeOf("|11|"), placeOf("|32|"));
        EXPECT_LT(placeOf("|32|"), placeOf("|31|"));
        expectTexts(view, {"25,000", "Ida", "77"});
        EXPECT_EQ(texts.find("|Generals|") != std::string::npos, gmFlag == 1);
        const auto* list = static_cast<ScrollView*>(node(view, "m_infoContainer")->getChildren()[0]);
        // With gmFlag 0 this is 310 + 404 + 132 + 132 = 978, with gmFlag 1 it is 310 + 472 + 200 +
        // 132 = 1114: one more row of 68 in each of the first two blocks, none in the last.
        EXPECT_EQ(list->getContentSize().height,
                  60 * 3 + 130 + (68 * (5 + gmFlag) + 64) + (68 * (1 + gmFlag) + 64) + (68 + 64));
        // A touch up here closes the popup, so the second round starts with none open.
        touch({320, 1130});
        pass(500ms);
        EXPECT_EQ(popups(), 0);
    }
}

TEST_F(SingleReports, ADragonsActionShowsWhatChangedHands)
{
    // Each content is a set of JSON members without braces, as read() expects. The gain takes its
    // 2500 from num, the soldiers take their 70 from num_dec and not the 5 from num. "Mirela{0}"
    // checks that a placeholder within a name comes through as it is. Of five awards the fifth has
    // to be shown too. The growth expects no text, so its round checks just that the report opens.
    const struct
    {
        const char* name;
        const char* content;
        std::vector<std::string> texts;
    } cases[] = {
        {"gain",
         R"("opType": 1, "add": 1, "num": "2500", "num_dec": 7, "name": "Mirela", "type": "resource", "rType": "WOOD")",
         {"+2500", "Mirela"}},
        {"nothing",
         R"("opType": 1, "add": 0, "num": "0", "name": "Mirela{0}")",
         {"The dragon of Mirela{0} has found nothing."}},
        {"soldiers",
         R"("opType": 2, "add": 0, "num": "5", "num_dec": 70, "type": "soldiers", "armyId": "107003")",
         {"-70"}},
        {"award",
         R"("opType": 2, "add": 0, "num": "5", "award": [{"type": 3, "value": 1}, {"type": 3, "value": 2},
            {"type": 3, "value": 3}, {"type": 3, "value": 4}, {"type": 3, "value": 25000}])",
         {"+25,000"}},
        {"growth", R"("opType": 3, "num": "0", "level": 3, "itemId": "5030000")", {}},
    };
    for (const auto& one : cases)
    {
        auto* view = openPanel<MailDragonActionListView>(read(43, one.content));
        picture(std::string("dragon-") + one.name);
        expectTexts(view, one.texts);
        closeAll();
        takeStoredMail("r");
    }
    // Beside what else he has gained, the amount stands where the first reward would.
    auto* view = openPanel<MailDragonActionListView>(
        read(43, R"("opType": 1, "add": 1, "num": "2500", "type": "resource", "rType": "WOOD",
                    "award": [{"type": 3, "value": 1}, {"type": 3, "value": 2}])"));
    // The amount is added after the two rewards, so it is the last child.
    EXPECT_EQ(node(view, "m_rewardNode")->getChildren().back()->getPositionX(), -70);
}

TEST_F(SingleReports, ADragonsReportStaysBelowTheTitleBarHoweverMuchItHasBrought)
{
    // add stands last in the JSON so that its value can be appended to the raw string.
    for (const char* add : {"0", "1"})
    {
        auto* view = openPanel<MailDragonActionListView>(
            read(43, std::string(R"("opType": 1, "num": "2500", "type": "resource", "rType": "WOOD",
                "award": [{"type": 3, "value": 1}, {"type": 3, "value": 2}, {"type": 3, "value": 3},
                          {"type": 3, "value": 4}, {"type": 3, "value": 5}], "add": )") +
                         add));
        // y grows upwards, so the bar's lower edge is the view's height less the bar's, and
        // whatever lies below it has a smaller y.
        const float bar = view->getContentSize().height - view->getTopBarHei();
        EXPECT_LT(middleOf(node(findIn<MailDragonCell>(view), "m_titleText")).y, bar) << "add: " << add;
        closeAll();
        takeStoredMail("r");
    }
}

TEST_F(SingleReports, AnExplorationWhoseContentComesLateIsToldWhenItsReportIsOpenedAgain)
{
    // Stored but not read, so it is the opening of the popup that asks for the content, and the
    // answer comes while the popup is already open.
    MailInfo* mail = receive(MailType::exploration);
    auto* view = openPanel<ExplorePopUpView>(mail);
    server.replies("mail.read", R"({"result": [{"u": "r", "exploredTime": 5400, "point": 5000,
        "reward": [{"type": 3, "value": 8000}], "trap": {"107000": 3000}}]})");
    pass(500ms);
    ASSERT_TRUE(mail->isReadContent);
    // The content has reached the mail, yet the popup that was opened before shows none of it.
    EXPECT_EQ(shownTexts(node(view, "m_infoContainer")), "");

    closeAll();
    view = openPanel<ExplorePopUpView>(mail);
    picture("exploration");
    expectTexts(view, {"8,000", "3,000"});
    // One request for two openings: the second uses what the mail already holds.
    EXPECT_EQ(server.sent("mail.read").size(), 1u);
}

TEST_F(SingleReports, ACampsReportNamesTheTileAndItsTroops)
{
    // Begins with a comma, so that it can follow other members.
    const std::string player = R"(, "user": {"name": "Mirela", "lv": 9, "pic": ""})";
    const std::string troops = R"("pointId": 5000, "arms": [{"armyId": "107000", "armyNum": "1500"}])";
    // pointType 10 selects the throne's text, which replaces the troops although the same arms are
    // in the content. The last two cases both have no arms and differ in the player alone: without
    // him the camp has failed, with him he is named. hidden is a text that must be absent.
    const struct
    {
        const char* name;
        std::string content;
        std::vector<std::string> texts;
        const char* hidden;
    } cases[] = {
        {"troops", troops + player, {"Mirela", "Lv.9", "1,500", "Number"}, "Nobody has"},
        {"throne", troops + R"(, "pointType": 10)", {"Your troops hold the throne."}, "1,500"},
        {"failed", R"("pointId": 5000, "arms": [])", {"Your troops could not make camp."}, "Number"},
        {"alone", R"("pointId": 5000, "arms": [])" + player, {"Mirela"}, "Nobody has"},
    };
    for (const auto& one : cases)
    {
        auto* view = openPanel<OccupyMailPopUpView>(read(9, one.content));
        picture(std::string("camp-") + one.name);
        expectTexts(view, one.texts);
        EXPECT_EQ(shownTexts(view).find(one.hidden), std::string::npos) << one.name;
        closeAll();
        takeStoredMail("r");
    }
}

TEST_F(SingleReports, AZonesReportNeedsNoFurtherContent)
{
    // "%s{0}" in the alliance's name has to come out unchanged, although the sentence around it is
    // filled in as well. Without an alliance the brackets go too: "(%s{0})Mirela" becomes
    // "Mirela".
    const struct
    {
        const char* hold;
        const char* alliance;
        const char* text;
    } cases[] = {
        {"true", "%s{0}", "(%s{0}) holds the zone at X:12 Y:34.\nAll of (%s{0}) may use it now."},
        {"false", "%s{0}",
         "The zone at X:12 Y:34 has fallen to (%s{0})Mirela.\nGather your allies and win it back."},
        {"false", "", "The zone at X:12 Y:34 has fallen to Mirela.\nGather your allies and win it back."}};
    for (const auto& one : cases)
    {
        // The inner json() makes the text that the outer one puts in as the value of contents, so
        // the mail arrives complete and receive() is enough.
        MailInfo* mail = receive(
            42, json(R"("contents": ?)",
                     json(R"({"x": 12, "y": 34, "allianceName": ?, "name": "Mirela", "level": 9, "hold": ?})",
                          one.alliance, one.hold)));
        auto* view = openPanel<HoldZoneMail>(mail);
        expectTexts(view, {one.text, "Mirela"});
        tap(view, "m_deleteBtn", 500ms);
        // The report and, above it, the question whether to delete it.
        EXPECT_EQ(popups(), 2);
        closeAll();
        takeStoredMail("r");
    }
    EXPECT_TRUE(server.sent("mail.read").empty());
}

TEST_F(SingleReports, AChestIsClaimedOnceAndIsBackWhenTheServerRefuses)
{
    MailInfo* mail = read(18, R"("contents": "")");
    // Set before the popup opens, so that the popup finds a reward when it is built.
    mail->rewardId = "goods,200201,5";
    auto* view = openPanel<MonsterAttackPopUpView>(mail);
    Node* chest = node(view, "m_chest1");
    const Point place = chest->convertToWorldSpace({20, 20});
    drag(place, place + Point(0, 20)); // which scrolls, and claims nothing
    pass(1s);
    EXPECT_TRUE(server.sent("mail.reward").empty());
    // No time passes between the two touches, so the second comes while the first claim still
    // waits for its answer. The count of requests below has to stay at 1.
    touch(place);
    touch(place);
    tap(view, "m_deleteBtn");
    EXPECT_EQ(popups(), 1) << "it would go with its chest when the server refuses";
    EXPECT_EQ(server.sent("mail.reward").size(), 1u);
    server.replies("mail.reward", R"({"errorCode": "E100000"})");
    pass(1s);
    // The refusal brings the chest back. The dialog with the reason lies above the report and has
    // to go before the delete button is tried again.
    EXPECT_TRUE(chest->isVisible());
    top<YesNoDialog>()->closeSelf(); // says why
    tap(view, "m_deleteBtn");
    EXPECT_EQ(popups(), 1);

    // He has it after all, as data tell that came after a lost answer.
    mail->rewardStatus = 1;
    // The open report takes the notice at once, with no time passing, and the delete button now
    // leads to its question.
    post(MailController::rewardTaken, mail->uid);
    EXPECT_FALSE(chest->isVisible());
    tap(view, "m_deleteBtn");
    EXPECT_EQ(popups(), 2) << "nobody is asked";
}

TEST_F(SingleReports, TheBosssReportIsDeletedOnceItsRewardIsClaimed)
{
    // While the reward is unclaimed, the delete button gives a hint and the report stays the one
    // popup.
    auto* view = openPanel<WorldBossMailView>(receive(30, R"("rewardId": "goods,200201,5")"));
    tap(view, "m_deleteBtn");
    EXPECT_EQ(popups(), 1);
    EXPECT_EQ(takeHints(), localText("105512"));
    tap(view, "m_getRewardBtn");
    // An empty object has no errorCode and counts as a success.
    server.replies("mail.reward", "{}");
    pass(1s);
    tap(view, "m_deleteBtn");
    EXPECT_EQ(popups(), 2) << "nobody is asked";
}

TEST_F(SingleReports, OneGatheringLeadsToItsField)
{
    const CCSafeObject<MailInfo> mail = MailInfo::create();
    mail->type = 5;
    mail->level = 3;
    mail->pointId = 5000;
    mail->reward =
        serverData(R"({"a": [{"t": 3, "v": 25000}, {"t": 0, "v": 7}, {"t": 1, "v": 8}]})")->getArray("a");
    // The expected coordinates are worked out from the mail's own pointId instead of being written
    // out.
    const Point tile = WorldController::getPointByIndex(5000);
    const std::string x = CC_ITOA(tile.x);
    const std::string y = CC_ITOA(tile.y);
    auto* view = openPanel<ResourceMailPopUpView>(mail.getObject());
    expectTexts(view, {"X:" + x + " Y:" + y});
    // The flag is set before the notice goes out, as the open popup reacts at once. Unlike the
    // exploration's report, this one fills itself in while it is open.
    mail->isReadContent = true;
    post(MailController::mailContentRead);
    expectTexts(view, {" + 25,000", " + 8", "Coordinates: " + x + "," + y});
    closeAll();

    view = openPanel<ResourceMailPopUpView>(mail.getObject());
    picture("gathering");
    expectTexts(view, {" + 8", "X:" + x + " Y:" + y});
    tap(view, "m_posTxt", 100ms);
    EXPECT_EQ(popups(), 0);
}

TEST_F(ReportsOnMap, AHuntsCoordinatesLeadBackToTheMapThatLiesBelow)
{
    const CCSafeObject<MailInfo> mail = MailInfo::create();
    mail->type = MailType::monsterHunt;
    mail->isReadContent = true;
    // Opened first, so that two popups lie above the map. The coordinates have to close both, not
    // just the report on top.
    openPanel<MailSystemListPopUp>(MailFolder::reports);
    tap(openPanel<MonsterAttackPopUpView>(mail.getObject()), "m_selfCoord");
    EXPECT_EQ(popups(), 0);
    EXPECT_TRUE(map());
}
} // namespace
