/*
 * Builds the window's message either from a chat message or from a mail together with one entry of
 * its conversation. Both create functions return an autoreleased object whose private constructor
 * copies the values over. For a mail, the entry's sender and type choose one of three present
 * functions, which fill in the sender. The custom portrait is looked up only after that, since it
 * needs uid and headPicVer.
 */
#include "model/ChatMailInfo.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/ZVUrlImageCache.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "engine/base/Log.h"
#include "engine/files/CCFileUtils.h"
#include "model/ChatInfo.h"
#include "model/GlobalData.h"
#include "model/MailDialogInfo.h"
#include "model/MailInfo.h"
#include "model/NameAndPortrait.h"
#include "view/popup/offers/VipUtil.h"

// From the chat

ChatMailInfo* ChatMailInfo::create(const ChatInfo& info, bool isNew)
{
    auto* message = new ChatMailInfo(info, isNew);
    // Gives up the reference from `new` to the pool, so a caller that keeps the message must hold
    // one of its own.
    message->autorelease();
    return message;
}

ChatMailInfo::ChatMailInfo(const ChatInfo& info, bool isNew)
{
    headPic = portraitOrDefault(info.senderPic);
    headPicVer = info.senderPicVer;
    // Here the level is set into a text, while messages from mails carry the bare number.
    if (info.vip > 0)
        vip = localText("103001", {std::to_string(info.vip)});
    timeText = CCCommonUtils::timeStampToDHM(info.time);
    createTime = info.time;
    isSelfMsg = info.senderUid == player().uid;
    isNewMsg = isNew;
    // Another type, such as the comment board, keeps WindowChannel::none.
    if (info.type == ChatInfo::kingdomChat)
        channelType = WindowChannel::kingdom;
    else if (info.type == ChatInfo::allianceChat)
        channelType = WindowChannel::alliance;
    msg = info.msg;
    asn = info.asn;
    post = info.post;
    allianceId = info.allianceId;
    reportUid = info.reportUid;
    equipId = info.equipId;
    detectReportUid = info.detectReportUid;
    originalLang = info.originalLang;
    itemId = info.itemId;
    sendLocalTime = info.sendLocalTime;
    lastUpdateTime = info.lastUpdateTime;
    translateMsg = info.translationMsg;
    name = info.senderName;
    uid = info.senderUid;
    gmod = info.gmFlag;
    sequenceId = info.seqId;
    // Needs msg and equipId to be copied already, because it replaces the one by means of the
    // other.
    if (post == ChatInfo::equipmentShare && equipId > 0)
        nameEquipment();
    findCustomPortrait();
}

/** The window knows no equipment: it gets "quality|name". */
void ChatMailInfo::nameEquipment()
{
    const auto& kinds = EquipmentController::getInstance()->m_equipInfos;
    const auto kind = kinds.find(equipId);
    // Colour 3 and the name "Sword" give "3|Sword". For an unknown kind or an empty name, msg
    // stays as it was sent.
    if (kind != kinds.end() && !kind->second.name.empty())
        msg = std::to_string(kind->second.color) + "|" + kind->second.name;
}

// From a conversation or a chat room

ChatMailInfo* ChatMailInfo::create(MailInfo* mail, MailDialogInfo* dialog, bool isNew, int channelType)
{
    auto* message = new ChatMailInfo(*mail, *dialog, isNew, channelType);
    message->autorelease();
    return message;
}

ChatMailInfo::ChatMailInfo(const MailInfo& mail, const MailDialogInfo& dialog, bool isNew, int channel)
{
    timeText = CCCommonUtils::timeStampToDHM(dialog.createTime);
    createTime = dialog.createTime;
    mailId = dialog.uid;
    mailFromName = mail.fromName;
    // An entry without a sender's uid never counts as the player's by uid, even while the player's
    // own is empty; its type must tell.
    const bool isOwn = !dialog.fromUid.empty() && dialog.fromUid == player().uid;
    // Asked before the room, so that the player's own words there are presented from the player's
    // current record.
    if (isOwn || dialog.type == MailType::sent || dialog.type == MailType::moderatorSent)
        presentPlayer(mail);
    else if (dialog.type == MailType::chatRoom)
        presentRoomMember(mail, dialog);
    else
        presentPartner(mail, dialog);
    findCustomPortrait();

    // Only some mails have a scout report, so the pointer may be null.
    if (mail.detectReport)
        detectReportUid = mail.detectReport->getText("id");
    isNewMsg = isNew;
    msg = dialog.contents;
    channelType = channel;
    translateMsg = dialog.translationMsg;
    // The moderator's type wins over the notice flag when an entry has both.
    if (MailType::isModerator(dialog.type))
        post = moderatorMessage;
    else
        post = dialog.tipFlag == MailDialogInfo::roomNotice ? roomNotice : ordinary;
    reportUid = mail.reportUid;
    originalLang = dialog.originalLang;
    sendLocalTime = dialog.sendLocalTime;
    sequenceId = dialog.seqId;
    lastUpdateTime = dialog.lastUpdateTime;
}

void ChatMailInfo::presentPlayer(const MailInfo& mail)
{
    constexpr int leastVipPoints = 500;
    isSelfMsg = true;
    headPic = player().pic;
    headPicVer = player().picVer;
    name = player().name;
    uid = player().uid;
    gmod = player().gmFlag;
    allianceId = player().allianceInfo.uid;
    asn = player().allianceInfo.abbr;
    // With 499 points vip stays empty; from 500 on it is the level that the points give.
    if (player().vipPoints >= leastVipPoints)
        vip = std::to_string(VipUtil::getVipLevel(player().vipPoints));
    channelId = mail.fromUid;
}

void ChatMailInfo::presentRoomMember(const MailInfo& room, const MailDialogInfo& dialog)
{
    channelId = room.chatRoomId;
    uid = dialog.fromUid;
    // The constructor has set it from the entry before; a room's message goes without.
    mailId.clear();
    headPic = dialog.pic;
    headPicVer = dialog.picVer;
    name = dialog.fromName;
    allianceId = dialog.allianceId;
    asn = dialog.asn;
    // An end equal to the present time counts as over, and vip stays empty.
    if (dialog.vipEndTime > worldTime())
        vip = std::to_string(dialog.vip);
}

void ChatMailInfo::presentPartner(const MailInfo& mail, const MailDialogInfo& dialog)
{
    uid = mail.fromUid;
    // For other types channelId stays empty.
    if (dialog.type == MailType::received || dialog.type == MailType::toAlliance)
        channelId = mail.fromUid;
    // The portrait and name come from the mail, not from the entry as in a room.
    headPic = mail.pic;
    headPicVer = mail.picVer;
    name = mail.senderName;
    allianceId = mail.allianceId;
}

void ChatMailInfo::findCustomPortrait()
{
    // Without a uid or a custom version, the three custom fields keep their defaults.
    if (uid.empty() || !CCCommonUtils::isUseCustomPic(headPicVer))
        return;
    customHeadPicUrl = CCCommonUtils::getCustomPicUrl(uid, headPicVer);
    LOG_INFO("customHeadPicUrl %s", customHeadPicUrl.c_str());
    if (customHeadPicUrl.empty())
        return;
    customHeadPic = ZVUrlImageCache::shared()->getCachePath(customHeadPicUrl);
    // The path is kept even when the file isn't there yet; this flag tells the two cases apart.
    customHeadPicExists = CCFileUtils::shared()->isFileExist(customHeadPic);
    LOG_INFO("customHeadPic %s", customHeadPic.c_str());
}
