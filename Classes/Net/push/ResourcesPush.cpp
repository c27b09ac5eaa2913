/*
 * Stores the resources of a city refresh and updates the generals that came with it.
 */
#include "Net/push/ResourcesPush.h"

#include "Ext/CCCommonUtils.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/GeneralInfo.h"
#include "model/GlobalData.h"

void ResourcesPush::handleResponse(ValueDict* message)
{
    if (!message)
        return;
    GlobalData* global = GlobalData::shared();
    // The resources are set before the generals are looked for, so a push without "gens" still
    // counts.
    global->resourceInfo.setResourceData(CCCommonUtils::castDict(message->get("params")));
    // Beside the data, not in it.
    const ValueArray* trained = CCCommonUtils::castDict(message->get("train"))->getArray("gens");
    if (!trained)
        return;
    for (RefObject* entry : *trained)
    {
        ValueDict* data = CCCommonUtils::castDict(entry);
        const auto general = global->generalMap.find(data->getText("generalId"));
        // Only generals already in the map are updated; an unknown id adds none.
        if (general != global->generalMap.end())
            general->second.updateGeneralData(data, true);
    }
}
