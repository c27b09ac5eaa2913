#include "view/popup/mail/MonsterAttackPopUpView.h"

#include "engine/base/Log.h"

MonsterAttackPopUpView* MonsterAttackPopUpView::create(MailInfo* /*mail*/)
{
    PENDING();
    return nullptr;
}
