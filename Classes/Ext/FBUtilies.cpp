/*
 * Passes log-in, friends, sharing and counted events on to Java through `JavaBridge`, naming each
 * method by a string and a JNI signature. Only the log-in questions bring back an answer directly;
 * the other calls are void in Java, and what follows from them arrives as the notices that the
 * class lists. `OuterPage::open` accompanies the calls that bring up something outside the game,
 * while the event calls leave it alone. Sharing through another app takes a different road:
 * `share` fetches a helper object first and calls that.
 */
#include "Ext/FBUtilies.h"

#include "Ext/OuterPage.h"
#include "controller/GameController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/files/UserDefaults.h"
#include "engine/platform/JavaBridge.h"

// JNI's descriptor of a Java String. Adjacent literals join at compile time, so "(" TEXT "II)V"
// becomes "(Ljava/lang/String;II)V". JNI finds a method by its name and descriptor together, so
// both must change whenever the Java side does.
#define TEXT "Ljava/lang/String;"

namespace
{
// JNI writes class names with slashes in place of dots. The static calls below go to this class,
// except for the one that fetches the sharing helper.
constexpr const char* network = "org/tqz/brov/ostrum/sns/FBUtil";

/** Shares through the helper of the shell's activity; nothing when it has none. */
template <class... Texts>
void share(const char* way, const char* signature, const Texts&... texts)
{
    OuterPage::open();
    const auto helper = JavaBridge::tryCall<JavaObject>(
        {"org/tqz/QJ/QJ", "getSNSHelper", "()Lcom/norqtech/zub/sns/SNSHelper;"});
    // These are methods of an object, unlike the static ones of `network`, so without a helper
    // there is nothing to call. `signature` has to describe `texts` in number and order.
    if (helper)
        helper->call(way, signature, texts...);
}
} // namespace

// Log-in

bool FBUtilies::fbLogin()
{
    // True means that the log-in has begun, not that the player is logged in; that comes later
    // with `loginSucess`. The `false` is no argument for Java, since "()Z" takes none. `OuterPage`
    // opens only after a true answer, so a log-in that didn't begin leaves it alone.
    const bool begun = JavaBridge::call<bool>({network, "Login", "()Z"}, false);
    if (begun)
        OuterPage::open();
    LOG_INFO(begun ? "facebook login" : "facebook login fail!");
    return begun;
}

void FBUtilies::fbLogout()
{
    // Both lists belong to the account that is leaving. They are emptied and flushed before Java
    // logs out, so the next account doesn't start with the former one's friends.
    UserDefaults::shared()->setText("inviteFriends", "");
    UserDefaults::shared()->setText("installFriendsInfo", "");
    UserDefaults::shared()->flush();
    JavaBridge::run({network, "callFacebookLogout", "()V"});
}

bool FBUtilies::fbIsLogin()
{
    // Asks Java on each call, as nothing is remembered here. The failure text in the log means
    // only that nobody is logged in.
    const bool loggedIn = JavaBridge::call<bool>({network, "isLogin", "()Z"}, false);
    LOG_INFO(loggedIn ? "facebook login sucess!" : "facebook login fail!");
    return loggedIn;
}

bool FBUtilies::fbHasGranted(const std::string& permission)
{
    const bool granted =
        JavaBridge::call<bool>({network, "facebookHasGranted", "(" TEXT ")Z"}, false, permission);
    // Either format is filled with the permission, so both need exactly one %s.
    LOG_INFO(granted ? " fb has Granted %s" : "fb has not Granted %s", permission.c_str());
    return granted;
}

void FBUtilies::requestForMeInfo()
{
    JavaBridge::run({network, "requestForMeInfo", "()V"});
}

// Friends

void FBUtilies::getFBFriendList()
{
    // The list can't be had from this call. Screens wait for `friendsList` and then read
    // "installFriendsInfo", which `fbLogout` empties.
    LOG_INFO("FBUtilies::getFBFriendList");
    JavaBridge::run({network, "getFriendsList", "()V"});
}

void FBUtilies::getAppRequestList()
{
    LOG_INFO("FBUtilies::getAppRequestList");
    JavaBridge::run({network, "getAppRequestList", "()V"});
}

void FBUtilies::inviteFriends()
{
    LOG_INFO("FBUtilies::inviteFriends");
    OuterPage::open();
    JavaBridge::run({network, "inviteFriends", "()V"});
}

void FBUtilies::appInvite(const std::string& text)
{
    OuterPage::open();
    JavaBridge::run({network, "appInvite", "(" TEXT ")V"}, text);
}

