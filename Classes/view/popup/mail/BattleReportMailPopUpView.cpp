#include "view/popup/mail/BattleReportMailPopUpView.h"

#include "engine/base/Log.h"

BattleReportMailPopUpView* BattleReportMailPopUpView::create(MailInfo* /*mail*/)
{
    PENDING();
    return nullptr;
}
