#include "view/popup/mail/ExplorePopUpView.h"

#include "engine/base/Log.h"

ExplorePopUpView* ExplorePopUpView::create(MailInfo* /*mail*/)
{
    PENDING();
    return nullptr;
}