void FBUtilies::postFBSelectedFriendList(const ValueArray* ids, const std::string& message,
                                         const std::string& kind)
{
    LOG_INFO("FBUtilies::postFBSelectedFriendList");
    OuterPage::open();
    const JavaObject friends = JavaBridge::create("java/util/ArrayList");
    // Null `ids` ends the loop before `count()` is reached, and Java then gets an empty list
    // instead of null.
    for (int i = 0; ids && i < ids->count(); ++i)
    {
        const JavaObject receiver = JavaBridge::create("org/tqz/brov/ostrum/sns/FBFriendPoj");
        receiver.call("setUserid", "(" TEXT ")V", ids->getText(i));
        // Java erases the list's element type, so `add` has to be looked up with Object as its
        // parameter. It returns a boolean, hence the Z and `call<bool>`, though the answer isn't
        // used.
        friends.call<bool>("add", "(Ljava/lang/Object;)Z", receiver);
    }
    JavaBridge::run({network, "sendFriendRequest", "(Ljava/util/ArrayList;" TEXT TEXT ")V"}, friends, message,
                    kind);
}

// Sharing and the fan page

void FBUtilies::fbPublishFeedDialog(const std::string& name, const std::string& caption,
                                    const std::string& description, const std::string& link,
                                    const std::string& picture, int kind, const std::string& ref)
{
    // The Java method is void, so the result of `run` tells only of the call, not whether the
    // player shared anything; `feedDialogResult` is the notice for that. After a call that went
    // through, the game's API is told too: a `ref` of "abc" sends "action=publish_feed.abc", an
    // empty one "action=publish_feed".
    OuterPage::open();
    // The shell takes the link before the description.
    if (JavaBridge::run({network, "publishFeedDialog", "(" TEXT TEXT TEXT TEXT TEXT "I" TEXT ")V"}, name,
                        caption, link, description, picture, kind, ref))
        GameController::callQMApi("action=publish_feed" + (ref.empty() ? "" : '.' + ref));
}

void FBUtilies::fbSharePhotosByUrl(const std::string& picture, const std::string& caption)
{
    OuterPage::open();
    JavaBridge::run({network, "SharePhotos", "(" TEXT TEXT ")V"}, picture, caption);
}

void FBUtilies::fbShareMessage(const std::string& first, const std::string& second, const std::string& third,
                               const std::string& fourth)
{
    OuterPage::open();
    JavaBridge::run({network, "ShareMessage", "(" TEXT TEXT TEXT TEXT ")V"}, first, second, third, fourth);
}

void FBUtilies::fbPostAction(const std::string& action, const std::string& objectType,
                             const std::string& object)
{
    LOG_INFO("FBUtilies::fbPostAction");
    JavaBridge::run({network, "facebookPostAction", "(" TEXT TEXT TEXT ")V"}, action, objectType, object);
}

// All six are Strings to Java, so only their order tells them apart: two swapped here would still
// match the signature.
void FBUtilies::fbPostMethod(const std::string& first, const std::string& second, const std::string& third,
                             const std::string& fourth, const std::string& fifth, const std::string& sixth)
{
    LOG_INFO("FBUtilies::fb fbPostMethod");
    JavaBridge::run({network, "facebookPostMethod", "(" TEXT TEXT TEXT TEXT TEXT TEXT ")V"}, first, second,
                    third, fourth, fifth, sixth);
}

void FBUtilies::fbShowFansWall()
{
    OuterPage::open();
    JavaBridge::run({network, "showFansWall", "()V"});
}

// Returns nothing; the answer comes with the notice `fans`.
void FBUtilies::checkIsGameFans_FB()
{
    JavaBridge::run({network, "checkIsGameFans_FB", "()V"});
}

void FBUtilies::fbLike()
{
    OuterPage::open();
    JavaBridge::tryRun({network, "showLike", "()V"});
}

// The counterpart of `fbLike`: it hides what `showLike` put up, and doesn't touch `OuterPage`.
void FBUtilies::removeLike()
{
    JavaBridge::tryRun({network, "hideLike", "()V"});
}

// Sharing through another app

void FBUtilies::postFeed_FB(const std::string& text)
{
    // Goes through the activity's helper, not through `network` as the sharing calls above do.
    share("postFeed_facebook", "(" TEXT ")V", text);
}

void FBUtilies::postFeed_sina(const std::string& text)
{
    share("postFeed_sina", "(" TEXT ")V", text);
}

