/*
 * Calls the game's C++ wrappers for social networks, help, event reports and web pages, and checks
 * what arrives on the shell's side. asked(method) gives the recorded calls of one method, oldest
 * first, each as its arguments joined by "|". The record grows during a test, so expectations look
 * at the last entry, the whole list or its size. For the opposite direction a test sets properties
 * which the shell answers from, then looks at the events a Listener heard and the texts kept in
 * UserDefaults.
 */
#include "AppLibHelper.h"
#include "Ext/CCWebView.h"
#include "Ext/FBUtilies.h"
#include "Ext/SNSUtilies.h"
#include "Ext/YCServiceGlintbox.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/files/UserDefaults.h"
#include "engine/node/Scene.h"
#include "engine/platform/JavaBridge.h"
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

class ShellServicesTest : public Game
{
protected:
    // The fallback "none" tells a key that was not written from one that holds an empty text.
    static std::string stored(const char* key) { return UserDefaults::shared()->getText(key, "none"); }
};

TEST_F(ShellServicesTest, EveryCallReachesItsMethodWithItsArgumentsInOrder)
{
    GlobalData::shared()->publishChannel = "market_global";
    ValueArray* friends = ValueArray::create();
    friends->add("1001");
    friends->add("1002");
    // Covers what the help desk accepts as details. Of the top level, the expected text keeps
    // "level", "city" and the tags without their empty entry, giving [vip, new]. The empty "note",
    // the list "others" and the integer "number" are left out. Inside "city" the empty name and
    // the list stay as they are.
    ValueDict* details = serverData(R"({"level": "5", "note": "", "withTagsMatching": ["vip", "", "new"],
        "others": ["lost"], "city": {"tags": ["a"], "name": ""}})");
    details->set("number", 7);
    const struct
    {
        const char* method;
        // The order is that of the receiving method, which can differ from the wrapper's:
        // fbPublishFeedDialog takes the description before the link, but the link arrives first,
        // and show() takes 1 before "push", but "push" arrives first. A dictionary left without
        // entries by filtering arrives as "{}", while one created empty arrives as "null".
        const char* arguments;
        // The lambdas that capture copy only the pointers to friends and details, so both objects
        // must live until the loop below has run.
        std::function<void()> call;
    } cases[] = {
        {"sendFriendRequest", "[1001, 1002]|Join me|2",
         [=] { FBUtilies::postFBSelectedFriendList(friends, "Join me", "2"); }},
        {"sendFriendRequest", "[]|Join me|0",
         [] { FBUtilies::postFBSelectedFriendList(ValueArray::create(), "Join me", "0"); }},
        {"publishFeedDialog", "name|caption|link|description|picture|1|ref",
         []
         { FBUtilies::fbPublishFeedDialog("name", "caption", "description", "link", "picture", 1, "ref"); }},
        {"SharePhotos", "a|b", [] { FBUtilies::fbSharePhotosByUrl("a", "b"); }},
        {"ShareMessage", "a|b|c|d", [] { FBUtilies::fbShareMessage("a", "b", "c", "d"); }},
        {"facebookPostAction", "a|b|c", [] { FBUtilies::fbPostAction("a", "b", "c"); }},
        {"facebookPostMethod", "a|b|c|d|e|f", [] { FBUtilies::fbPostMethod("a", "b", "c", "d", "e", "f"); }},
        {"showFansWall", "", [] { FBUtilies::fbShowFansWall(); }},
        {"showLike", "", [] { FBUtilies::fbLike(); }},
        {"hideLike", "", [] { FBUtilies::removeLike(); }},
        {"appInvite", "a", [] { FBUtilies::appInvite("a"); }},
        {"requestForMeInfo", "", [] { FBUtilies::requestForMeInfo(); }},
        {"postFeed_facebook", "a", [] { FBUtilies::postFeed_FB("a"); }},
        {"postFeed_sina", "a", [] { FBUtilies::postFeed_sina("a"); }},
        {"postFeed_email", "a|b", [] { FBUtilies::postFeed_email("a", "b"); }},
        {"postFeed_playStore", "", [] { FBUtilies::postFeed_market(); }},
        {"appPurchaseItem", "1|2|3|4|five|6|7|8|nine",
         [] { FBUtilies::appEventPurchaseItem(1, 2, 3, 4, "five", 6, 7, 8, "nine"); }},
        {"appEventShareLog", "1|2|3|four", [] { FBUtilies::appEventShareLog("1", 2, 3, "four"); }},
        {"appEventFBEntrance", "feed", [] { FBUtilies::appEventFBEntrance("feed"); }},
        {"appEventSpeedUp", "1|2|3|4", [] { FBUtilies::appEventSpeedUp(1, 2, 3, 4); }},
        {"appEventGiftPackage", "a|b|1|2|3", [] { FBUtilies::appEventGiftPackage("a", "b", 1, 2, 3); }},
        {"appEventHireWorker", "1|2", [] { FBUtilies::appEventHireWorker(1, 2); }},
        {"appEventLevelUp", "9", [] { FBUtilies::appEventLevelUp(9); }},
        {"appEventAllianceHonorExchange", "a|1|2|3|4",
         [] { FBUtilies::appEventAllianceHonorExchange("a", 1, 2, 3, 4); }},
        {"appEventAllianceScoreUsage", "a|1|2", [] { FBUtilies::appEventAllianceScoreUsage("a", 1, 2); }},
        {"appEventCityEffect", "1|2", [] { FBUtilies::appEventCityEffectLog(1, 2); }},

        {"relogin", "", [] { AppLibHelper::relogin(); }},
        {"trackEvent", "first_pay", [] { AppLibHelper::sendAdjustTrack("first_pay"); }},
        {"submitScore", "12", [] { AppLibHelper::updatePlatformScore(12); }},
        {"triggerEventLoginComplete", "7|Anna|3",
         [] { AppLibHelper::triggerEventLoginComplete("7", "Anna", "3"); }},
        {"triggerEventCompletedRegistration", "", [] { AppLibHelper::triggerEventCompletedRegistration(); }},
        {"triggerEventCompletedTutorial", "", [] { AppLibHelper::triggerEventCompletedTutorial(); }},
        {"triggerEventAchievedLevel", "3", [] { AppLibHelper::triggerEventAchievedLevel(3); }},
        {"triggerEventPurchaseInit", "4.99|pack",
         [] { AppLibHelper::triggerEventPurchaseInit("4.99", "pack"); }},
        {"triggerEventPurchase", "4.99|pack", [] { AppLibHelper::triggerEventPurchase("4.99", "pack"); }},
        {"loginPlatform", "vk", [] { SNSUtilies::doLogin("vk"); }},

        {"showYuskChatService", "Yusk|Anna|pic|7|push|1|2",
         [] { YCServiceGlintbox::show("Anna", "pic", "7", 1, "push", "2"); }},
        {"showYuskChatService",
         "Yusk|Anna|pic|7|push|1|2|{level=5, city={name=, tags=[a]}, withTagsMatching=[vip, new]}",
         [=] { YCServiceGlintbox::show("Anna", "pic", "7", 1, "push", "2", details); }},
        {"showFAQ", "12", [] { YCServiceGlintbox::showFAQ("12"); }},
        {"showFAQ", "12|{}", [] { YCServiceGlintbox::showFAQ("12", serverData(R"({"a": ""})")); }},
        {"showFAQList", "", [] { YCServiceGlintbox::showFAQList(); }},
        {"showFAQList", "null", [] { YCServiceGlintbox::showFAQList(ValueDict::create()); }},
        {"yusk.init", "a|b|c", [] { YCServiceGlintbox::init("a", "b", "c"); }},
        {"yusk.setGameInfo", "a", [] { YCServiceGlintbox::setGameInfo("a"); }},
        {"yusk.registerDeviceToken", "a", [] { YCServiceGlintbox::registerDeviceToken("a"); }},
        {"yusk.setUserId", "a", [] { YCServiceGlintbox::setUserId("a"); }},
        {"yusk.setServerId", "3", [] { YCServiceGlintbox::setServerId(3); }},
    };
    for (const auto& each : cases)
    {
        each.call();
        // Several methods occur twice in the table and their calls add up, so only the latest one
        // belongs to this row. "no call" keeps a call that did not happen apart from a call
        // without arguments, which is recorded as an empty text.
        const std::vector<std::string> calls = asked(each.method);
        EXPECT_EQ(calls.empty() ? "no call" : calls.back(), each.arguments) << each.method;
    }
    // An empty user id must not be passed on: the one recorded call is still that of the table.
    YCServiceGlintbox::setUserId("");
    EXPECT_EQ(asked("yusk.setUserId").size(), 1u);
}

