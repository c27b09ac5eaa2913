#include "view/popup/alliance/AllianceOrderView.h"

#include "engine/base/Log.h"

AllianceOrderView* AllianceOrderView::create(const std::string& /*uid*/)
{
    PENDING();
    return nullptr;
}
