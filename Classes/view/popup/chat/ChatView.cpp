#include "view/popup/chat/ChatView.h"

#include "engine/base/Log.h"

ChatView* ChatView::create(int /*channel*/, const std::string& /*allianceId*/, int /*noticeState*/)
{
    PENDING();
    return nullptr;
}
