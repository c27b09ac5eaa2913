/*
 * Keeps the player's contacts in two dictionaries of FriendInfo by uid and reports changes through
 * notices. The start methods send commands; the end methods take the replies, change the
 * dictionaries and post, and handleResponse does the same for pushes. Which applications the
 * player has seen is stored apart from this in UserDefaults and decides whether hasNewFriendApply
 * goes out. A loaded list also starts the search on the social network: onBindFBCheck sets a
 * timer, getFBwithFBUtilies asks for the list, checkFBFriends sends the ids still unknown, and
 * updateFriendsWithFBinfo stores those found.
 */
#include "controller/FriendsController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/OnlyOne.h"
#include "Net/command/ContactCommands.h"
#include "Net/command/FailureNotice.h"
#include "engine/director/Scheduler.h"
#include "engine/files/JsonItem.h"
#include "engine/files/UserDefaults.h"
#include "model/FriendInfo.h"

#include <algorithm>
#include <utility>

namespace
{
constexpr const char* seenKey = "APPLYING_UID_SEEN"; // each uid with a ";" behind it

// The constructor registers these rows. getFriendDataSuc comes from this class itself, so a loaded
// list, and also updateFriendSendEnergyState, runs onBindFBCheck again.
const struct Notice
{
    const char* name;
    void (FriendsController::*handler)(RefObject*);
} notices[] = {
    {FBUtilies::friendsList, &FriendsController::checkFBFriends},
    {"UserBindOK", &FriendsController::onBindFBCheck},
    {"UserBindCancel", &FriendsController::unBindFBUpdateLocalData},
    {FriendsController::getFriendDataSuc, &FriendsController::onBindFBCheck},
};

OnlyOne<FriendsController> instance;

// True means that the caller has to stop: the reply holds an error, and the player has been told
// of it here.
bool showsError(const ValueDict* data)
{
    if (!data->has("errorCode"))
        return false;
    hint(data->getText("errorCode"));
    return true;
}

// Reads the stored text anew at each call, so a change to the returned list counts only once it
// has gone through saveSeen.
std::vector<std::string> loadSeen()
{
    return CCCommonUtils::splitString(UserDefaults::shared()->getText(seenKey), ";");
}

// Replaces the whole stored text: the uids 7 and 9 become "7;9;", and an empty list leaves an
// empty text.
void saveSeen(const std::vector<std::string>& uids)
{
    std::string text;
    for (const std::string& uid : uids)
        text += uid + ";";
    UserDefaults::shared()->setText(seenKey, text);
    UserDefaults::shared()->flush();
}

/** From the list that came with the notice, else from the one that the shell has stored. */
std::vector<std::string> socialIdsOf(RefObject* friends)
{
    std::vector<std::string> ids;
    // The cast gives null both for a notice without an object and for one with an object of
    // another type. A list that came but is empty still counts: it gives no ids, and the stored
    // one is not read.
    if (const auto* list = dynamic_cast<ValueArray*>(friends))
    {
        for (const ValueDict* entry : recordsOf(list))
            ids.push_back(entry->getText("id"));
        return ids;
    }
    const JsonRoot stored = JsonItem::parse(UserDefaults::shared()->getText("installFriendsInfo"));
    for (int i = 0; i < JsonItem::getSize(stored); ++i)
        ids.push_back(JsonItem::getText(JsonItem::getItem(stored, i), "id"));
    return ids;
}
} // namespace

FriendsController::FriendsController()
{
    for (const Notice& notice : notices)
        CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(this, notice.handler, notice.name);
}

FriendsController* FriendsController::getInstance()
{
    return instance.get([] { return new FriendsController; });
}

void FriendsController::purgeData()
{
    instance.end();
}

// Questions

FriendInfo* FriendsController::findFriend(const std::string& uid) const
{
    // The cast is unchecked, so nothing but a FriendInfo may be put into m_friendDict. That
    // includes those who ask the player, so a result here does not yet mean a friend.
    return uid.empty() ? nullptr : static_cast<FriendInfo*>(m_friendDict->get(uid));
}

// The vector holds bare pointers that don't own the records. Use it up before m_friendDict
// changes.
std::vector<FriendInfo*> FriendsController::getFriends() const
{
    std::vector<FriendInfo*> friends;
    for (const ValueDict::Entry& entry : *m_friendDict)
        friends.push_back(static_cast<FriendInfo*>(entry.value));
    return friends;
}

