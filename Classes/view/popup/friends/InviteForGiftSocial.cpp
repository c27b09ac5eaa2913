/*
 * Covers the social side of the invitation popup: sharing the invite code or link, logging in to
 * and binding a Facebook account, and taking in requests and friend lists. The work goes in steps:
 * a handler starts an outside call, and a later notice, registered in the constructor, brings the
 * next handler into play. Incoming requests gather in m_requestData, their senders are checked by
 * the server, and only the kept ones move on to m_requestList, which feeds the table.
 * m_seenRequestIds carries the senders already looked up from one round to the next.
 */
#include "BuildSettings.h"
#include "Ext/CCDevice.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/Joined.h"
#include "Ext/ScalarIn.h"
#include "Ext/SocialAccount.h"
#include "Ext/SocialFriends.h"
#include "Net/command/GoldMineCommands.h"
#include "controller/BranchController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/files/JsonItem.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "view/popup/friends/InvitationMethodView.h"
#include "view/popup/friends/InviteForGiftView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Request.h"

#include <algorithm>

namespace
{
// The view goes on hearing notices while another popup covers it, so the login handlers ask this
// before acting for the gift page. The cast gives null, and so false, for any other kind of popup.
bool isInvitingPopupOnTop()
{
    return dynamic_cast<InviteForGiftView*>(PopupViewController::getInstance()->getCurrentPopupView());
}

/** Whatever the server puts between them. */
std::set<std::string> idsIn(const std::string& text)
{
    std::set<std::string> ids;
    for (auto at = text.begin(); at != text.end();)
    {
        const auto isDigit = [](char c) { return c >= '0' && c <= '9'; };
        at = std::find_if(at, text.end(), isDigit);
        // Both searches stop at the end of the text, so a text without digits yields an empty set.
        // "12, 345;12" is cut into 12, 345 and 12, and the set keeps 12 and 345.
        const auto end = std::find_if_not(at, text.end(), isDigit);
        if (at != end)
            ids.emplace(at, end);
        at = end;
    }
    return ids;
}

void addAll(ValueArray* to, const ValueArray* friends)
{
    for (ValueDict* record : recordsOf(friends))
        to->add(record);
}
} // namespace

// Ways to invite

void InviteForGiftView::copyToSend(const std::string& text)
{
    CCDevice::clipboardSetText(text);
    openPopup(InvitationMethodView::create(text));
}

void InviteForGiftView::onCopyClick(RefObject* /*sender*/, unsigned /*event*/)
{
    copyToSend(m_inviteCode);
}

void InviteForGiftView::onJumpBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    FBUtilies::fbShareMessage(localText("10002000", {BuildSettings::storePageUrl, m_inviteCode}),
                              BuildSettings::storePageUrl, "", "");
}

void InviteForGiftView::onBranchBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO("onBranchBtnClick");
    // The code and the device mark travel as one text with a bar between them. The link is not
    // returned here; getBranchUrl takes it up when the "branch" notice comes.
    BranchController::getInstance()->sendToBranch(BranchController::inviteForGift,
                                                  m_inviteCode + "|" + BranchController::getDeviceMark());
}

void InviteForGiftView::getBranchUrl(RefObject* url)
{
    const std::string link = textIn(url);
    LOG_INFO("InviteForGiftView::getBranchUrl url=%s", link.c_str());
    // Without a link there is nothing to share, so the clipboard keeps what it had and no popup
    // opens.
    if (link.empty())
        return;
    // With the switch off the bare link is copied. With it on, the channel decides between a feed
    // dialog and a copied sentence that contains the link.
    if (!GlobalData::shared()->inviteSwitchOn)
        return copyToSend(link);

    // A publishChannel of "amazon" opens the feed dialog, while a channel not listed here gets
    // text 105386 with the link filled in.
    constexpr const char* feedChannels[] = {"market_global", "tstore", "amazon", "nstore", "cafebazaar"};
    if (std::ranges::count(feedChannels, GlobalData::shared()->publishChannel) > 0)
        FBUtilies::fbPublishFeedDialog(
            "Dulm II", localText("105371"), localText("105372"), link,
            std::string(BuildSettings::imageUrl) + "/vrh/img/feed/branch_share.jpg", 0, "");
    else
        copyToSend(localText("105386", {link}));
}

