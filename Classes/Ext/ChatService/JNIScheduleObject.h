#pragma once

#include "engine/base/RefObject.h"

#include <string>

/**
 * Does in the game what the native window asked for while it covered the game, and brings the window back
 * when the popups that this has opened are closed. GL thread only.
 */
class JNIScheduleObject : public RefObject
{
public:
    static JNIScheduleObject* getInstance();

    /** Replays what was asked for. */
    void handleResume(float seconds);
    void popupCloseEvent(RefObject* object);
    void popupOut(RefObject* object);
    /** Reopens the window that a popup was opened from, when that popup closes. */
    void goBackToNewMailList();
    void stopReturnToChat();

    // Each runs once, a moment after the window has asked for it or closed
    void showLatestMessage(float seconds);
    void updateMailCell(float seconds);
    void refreshMailWriteName(float seconds);
    void getMultiUserInfo(float seconds);
    void refreshUI(float seconds);

    // What to do after the return; empty for nothing. The others are its arguments.
    std::string actionAfterResume;
    std::string uid;  // a player's, a mail's, or x
    std::string name; // or y
    std::string attachmentId;
    bool returnToChatAfterPopup = false;
    bool waitingForReturnToChatAfterPopup = false;

private:
    bool perform();
    void forgetReturn();
    void returnIfClosed(float seconds);
};
