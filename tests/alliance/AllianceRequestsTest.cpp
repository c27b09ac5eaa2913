#include "Ally.h"
#include "Ext/ScalarIn.h"
#include "Net/command/AllianceAdminCommands.h"
#include "Net/command/AllianceCommentCommands.h"
#include "Net/command/AllianceJoinCommands.h"
#include "Net/command/AllianceListCommands.h"
#include "Net/command/AllianceRewardCommands.h"
#include "Net/command/AllianceShopCommands.h"
#include "Net/command/AllianceTerritoryCommands.h"
#include "Net/command/AllianceWarCommands.h"
#include "Net/command/RankingCommands.h"
#include "controller/MailController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "model/AllianceDonateInfo.h"
#include "model/AllianceGiftInfo.h"
#include "model/AllianceRankInfo.h"
#include "model/AllianceZoneInfo.h"
#include "model/MailInfo.h"
#include "model/PlayerRankInfo.h"
#include "model/StoredMails.h"
#include "view/popup/store/StoreBuyConfirmDialog.h"

// Adds access to the items of the shared ToolController. item() returns a reference, so a test can
// set a count that the commands will see and read back what they changed.
class AllianceRequests : public Ally
{
protected:
    static ToolInfo& item(int id) { return ToolController::getInstance()->getToolInfoById(id); }
};

TEST_F(AllianceRequests, ARefusalIsToldInTheRequestsOwnWay)
{
    // The refusal 115506 of CreateAllianceCommand shows this cost, which is why its expected text
    // contains 3.
    data().allianceCosts[6] = 3;
    const char* refusal = R"({"errorCode": "115426"})";
    const std::string text = localText("115426");
    const struct
    {
        CommandBase* command;
        const char* reply;
        std::string dialog;
        std::string hint;
        // What the callback heard; empty means that it heard nothing. AllianceSetRankNameCommand
        // and AllianceCommentShieldList report success even when refused, so their callers have to
        // look at the data.
        const char* outcome;
    } cases[] = {
        {new ApplyAllianceCommand("a2"), refusal, text, "", ""},
        {new ApplyAllianceCommand("a2"), R"({"errorCode": "EE000000"})", "", "", ""},
        {new ApplyAllianceCommand("a2"), R"({"errorCode": "115463", "name": "Wolves"})",
         localText("115463", {"Wolves"}), "", ""},
        {new AllianceAcceptInviteCommand("m1"), refusal, "", text, ""},
        {new AcceptAllianceApplyCommand("u", ""), refusal, text, "", ""},
        {new AcceptAllianceApplyCommand("u", "m1"), refusal, text, "", ""},
        {new RefuseAllianceApplyCommand("u", "m1"), refusal, text, "", ""},
        {new RefuseInviteCommand("m1"), refusal, "", text, ""},
        {new AllianceApplylistCommand(1), refusal, text, "", "failure"},
        {new QuickJoinAlliance, refusal, localText("7100307"), "", ""},
        {new CreateAllianceCommand, R"({"errorCode": "115506"})", localText("115506", {"3"}), "",
         "failure with data"},
        {new AllianceSetRankNameCommand, refusal, "", "", "success 4 with data"},
        {new LeaveAllianceCommand("bye", 2, "", "", nullptr), refusal, text, "", ""},
        {new DismissAllianceCommand, refusal, text, "", ""},
        {new GetAllianceListCommand("", 1, 1), refusal, "", "", ""},
        {new GetAllianceWarListCommand, refusal, text, "", "failure with data"},
        {new AllianceTerritoryDetailCommand(7), refusal, "", text, "failure 4 with data"},
        {new AllianceCommentShieldList, refusal, "", "", "success with data"},
    };
    for (const auto& each : cases)
    {
        SCOPED_TRACE(each.command->getCommand() + each.reply);
        // Code EE000000 shows no text at all, 115463 takes the name from the reply into its text,
        // and QuickJoinAlliance shows its own text whatever code it gets here.
        EXPECT_EQ(exchange(each.command, each.reply)->heard, each.outcome);
        EXPECT_EQ(readHint(), each.hint);
        EXPECT_EQ(readDialog(), each.dialog);
        // No refusal may cost the player the alliance, not even one of leaving or dissolving it.
        EXPECT_EQ(own().uid, "a1");
    }
}

