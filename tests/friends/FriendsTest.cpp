/*
 * Drives the controllers for friends, garrisons and the mine mostly without panels, and checks
 * their state, their notifications and the requests they send. Some tests write each reply by
 * hand; others call Server::behaves and let the local server answer, which needs a short pass of
 * time after each request. The controllers are shared instances, so several tests end by purging
 * the models and checking that nothing remains.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Net/command/GoldMineCommands.h"
#include "Net/command/LogoutCommand.h"
#include "controller/ActivityController.h"
#include "controller/FriendsController.h"
#include "controller/QBFriendsGarrisonController.h"
#include "controller/SocialController.h"
#include "engine/base/Clock.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/Listener.h"
#include "model/FriendInfo.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "tests/kit/ServerData.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/friends/QBFriendsGarrisonListView.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

namespace
{
class Friends : public Game
{
protected:
    void SetUp() override
    {
        Game::SetUp();
        // Starts the world time at the test's own Clock, which the tests below move forward by
        // hand.
        global()->setWorldTime(static_cast<long>(Clock::now()), 8);
    }

    static GlobalData* global() { return GlobalData::shared(); }
    static FriendsController* friends() { return FriendsController::getInstance(); }
    // Takes the contacts as bare JSON objects, without the array around them. The request precedes
    // the reply, which answers it.
    void listIs(const std::string& contacts)
    {
        friends()->startGetFriendsData();
        server.replies("contact.get", json(R"({"contactList": [...]})", contacts));
    }
};
} // namespace

TEST_F(Friends, EachApplicantIsAnnouncedUntilSeen)
{
    const Listener news({FriendsController::hasNewFriendApply});
    // 4123 ends in 123, so seen ids must be compared whole: marking 4123 as seen may not silence
    // applicant 123.
    friends()->addInfoToApplySeenLocal("4123");
    listIs(
        R"({"uid": 4123, "relation": 4}, {"uid": 123, "relation": 1, "stat": 4}, {"friendUid": 7, "relation": 4},
              {"uid": 8, "relation": 3}, {"uid": 9, "relation": 4, "recruitStat": 2, "online": 1}, {"relation": 1})");
    // Contact 123 has relation 1 but stat 4, and is treated as an applicant all the same. The
    // arriving list announces just this one; the explicit check below announces 123 again and then
    // 7.
    EXPECT_THAT(news.heard, ElementsAre("123"));
    friends()->checkHasNewApplyForMe();
    EXPECT_THAT(news.heard, ElementsAre("123", "123", "7"));
    std::map<int, std::pair<int, int>> counts;
    friends()->getNumByGroup(counts);
    // Each pair is the number online and the total. Group 4 holds 4123, 123 and 7, none of them
    // online; group 5 holds 9, set apart by its recruitStat. The entry without an id is counted
    // nowhere.
    EXPECT_EQ(counts, (decltype(counts){{4, {0, 3}}, {5, {1, 1}}}));
    EXPECT_TRUE(friends()->isBeingAppliedByMe("8"));

    friends()->resetLocalSeenApply();
    friends()->startRejectApply("123");
    server.replies("contact.delete", "{}");
    // Must be set before the push: while the view is open, applicant 10 goes straight into the
    // stored seen ids and is not announced, so the count of notifications stays at three. The
    // rejected 123 is not among the stored ids.
    friends()->m_isFriendsViewOpen = true;
    server.pushes("push.contact.apply", R"({"uid": 10, "relation": 4})");
    EXPECT_EQ(UserDefaults::shared()->getText("APPLYING_UID_SEEN"), "4123;7;10;");
    EXPECT_THAT(news.heard, SizeIs(3));

    friends()->startAcceptApply("7");
    // An accept that fails leaves 7 an applicant, so it can be tried again. The successful reply
    // below carries no id; the contact it concerns is known from the request.
    server.replies("contact.accept", R"({"errorCode": "E100000"})");
    EXPECT_TRUE(friends()->isApplyingMe("7"));
    friends()->startAcceptApply("7");
    server.replies("contact.accept", R"({"online": 1})");
    EXPECT_TRUE(friends()->isMyPutongFriend("7"));
}

TEST_F(Friends, AFriendshipRunsItsCourseWithTheLocalServer)
{
    Server::behaves();
    const std::string uid = "77";
    // Runs one step on the contact, gives the local server time to answer, and returns the state
    // that results. It fits steps that take just the uid.
    const auto stateAfter = [&](void (FriendsController::*step)(const std::string&))
    {
        (friends()->*step)(uid);
        pass(100ms);
        return friends()->getContactState(uid);
    };
    // A stranger cannot be made a star friend. The state stays as it was, and the check for
    // contact.favo below shows that no request went out either.
    EXPECT_EQ(stateAfter(&FriendsController::startUpToStarFriend), FriendInfo::stranger);
    EXPECT_EQ(stateAfter(&FriendsController::startApplyFriend), FriendInfo::appliedByMe);
    // Applying again while the first application is pending sends nothing, so one request is
    // counted after two calls.
    stateAfter(&FriendsController::startApplyFriend);
    EXPECT_THAT(server.sent("contact.apply"), SizeIs(1));
    EXPECT_THAT(server.sent("contact.favo"), IsEmpty());
    // Moves past the time the local server takes to accept; the short pass then lets the news of
    // it arrive.
    Clock::pass(31);
    pass(100ms);
    EXPECT_EQ(stateAfter(&FriendsController::startUpToStarFriend), FriendInfo::starFriend);
    EXPECT_EQ(stateAfter(&FriendsController::startDownToNormalFriend), FriendInfo::normalFriend);
    // This step takes two arguments and so cannot go through stateAfter. Its answer arrives during
    // the pass of the visit that follows.
    friends()->startChangeDescription(uid, "neighbour");
    stateAfter(&FriendsController::startVisit);
    EXPECT_EQ(friends()->findFriend(uid)->description, "neighbour");
    EXPECT_EQ(friends()->getFriendlyDegree(uid), 1);
    EXPECT_EQ(stateAfter(&FriendsController::startDeleteFriend), FriendInfo::stranger);
}

TEST_F(Friends, PushesAndTheSocialNetworkChangeTheList)
{
    listIs(R"({"uid": 1, "relation": 1, "name": "Ann", "fbid": "f1", "type": 1}, {"uid": 2, "relation": 3})");
    // Pushes are merged into the contact: this one carries just the level, and the name from the
    // list has to survive it.
    server.pushes("push.contact.change", R"({"uid": 1, "level": 9})");
    server.pushes("push.contact.up", R"({"friendUid": 1, "isVisit": 1, "intimacy": 4, "allianceId": "a"})");
    const FriendInfo* ann = friends()->findFriend("1");
    EXPECT_EQ(std::tuple(ann->name, ann->level, ann->intimacy, ann->allianceId),
              std::tuple("Ann", 9, 4, "a"));

    UserDefaults::shared()->setText("installFriendsInfo", R"([{"id": "f1"}, {"id": "f2"}, {"id": "f3"}])");
    post("MFBFriendsList");
    // f1 is already Ann's, so only the two ids that no contact has yet are asked for.
    EXPECT_EQ(server.sent("fb.friend.get").at(0)["fbids"], "f2|f3");
    server.replies("fb.friend.get", R"({"contactList": [{"uid": 2, "relation": 1, "fbid": "f2"}]})");
    // Contact 2 was in the list as applied for by the player. The reply makes him a friend, so he
    // must leave the applications as well.
    EXPECT_EQ(friends()->m_myApplyDict->count(), 0);
    post("UserBindCancel", "gp"); // whichever it was
    post("MFBFriendsList");
    // After the unbinding no contact keeps its network id, neither Ann nor contact 2, so all three
    // are asked for again.
    EXPECT_EQ(server.sent("fb.friend.get").at(1)["fbids"], "f1|f2|f3");
    // The stored text is not part of the models and would otherwise be left behind for other
    // tests.
    UserDefaults::shared()->remove("installFriendsInfo");

    server.pushes("push.contact.delete", R"({"friendUid": 1})");
    EXPECT_TRUE(friends()->isStranger("1"));
    LogoutCommand::purgeModels();
    EXPECT_TRUE(friends()->isStranger("2"));
}

TEST_F(Friends, AGarrisonAddsToTheEffectsUntilItIsSentHome)
{
    constexpr int soldiersDefence = 302;
    Server::behaves();
    // Empties the garrisons on the server first, so that the effect measured below comes from the
    // one friend hired here.
    Server::changesPlayer(R"({"garrisonFriends": []})");
    FunBuildInfo& wall = global()->buildingMap[419000001];
    wall.uuid = "419000-1";
    wall.type = 419000;
    auto* garrisons = QBFriendsGarrisonController::getInstance();
    const auto hire = [&]
    {
        garrisons->SendCmdForGarrison("1000002", wall.uuid, nullptr);
        pass(100ms);
    };
    hire();
    hire(); // refused
    EXPECT_EQ(garrisons->getFriendByBuild(&wall)->name, "Mirela");
    // The refused second hire must not add the effect twice: it stays 2.4, not 4.8.
    EXPECT_FLOAT_EQ(CCCommonUtils::getEffectValueByNum(soldiersDefence), 2.4f);
    EXPECT_EQ(garrisons->getEffectByBuildTypeAndOrderDisplay(423000, 1, 12), "2.40%");

    // A stay lasts four hours, 14400 seconds. This jump to 14390 and the three seconds after it
    // fall short of that, so she is still there; the next ten seconds go past the end.
    Clock::pass(4 * 3600 - 10);
    pass(3s);
    EXPECT_TRUE(garrisons->isInGarrison("1000002"));
    Clock::pass(10);
    pass(5s);
    // The game runs on for several seconds after the end, yet the dismissal is sent just once, and
    // the effect returns to exactly zero.
    EXPECT_THAT(server.sent("fire.friendGarrison"), SizeIs(1));
    EXPECT_EQ(CCCommonUtils::getEffectValueByNum(soldiersDefence), 0);

    // Hired once more, so that the purge meets a garrison that is still active and has to take its
    // effect away too.
    hire();
    LogoutCommand::purgeModels();
    EXPECT_EQ(CCCommonUtils::getEffectValueByNum(soldiersDefence), 0);
}

TEST_F(Friends, HelpFillsTheMineButNotWhileItRests)
{
    Server::behaves();
    // The pushes below reach only the game, so the server's own count is filled here to let it
    // accept the dig.
    Server::changesPlayer(R"({"mine": {"miner": 5}})");
    SocialController* mine = SocialController::getInstance();
    mine->parse(serverData(R"({"miner": 4, "xml_miner": 5, "call": 1})"));
    server.pushes("mine.help.push", R"({"name": "Ann", "time": 0})");
    server.pushes("mine.help.push", R"({"name": "Bob", "time": 5})");
    // The mine starts at four of five. Ann's help fills it, and Bob's has no effect because miner
    // stops at xml_miner.
    EXPECT_EQ(mine->miner, 5);

    (new FBMineDigCommand)->sendAndRelease();
    pass(100ms);
    EXPECT_EQ(global()->playerInfo.gold, 1530);
    // Digging starts a rest of eight hours. One second of tolerance covers the clock moving on
    // between the command and this check.
    EXPECT_NEAR(mine->mineTime, worldTime() + 8 * 3600, 1);
    server.pushes("mine.help.push", R"({"name": "Bob", "time": 5})");
    // Digging has emptied the mine, and help that comes during the rest is not counted: miner
    // stays 0, while xml_miner and call keep their values.
    EXPECT_EQ(std::tuple(mine->miner, mine->xml_miner, mine->call), std::tuple(0, 5, 1));

    ValueDict* caller = serverData(R"({"fId": "f1", "help": "0"})");
    ValueArray* others = ActivityController::getInstance()->m_mineFriends;
    others->add(caller);
    server.pushes("mine.call.push", R"({"fId": "f1", "fbName": "Ann"})");
    // The call comes from an fId that is already listed with help "0"; the last entry must then
    // read "1".
    EXPECT_EQ(static_cast<ValueDict*>(others->last())->getText("help"), "1");

    others->clear();
    LogoutCommand::purgeModels();
    // The instance is fetched again instead of using the pointer from before the purge.
    EXPECT_EQ(SocialController::getInstance()->xml_miner, 0);
}

TEST_F(Friends, OneWhoWasNotHiredCanBeAskedAgain)
{
    FunBuildInfo& barracks = global()->buildingMap[423000009];
    barracks.type = 423000;
    barracks.uuid = "b9";
    listIs(R"({"uid": 1, "relation": 1, "name": "Ann", "level": 5})");
    frame();
    auto* list = openPanel<QBFriendsGarrisonListView>(&barracks);
    // Returns the number of requests sent so far in the whole test, not just by this touch. A
    // second result of 2 therefore proves that the button worked again.
    const auto hire = [&]
    {
        touch(node(findDownwards<QBFriendsGarrisonListViewCell>(list).at(1), "m_acceptBtn"));
        return server.sent("garrison.building").size();
    };
    EXPECT_EQ(hire(), 1u);
    // The refusal arrives while another dialog is already open. That must not keep the button from
    // being usable again afterwards.
    YesNoDialog::show("Something else has happened.");
    server.replies("garrison.building", R"({"errorCode": "He is asleep."})");
    pass(1s);
    findIn<YesNoDialog>(scene())->closeSelf();
    pass(1s);
    EXPECT_EQ(hire(), 2u);
}
