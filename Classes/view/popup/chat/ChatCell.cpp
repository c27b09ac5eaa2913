#include "view/popup/chat/ChatCell.h"

#include "engine/base/Log.h"

ChatCell* ChatCell::create(int /*type*/, int /*index*/, Node* /*parent*/, const std::string& /*allianceId*/)
{
    PENDING();
    return nullptr;
}

void ChatCell::setData(int /*type*/, int /*index*/, const std::string& /*allianceId*/)
{
    PENDING();
}