TEST_F(AllianceRequests, WithoutAReplyWhatWaitedIsFreedAndNothingChanges)
{
    // Set so that a tax wrongly counted as taken would show as 0 at the end.
    own().hasTaxReward = 1;
    // The last three commands each tell of their failure by a notice, which frees whatever waits
    // for them. Leaving answers through its callback instead.
    Listener freed({DailyTacRwdCmd::ended, AllianceTerritoryShowCommand::failed,
                    StoreBuyConfirmDialog::allianceBuyFailed});
    const auto leaving = send(new LeaveAllianceCommand("bye", 2, "", "", nullptr));
    send(new DailyTacRwdCmd);
    send(new AllianceTerritoryShowCommand);
    send(new AllianceShopLeaderBuyCommand("200201", 1));
    // Ends all four open requests without a reply.
    giveUp();
    EXPECT_EQ(leaving->heard, "failure 24");
    EXPECT_THAT(freed.heard, SizeIs(3));
    // Leaving takes effect with the server's reply, not with the request, so the player is still a
    // member.
    EXPECT_TRUE(player().isInAlliance());
    EXPECT_EQ(own().hasTaxReward, 1);
}

TEST_F(AllianceRequests, EmptyParametersAreLeftOut)
{
    // An empty id must be absent from the request, not sent as an empty string.
    send(new RefuseAllianceApplyCommand("u", ""));
    EXPECT_FALSE(server.sent("al.refuseapply").at(0).has("mailId"));
    send(new AllianceCommentShieldAdd("", "a2"));
    EXPECT_FALSE(server.sent("al.comment.shield.add").at(0).has("playerUid"));
    EXPECT_EQ(server.sent("al.comment.shield.add").at(0)["allianceId"], "a2");
    // Browsing without a search text sends the language along; a search for a text doesn't. Both
    // requests have the same name, so they are told apart by their order, 0 and 1.
    send(new GetAllianceListCommand("", 1, GetAllianceListCommand::browsing));
    send(new GetAllianceListCommand("oak", 1, GetAllianceListCommand::search));
    EXPECT_EQ(server.sent("al.search").at(0)["language"], "9510001");
    EXPECT_FALSE(server.sent("al.search").at(1).has("language"));
}

TEST_F(AllianceRequests, ADecisionInTheListAnswersTheApplicantsLetter)
{
    MailController::getInstance()->setIsNewMailListEnable(true); // the app's window has a list of its own
    // Neither command is given a mail id, so the letter has to be found by its applicant, u.
    for (CommandBase* decision : std::initializer_list<CommandBase*>{new AcceptAllianceApplyCommand("u", ""),
                                                                     new RefuseAllianceApplyCommand("u", "")})
    {
        SCOPED_TRACE(decision->getCommand());
        for (const char* applicant : {"u", "v"})
        {
            // Both letters are made anew for each decision, so the answer given in the first round
            // doesn't count in the second. The one from v must stay open.
            MailInfo* letter = MailInfo::create();
            letter->uid = std::string("letter-") + applicant;
            letter->type = MailType::allianceApplication;
            letter->applicantId = applicant;
            storeMail(letter->uid, letter);
        }
        // The calls of both rounds add up, so the test checks that exactly one more was made.
        const size_t told = asked("postMailDealStatus").size();
        exchange(decision, "{}");
        EXPECT_EQ(storedMail("letter-u")->deal, 1);
        EXPECT_EQ(storedMail("letter-v")->deal, 0);
        ASSERT_THAT(asked("postMailDealStatus"), SizeIs(told + 1));
        EXPECT_EQ(asked("postMailDealStatus").back(), "letter-u");
    }
}

TEST_F(AllianceRequests, AnInvitationOrAnOpenAllianceMakesThePlayerAMemberAtOnce)
{
    const struct
    {
        CommandBase* command;
        const char* reply;
        const char* alliance;
    } cases[] = {
        {new AllianceAcceptInviteCommand("m1"), R"({"allianceInfo": {"alliance": {"uid": "a2"}}})", "a2"},
        {new ApplyAllianceCommand("a3"), R"({"join": "true", "alliance": {"uid": "a3"}})", "a3"},
        {new ApplyAllianceCommand("a4"), R"({"join": "false", "alliance": {"uid": "a4"}})", ""},
    };
    for (const auto& each : cases)
    {
        // Each case starts without an alliance, or the one joined in the case before would hide a
        // failure.
        leave();
        // The outcome is success even when the application is still waiting. Only join with the
        // text "true" makes the player a member; with "false" the alliance in the reply is
        // ignored.
        EXPECT_EQ(exchange(each.command, each.reply)->heard, "success");
        EXPECT_EQ(player().getAllianceId(), each.alliance);
        EXPECT_EQ(own().uid, each.alliance);
    }
}

