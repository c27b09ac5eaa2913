/*
 * Turns one row of attributes into a plot: three plain values, and four texts split at "|" into
 * parallel lists.
 */
#include "model/PlotInfo.h"

#include "Ext/CCCommonUtils.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"

// Null is logged and leaves the plot unchanged. A content of "a|b" gives two entries, and the
// lists are not checked for equal length.
void PlotInfo::parse(ValueDict* attributes)
{
    if (!attributes)
    {
        LOG_INFO("param dic");
        return;
    }
    id = attributes->getText("id");
    order = attributes->getInt("order");
    cover = attributes->getInt("cover");
    CCCommonUtils::splitString(attributes->getText("seat"), "|", seats);
    CCCommonUtils::splitString(attributes->getText("figure"), "|", figures);
    CCCommonUtils::splitString(attributes->getText("content"), "|", contents);
    CCCommonUtils::splitString(attributes->getText("name"), "|", names);
}
