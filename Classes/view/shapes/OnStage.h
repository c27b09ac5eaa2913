#pragma once

#include "engine/base/Handler.h"

#include <string>

class KeyDelegate;
class TouchDelegate;

// What a node does from each entrance to the next exit. Say it once, in `init`: it holds for the node's life,
// also for a row that is reused and a panel that the player comes back to. It begins when the children have
// entered and ends before they leave.

/** What becomes of news that came after the node had left the stage, covered by another panel as a rule. */
enum class Missed : bool
{
    catchUp, // it is handled at the next entrance, once, with null for an object
    forget   // a tap, an answer, an effect: it means something only at its moment
};

/** The handler reads the records; the notice's object says no more than where to look. */
void observeOnStage(Node* node, const std::string& notice, NoticeHandler handler,
                    Missed missed = Missed::catchUp);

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