// The account of the social network

void InviteForGiftView::onFacebookClick(RefObject* /*sender*/, unsigned /*event*/)
{
    LOG_INFO("onFacebookClick");
    // offerLogIn hides this node once logging in is no longer offered, and a click that still
    // arrives then must do nothing.
    if (!m_fbNode->isVisible())
        return;
    // endCheck reads this flag: after a click the table is refreshed even if no request was found,
    // so the player sees the tip instead of no reaction.
    m_fbClicked = true;
    if (FBUtilies::fbIsLogin() && !m_boundFbId.empty())
        return FBUtilies::getAppRequestList();
    // A session without a bound account is closed first, so that the new login runs through
    // loginSuccess, where the binding is made.
    if (FBUtilies::fbIsLogin())
        FBUtilies::fbLogout();
    SocialAccount::logIn();
}

void InviteForGiftView::loginSuccess(RefObject* /*uid*/)
{
    // changePage disables the tab of the page on show, so a disabled gift button means the gift
    // page is open.
    const bool isOnGiftPage = !m_giftBtn->isEnabled();
    if (isOnGiftPage && !isInvitingPopupOnTop())
        return;
    const std::string uid = SocialAccount::loggedInId();
    if (uid.empty())
        return FBUtilies::fbLogout();
    // Three cases: no account bound yet, so this one is bound and bindSuccess carries on; another
    // account bound, so the login is undone with a hint; the same account, so the page decides
    // what to fetch.
    if (m_boundFbId.empty())
        SocialAccount::bind(this);
    else if (m_boundFbId != uid)
    {
        hint("107078");
        FBUtilies::fbLogout();
    }
    else if (isOnGiftPage)
        FBUtilies::getAppRequestList();
    else
        FBUtilies::inviteFriends();
}

void InviteForGiftView::bindSuccess(RefObject* /*binding*/)
{
    // An enabled gift tab means another page is open, and there the player goes on to invite
    // friends instead of reading requests.
    if (m_giftBtn->isEnabled())
    {
        GameController::getInstance()->removeWaitInterface();
        FBUtilies::inviteFriends();
    }
    else if (isInvitingPopupOnTop())
        FBUtilies::getAppRequestList();
}

// Who has invited the player there

void InviteForGiftView::getRequestFriends(RefObject* requests)
{
    GameController::getInstance()->removeWaitInterface();
    // A notice that carries no array, null included, falls back on the list kept in UserDefaults.
    if (const auto* list = dynamic_cast<ValueArray*>(requests))
    {
        m_requestData->clear();
        for (ValueDict* record : recordsOf(list))
            takeRequest(record);
    }
    else
        scheduleOnce(&InviteForGiftView::delayShowData, 0.1f);
    // The delay is longer than the 0.1 seconds of delayShowData, so the stored requests are in
    // m_requestData before their senders are collected.
    scheduleOnce(&InviteForGiftView::delayShowAppRequestView, 0.2f);
}

/** Once for each sender. */
void InviteForGiftView::takeRequest(ValueDict* record)
{
    const std::string sender = record->getText("fromId");
    const auto isHis = [&](const ValueDict* other) { return other->getText("fromId") == sender; };
    // Drops records without a sender, senders looked up in an earlier round, and a second request
    // from someone already waiting in this round.
    if (!sender.empty() && !m_seenRequestIds.contains(sender) &&
        std::ranges::none_of(recordsOf(m_requestData), isHis))
        m_requestData->add(record);
}

