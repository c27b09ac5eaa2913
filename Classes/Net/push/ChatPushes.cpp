/*
 * Takes in chat lines, chat bans and chat room events. A chat line may first roll across the
 * screen and then goes to ChatController if it is to be heard; a ban marks messages already in the
 * chat lists. A room event is parsed by MailController, handed to the native mail view when that
 * is enabled, and announced to the game's own views unless the chat is showing.
 */
#include "Net/push/ChatPushes.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Net/push/PushBase.h"
#include "controller/ChatController.h"
#include "controller/MailController.h"
#include "model/ChatHistory.h"
#include "model/ChatMailInfo.h"
#include "model/GlobalData.h"
#include "model/MailInfo.h"
#include "model/RoomEventKind.h"
#include "model/ServerTime.h"
#include "model/StoredMails.h"
#include "view/guiExt/FlySystemUpdateHint.h"
#include "view/popup/mail/ReportParts.h"

namespace
{
/** An alliance that looks for members rolls by on top of the screen, too. */
void announceAlliance(ValueDict* message)
{
    // In milliseconds, like the end time below: 59 seconds from now.
    constexpr double shownFor = 59000;
    if (message->has("inviteAlliance"))
    {
        // Written into the message itself, so the chat list later receives this text as well. The
        // translation is emptied because it belonged to the replaced text.
        message->set("msg", textWithNames("115261", {message->getText("inviteAlliance")}));
        message->set("translationMsg", "");
    }
    CCCommonUtils::flySystemUpdateHint(serverTime() * 1000.0 + shownFor, true, message->getText("msg"),
                                       FlyHintType::chat);
}
} // namespace

void ChatPush::handleResponse(ValueDict* push)
{
    ValueDict* message = push->dict("params");
    // This local name hides the notice function post() within the handler.
    const int post = message->getInt("post");
    // Comes before the filter below, so the banner appears even when the line is not taken into
    // the chat.
    if (post == ChatInfo::allianceShare)
        announceAlliance(message);
    if (message->has("type") && isHeard(post, message->getText("senderUid")))
        ChatController::getInstance()->receiveChat(message);
}

void ChatBanPush::handleResponse(ValueDict* push)
{
    const ValueDict* ban = push ? push->getDict("params") : nullptr;
    if (!ban)
        return;
    ChatController* chat = ChatController::getInstance();
    // Both lists are marked, since the banned player may have written in either.
    for (ChatInfos* messages : {&chat->m_countryList, &chat->m_allianceList})
        chat->markBan(*messages, ban->getText("uid"), ban->getText("banGmName"), worldTimeIn(ban, "banTime"));
    post(received);
}

void ChatRoomMsgPush::handleResponse(ValueDict* push)
{
    using Service = ChatServiceGlintbox;
    MailController* mails = MailController::getInstance();
    ValueDict* params = push ? push->getDict("params") : nullptr;
    const std::string roomId = params ? params->getText("roomId") : "";
    // Without a room id there is nothing to file the event under, and with chat rooms switched off
    // it is dropped.
    if (roomId.empty() || !mails->getChatRoomEnable())
        return;
    const ValueDict* body = params->getDict("body");
    const int kind = body ? body->getInt("type") : RoomEventKind::unknown;
    // Only spoken lines of a shielded player are dropped; other events from that player still
    // change the room.
    if (kind == RoomEventKind::spoke &&
        GlobalData::shared()->chatShieldInfo.isShield(params->getText("senderUid")))
        return;

    MailDialogInfo* message = mails->parseChatRoomDic(params, true, false, true);
    MailInfo* room = storedMail(roomId);
    if (kind == RoomEventKind::founded)
        mails->getChatRoomIdArray()->add(roomId);
    // The native record needs both the parsed message and its stored room.
    if (message && room && Service::enableNativeMail)
    {
        ValueArray* records = ValueArray::create();
        records->add(ChatMailInfo::create(room, message, true, WindowChannel::chatRoom));
        mails->notifyMailMsgToAndroid(records, roomId, params->getText("name"), false);
        // A missing body leaves the kind at unknown, so the body is there to be read in this
        // branch.
        if (kind == RoomEventKind::renamed)
            Service::notifyChatRoomNameChanged(body->getText("msg"));
        if (const std::string founder = params->getText("founder"); !founder.empty())
            Service::setChatRoomFounder(roomId, founder);
    }
    // The data is already updated at this point; only the notices to the game's own views are held
    // back.
    if (Service::isChatShowing)
        return;
    if (kind == RoomEventKind::founded)
        post(MailController::mailSent);
    post(MailController::mailListChange);
    post(MailController::conversationChange);
}

static const PushRoutes routes = {
    {"push.chat", ChatPush::handleResponse},
    {"push.chat.ban", ChatBanPush::handleResponse},
    {"push.chat.room.msg", ChatRoomMsgPush::handleResponse},
};
