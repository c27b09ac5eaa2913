/*
 * Sends chat lines and paid notices, then turns the server's answer into messages on screen and
 * changes to the player's stock. A chat line keeps its kind of post, and that kind decides whether
 * a refusal or a silent server is shown and which hint confirms success. A notice keeps how it was
 * paid for, so that an item is taken off only once the server has agreed. In both, an `errorCode`
 * in the reply marks a refusal, and the caller's fail or success callback comes last.
 */
#include "Net/command/CountryChatCommand.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"

// The kind of post is sent to the server and also kept, because the reply handlers choose their
// texts by it. `dialog` and `msgarr` are optional and are left out of the request when empty or
// null.
CountryChatCommand::CountryChatCommand(const std::string& cmd, const std::string& msg, int post,
                                       const std::string& sendLocalTime, const std::string& dialog,
                                       ValueArray* msgarr)
    : CommandBase(cmd), m_post(post)
{
    putParam("msg", msg);
    putParam("lang", CCCommonUtils::getLanguage());
    putParam("post", post);
    putParam("sendLocalTime", sendLocalTime);
    if (!dialog.empty())
        putParam("dialog", dialog);
    if (msgarr)
        putParam("msgarr", msgarr);
    if (post == ChatInfo::allianceShare) // which costs gold
        once("msg");
}

// Claims replies to the two chat commands and returns false for others. A null reply yields an
// empty key, which matches neither, so it is turned away before its parameters are looked at.
bool CountryChatCommand::handleRecieve(ValueDict* reply)
{
    const std::string key = reply ? reply->getText("cmd") : "";
    if (key != toKingdom && key != toAlliance)
        return false;
    ValueDict* params = paramsOf(reply);
    if (params->has("errorCode"))
    {
        showRefusal(params);
        callFail(NetResult::createWithFail(params));
    }
    else
    {
        confirm(params);
        callSuccess(NetResult::createWithSuccess(params));
    }
    return true;
}

/** What the game itself tells of an alliance, or of a piece that was forged, is no word of the player's. */
bool CountryChatCommand::isOfPlayer() const
{
    // Depends on the order of the enum: whatever stands at or after `allianceShare` counts as the
    // player's, except `equipmentShare`. A kind added at the end is therefore treated as the
    // player's own.
    const bool isShare = m_post >= ChatInfo::allianceShare && m_post != ChatInfo::equipmentShare;
    return m_post == ChatInfo::ownWords || isShare;
}

// A post that the game made by itself fails silently, since the player did not ask for it and
// would not understand the message.
void CountryChatCommand::handleNoReply()
{
    if (isOfPlayer())
        CommandBase::handleNoReply();
}

void CountryChatCommand::showRefusal(const ValueDict* params) const
{
    constexpr const char* banned = "105201";
    const std::string code = params->getText("errorCode");
    // A ban is told whatever the kind of post, with the name from the reply and the time left.
    // `banTime` is divided by 1000 to get seconds, so 1700000000000 becomes 1700000000 before the
    // difference is taken. Other refusals are shown only for the player's own posts.
    if (code == banned)
        CCCommonUtils::flyText(
            localText(banned, {params->getText("banGmName"),
                               CC_SECTOA(secondsUntil(params->getDouble("banTime") / 1000))}),
            {255, 0, 0});
    else if (isOfPlayer())
        CCCommonUtils::flyText(localText(code), {255, 0, 0});
}

void CountryChatCommand::confirm(const ValueDict* params) const
{
    switch (m_post)
    {
    case ChatInfo::allianceShare:
        hint("115264");
        // Reads straight into the player's gold, and listeners are told only when `read` reports
        // success.
        if (params->read("gold", player().gold))
            post(ResourceInfo::resourcesUpdate);
        break;
    case ChatInfo::battleReportShare:
    case ChatInfo::scoutReportShare:
        hint("115275");
        break;
    case ChatInfo::rallyCall:
        hint("7100272");
        break;
    default:
        break;
    }
}

NoticeChatCommand::NoticeChatCommand(const std::string& msg, bool usePoint, int itemId,
                                     const std::string& sendLocalTime)
    : CommandBase("chat.notice"), m_usePoint(usePoint), m_itemId(itemId)
{
    putParam("msg", msg);
    putParam("usePoint", usePoint ? 1 : 0);
    putParam("itemId", std::to_string(itemId));
    putParam("sendLocalTime", sendLocalTime);
}

// A refusal returns before gold or items are touched, so a notice that was turned down changes
// nothing in the local stock.
void NoticeChatCommand::takeAnswer(ValueDict* params)
{
    if (params->has("errorCode"))
    {
        // An `errorCode` that is present but empty shows no text, yet still counts as a failure
        // below.
        if (const std::string code = params->getText("errorCode"); !code.empty())
            showRefusal(code, params);
        callFail(NetResult::createWithFail(params));
        return;
    }
    // A reply without gold leaves the displayed amount alone instead of setting it to a default.
    if (!params->getText("gold").empty())
        UIComponent::getInstance()->updateGold(params->getInt("gold"));
    std::map<int, ToolInfo>& items = ToolController::getInstance()->m_toolInfos;
    // Applies only when an item paid. `find` is used because indexing the map would insert an
    // empty entry for an unknown id. A count of 5 becomes 4.
    if (const auto item = items.find(m_itemId); !m_usePoint && item != items.end())
        item->second.setCNT(item->second.getCNT() - 1);
    callSuccess(NetResult::createWithSuccess(params));
}

void NoticeChatCommand::showRefusal(const std::string& code, const ValueDict* params)
{
    constexpr const char* banned = "105334";
    if (code != banned)
    {
        CCCommonUtils::flyText(localText(code), {255, 0, 0});
        return;
    }
    // The controller is given the moment the ban ends, in seconds, while the dialog shows the
    // seconds that remain.
    const double end = params->getDouble("noticeBanTime") / 1000;
    ChatController::getInstance()->setNoticeBanTime(end);
    const int left = secondsUntil(end);
    LOG_INFO("errorCode == 105334 lastTime:%d", left);
    YesNoDialog::showYesDialog(localText(banned) + "\n" + localText("105335") + CC_SECTOA(left));
}
