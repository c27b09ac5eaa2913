/*
 * Turns what a player does with a message or another player into commands, and handles the
 * replies. Bans, blocks and reports of pictures are simply sent. Where a reply needs more than it
 * brings, the ids or the name are kept in members before sending, and the success callback uses
 * and then clears them. Player data takes a longer way: each record is rewritten for the native
 * window, cached by uid and staged in batches.
 */
#include "controller/ChatController.h"

#include "Ext/Batches.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Net/NetController.h"
#include "Net/command/AllianceJoinCommands.h"
#include "Net/command/ChatLookupCommands.h"
#include "Net/command/ChatModerationCommands.h"
#include "Net/command/MailReadCommands.h"
#include "Net/command/ProfileCommands.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "engine/action/CallActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"
#include "model/MailType.h"
#include "view/popup/chat/ChatLinks.h"
#include "view/popup/equipment/EquipInfoView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/lord/RoleInfoView.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/Request.h"

// Bans and blocks

int ChatController::getBanTime(int index)
{
    constexpr int hour = 3600;
    // Place 0 gives 3600 seconds and place 3 gives 14400; a place outside the list gives 0.
    return index >= 0 && index < 4 ? (index + 1) * hour : 0;
}

void ChatController::markBan(ChatInfos& messages, const std::string& uid, const std::string& moderator,
                             int worldTime)
{
    // The ban is noted on each message, so all of the sender's must be changed. Messages added to
    // the list later are not touched by this call.
    for (ChatInfo& message : messages)
        if (message.senderUid == uid)
        {
            message.banGmName = moderator;
            message.banTime = worldTime;
        }
}

void ChatController::banPlayer(const std::string& uid, int timeIndex)
{
    const int seconds = getBanTime(timeIndex);
    LOG_HERE("banTime : %d", seconds);
    // The command never carries a ban of 0 seconds: place 2 sends 10800, while place 7 yields 0
    // and falls back to the 3600 of the first place.
    if (!uid.empty())
        (new ChatBanCommand(uid, seconds == 0 ? getBanTime(0) : seconds))->sendAndRelease();
}

void ChatController::unBanPlayer(const std::string& uid)
{
    if (!uid.empty())
        (new ChatUnBanCommand(uid))->sendAndRelease();
}

void ChatController::shieldPlayer(const std::string& uid)
{
    if (!uid.empty())
        (new ChatLockCommand(uid))->sendAndRelease();
}

void ChatController::unShieldPlayer(const std::string& uid, const std::string& name)
{
    const ChatShieldInfo& blocked = GlobalData::shared()->chatShieldInfo;
    // The server is told the id of the block itself, which is looked up by the player's uid, so
    // the player must be in the list of the blocked. The name is only checked, not sent.
    if (!uid.empty() && !name.empty() && blocked.isShield(uid))
        (new ChatUnLockCommand(blocked.getUuid(uid)))->sendAndRelease();
}

// Other players

void ChatController::getMultiUserInfo(const std::vector<std::string>& uids)
{
    LOG_INFO("getMultiUserInfo");
    // A request made while the network is busy is dropped, not queued, because it would run into a
    // timeout. Whoever needs the data has to ask again.
    if (NetController::shared()->isProcessing())
        LOG_INFO("isProcessing 会导致超时");
    else
        (new GetMultiUserInfoCommand(uids))->sendAndRelease();
}