TEST_F(ShellServicesTest, TheSocialNetworksAnswersAreStoredAndAnnounced)
{
    // These are the answers the shell will give, so they must be set before the first call. The
    // empty Google account stands for a sign-in that yields nobody.
    for (const auto& [name, value] : {std::pair{"shell.socialUid", "4711"},
                                      {"shell.socialName", ""},
                                      {"shell.socialFan", "true"},
                                      {"shell.socialFriends", "ann"},
                                      {"shell.socialInvitable", "bob"},
                                      {"shell.socialRequests", "cid"},
                                      {"shell.googleAccount", ""}})
        setProperty(name, value);
    // Has to exist before the calls below, or their events would pass unheard.
    const Listener listener({FBUtilies::loginSucess, FBUtilies::fans, FBUtilies::friendsList,
                             FBUtilies::invitableFriends, FBUtilies::requestFriends,
                             FBUtilies::googleLoginSucess});

    EXPECT_FALSE(FBUtilies::fbIsLogin());
    EXPECT_TRUE(FBUtilies::fbLogin());
    EXPECT_TRUE(FBUtilies::fbHasGranted("publish_actions"));
    FBUtilies::checkIsGameFans_FB();
    FBUtilies::getFBFriendList();
    FBUtilies::inviteFriends();
    FBUtilies::getAppRequestList();
    JavaBridge::run({"com/vorne/of/util/MyGooglePlusUtil", "GooglePlusLogin", "()V"}); // of nobody
    frame();
    // Six events are listened for but five are heard, since the Google sign-in without an account
    // announces nothing. The fan answer "true" arrives as "1". The three lists announce just "-",
    // their content being in the stored texts checked next.
    EXPECT_THAT(listener.heard, ElementsAre("4711", "1", "-", "-", "-"));
    // The empty social name adds nothing to the joined text. Had it not been stored, "none" would
    // appear after 4711.
    EXPECT_EQ(stored("tmpFaceBook_uid") + stored("tmpFaceBook_Name") + stored("installFriendsInfo") +
                  stored("inviteFriends") + stored("appRequestFriends"),
              "4711annbobcid");

    FBUtilies::fbLogout();
    EXPECT_FALSE(FBUtilies::fbIsLogin());
    // Logging out must overwrite both lists with empty texts; removing the keys would give
    // "nonenone" here.
    EXPECT_EQ(stored("inviteFriends") + stored("installFriendsInfo"), "");
    // The user's id may be stored and announced but must not appear in the log.
    for (const std::string& line : logged())
        EXPECT_EQ(line.find("4711"), std::string::npos) << line;
}

