#include "view/popup/items/UseCDToolView.h"

#include "engine/base/Log.h"

UseCDToolView* UseCDToolView::create(const std::string& /*key*/, int /*qid*/, bool /*isRally*/,
                                     double /*startTime*/, double /*endTime*/)
{
    PENDING();
    return nullptr;
}