// Those who ask the player share m_friendDict with the friends, and only their relation tells them
// apart.
std::vector<std::string> FriendsController::getApplicants() const
{
    std::vector<std::string> uids;
    for (const FriendInfo* info : getFriends())
    {
        if (info->relation == FriendInfo::applyingToMe)
            uids.push_back(info->uid);
    }
    return uids;
}

int FriendsController::getContactState(const std::string& uid) const
{
    // m_friendDict is asked first, so its relation wins should a uid stand in both dictionaries. A
    // uid in neither is a stranger. The yes-or-no questions below rest on this order.
    const FriendInfo* info = findFriend(uid);
    if (!info)
        info = static_cast<FriendInfo*>(m_myApplyDict->get(uid));
    return info ? info->relation : FriendInfo::stranger;
}

bool FriendsController::isStranger(const std::string& uid) const
{
    return getContactState(uid) == FriendInfo::stranger;
}

bool FriendsController::isMyPutongFriend(const std::string& uid) const
{
    return getContactState(uid) == FriendInfo::normalFriend;
}

bool FriendsController::isMyStarFriend(const std::string& uid) const
{
    return getContactState(uid) == FriendInfo::starFriend;
}

bool FriendsController::isBeingAppliedByMe(const std::string& uid) const
{
    return getContactState(uid) == FriendInfo::appliedByMe;
}

bool FriendsController::isApplyingMe(const std::string& uid) const
{
    return getContactState(uid) == FriendInfo::applyingToMe;
}

bool FriendsController::isRecruitedFriend(const std::string& uid) const
{
    return getContactState(uid) == FriendInfo::recruited;
}

// Applications in either direction don't count, though findFriend does find those who ask the
// player.
bool FriendsController::isMyFriend(const std::string& uid) const
{
    return isMyPutongFriend(uid) || isMyStarFriend(uid) || isRecruitedFriend(uid);
}

bool FriendsController::isVisited(const std::string& uid) const
{
    const FriendInfo* info = findFriend(uid);
    return !info || info->isVisit;
}

int FriendsController::getFriendlyDegree(const std::string& uid) const
{
    const FriendInfo* info = findFriend(uid);
    return info ? info->intimacy : 0;
}

int FriendsController::getApplyMeNum() const
{
    return static_cast<int>(getApplicants().size());
}

void FriendsController::getNumByGroup(std::map<int, std::pair<int, int>>& counts) const
{
    counts.clear();
    for (const FriendInfo* info : getFriends())
    {
        // The first access to a relation creates the pair 0, 0. Two normal friends of whom one is
        // online end as 1, 2; a relation that nobody has gets no entry. Whoever stands only in
        // m_myApplyDict is not counted.
        auto& [online, all] = counts[info->relation];
        online += info->online > 0 ? 1 : 0;
        ++all;
    }
}

// Requests

void FriendsController::startGetFriendsData()
{
    (new ContactGetCmd)->sendAndRelease();
}

void FriendsController::endGetFriendsData(ValueDict* params)
{
    // Checked before anything is cleared, so a failed reply leaves the former lists in place.
    if (params->has("errorCode") || !params->has("contactList"))
        return;
    // The reply is taken as the full list, so whoever it doesn't name is gone afterwards. Pointers
    // from an earlier findFriend must not be used past this point.
    m_friendDict->clear();
    m_myApplyDict->clear();
    // One notice is enough for a whole load, however many new applications it brings.
    bool hasTold = false;
    for (ValueDict* entry : params->records("contactList"))
    {
        FriendInfo* info = FriendInfo::create(entry);
        if (info->uid.empty())
            continue;
        (info->relation == FriendInfo::appliedByMe ? m_myApplyDict : m_friendDict)->set(info->uid, info);
        // isApplyingMe looks the record up in the dictionaries, so it has to be stored before this
        // question.
        if (!hasTold && isApplyingMe(info->uid) && !bHasInfoInApplySeenLocal(info->uid))
        {
            post(hasNewFriendApply, info->uid);
            hasTold = true;
        }
    }
    // Set before the notice, so that its listeners already find the flag true.
    m_hasFriendsData = true;
    post(getFriendDataSuc);
}

void FriendsController::startApplyFriend(const std::string& uid)
{
    if (uid.empty())
        return;
    // An application that still waits is not sent again; the player gets a hint instead.
    if (m_myApplyDict->has(uid))
        hint("105389");
    else
    {
        auto* apply = new ContactApplyCmd(uid);
        apply->setFailCallback(postWhenFailed(applyFriendFailed));
        apply->sendAndRelease();
    }
}

