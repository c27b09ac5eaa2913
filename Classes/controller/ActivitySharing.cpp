/*
 * Handles the two directions of sharing: links that opened the app, and posts made from it.
 * rewardRecordHandle takes a stored link, asks the server for its reward and clears it.
 * facebookPostMethod builds a post from the configuration of its kind and keeps the time of the
 * last one, so that posts of a kind stay apart.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Net/command/EventCommands.h"
#include "controller/ActivityController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"

namespace
{
// Where the shell leaves the link that opened the app
constexpr const char* appLinkKey = "fbAPPLink";
constexpr const char* isoAppLinkKey = "iso_fbAPPLink";

/** From behind `opening` up to `closing` or the end; empty without the opening. */
std::string between(const std::string& text, const std::string& opening, const char* closing)
{
    const size_t found = text.find(opening);
    if (found == std::string::npos)
        return "";
    // With "feed_key=" and "_feed", the text "feed_key=abc_feed1" gives "abc". When the closing
    // isn't found, find returns npos and substr keeps the whole rest.
    const std::string rest = text.substr(found + opening.size());
    return rest.substr(0, rest.find(closing));
}

void claimLink(const std::string& link)
{
    // A link with request_ids counts as a request even if it holds a feed key too.
    const bool isRequest = link.find("request_ids") != std::string::npos;
    const std::string key =
        isRequest ? between(link, "request_ids=", "&ref") : between(link, "feed_key=", "_feed");
    if (!key.empty())
    {
        LOG_INFO(isRequest ? "request_ids =%s" : "feed_key=%s", key.c_str());
        (new FeedRewardCommand(key, isRequest ? FeedRewardCommand::request : FeedRewardCommand::feed))
            ->sendAndRelease();
    }
    // The entrance is reported even when the link held no key and no reward was asked for.
    FBUtilies::appEventFBEntrance(isRequest ? "request" : "feed");
}

/** Where the time of a kind's last post is kept. The wishes share one. */
std::string lastPostKey(const std::string& kind)
{
    // With a shared key, a post for wishing_five also holds back one for wishing_ten until the
    // limit has passed.
    return kind == "wishing_five" || kind == "wishing_ten" ? "facebookWishingTimeRecord"
                                                           : kind + "_ShareDataTime";
}
} // namespace

void ActivityController::rewardRecordHandle()
{
    UserDefaults* defaults = UserDefaults::shared();
    const std::string isoLink = defaults->getText(isoAppLinkKey);
    const std::string androidLink = defaults->getText(appLinkKey);
    LOG_INFO("isoLink =%s", isoLink.c_str());
    // The link under fbAPPLink wins; the other is used when that one is empty.
    if (const std::string& link = androidLink.empty() ? isoLink : androidLink; !link.empty())
        claimLink(link);
    LOG_INFO("androidLink feed_key=%s", androidLink.c_str());
    // Both links are cleared, also the one that wasn't used, so that the next call doesn't claim
    // them again.
    defaults->setText(appLinkKey, "");
    defaults->setText(isoAppLinkKey, "");
    defaults->flush();
}

void ActivityController::facebookPostMethod(const std::string& kind, ValueArray* args)
{
    if (!FBUtilies::fbIsLogin())
        return;
    GlobalData* global = GlobalData::shared();
    const auto found = global->facebookShareConfigs.find(kind);
    if (found == global->facebookShareConfigs.end())
        return;
    const ValueDict* share = found->second;
    UserDefaults* defaults = UserDefaults::shared();
    const int now = serverTime();
    double quietUntil = realOf(defaults->getText(lastPostKey(kind)));
    // The limit applies once a post has been recorded. After a post at 1000 with a Limit of 600, a
    // call at 1600 is still too early and one at 1601 goes on.
    if (quietUntil > 0)
        quietUntil += share->getDouble("Limit");
    const std::string permission = share->getText("permissions");
    const bool isGranted = permission.empty() || FBUtilies::fbHasGranted(permission);
    if (share->getInt("ON") != 1 || now <= quietUntil || !isGranted)
        return;
    defaults->setText(lastPostKey(kind), std::to_string(now));
    defaults->flush();

    const std::string objectType = share->getText("object_type");
    std::string object = share->getText("object");
    if (objectType.empty() || object.empty())
        return;
    // The argument at index 0 replaces "{0}", the next "{1}" and so on. An argument that isn't a
    // BoxedText is passed over, and its placeholder stays in the object.
    for (int i = 0; args && i < args->count(); ++i)
        if (dynamic_cast<BoxedText*>(args->get(i)))
            CCCommonUtils::StringReplace(object, "{" + std::to_string(i) + "}", args->getText(i));
    FBUtilies::fbPostMethod(share->getText("method"), objectType, object, "", "", share->getText("ref"));
}