TEST_F(AllianceRequests, LeavingAndDissolvingEndTheMembership)
{
    for (CommandBase* command : std::initializer_list<CommandBase*>{
             new LeaveAllianceCommand("bye", 2, "", "115186", nullptr), new DismissAllianceCommand})
    {
        // The round before ended the membership, so each command needs a new one.
        join();
        // Puts an entry in the event map, so that finding it empty afterwards proves something.
        manager()->addAnnounceEvent();
        // Created after join(), so that only notices set off by leaving are counted.
        Listener told(
            {AllianceManager::helpNumChange, AllianceManager::markLineChange, AllianceManager::removeShip});
        EXPECT_EQ(exchange(command, "{}")->heard, "success");
        EXPECT_FALSE(player().isInAlliance());
        EXPECT_EQ(own().rank, 0);
        EXPECT_THAT(manager()->eventMap, IsEmpty());
        EXPECT_THAT(told.heard, SizeIs(3));
    }
}

TEST_F(AllianceRequests, FoundingCostsGoldAndHandsTheAllianceToTheCallback)
{
    player().gold = 500;
    const auto founded = exchange(new CreateAllianceCommand, R"({"gold": 300, "alliance": {"uid": "a9"}})");
    // The reply's gold is what the player has left, not the price: 500 becomes 300, not 200.
    EXPECT_EQ(player().gold, 300);
    EXPECT_EQ(static_cast<ValueDict&>(*founded->data).getText("uid"), "a9");
    // This reply names no gold, and the player's gold must not drop to 0 because of it.
    exchange(new ChangeAllianceAttributesCommand, "{}");
    EXPECT_EQ(player().gold, 300);
}

TEST_F(AllianceRequests, ANameThatCouldNotBeCheckedIsNotFree)
{
    // A result from the server is handed on as it is. A refusal carries no result and is handed on
    // as "1", so it can't be mistaken for the "0" of a check that went through.
    for (const auto& [reply, result] :
         {std::pair{R"({"result": 0})", "0"}, {R"({"errorCode": "115426"})", "1"}})
        EXPECT_EQ(textIn(exchange(new CheckAllianceNameCommand, reply)->data), result);
}

TEST_F(AllianceRequests, AListReplacesTheLastOne)
{
    // Leaves u0 in the map, which the next list has to remove.
    exchange(new AllianceApplylistCommand(1), R"({"list": [{"uid": "u0"}]})");
    exchange(new AllianceApplylistCommand(1), R"({"list": [{"uid": "u1", "name": "Ann", "officer": "216001"},
        {"uid": "me", "officer": "216000", "relinquishEndTime": 9000}, {"uid": "u1", "name": "Bea", "officer": ""}]})");
    ASSERT_THAT(manager()->applicantMap, SizeIs(2));
    // u1 comes twice in the list; the later entry wins and the map keeps one.
    EXPECT_EQ(manager()->applicantMap["u1"]->name, "Bea");
    // The entry with the player's own uid also updates the player. Here relinquishEndTime is
    // stored as sent, not turned into seconds.
    EXPECT_EQ(player().officer, "216000");
    EXPECT_EQ(player().relinquishEndTime, 9000);

    exchange(new UserApplyListCommand(1), R"({"total": 21, "list": [{"uid": "a2"}]})");
    // Ten entries to a page, rounded up: 21 need 3 pages and 20 need 2. Both lists write the same
    // pageCount, so it belongs to the list asked for last.
    EXPECT_EQ(manager()->pageCount, 3);
    exchange(new UserInviteListCommand(1), R"({"total": 20})");
    EXPECT_EQ(manager()->pageCount, 2);
    // The lists themselves are separate: a reply without invitations leaves the applications
    // alone.
    EXPECT_THAT(manager()->appliedAllianceMap, SizeIs(1));
    EXPECT_THAT(manager()->invitingAllianceMap, IsEmpty());
}

TEST_F(AllianceRequests, AGiftIsOpenedAndCleared)
{
    exchange(new AllianceShowGiftCommand,
             R"({"gifts": [{"giftId": "g1", "valid": 1}, {"giftId": "g2", "valid": 1}]})");
    // An opened gift stays in the map with valid set to 0, while a cleared one is removed. An id
    // that isn't in the map, g3, is passed over without adding an entry.
    exchange(new OpenAllianceGiftCommand("g1"), "{}");
    exchange(new ClearAllianceGiftCommand("g2"), "{}");
    EXPECT_EQ(exchange(new OpenAllianceGiftCommand("g3"), "{}")->heard, "success");
    ASSERT_THAT(manager()->giftMap, SizeIs(1));
    EXPECT_EQ(manager()->giftMap["g1"]->valid, 0);
}

