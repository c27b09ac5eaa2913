#include "view/popup/mail/WorldBossMailView.h"

#include "engine/base/Log.h"

WorldBossMailView* WorldBossMailView::create(MailInfo* /*mail*/)
{
    PENDING();
    return nullptr;
}
