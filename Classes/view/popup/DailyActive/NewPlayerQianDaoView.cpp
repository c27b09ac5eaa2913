#include "view/popup/DailyActive/NewPlayerQianDaoView.h"

#include "engine/base/Log.h"

NewPlayerQianDaoView* NewPlayerQianDaoView::create()
{
    PENDING();
    return nullptr;
}
