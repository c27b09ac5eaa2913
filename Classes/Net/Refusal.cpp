/*
 * Shows a reply's "errorCode" to the player and returns true, so that the caller can stop; null
 * params count as no error.
 */
#include "Net/Refusal.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"

bool showsRefusal(const ValueDict* params)
{
    if (!params || !params->has("errorCode"))
        return false;
    CCCommonUtils::flyText(localText(params->getText("errorCode")));
    return true;
}

bool hintsRefusal(const ValueDict* params)
{
    if (!params || !params->has("errorCode"))
        return false;
    hint(params->getText("errorCode"));
    return true;
}
