#include "view/popup/mail/OccupyMailPopUpView.h"

#include "engine/base/Log.h"

OccupyMailPopUpView* OccupyMailPopUpView::create(MailInfo* /*mail*/)
{
    PENDING();
    return nullptr;
}
