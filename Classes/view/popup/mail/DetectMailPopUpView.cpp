#include "view/popup/mail/DetectMailPopUpView.h"

#include "engine/base/Log.h"

DetectMailPopUpView* DetectMailPopUpView::create(MailInfo* /*mail*/)
{
    PENDING();
    return nullptr;
}
