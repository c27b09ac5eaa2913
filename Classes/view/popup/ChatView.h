#pragma once

#include "engine/node/Node.h"

#include <string>

/** The chat panel of the game itself. */
class ChatView : public Node // a popup
{
public:
    static ChatView* create(int channel, const std::string& allianceId, int noticeState);
};