void FriendsController::endApplyFriend(ValueDict* params)
{
    if (showsError(params))
        return;
    FriendInfo* info = FriendInfo::create(params);
    if (info->uid.empty())
        return;
    // The relation in the reply tells what became of the application: still open, or a friendship
    // at once.
    if (info->relation == FriendInfo::appliedByMe)
    {
        m_myApplyDict->set(info->uid, info);
    }
    else if (info->relation == FriendInfo::normalFriend || info->relation == FriendInfo::starFriend)
    {
        // The other had asked too.
        m_myApplyDict->remove(info->uid);
        // Whoever had asked the player is in m_friendDict already, so that record is changed in
        // place and pointers to it stay good.
        if (FriendInfo* known = findFriend(info->uid))
        {
            known->updateInfo(params);
            hint("132114");
        }
    }
    post(applyFriendSendSuc, info->uid);
}

void FriendsController::startAcceptApply(const std::string& uid)
{
    (new ContactAcceptCmd(uid))->sendAndRelease();
}

void FriendsController::endAcceptApply(ValueDict* params)
{
    if (showsError(params))
        return;
    const std::string uid = params->getText(friendUidKey);
    if (FriendInfo* info = findFriend(uid))
    {
        // The applicant's record becomes a friend's without being replaced; only the relation and
        // the online value are taken from this reply.
        info->relation = FriendInfo::normalFriend;
        info->online = params->getInt("online");
        // Without this, a later application from the same player would count as seen and bring no
        // hasNewFriendApply.
        delInfoFromApplySeenLocal(uid);
        post(acceptFriendApplySuc, uid);
    }
    m_myApplyDict->remove(uid);
}

void FriendsController::startRejectApply(const std::string& uid)
{
    // Refusing and deleting send the same command; the second argument tells them apart, true here
    // and false in startDeleteFriend.
    if (findFriend(uid))
        (new ContactDeleteCmd(uid, true))->sendAndRelease();
}

void FriendsController::endRejectApply(ValueDict* params)
{
    if (showsError(params))
        return;
    const std::string uid = params->getText(friendUidKey);
    m_friendDict->remove(uid);
    delInfoFromApplySeenLocal(uid);
    post(rejectApplySuc, uid);
}

// Unlike its neighbours this doesn't ask findFriend first, so it also sends for somebody who is
// only in m_myApplyDict.
void FriendsController::startDeleteFriend(const std::string& uid)
{
    (new ContactDeleteCmd(uid, false))->sendAndRelease();
}

void FriendsController::endDeleteFriend(ValueDict* params)
{
    if (showsError(params))
        return;
    const std::string uid = params->getText(friendUidKey);
    m_myApplyDict->remove(uid);
    // The notice goes out only if m_friendDict had the player. When just an application of one's
    // own was removed above, nothing is posted.
    if (findFriend(uid))
    {
        m_friendDict->remove(uid);
        post(deleteFriendSuc, uid);
    }
    delInfoFromApplySeenLocal(uid);
}

void FriendsController::startUpToStarFriend(const std::string& uid)
{
    if (findFriend(uid))
        (new ContactFavoCmd(uid))->sendAndRelease();
}

void FriendsController::endUpToStarFriend(ValueDict* params)
{
    takeChange(params, upFriendStarSuc);
}

void FriendsController::startDownToNormalFriend(const std::string& uid)
{
    if (findFriend(uid))
        (new ContactFavoCancelCmd(uid))->sendAndRelease();
}

void FriendsController::endDownToNormalFriend(ValueDict* params)
{
    takeChange(params, downFriendNormalSuc);
}

void FriendsController::startChangeDescription(const std::string& uid, const std::string& text,
                                               ObjectCallback* failed)
{
    // For a uid outside m_friendDict nothing is sent, and the callback is not called either.
    if (!findFriend(uid))
        return;
    auto* change = new ContactDescCmd(uid, text);
    change->setFailCallback(failed);
    change->sendAndRelease();
}

void FriendsController::endChangeDescription(ValueDict* params)
{
    takeChange(params, friendDescChangeSuc);
}

// The common end of raising, lowering and describing a friend. The notice is posted even if the
// friend has left m_friendDict while the command was under way, so a listener must cope with
// findFriend giving null.
void FriendsController::takeChange(ValueDict* params, const char* notice)
{
    if (showsError(params))
        return;
    const std::string uid = params->getText(friendUidKey);
    if (FriendInfo* info = findFriend(uid))
        info->updateInfo(params);
    post(notice, uid);
}