/** As the native window reads a player: the server's key and the window's. */
static ValueDict* windowUser(const ValueDict* record)
{
    constexpr const char* texts[][2] = {{"uid", "uid"},
                                        {"allianceId", "allianceId"},
                                        {"name", "userName"},
                                        {"pic", "headPic"},
                                        {"abbr", "asn"}};
    constexpr const char* numbers[][2] = {
        {"rank", "allianceRank"}, {"picVer", "headPicVer"},
        {"gmFlag", "mGmod"},      {"lastUpdateTime", "lastUpdateTime"},
        {"vipLevel", "vipLevel"}, {"vipEndTime", "vipEndTime"},
        {"serverId", "serverId"}, {"crossFightSrcServerId", "crossFightSrcServerId"}};
    ValueDict* user = ValueDict::create();
    // Fields that the record lacks stay out of the result, instead of reaching the window as an
    // empty text or 0.
    for (const auto& [key, windowKey] : texts)
        if (record->has(key))
            user->set(windowKey, record->getText(key));
    for (const auto& [key, windowKey] : numbers)
        if (record->has(key))
            user->set(windowKey, static_cast<int>(record->getLong(key)));
    return user;
}

void ChatController::getMultiUserInfoCallback(ValueDict* params)
{
    constexpr int batchSize = 20;
    LOG_INFO("getMultiUserInfoCallback");
    ValueArray* users = ValueArray::create();
    for (const ValueDict* record : params->records("uids"))
    {
        ValueDict* user = windowUser(record);
        // Without a uid there is no key for the cache, but the player still goes to the window
        // with the others.
        if (const std::string uid = user->getText("uid"); !uid.empty())
            m_userInfoCache->set(uid, user);
        users->add(user);
    }
    LOG_INFO("memberArr->count():%d", users->count());
    // A reply of 45 players is staged as 20, 20 and 5; an empty one stages nothing and leaves the
    // index where it was.
    if (users->count() > 0)
        for (ValueArray* batch : batchesOf(users, batchSize))
            stageUserInfo(batch);
}

void ChatController::stageUserInfo(ValueArray* users)
{
    // Player data has its own counter, apart from that of the chat messages. As there, the batch
    // is stored before its index is announced.
    int& index = ChatServiceGlintbox::m_curUserInfoIndex;
    m_userInfoStage->set(index, users);
    ChatServiceGlintbox::notifyUserInfo(index);
    ++index;
}

void ChatController::reportCustomHeadPic(const std::string& uid)
{
    LOG_HERE("uid:%s", uid.c_str());
    (new ReportCustomHeadPicCommand(uid))->sendAndRelease();
}

void ChatController::testMailCommand()
{
    (new ChatTestCommand())->sendAndRelease();
}

void ChatController::sendMail(const std::string& name, const std::string& uid)
{
    MailController::getInstance()->openMailDialogViewFirst(name, uid, "", 0);
}

void ChatController::showPlayerInfo(const std::string& uid)
{
    // Others are looked up by uid; the player's own panel opens at once from the data at hand.
    if (uid != player().uid)
    {
        RoleInfoView::createInfoByUid(uid);
        return;
    }
    // Has to come before the panel opens, or the panel would be removed together with the other
    // popups.
    if (!ChatServiceGlintbox::isChatDialogNeedBack)
        PopupViewController::getInstance()->removeAllPopupView();
    openPanel(RoleInfoView::create(&player(), 1, "", "", ""));
}

// Reports and equipment

void ChatController::viewBattleReport(const std::string& uid, const std::string& reportId)
{
    // Kept before the request goes out, since the callback receives only the result. There is one
    // pair for battle reports, so the ids of the latest request count.
    m_battleReportId = reportId;
    m_battleReportPlayerUid = uid;
    request(this, new MailReadCommand(reportId, std::to_string(MailType::battleReport)))
        .waitOnScreen()
        .then(&ChatController::viewBattleReportSuccess);
}

void ChatController::viewBattleReportSuccess(RefObject* result)
{
    // The ids are handed over before they are cleared; the opened report needs both.
    openSharedBattle(result, m_battleReportId, m_battleReportPlayerUid, false);
    m_battleReportId.clear();
    m_battleReportPlayerUid.clear();
}

