#include "view/popup/alliance/AllianceResourceTradeView.h"

#include "engine/base/Log.h"

void AllianceResourceTradeView::createResurceTradeByUid(const std::string& /*uid*/, int /*pointId*/,
                                                        int /*cityLv*/)
{
    PENDING();
}
