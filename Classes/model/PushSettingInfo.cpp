/*
 * Makes push settings through `createWith` and `init`, then overwrites their three numbers from a
 * dictionary, which must not be null.
 */
#include "model/PushSettingInfo.h"

#include "engine/base/ValueDict.h"

PushSettingInfo* PushSettingInfo::create()
{
    return createWith<PushSettingInfo>(&PushSettingInfo::init);
}

void PushSettingInfo::parse(ValueDict* data)
{
    type = data->getInt("type");
    status = data->getInt("status");
    audio = data->getInt("audio");
}
