#include "view/popup/mail/ResourceMailPopUpView.h"

#include "engine/base/Log.h"

ResourceMailPopUpView* ResourceMailPopUpView::create(MailInfo* /*mail*/)
{
    PENDING();
    return nullptr;
}
