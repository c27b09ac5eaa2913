#include "view/popup/lord/RoleInfoView.h"

#include "engine/base/Log.h"

RoleInfoView* RoleInfoView::create(PlayerInfo* /*player*/, int /*unused*/,
                                   const std::string& /*achievePercent*/, const std::string& /*medalCount*/,
                                   const std::string& /*medalId*/)
{
    PENDING();
    return nullptr;
}

void RoleInfoView::createInfoByUid(const std::string& /*uid*/)
{
    PENDING();
}
