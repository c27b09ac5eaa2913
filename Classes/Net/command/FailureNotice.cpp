/*
 * Wraps a notice in a small object whose method is the callback's target and posts that notice
 * with the failed command's result.
 */
#include "Net/command/FailureNotice.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "engine/action/CallActions.h"

namespace
{
class FailureNotice : public RefObject
{
public:
    explicit FailureNotice(const char* notice) : m_notice(notice) {}
    void tell(RefObject* result) { post(m_notice, result); }

private:
    // Only the pointer is kept, so the text must outlive the callback, as a string literal does.
    const char* m_notice;
};
} // namespace

ObjectCallback* postWhenFailed(const char* notice)
{
    auto* teller = new FailureNotice(notice);
    teller->autorelease();
    return ObjectCallback::create(teller, &FailureNotice::tell);
}
