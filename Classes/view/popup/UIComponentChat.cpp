/*
 * Defines the display's methods for mail and chat: counts, channels, the chat view and the mail
 * buttons. None of them reads its arguments or calls another. All but moveChatInfo return nothing.
 */
#include "view/popup/UIComponent.h"

void UIComponent::updateMailNum(RefObject* /*object*/)
{
    PENDING();
}

void UIComponent::delayUpdateMailNum(float /*seconds*/)
{
    PENDING();
}

void UIComponent::changeMailDelState()
{
    PENDING();
}

void UIComponent::resetMailBtns()
{
    PENDING();
}

void UIComponent::refreshChatInfo(int /*channel*/)
{
    PENDING();
}

void UIComponent::updateChatInfo(int /*channel*/)
{
    PENDING();
}

void UIComponent::changeChatChannel(int /*channel*/)
{
    PENDING();
}

// Always gives null, so a caller must not run the result or chain it without a test.
FiniteTimeAction* UIComponent::moveChatInfo(int /*direction*/)
{
    PENDING();
    return nullptr;
}

void UIComponent::openChatView()
{
    PENDING();
}

void UIComponent::onMailClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onWriteMailBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onCancelDelMailClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onDelAllMailClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}

void UIComponent::onDelMailOPClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PENDING();
}
