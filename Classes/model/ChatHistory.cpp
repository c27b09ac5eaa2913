/*
 * Decides whose messages are taken, and sorts late ones by seqId into a channel's list.
 */
#include "model/ChatHistory.h"

#include "model/GlobalData.h"

#include <algorithm>

bool isHeard(int post, const std::string& senderUid)
{
    return post == ChatInfo::notice || !GlobalData::shared()->chatShieldInfo.isShield(senderUid);
}

bool joinMissed(ChatInfos& messages, const ChatInfo& message)
{
    if (!isHeard(message.post, message.senderUid))
        return false;
    if (message.seqId > 0 && std::ranges::find(messages, message.seqId, &ChatInfo::seqId) != messages.end())
        return true;
    // With 4, 7 and 0 held, a 5 goes before the 7 and a 9 before the 0.
    const auto next = std::ranges::find_if(messages, [&](const ChatInfo& held)
                                           { return held.seqId == 0 || held.seqId > message.seqId; });
    messages.insert(next, message);
    return true;
}
