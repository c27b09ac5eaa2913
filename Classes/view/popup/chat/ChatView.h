#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

/** The chat panel of the game itself. */
class ChatView : public PopupBaseView
{
public:
    static ChatView* create(int channel, const std::string& allianceId, int noticeState);
};
