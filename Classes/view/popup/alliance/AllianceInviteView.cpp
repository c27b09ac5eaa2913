#include "view/popup/alliance/AllianceInviteView.h"

#include "engine/base/Log.h"

AllianceInviteView* AllianceInviteView::create(int /*positionId*/, int /*use*/,
                                               const std::string& /*presentId*/,
                                               const std::string& /*presentName*/)
{
    PENDING();
    return nullptr;
}
