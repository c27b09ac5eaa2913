#include "view/popup/alliance/JoinAllianceView.h"

#include "engine/base/Log.h"

JoinAllianceView* JoinAllianceView::create(int /*unused*/)
{
    PENDING();
    return nullptr;
}