TEST_F(AllianceRequests, RankingsOfOneKindShareAListAndAPlace)
{
    const RankListInfo& rankings = data().rankListInfo;
    Listener told({AllianceRankingCommand::received, PlayerRankingCommand::received});
    exchange(new AllianceRankListCommand,
             R"({"selfRanking": 4, "allianceRanking": [{"uid": "a2"}, {"uid": "a3"}]})");
    // Replaces both entries of the ranking before. It brings no selfRanking, so place 4 stays, and
    // its selfTileNum goes to the player's alliance.
    exchange(new AllianceHoldtileRankCmd,
             R"({"selfTileNum": 9, "rank": [{"uid": "a4", "fightpower": "1234.9"}]})");
    // A refused ranking keeps the list on show and sends no notice, so four requests make three
    // notices.
    exchange(new AllianceKillRankListCommand, R"({"errorCode": "115426"})");
    ASSERT_THAT(rankings.allianceRanks, SizeIs(1));
    EXPECT_EQ(rankings.allianceRanks[0]->fightPower, 1234u);
    EXPECT_EQ(rankings.selfAllianceRank, 4);
    EXPECT_EQ(own().selfTileNum, 9);

    exchange(new PlayerDragonRankListCommand, R"({"self": 2, "ranks": [{"name": "Ann"}]})");
    EXPECT_EQ(rankings.playerRanks.at(0)->name, "Ann");
    EXPECT_EQ(rankings.selfPlayerRank, 2);
    EXPECT_THAT(told.heard, SizeIs(3));
}

TEST_F(AllianceRequests, EachPeriodOfDonationsHasItsList)
{
    data().setWorldTime(1700000000, 1);
    exchange(new AllianceDonateWeekCommand, R"({"refreshTime": 5500, "donateRank": [{"donation": 70}]})");
    // Empties today's list without touching the week's, which was filled first.
    exchange(new AllianceDonateTodayCommand, "{}");
    EXPECT_THAT(data().allianceDonateToday, IsEmpty());
    EXPECT_EQ(data().allianceDonateWeek.at(0)->donation, 70);
    // The time stands once in the reply but is kept in each entry: 5500 ms are cut to 5 s, plus
    // the one hour set above.
    EXPECT_EQ(data().allianceDonateWeek.at(0)->refreshTime, 3605);
}

TEST_F(AllianceRequests, TheShopIsStockedAndBoughtFrom)
{
    constexpr int goods = 200201;
    // These notices bear the names of the commands and carry the id of the goods.
    Listener bought({"al.shop.buy.al", "al.shop.buy.usr"});
    exchange(new AllianceShopShowCommand,
             R"({"alliancePoint": 900, "goods": [{"goodsId": 200201, "count": 2}]})");
    EXPECT_EQ(item(goods).allianceStock, 2);

    // num is the alliance's stock after the purchase, not the quantity bought, so the stock
    // becomes 7. The hint names the 5 that were ordered.
    exchange(new AllianceShopLeaderBuyCommand("200201", 5),
             R"({"goodsId": 200201, "num": 7, "alliancePoint": 400})");
    EXPECT_EQ(own().alliancepoint, 400);
    EXPECT_EQ(readHint(), localText("115829", {item(goods).getName() + " × 5"}));

    // A num of -1 leaves the stock at 7. A member pays with accPoint and gets the item; a leader's
    // purchase lowers the alliance's own points instead.
    exchange(new AllianceShopUserBuyCommand("200201", 1),
             R"({"num": -1, "point": 30, "goods": {"itemId": 200201, "count": 1}})");
    EXPECT_EQ(item(goods).allianceStock, 7);
    EXPECT_EQ(item(goods).getCNT(), 1);
    EXPECT_EQ(own().accPoint, 30);
    EXPECT_EQ(readHint(), localText("104918", {item(goods).getName()}));
    EXPECT_THAT(bought.heard, ElementsAre("200201", "200201"));

    server.pushes("al.shop.update",
                  R"({"allianceId": "a1", "goodsId": 200201, "num": 6, "alliancePoint": 410})");
    // Meant for another alliance, so neither the stock nor the points may change.
    server.pushes("al.shop.update",
                  R"({"allianceId": "a2", "goodsId": 200201, "num": 1, "alliancePoint": 1})");
    EXPECT_EQ(item(goods).allianceStock, 6);
    EXPECT_EQ(own().alliancepoint, 410);
}

