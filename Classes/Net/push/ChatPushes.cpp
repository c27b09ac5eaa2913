#include "Net/push/ChatPushes.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Net/push/PushBase.h"
#include "controller/ChatController.h"
#include "engine/base/Log.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "view/guiExt/FlySystemUpdateHint.h"
#include "view/popup/mail/ReportParts.h"

namespace
{
/** An alliance that looks for members rolls by on top of the screen, too. */
void announceAlliance(ValueDict* message)
{
    constexpr double shownFor = 59000;
    if (message->has("inviteAlliance"))
    {
        message->set("msg", textWithNames("115261", {message->getText("inviteAlliance")}));
        message->set("translationMsg", "");
    }
    GlobalData* game = GlobalData::shared();
    CCCommonUtils::flySystemUpdateHint(game->renewTime(game->getWorldTime() * 1000.0) + shownFor, true,
                                       message->getText("msg"), FlyHintType::chat);
}
} // namespace

void ChatPush::handleResponse(ValueDict* push)
{
    ValueDict* message = CCCommonUtils::castDict(push->get("params"));
    const int post = message->getInt("post");
    if (post == ChatInfo::allianceShare)
        announceAlliance(message);
    const bool isBlocked = GlobalData::shared()->chatShieldInfo.isShield(message->getText("senderUid"));
    if (message->has("type") && (post == ChatInfo::notice || !isBlocked))
        ChatController::getInstance()->receiveChat(message);
}

void ChatBanPush::handleResponse(ValueDict* push)
{
    const ValueDict* ban = push ? push->getDict("params") : nullptr;
    if (!ban)
        return;
    ChatController* chat = ChatController::getInstance();
    for (ChatInfos* messages : {&chat->m_countryList, &chat->m_allianceList})
        chat->markBan(*messages, ban->getText("uid"), ban->getText("banGmName"),
                      getWorldTime(ban, "banTime"));
    post(received);
}

void ChatRoomMsgPush::handleResponse(ValueDict* /*message*/)
{
    PENDING();
}

static const PushRoutes routes = {
    {"push.chat", ChatPush::handleResponse},
    {"push.chat.ban", ChatBanPush::handleResponse},
    {"push.chat.room.msg", ChatRoomMsgPush::handleResponse},
};