TEST_F(ShellServicesTest, EachLevelOfTheMainBuildingIsReportedOnce)
{
    // From 0, level 1 given twice is reported once. From 0, the levels 5, 6, 6 report only 6, and
    // from 3 the level 4 is reported.
    const struct
    {
        int before;
        std::vector<int> levels;
        std::vector<std::string> reported;
    } cases[] = {{0, {1, 1}, {"1"}}, {0, {5, 6, 6}, {"6"}}, {3, {4}, {"4"}}};
    // asked() still holds the calls of earlier cases, so the expectation grows along with it: "1",
    // then "1", "6", then "1", "6", "4".
    std::vector<std::string> all;
    for (const auto& each : cases)
    {
        // Gives each case its own starting level; otherwise the third would begin with what the
        // second left behind.
        UserDefaults::shared()->setInt("catch_mb_level", each.before);
        for (const int level : each.levels)
            AppLibHelper::triggerEventMainBuildingLevel(level);
        all.insert(all.end(), each.reported.begin(), each.reported.end());
        EXPECT_EQ(asked("triggerEventAchievedLevel"), all) << each.before;
    }
    // Level 1 is missing here: it is reported as an achieved level but sends no event of its own.
    EXPECT_THAT(asked("trackEvent"), ElementsAre("reach_level_6", "reach_level_4"));
}

TEST_F(ShellServicesTest, AWebPageLiesOverItsNodeAndLeavesWithIt)
{
    CCWebView* page = CCWebView::create({40, 200}, {560, 700}, scene());
    page->loadFile("terms/index.html");
    page->setVisible(false);
    // The x position and the size arrive unchanged, while the y position 200 arrives as 236, so
    // the node's coordinates are converted on the way.
    EXPECT_THAT(asked("displayWebView"), ElementsAre("40|236|560|700"));
    // A relative path is completed to an address within the app's Android assets.
    EXPECT_THAT(asked("updateURL"), ElementsAre("file:///android_asset/terms/index.html"));
    // Hiding the page must not remove it; that happens only once the node has left its parent.
    EXPECT_THAT(asked("removeWebView"), IsEmpty());
    page->removeFromParent();
    frame();
    EXPECT_EQ(asked("removeWebView").size(), 1u);
}