TEST_F(AllianceRequests, NewZonesAreMadeOfTheOldRecords)
{
    // The text is skipped, which leaves three zones. One of them names a holder, so holdingZoneNum
    // is 1.
    exchange(new AllianceTilesGetAllCmd, R"({"datas": [{"type": 3, "massive": {"holding_user_name": "Ann"}},
        {"type": 3, "ownerName": "Bea"}, "text", {"type": 0}]})");
    ValueArray* zones = own().getAllianceZoneList();
    ASSERT_EQ(zones->count(), 3);
    EXPECT_EQ(own().holdingZoneNum, 1);
    // Kept to compare by identity later: the next reply has to refill this very record instead of
    // making another.
    const CCSafeObject<AllianceZoneInfo> first = static_cast<AllianceZoneInfo*>(zones->first());
    EXPECT_TRUE(first->isFight());

    Listener refreshed({AllianceManager::zonesRefresh});
    // Needs two records, so the third one waits in zonePool for a longer list. Nothing of the old
    // content may stay in a reused record, hence the check that the fight is over.
    exchange(new AllianceTilesGetAllCmd, R"({"datas": [{"type": 3}, {"type": 0}]})");
    // datas isn't a list here, so the zones stay as they are; the two replies together give one
    // notice.
    exchange(new AllianceTilesGetAllCmd, R"({"datas": "text"})");
    EXPECT_THAT(refreshed.heard, SizeIs(1));
    EXPECT_EQ(zones->count(), 2);
    EXPECT_EQ(own().zonePool.count(), 1);
    EXPECT_EQ(zones->first(), first);
    EXPECT_FALSE(first->isFight());
    EXPECT_EQ(own().holdingZoneNum, 0);
}

TEST_F(AllianceRequests, TheTaxIsTakenOnce)
{
    // Makes the tax available, since the next command has to turn hasTaxReward back to 0.
    exchange(new AllianceTerritoryTaxRwdCmd, R"({"award": 0})");
    EXPECT_EQ(own().hasTaxReward, 1);
    exchange(new DailyTacRwdCmd,
             R"({"award": [{"type": 7, "value": {"itemId": 200201, "count": 2, "rewardAdd": 2}}]})");
    EXPECT_EQ(own().hasTaxReward, 0);
    // count and rewardAdd are both 2, and the player ends with 2 items, not 4.
    EXPECT_EQ(item(200201).getCNT(), 2);
}

TEST_F(AllianceRequests, APlaceNearTheAllianceIsOfferedToWhoHasTheItemToMove)
{
    const struct
    {
        // Decides which text explains the same answer: 0 gives one message for op 0 and another
        // for op 1, while -1 is silent for op 0.
        int op;
        int answer;
        std::string dialog;
    } nowhere[] = {{0, 0, localText("115427")},
                   {0, -1, ""},
                   {1, 0, localText("115426")},
                   {1, -1, localText("115425")},
                   {1, 777, ""}};
    for (const auto& each : nowhere)
    {
        // The question mark is replaced by the answer. Even the usable place 777 starts no move
        // here, as the item is still lacking.
        exchange(new AlPointFindCommand(each.op), json(R"({"targetPoint": ?})", each.answer));
        EXPECT_EQ(readDialog(), each.dialog);
        EXPECT_EQ(manager()->alMoveType, AllianceManager::noMove);
    }

    // From here on the player has the item and is in the world view, so the same answer 777 starts
    // the move.
    item(200008).setCNT(1);
    SceneController::getInstance()->currentSceneId = SceneController::sceneWorld;
    exchange(new AlPointFindCommand(AlPointFindCommand::inTerritory), R"({"targetPoint": 777})");
    EXPECT_EQ(manager()->alMoveType, AllianceManager::moveToTerritory);
    // Reads the tile and puts -1 back in one step, because the controller is shared and would
    // carry the tile into later tests.
    EXPECT_EQ(std::exchange(WorldController::getInstance()->openTileAfterLoad, -1), 777);
    // The scene is shared too, so it goes back to the city.
    SceneController::getInstance()->currentSceneId = SceneController::sceneCity;
}

TEST_F(AllianceRequests, MembersAreInvitedToMoveFromRankThreeOn)
{
    // Three of the four calls' conditions are tried in turn: rank 2 is too low, then at rank 3 the
    // alliance a2 isn't the player's own. Neither sends a request.
    own().rank = 2;
    manager()->startInviteTeleport("u1", "a1", 5);
    own().rank = 3;
    manager()->startInviteTeleport("u1", "a2", 5);
    // The one call that goes through. A point of -1 stands for no point and is left out of the
    // request.
    manager()->startInviteTeleport("u1", "a1", -1);
    server.replies("al.invite.move", "{}");
    ASSERT_THAT(server.sent("al.invite.move"), SizeIs(1));
    EXPECT_FALSE(server.sent("al.invite.move")[0].has("targetPoint"));
    EXPECT_EQ(readHint(), localText("115288"));
}
