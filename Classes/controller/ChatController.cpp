/*
 * Holds the chat messages of the kingdom and the alliance, sends new ones, fetches older ones page
 * by page and passes them to the native window. Sending only issues a command; the lists grow in
 * receiveChat and retRequestChat. Both stage ChatMailInfo records under a running index, tell the
 * window that index and then refresh the line on the display. The length of a list tells which
 * page to ask for next, and a flag for each channel remembers that its history has ended.
 */
#include "controller/ChatController.h"

#include "Ext/Batches.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "Ext/OnlyOne.h"
#include "Net/command/ChatHistoryCommands.h"
#include "Net/command/CountryChatCommand.h"
#include "Net/command/MailSyncCommands.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "controller/MailController.h"
#include "controller/SceneController.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/node/Scene.h"
#include "model/ChatHistory.h"
#include "model/ChatMailInfo.h"
#include "model/GlobalData.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>

namespace
{
// Serves as the length of a requested page, as the mark of a last page and as the batch size for
// the window, so a change affects all three.
constexpr int pageSize = 20;

OnlyOne<ChatController> instance;

// Null counts as blank. Only spaces are looked for, so a tab or a line break makes a text that may
// be sent.
bool isBlank(const char* text)
{
    return !text || std::string_view(text).find_first_not_of(' ') == std::string_view::npos;
}

/** Members of a low rank do not see who leaves. */
bool isHiddenFarewell(const ChatInfo& message)
{
    const int ignoreLevel = rowOf("111000")->getInt("ignoreLevel");
    // With an ignoreLevel of 2, ranks 1 and 2 miss the farewell and rank 3 gets it.
    return message.leaveFlag && player().allianceInfo.rank <= ignoreLevel;
}

void keepNewer(ChatInfo& newest, const ChatInfo& message)
{
    // Compares sequence numbers, not arrival, so a late or repeated message does not displace the
    // newest.
    if (message.seqId > newest.seqId)
        newest = message;
}

/** The display's line: that of the panel, or of the native window. */
void refreshChatLine(int type)
{
    // Nothing is refreshed while the native window is enabled and showing.
    if (!ChatServiceGlintbox::enableNativeChat)
        UIComponent::getInstance()->updateChatInfo(type);
    else if (!ChatServiceGlintbox::isChatShowing)
        UIComponent::getInstance()->refreshChatInfo(type);
}
} // namespace

// Builds the controller on first use, and anew after purgeData.
ChatController* ChatController::getInstance()
{
    return instance.get([] { return new ChatController; });
}

/** What is still under way keeps the old one until it has come, and finds nothing in it. */
void ChatController::purgeData()
{
    // Taken out of the shared place first, so that a call to getInstance from here on gets a fresh
    // controller and not the one being emptied.
    ChatController* old = instance.take();
    if (!old)
        return;
    old->m_translateQueue.clear();
    old->m_countryList.clear();
    old->m_allianceList.clear();
    old->m_inviteName.clear();
    old->release();
}

ChatInfos& ChatController::messagesOf(int type)
{
    if (type == ChatInfo::commentBoard)
        return m_commentList;
    // Every type other than the comment board and the kingdom ends up at the alliance list, so
    // callers check the type where that matters.
    return type == ChatInfo::kingdomChat ? m_countryList : m_allianceList;
}

// The pointer leads into the list itself. Keep the id across changes to the list, not the pointer.
ChatInfo* ChatController::find(int type, int id)
{
    ChatInfos& messages = messagesOf(type);
    const auto found = std::ranges::find(messages, id, &ChatInfo::id);
    return found == messages.end() ? nullptr : &*found;
}

// Sending

bool ChatController::refuseBlank(const char* text)
{
    if (!isBlank(text))
        return false;
    // A scene that is shifted up or down goes back to 0 before the hint appears.
    Scene* scene = Director::shared()->getRunningScene();
    if (scene && scene->getPositionY() != 0)
        scene->setPositionY(0);
    CCCommonUtils::flyHint("icon_Chat.png", localText("105316"), localText("105311"));
    return true;
}

