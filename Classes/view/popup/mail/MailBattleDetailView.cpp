#include "view/popup/mail/MailBattleDetailView.h"

#include "engine/base/Log.h"
#include "model/MailInfo.h"

MailBattleDetailView* MailBattleDetailView::create(MailInfo* /*mail*/)
{
    PENDING();
    return nullptr;
}
