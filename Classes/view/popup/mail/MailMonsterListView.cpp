#include "view/popup/mail/MailMonsterListView.h"

#include "engine/base/Log.h"

MailMonsterListView* MailMonsterListView::create(MailMonsterCellInfo* /*mail*/)
{
    PENDING();
    return nullptr;
}
