#include "view/popup/alliance/AllianceEditAnnounceView.h"

#include "engine/base/Log.h"

AllianceEditAnnounceView* AllianceEditAnnounceView::create(const std::string& /*text*/, bool /*editable*/)
{
    PENDING();
    return nullptr;
}
