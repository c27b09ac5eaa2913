#include "Ext/ChatService/JNIScheduleObject.h"

#include "engine/base/Log.h"

JNIScheduleObject* JNIScheduleObject::getInstance()
{
    static auto* instance = new JNIScheduleObject();
    return instance;
}

void JNIScheduleObject::goBackToNewMailList()
{
    PENDING();
}

void JNIScheduleObject::refreshUI(float /*seconds*/)
{
    PENDING();
}
