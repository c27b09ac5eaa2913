#include "view/popup/mail/WorldBossRewardMailView.h"

#include "engine/base/Log.h"

WorldBossRewardMailView* WorldBossRewardMailView::create(MailInfo* /*mail*/)
{
    PENDING();
    return nullptr;
}
