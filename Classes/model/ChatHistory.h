#pragma once

#include "model/ChatInfo.h"

/** Not from whom the player has blocked; but a notice that was paid for is for everybody. */
bool isHeard(int post, const std::string& senderUid);

/**
 * Puts a message of a history page, or one that was missed, at its place among those that are held. Pages and
 * pushes overlap: what is held already is not taken twice. False when it isn't heard.
 */
bool joinMissed(ChatInfos& messages, const ChatInfo& message);