void InviteForGiftView::delayShowData(float /*seconds*/)
{
    m_requestData->clear();
    const std::string friends = UserDefaults::shared()->getText("appRequestFriends");
    if (!friends.empty())
        LOG_INFO("fb appRequestFriends friends =%s", friends.c_str());
    const JsonRoot list = JsonItem::parse(friends);
    for (int i = 0; i < JsonItem::getSize(list); ++i)
    {
        const JsonItem* item = JsonItem::getItem(list, i);
        // The sender sits in a nested object: {"id":"7","from":{"id":"42","name":"Ann"}} becomes a
        // record with id 7, fromId 42 and fromName Ann.
        const JsonItem* from = JsonItem::getItem(item, "from");
        ValueDict* record = ValueDict::create();
        record->set("id", JsonItem::getText(item, "id"));
        record->set("created_time", JsonItem::getText(item, "created_time"));
        record->set("fromId", JsonItem::getText(from, "id"));
        record->set("fromName", JsonItem::getText(from, "name"));
        takeRequest(record);
    }
    LOG_INFO("fb appRequestFriends m_data =%d", m_requestData->count());
}

void InviteForGiftView::delayShowAppRequestView(float /*seconds*/)
{
    std::vector<std::string> ids;
    for (const ValueDict* record : recordsOf(m_requestData))
        ids.push_back(record->getText("fromId"));
    // Senders 42 and 57 are asked about together as "42,57". With nobody to ask about, the round
    // closes at once without a request.
    if (const std::string all = joined(ids, ","); !all.empty())
        request(this, new FBCheckRequestCommand(all)).then(&InviteForGiftView::getServerCallBack);
    else
        endCheck({});
}

void InviteForGiftView::getServerCallBack(ValueDict* answer)
{
    std::vector<ValueDict*> kept;
    if (answer->has("unknown"))
    {
        // The insert stands before the test for unknown, so unknown senders are marked as seen
        // too. With senders 42 and 57 and "57" in the answer, both are marked but only 42 is kept.
        // An answer lacking this key keeps and marks nobody.
        const std::set<std::string> unknown = idsIn(answer->getText("unknown"));
        // Who has been looked up is not asked about again.
        for (ValueDict* record : recordsOf(m_requestData))
            if (const std::string sender = record->getText("fromId");
                m_seenRequestIds.insert(sender).second && !unknown.contains(sender))
                kept.push_back(record);
    }
    endCheck(kept);
}

void InviteForGiftView::endCheck(const std::vector<ValueDict*>& kept)
{
    GameController::getInstance()->removeWaitInterface();
    // Rows are added to those of earlier rounds, not put in their place; m_seenRequestIds keeps a
    // sender from being added twice.
    for (ValueDict* record : kept)
        m_requestList->add(record);
    if (m_fbClicked || !kept.empty())
        refreshTableView();
    else
        LOG_INFO("no find binding friend");
    // Reset only after the test above has used it, so that a later round not started by a click
    // stays quiet when it finds nothing.
    m_fbClicked = false;
    offerLogIn(false);
}

void InviteForGiftView::refreshTableView()
{
    const bool isEmpty = m_requestList->count() == 0;
    m_tvTipTxt->setVisible(isEmpty);
    if (isEmpty)
        m_tvTipTxt->setString(localText("107104"));
    else
        m_requestTableView->reloadData();
}

// Friends there

void InviteForGiftView::afterGetFriendsInfo(RefObject* friends)
{
    GameController::getInstance()->removeWaitInterface();
    ++m_friendListCount;
    m_installedFriends->clear();
    const auto* list = dynamic_cast<ValueArray*>(friends);
    // The records are copied into the view's own array, whether they came with the notice or were
    // built from the stored friendsInfo.
    addAll(m_installedFriends,
           list ? list : SocialFriends::installed(GlobalData::shared()->friendsInfo, true));
    LOG_INFO("fb m_installData count=%d", m_installedFriends->count());
}

void InviteForGiftView::getInviteFriends(RefObject* friends)
{
    LOG_INFO("fb getInviteFriends");
    ++m_friendListCount;
    m_invitableFriends->clear();
    const auto* list = dynamic_cast<ValueArray*>(friends);
    if (!list)
    {
        // This is a reference, so the assignment below also updates the text held in GlobalData,
        // from which the list is then built.
        std::string& stored = GlobalData::shared()->invitedFriends;
        stored = UserDefaults::shared()->getText(SocialFriends::invitableKey);
        if (!stored.empty())
            LOG_INFO(" inviteFriendsInfo =%s", stored.c_str());
        list = SocialFriends::invitable(stored);
    }
    addAll(m_invitableFriends, list);
}