// True says only that the text was not blank: a type other than kingdom or alliance gets no key,
// and no command is sent.
bool ChatController::sendCountryChat(const char* msg, int type, int post, const std::string& sendLocalTime,
                                     const char* dialog, ValueArray* msgarr)
{
    if (refuseBlank(msg))
        return false;
    LOG_INFO("sendCountryChat type :%d", type);
    const char* key = type == ChatInfo::kingdomChat    ? CountryChatCommand::toKingdom
                      : type == ChatInfo::allianceChat ? CountryChatCommand::toAlliance
                                                       : nullptr;
    if (key)
        (new CountryChatCommand(key, msg, post, sendLocalTime, dialog ? dialog : "", msgarr))
            ->sendAndRelease();
    return true;
}

void ChatController::sendNotice(const std::string& msg, int itemId, bool usePoint,
                                const std::string& sendLocalTime)
{
    if (!refuseBlank(msg.c_str()))
        (new NoticeChatCommand(msg, usePoint, itemId, sendLocalTime))->sendAndRelease();
}

// Receiving

void ChatController::receiveChat(ValueDict* params)
{
    const ChatInfo message(params);
    // Dropped before the list, the window and the display, so no trace of it reaches the player.
    if (isHiddenFarewell(message))
        return;
    // A message of another type is kept in neither list, but still goes to the window and posts
    // the update.
    if (message.type == ChatInfo::kingdomChat)
    {
        m_countryList.push_back(message);
        keepNewer(m_lastCountryMsg, message);
        if (message.post == ChatInfo::notice)
            LuaController::getInstance()->addChatNotice(params);
    }
    else if (message.type == ChatInfo::allianceChat)
    {
        m_allianceList.push_back(message);
        keepNewer(m_lastAllianceMsg, message);
    }
    LOG_INFO("receiveChat");
    ValueArray* records = ValueArray::create();
    records->add(ChatMailInfo::create(message, true));
    notifyChatMsgToAndroid(records);
    post(updated);
    // During a battle only the line on the display is left alone; the message is already stored
    // and staged.
    if (SceneController::getInstance()->currentSceneId != SceneController::sceneBattle)
        refreshChatLine(message.type);
}

// History

bool ChatController::sendRequestChat(int type)
{
    LOG_INFO("sendRequestChat type:%d", type);
    // The flags spare a request once the last page has come. The native window's own request goes
    // past them.
    const bool hasMore = type == ChatInfo::kingdomChat    ? m_hasMoreCountry
                         : type == ChatInfo::allianceChat ? m_hasMoreAlliance
                                                          : false;
    return hasMore && sendRequestChatFromAndroid(type);
}

bool ChatController::sendRequestChatFromAndroid(int type)
{
    if (type != ChatInfo::kingdomChat && type != ChatInfo::allianceChat)
        return false;
    olderMessages(type)->sendAndRelease();
    return true;
}

CommandBase* ChatController::olderMessages(int type)
{
    // Both ends count: with 40 messages held, the range is 40 to 59.
    const int held = static_cast<int>(messagesOf(type).size());
    return new GetChatCommand(type, held, held + pageSize - 1);
}

void ChatController::retRequestChat(ValueDict* params, int type)
{
    LOG_INFO("retRequestChat");
    const ValueArray* page = params->getArray("msg");
    // 19 messages or fewer mean the end of the history. After exactly 20 the channel stays open,
    // and an empty page may end it on the next request.
    const bool isLast = !page || page->count() < pageSize;
    // A reply without a page leaves the flag as it is, so the channel can be asked again; an empty
    // page closes it.
    if (page && isLast)
    {
        ChatServiceGlintbox::postChannelNoMoreData(type, true);
        (type == ChatInfo::kingdomChat ? m_hasMoreCountry : m_hasMoreAlliance) = false;
    }
    if (!page || page->count() == 0)
    {
        LOG_INFO("the page is empty");
        receiveNoMessage(type);
        return;
    }
    ValueArray* records = ValueArray::create();
    // Only messages that joinMissed accepts into the list are passed on to the window.
    for (ValueDict* entry : recordsOf(page))
        if (const ChatInfo message(entry); joinMissed(messagesOf(type), message))
            records->add(ChatMailInfo::create(message, false));
    notifyChatMsgToAndroid(records);
    refreshChatLine(type);
}