void FriendsController::startVisit(const std::string& uid)
{
    if (findFriend(uid))
        (new ContactVisitCmd(uid))->sendAndRelease();
}

void FriendsController::endVisit(ValueDict* params)
{
    const std::string uid = params->getText(friendUidKey);
    FriendInfo* info = findFriend(uid);
    // The error is asked for first, so the player hears of it even when the friend has gone in the
    // meantime.
    if (showsError(params) || !info)
        return;
    info->updateInfo(params->getDict("contact"));
    hint("friend_txt_visit_succ");
    post("VISITED_FRIEND_END", uid);
}

void FriendsController::updateFriendSendEnergyState(ValueDict* params)
{
    if (!params->has("uids"))
        return;
    const ValueArray* uids = params->getArray("uids");
    // If "uids" is there but is no array, the loop doesn't run, and the notice below is still
    // posted.
    for (int i = 0; uids && i < uids->count(); ++i)
    {
        if (FriendInfo* info = findFriend(uids->getText(i)))
            info->canSend = false;
    }
    post(getFriendDataSuc);
}

// Pushes

void FriendsController::handleResponse(ValueDict* message)
{
    const std::string key = message->getText("cmd");
    ValueDict* params = message->dict("params");
    // An error makes "add" and "change" do nothing, silently, while "up" shows it. There the key
    // is compared before showsError runs, so an error in another push brings no hint.
    const bool hasFailed = message->has("errorCode");
    if (key == "push.contact.accepted")
        takeNewFriend(params, receiveMyApplyAccepted);
    else if (key == "push.contact.apply")
        onApplyPush(params);
    else if (key == "push.contact.delete")
        onDeletePush(params);
    else if (key == "push.contact.up" && !showsError(message))
        onUpPush(params);
    else if (key == "push.contact.add" && !hasFailed)
        takeNewFriend(params, updateFriendsListByFB);
    else if (key == "push.contact.change" && !hasFailed)
        onChangePush(params);
}

// Puts a fresh record in place of any former one, for an accepted application as well as for a
// friend added by the server. An open application in either direction ends with it, hence the
// removals from m_myApplyDict and from the seen ones.
void FriendsController::takeNewFriend(ValueDict* params, const char* notice)
{
    FriendInfo* info = FriendInfo::create(params);
    if (info->uid.empty())
        return;
    m_myApplyDict->remove(info->uid);
    m_friendDict->set(info->uid, info);
    delInfoFromApplySeenLocal(info->uid);
    post(notice);
}

void FriendsController::onApplyPush(ValueDict* params)
{
    FriendInfo* info = FriendInfo::create(params);
    if (info->uid.empty())
        return;
    m_friendDict->set(info->uid, info);
    post(receiveApply, info->uid);
    // With the view open the player sees the application at once, so it is stored as seen.
    // Otherwise hasNewFriendApply follows, unless this uid is already among the seen.
    if (m_isFriendsViewOpen)
        addInfoToApplySeenLocal(info->uid);
    else if (!bHasInfoInApplySeenLocal(info->uid))
        post(hasNewFriendApply, info->uid);
}

void FriendsController::onDeletePush(ValueDict* params)
{
    const std::string uid = params->getText("friendUid");
    if (uid.empty())
        return;
    // The sender may have been a friend, an applicant or somebody the player had asked, so all
    // three places are cleared.
    m_friendDict->remove(uid);
    m_myApplyDict->remove(uid);
    delInfoFromApplySeenLocal(uid);
    post(receiveMeDeleted, uid);
}

void FriendsController::onUpPush(ValueDict* params)
{
    FriendInfo* info = findFriend(params->getText("friendUid"));
    if (!info)
        return;
    // With "contact" the whole record is renewed from it; without it just the visit and the
    // intimacy change.
    if (params->has("contact"))
    {
        info->updateInfo(params->getDict("contact"));
    }
    else
    {
        info->isVisit = params->getInt("isVisit") == 1;
        info->intimacy = params->getInt("intimacy");
    }
    // These three lie in the push itself, beside "contact", so updateInfo has not seen them.
    params->read("evalLevel", info->evalLevel);
    params->read("mainBuildingLevel", info->mainBuildingLevel);
    params->read("allianceId", info->allianceId);
    post(receiveMyApplyAccepted);
}

