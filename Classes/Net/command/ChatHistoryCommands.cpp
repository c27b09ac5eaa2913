/*
 * Fetches older and missed chat messages, for the game's own panel and for the native window.
 * GetChatCommand merges a page into the ChatController's list and tells the panel, asking further
 * by itself while whole pages bring nothing new. The other two turn answers into records or a
 * summary and post them to the window through ChatServiceGlintbox or the controller. Chat room
 * messages need a room that is already stored.
 */
#include "Net/command/ChatHistoryCommands.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Net/command/MailSync.h"
#include "controller/ChatController.h"
#include "controller/MailController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/ChatHistory.h"
#include "model/ChatMailInfo.h"
#include "model/MailInfo.h"
#include "model/StoredMails.h"

namespace
{
ChatController* chat()
{
    return ChatController::getInstance();
}
} // namespace

// A page for the panel

GetChatCommand::GetChatCommand(int type, int start, int end)
    : CommandBase("chat.get"), m_type(type), m_start(start), m_end(end)
{
    putParam("type", type);
    putParam("start", start);
    putParam("end", end);
    putParam("lang", CCDevice::getLanguage());
}

void GetChatCommand::takeAnswer(ValueDict* params)
{
    if (params->has("errorCode"))
    {
        LOG_INFO("GetChatCommand::handleRecieve errorCode");
        // The notice below is still posted after an error, since the panel waits for it.
        chat()->receiveNoMessage(m_type);
    }
    else if (!takeMessages(params))
    {
        // All by blocked players, or held already: what was asked for lies behind them.
        (new GetChatCommand(m_type, m_end + 1, 2 * m_end + 1 - m_start))->sendAndRelease();
        // No notice yet, so the panel keeps waiting for the next page. That page has the same
        // length and follows directly: after 0 to 19 comes 20 to 39, as 2 * 19 + 1 - 0 is 39.
        return;
    }
    post(ChatController::updated);
}

bool GetChatCommand::takeMessages(ValueDict* params) const
{
    // Has to be taken before retRequestChat, because only the growth of the list shows whether a
    // message has joined it.
    const size_t held = chat()->messagesOf(m_type).size();
    chat()->retRequestChat(params, m_type);
    const ValueArray* page = params->getArray("msg");
    // Both ends count, so 0 to 19 is whole with 20 messages. With 19 or fewer the channel has no
    // more to give, and true stops the search even if nothing joined.
    return !page || page->count() <= m_end - m_start || chat()->messagesOf(m_type).size() != held;
}

/** The panel takes no touch until it hears of the page's end. */
void GetChatCommand::handleNoReply()
{
    post(ChatController::updated);
}

// Pieces for the native window

GetMsgBySeqIdCommand::GetMsgBySeqIdCommand(int start, int end, int type, const std::string& id)
    : CommandBase("chat.get.by.seq", {.error = codeDialog}), m_start(start), m_end(end), m_type(type),
      m_id(id)
{
    putParam("start", std::to_string(start));
    putParam("end", std::to_string(end));
    putParam("type", type);
    putParam("id", id);
}

void GetMsgBySeqIdCommand::take(ValueDict* params)
{
    const ValueArray* page = params->getArray("msg");
    if (!page)
    {
        LOG_HERE("array==NULL");
        // An answer without "msg" ends the history for the window; an empty page below ends it
        // with the second call only.
        ChatServiceGlintbox::postChannelNoMoreData(m_type, true);
        ChatServiceGlintbox::postNoMoreMessage(m_type);
        return;
    }
    const int asked = m_end - m_start;
    LOG_INFO("num %d  requestCount:%d", page->count(), asked);
    // If start equals end, asked is 0 and an empty page passes on to takePage like any other.
    if (page->count() == 0 && asked > 0)
        ChatServiceGlintbox::postNoMoreMessage(m_type);
    else if (ValueArray* records = takePage(page))
        chat()->notifyMsgToAndroid(records, m_type, m_id, params->getText("name"), false);
}

/** Null for a room that is not known. */
ValueArray* GetMsgBySeqIdCommand::takePage(const ValueArray* page) const
{
    // Stays empty, but not null, for other channels and when chat rooms are switched off; take
    // then still notifies the window.
    ValueArray* records = ValueArray::create();
    const std::vector<ValueDict*> entries = recordsOf(page);
    if (m_type == WindowChannel::kingdom || m_type == WindowChannel::alliance)
    {
        ChatInfos& messages =
            m_type == WindowChannel::kingdom ? chat()->m_countryList : chat()->m_allianceList;
        // The window gets only those messages for which joinMissed returns true.
        for (ValueDict* entry : entries)
            if (const ChatInfo message(entry); joinMissed(messages, message))
                records->add(ChatMailInfo::create(message, false));
    }
    else if (m_type == WindowChannel::chatRoom && MailController::getInstance()->getChatRoomEnable())
    {
        const CCSafeObject<MailInfo> room = m_id.empty() ? nullptr : storedMail(m_id);
        if (!room)
            return nullptr;
        // Runs from the last entry to the first, so the window receives the page in reverse order.
        // Entries that cannot be parsed are left out.
        for (auto entry = entries.rbegin(); entry != entries.rend(); ++entry)
            if (MailDialogInfo* message =
                    MailController::getInstance()->parseChatRoomDic(*entry, false, true, false))
                records->add(ChatMailInfo::create(room, message, false, WindowChannel::chatRoom));
    }
    return records;
}

GetNewMsgCommand::GetNewMsgCommand(const std::string& summary)
    : CommandBase("chat.get.new", {.error = codeDialog})
{
    // "id|7,other|12" becomes 7 for id and 12 for other. A piece without exactly two fields is not
    // remembered, though the server still gets the summary unchanged.
    for (const std::string& piece : CCCommonUtils::splitString(summary, ","))
        if (const auto fields = CCCommonUtils::splitString(piece, "|"); fields.size() == 2)
            m_requestSeqIds[fields[0]] = wholeOf(fields[1]);
    putParam("params", summary);
}

void GetNewMsgCommand::take(ValueDict* params)
{
    // The known room ids are dropped before the answer's rooms are merged, so that ids from an
    // earlier state do not remain.
    MailController::getInstance()->getChatRoomIdArray()->clear();
    MailSync sync(m_requestSeqIds);
    for (const ValueDict* room : params->records("rooms"))
        sync.merge(room);
    LOG_INFO("newMsgInfo %s", sync.getSummary().c_str());
    // With no news in any room the summary is empty and the window is not disturbed.
    if (!sync.getSummary().empty())
        ChatServiceGlintbox::postChannelInfo(sync.getSummary());
}
