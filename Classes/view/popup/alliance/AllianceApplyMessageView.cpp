#include "view/popup/alliance/AllianceApplyMessageView.h"

#include "engine/base/Log.h"

AllianceApplyMessageView* AllianceApplyMessageView::create(const std::string& /*message*/)
{
    PENDING();
    return nullptr;
}
