#include "view/popup/alliance/AllianceInviteView.h"

#include "engine/base/Log.h"

AllianceInviteView* AllianceInviteView::create(int /*office*/, int /*purpose*/, const std::string& /*first*/,
                                               const std::string& /*second*/)
{
    PENDING();
    return nullptr;
}