void ChatController::viewDetectReport(const std::string& uid, const std::string& reportId)
{
    LOG_INFO("detectReportUid :%s\n", reportId.c_str());
    LOG_INFO("uid :%s\n", uid.c_str());
    UIComponent::getInstance()->loadMailResource();
    m_detectReportId = reportId;
    m_detectReportPlayerUid = uid;
    auto* command = new MailReadCommand(reportId, std::to_string(MailType::scoutReport));
    // Marks the request as coming from the chat, which the one for battle reports does not do.
    command->setFromChat();
    // Callbacks are set before sendAndRelease, as that call gives up the command and the pointer
    // must not be used after it.
    command->setSuccessCallback(ObjectCallback::create(this, &ChatController::viewDetectReportSuccess));
    command->sendAndRelease();
}

void ChatController::viewDetectReportSuccess(RefObject* result)
{
    LOG_INFO("viewDetectReportSuccess");
    LOG_INFO("m_detectReportPlayerUid :%s\n", m_detectReportPlayerUid.c_str());
    LOG_INFO("m_detectReportId :%s\n", m_detectReportId.c_str());
    // Scout reports have their own pair of ids, so a battle report under way does not disturb
    // them.
    openSharedScouting(result, m_detectReportId, m_detectReportPlayerUid, false);
    m_detectReportId.clear();
    m_detectReportPlayerUid.clear();
}

void ChatController::viewEquipment(const std::string& itemId)
{
    LOG_HERE("equipId:%s", itemId.c_str());
    // The id comes from the message as text, while the view takes a number.
    openPopup(EquipInfoView::createWithEquipId(wholeOf(itemId)));
}

// Alliances

void ChatController::joinAnnounceInvitation(const std::string& allianceId)
{
    auto* command = new ApplyAllianceCommand(allianceId);
    command->setSuccessCallback(ObjectCallback::create(this, &ChatController::joinAnnounceInvitationSuccess));
    command->sendAndRelease();
}

void ChatController::joinAnnounceInvitationSuccess(RefObject* /*result*/)
{
    // Success is all that the window needs to know, so the result is not read.
    ChatServiceGlintbox::onJoinAnnounceInvitationSuccess();
}

void ChatController::inviteJoinAlliance(const std::string& uid, const std::string& name)
{
    // The command takes only the uid, but the announcement after it needs the name.
    m_inviteName = name;
    auto* command = new InvitesAllianceCommand(uid);
    command->setSuccessCallback(ObjectCallback::create(this, &ChatController::inviteFunc));
    command->sendAndRelease();
}

void ChatController::inviteFunc(RefObject* /*result*/)
{
    // Reached only on success, so a failed invitation is not announced. If purgeData has emptied
    // the name meanwhile, announceInvitation returns without sending.
    announceInvitation(m_inviteName);
    m_inviteName.clear();
}

void ChatController::announceInvitation(const std::string& name)
{
    constexpr int allianceNotice = 2;
    constexpr const char* textId = "115182";
    if (name.empty())
        return;
    // The finished line goes out together with the text id and the name, from which each reader's
    // own wording is made. The part in brackets stands only in the line. Its brackets also keep
    // the line from counting as blank in sendCountryChat.
    const std::string line = textWithNames(textId, {name}) + "  (" + localText("115181") + ")";
    LOG_INFO("invite %s", line.c_str());
    ValueArray* arguments = ValueArray::create();
    arguments->add(name);
    sendCountryChat(line.c_str(), ChatInfo::allianceChat, allianceNotice, "", textId, arguments);
}

// The uid is that of a player, not of an alliance. His data is fetched first, and the callback
// opens the alliance found in it; no request to join is sent from here.
void ChatController::joinAlliance(const std::string& uid)
{
    auto* command = new GetUserInfoCommand(uid);
    command->setSuccessCallback(ObjectCallback::create(this, &ChatController::joinAllianceCallback));
    command->sendAndRelease();
}

void ChatController::joinAllianceCallback(RefObject* result)
{
    openAllianceOf(result, false);
}

void ChatController::joinAllianceBtnClick()
{
    LOG_INFO("ChatController::joinAllianceBtnClick");
    openAllianceFinder();
}
