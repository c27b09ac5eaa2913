/*
 * Puts the static state of the chat service back to fixed values and drops what is still scheduled
 * for it. Statics outlive the objects of a test, so they have to be set one by one.
 */
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/ChatService/JNIScheduleObject.h"
#include "engine/director/Scheduler.h"
#include "kit/Feature.h"

namespace
{
void forget()
{
    using Service = ChatServiceGlintbox;
    Service::enableNativeChat = true;
    Service::enableNativeMail = Service::isChatShowing = Service::isForumShowing = false;
    Service::isAccountChanged = Service::m_isNoticItemUsed = Service::isChatDialogNeedBack = false;
    Service::m_curSendChatIndex = Service::m_curSendMailIndex = Service::m_curUserInfoIndex = 0;
    // Here -1 is the resting value, as 0 is for the indexes above.
    Service::m_channelType = -1;
    Service::m_rememberPosition = false;
    Service::sendMessageListener = nullptr;
    JNIScheduleObject::getInstance()->stopReturnToChat();
    // Actions that wait for a resume would otherwise run in a later test.
    JNIScheduleObject::getInstance()->actionAfterResume.clear();
    Scheduler::shared()->unscheduleAll(JNIScheduleObject::getInstance());
}

const Feature::Added chat({.forget = forget});
} // namespace