void ChatController::receiveNoMessage(int type)
{
    ChatServiceGlintbox::postNoMoreMessage(type);
}

void ChatController::showLatestMessage(int channel)
{
    LOG_INFO("showLatestMessage %d", channel);
    if (channel != ChatInfo::kingdomChat && channel != ChatInfo::allianceChat)
        return;
    // The line needs this only while the native window is enabled but hidden; the notice below is
    // changed in either case.
    if (ChatServiceGlintbox::enableNativeChat && !ChatServiceGlintbox::isChatShowing)
        UIComponent::getInstance()->refreshChatInfo(channel);
    LuaController::getInstance()->changeChatNotice(nullptr);
}

void ChatController::getNewMsg(const std::string& summary)
{
    LOG_INFO("comandStr %s", summary.c_str());
    // With the new mail list, the time of the last mail update goes along with the summary.
    if (MailController::getInstance()->getIsNewMailListEnable())
        (new GetNewMailMsgCommand(summary, ChatServiceGlintbox::getMailLastUpdateTime()))->sendAndRelease();
    else
        (new GetNewMsgCommand(summary))->sendAndRelease();
}

void ChatController::getNewMailMsg(const std::string& summary)
{
    (new GetNewMailMsgCommand(summary, ""))->sendAndRelease();
}

// The native window

void ChatController::notifyChatMsgToAndroid(ValueArray* records)
{
    // A reference to the shared counter. The records must be staged before the window hears of the
    // index, and the counter moves on only afterwards, so the next batch does not overwrite this
    // one.
    int& index = ChatServiceGlintbox::m_curSendChatIndex;
    m_chatMsgStage->set(index, records);
    ChatServiceGlintbox::notifyMessageIndex(index, "0", "", false);
    ++index;
}

void ChatController::notifyMsgToAndroid(ValueArray* records, int channelType, const std::string& channelId,
                                        const std::string& customName, bool isModerator)
{
    LOG_INFO("chatMailInfoArray count:%d channelType:%d id:%s customName:%s", records->count(), channelType,
             channelId.c_str(), customName.c_str());
    const bool isChat = channelType == WindowChannel::kingdom || channelType == WindowChannel::alliance;
    const bool isMail = channelType == WindowChannel::persons || channelType == WindowChannel::chatRoom;
    // Each batch is staged and announced by itself: 45 chat records go out as 20, 20 and 5, under
    // three indexes. Records of an unknown channel are not passed on.
    for (ValueArray* batch : batchesOf(records, pageSize))
    {
        if (isChat)
            notifyChatMsgToAndroid(batch);
        else if (isMail)
            MailController::getInstance()->notifyMailMsgToAndroid(batch, channelId, customName, isModerator);
    }

    if (ChatServiceGlintbox::isChatShowing)
        return;
    if (isChat)
    {
        // The window numbers its channels by WindowChannel, the display by ChatInfo, so the type
        // is translated.
        const bool isKingdom = channelType == WindowChannel::kingdom;
        UIComponent::getInstance()->refreshChatInfo(isKingdom ? ChatInfo::kingdomChat
                                                              : ChatInfo::allianceChat);
        post(updated);
    }
    else if (channelType == WindowChannel::chatRoom)
    {
        // The number covers all batches together. Mail between persons posts nothing here.
        post(MailController::mailListAdd, records->count());
        post(MailController::mailListChange);
    }
}

void ChatController::notifyMsgToIOS(ValueArray* records, int channelType, const std::string& id)
{
    LOG_INFO("chatMailInfoArray count:%d channelType:%d id:%s", records->count(), channelType, id.c_str());
}
