/*
 * Reads "winPoint" directly into the player's record; without params nothing changes, and no
 * notice follows.
 */
#include "Net/push/PushAssetsUpdate.h"

#include "Net/push/PushBase.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"

void PushAssetsUpdate::handleResponse(ValueDict* message)
{
    if (const ValueDict* params = PushBase::paramsOf(message))
        params->read("winPoint", GlobalData::shared()->playerInfo.winPoint);
}