void FBUtilies::postFeed_email(const std::string& subject, const std::string& text)
{
    share("postFeed_email", "(" TEXT TEXT ")V", subject, text);
}

void FBUtilies::postFeed_market()
{
    // No texts follow, so the template's pack is empty and the signature is "()V".
    share("postFeed_playStore", "()V");
}

// Events that the network counts

void FBUtilies::appEventPurchaseItem(int value, int playerLevel, int mainCityLevel, int itemId,
                                     const std::string& item, int price, int count, int sum,
                                     const std::string& from)
{
    LOG_INFO("FBUtilies::appEventPurchaseItem");
    // The Java name is "appPurchaseItem", without "Event". The signature reads as four ints up to
    // `itemId`, the item's text, three ints for price, count and sum, and the text `from`.
    JavaBridge::run({network, "appPurchaseItem", "(IIII" TEXT "III" TEXT ")V"}, value, playerLevel,
                    mainCityLevel, itemId, item, price, count, sum, from);
}

void FBUtilies::appEventShareLog(const std::string& server, int playerLevel, int mainCityLevel,
                                 const std::string& what)
{
    LOG_INFO("FBUtilies::fb appEventShareLog");
    JavaBridge::run({network, "appEventShareLog", "(" TEXT "II" TEXT ")V"}, server, playerLevel,
                    mainCityLevel, what);
}

void FBUtilies::appEventFBEntrance(const std::string& entrance)
{
    LOG_INFO("FBUtilies::fb appEventFBEntrance");
    JavaBridge::run({network, "appEventFBEntrance", "(" TEXT ")V"}, entrance);
}

// The city's level comes before the player's here, the reverse of `appEventPurchaseItem` and
// `appEventShareLog`. Both are ints, so neither the compiler nor JNI notices when a caller swaps
// them.
void FBUtilies::appEventSpeedUp(int mainCityLevel, int playerLevel, int source, int goldSteps)
{
    LOG_INFO("FBUtilies::fb appEventSpeedUp");
    JavaBridge::run({network, "appEventSpeedUp", "(IIII)V"}, mainCityLevel, playerLevel, source, goldSteps);
}

void FBUtilies::appEventGiftPackage(const std::string& offer, const std::string& name, int amount,
                                    int mainCityLevel, int playerLevel)
{
    LOG_INFO("FBUtilies::fb appEventGiftPackage");
    // Two texts, then three ints: the amount, the city's level and the player's, in the order of
    // the parameters.
    JavaBridge::run({network, "appEventGiftPackage", "(" TEXT TEXT "III)V"}, offer, name, amount,
                    mainCityLevel, playerLevel);
}

void FBUtilies::appEventHireWorker(int mainCityLevel, int playerLevel)
{
    LOG_INFO("FBUtilies::fb appEventHireWorker");
    JavaBridge::run({network, "appEventHireWorker", "(II)V"}, mainCityLevel, playerLevel);
}

void FBUtilies::appEventLevelUp(int playerLevel)
{
    LOG_INFO("FBUtilies::fb appEventLevelUp");
    JavaBridge::run({network, "appEventLevelUp", "(I)V"}, playerLevel);
}

// The levels stand between the item's id and the member's rank. `appEventAllianceScoreUsage` has
// the same shape without them, so its signature has two ints where this one has four.
void FBUtilies::appEventAllianceHonorExchange(const std::string& item, int itemId, int mainCityLevel,
                                              int playerLevel, int memberRank)
{
    LOG_INFO("FBUtilies::fb appEventAllianceHonorExchange");
    JavaBridge::run({network, "appEventAllianceHonorExchange", "(" TEXT "IIII)V"}, item, itemId,
                    mainCityLevel, playerLevel, memberRank);
}

void FBUtilies::appEventAllianceScoreUsage(const std::string& item, int itemId, int memberRank)
{
    LOG_INFO("FBUtilies::fb appEventAllianceScoreUsage");
    JavaBridge::run({network, "appEventAllianceScoreUsage", "(" TEXT "II)V"}, item, itemId, memberRank);
}

void FBUtilies::appEventCityEffectLog(int mainCityLevel, int playerLevel)
{
    LOG_INFO("FBUtilies::fb appEventCityEffectLog");
    // Java's name lacks the "Log" of the C++ one. Renaming either side means changing this string
    // by hand, as the compiler doesn't compare them.
    JavaBridge::run({network, "appEventCityEffect", "(II)V"}, mainCityLevel, playerLevel);
}
