#pragma once

#include "engine/base/RefObject.h"

/** Does on the GL thread what the native window asks for. */
class JNIScheduleObject : public RefObject
{
public:
    static JNIScheduleObject* getInstance();
    /** Reopens the window that a popup was opened from, when that popup closes. */
    void goBackToNewMailList();
    void refreshUI(float seconds);
};
