#include "view/popup/settings/KoreaPermitPopUPView.h"

#include "engine/base/Log.h"

KoreaPermitPopUPView* KoreaPermitPopUPView::create(const std::string& /*title*/, const std::string& /*text*/,
                                                   const std::vector<std::string>& /*terms*/,
                                                   const std::string& /*buttonText*/,
                                                   const std::vector<std::string>& /*policy*/)
{
    PENDING();
    return nullptr;
}
