#pragma once

#include "model/ChatInfo.h"

/**
 * Puts a message of a history page, or one that was missed, at its place among those that are held. Pages and
 * pushes overlap: what is held already is not taken twice.
 */
void joinMissed(ChatInfos& messages, const ChatInfo& message);