void FriendsController::onChangePush(ValueDict* params)
{
    // This record serves first to read the uid. It is kept only for a player not yet in
    // m_friendDict; a known one is updated in place.
    FriendInfo* info = FriendInfo::create(params);
    if (info->uid.empty())
        return;
    if (FriendInfo* known = findFriend(info->uid))
        known->updateInfo(params);
    else
        m_friendDict->set(info->uid, info);
    post(updateFriendsListByFB);
}

// The applications that the player has seen

void FriendsController::addInfoToApplySeenLocal(const std::string& uid)
{
    // Keeps a uid from being stored twice, and an empty one from being stored at all.
    if (bHasInfoInApplySeenLocal(uid))
        return;
    std::vector<std::string> seen = loadSeen();
    seen.push_back(uid);
    saveSeen(seen);
}

void FriendsController::delInfoFromApplySeenLocal(const std::string& uid)
{
    std::vector<std::string> seen = loadSeen();
    // std::erase returns how many it removed, so the text is written again only when something has
    // changed.
    if (std::erase(seen, uid) > 0)
        saveSeen(seen);
}

bool FriendsController::bHasInfoInApplySeenLocal(const std::string& uid) const
{
    // An empty uid passes for seen, so no notice is posted for it.
    return uid.empty() || std::ranges::count(loadSeen(), uid) > 0;
}

void FriendsController::resetLocalSeenApply()
{
    saveSeen(getApplicants());
}

void FriendsController::checkHasNewApplyForMe()
{
    // Posts once for each unseen applicant, whereas endGetFriendsData stops at the first.
    for (const std::string& uid : getApplicants())
    {
        if (!bHasInfoInApplySeenLocal(uid))
            post(hasNewFriendApply, uid);
    }
}

// Friends on the social network

void FriendsController::onBindFBCheck(RefObject*)
{
    const bool isBound = !UserDefaults::shared()->getText("facebookUserID").empty();
    // The query comes later from the scheduler, and getFBwithFBUtilies takes itself off at its
    // first call, so one timer leads to one query.
    if (FBUtilies::fbIsLogin() && isBound)
        Scheduler::shared()->schedule(&FriendsController::getFBwithFBUtilies, this, 1800, 1, 5, false,
                                      Scheduler::weak);
}

void FriendsController::getFBwithFBUtilies(float)
{
    Scheduler::shared()->unschedule(&FriendsController::getFBwithFBUtilies, this);
    // Asked again because the player may have logged out while the timer ran.
    if (FBUtilies::fbIsLogin())
        FBUtilies::getFBFriendList();
}

void FriendsController::checkFBFriends(RefObject* friends)
{
    // A list has arrived, so a query that still waits is not needed.
    Scheduler::shared()->unschedule(&FriendsController::getFBwithFBUtilies, this);
    const std::vector<FriendInfo*> known = getFriends();
    std::string unknown;
    for (const std::string& id : socialIdsOf(friends))
    {
        // Leaves out ids that a record in m_friendDict already carries as fbid. With a known and
        // a, b, c in the list, the command gets "b|c".
        if (!id.empty() && std::ranges::count(known, id, &FriendInfo::fbid) == 0)
            unknown += (unknown.empty() ? "" : "|") + id;
    }
    if (!unknown.empty())
        (new ContactFBGetCmd(unknown))->sendAndRelease();
}

void FriendsController::updateFriendsWithFBinfo(ValueDict* params)
{
    if (params->has("errorCode"))
        return;
    const std::vector<ValueDict*> entries = params->records("contactList");
    for (ValueDict* entry : entries)
    {
        FriendInfo* info = FriendInfo::create(entry);
        // The new record takes the place of whatever either dictionary held, so afterwards the uid
        // is not also among those whom the player asked.
        m_myApplyDict->remove(info->uid);
        m_friendDict->remove(info->uid);
        m_friendDict->set(info->uid, info);
    }
    // getFriendDataSuc would be the wrong notice here: it runs onBindFBCheck, which would start
    // the next query, and so on without end.
    if (!entries.empty())
        post(updateFriendsListByFB);
}

void FriendsController::unBindFBUpdateLocalData(RefObject* /*binding*/)
{
    Scheduler::shared()->unschedule(&FriendsController::getFBwithFBUtilies, this);
    // The friends themselves stay and only lose their link. With fbid empty, checkFBFriends counts
    // their ids as unknown after a new binding and asks for them again.
    for (FriendInfo* info : getFriends())
    {
        info->type = 0;
        info->fbid.clear();
    }
}
