#include "view/popup/kingdom/KingdomAppointView.h"

#include "engine/base/Log.h"

KingdomAppointView* KingdomAppointView::create(const std::string& /*uid*/, const std::string& /*name*/)
{
    PENDING();
    return nullptr;
}
