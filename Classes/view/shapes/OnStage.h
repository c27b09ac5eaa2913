#pragma once

#include "engine/base/Handler.h"

#include <string>

class KeyDelegate;
class TouchDelegate;

// What a node does from each entrance to the next exit. Say it once, in `init`: it holds for the node's life,
// also for a row that is reused and a panel that the player comes back to. It begins when the children have
// entered and ends before they leave.

void observeOnStage(Node* node, const std::string& notice, NoticeHandler handler);

/** Every so many seconds, the first time that long after the entrance; `unschedule` stops it until the next.
 */
void tickOnStage(Node* node, TimerHandler handler, float interval = 1);

enum class Swallow : bool
{
    no,
    yes
};

void touchesOnStage(Node* node, TouchDelegate* delegate, int priority, Swallow swallow);

/** The node's own `ccTouchBegan` and what follows it. */
template <class View>
void touchesOnStage(View* view, int priority, Swallow swallow)
{
    touchesOnStage(view, view, priority, swallow);
}

/** The back key. */
void keysOnStage(Node* node, KeyDelegate* delegate);
