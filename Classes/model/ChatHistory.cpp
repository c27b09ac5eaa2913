#include "model/ChatHistory.h"

#include <algorithm>

void joinMissed(ChatInfos& messages, const ChatInfo& message)
{
    if (message.seqId > 0 && std::ranges::find(messages, message.seqId, &ChatInfo::seqId) != messages.end())
        return;
    const auto next = std::ranges::find_if(messages, [&](const ChatInfo& held)
                                           { return held.seqId == 0 || held.seqId > message.seqId; });
    messages.insert(next, message);
}
