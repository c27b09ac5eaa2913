#include "view/popup/alliance/AllianceManagerFunView.h"

#include "engine/base/Log.h"

AllianceManagerFunView* AllianceManagerFunView::create(AllianceInfoMember* /*member*/, const Point& /*start*/,
                                                       bool /*unused*/)
{
    PENDING();
    return nullptr;
}
