/*
 * Warns the player with a maintenance hint how many minutes are left until the server stops.
 */
#include "Net/push/SystemUpdatePush.h"

#include "Ext/CCCommonUtils.h"
#include "Net/push/PushBase.h"
#include "controller/LocalController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueDict.h"
#include "model/GlobalData.h"
#include "view/guiExt/FlySystemUpdateHint.h"

void SystemUpdatePush::handleResponse(ValueDict* message)
{
    const ValueDict* params = PushBase::paramsOf(message);
    if (!params)
        return;
    const double stop = params->getDouble("time"); // milliseconds
    GlobalData* global = GlobalData::shared();
    // The stop comes in milliseconds and is divided down to seconds before it is compared with the
    // world time.
    const int left = global->changeTime(static_cast<long>(stop / 1000)) - global->getWorldTime();
    // Exactly 0 seconds left still shows the hint.
    if (left < 0)
    {
        LOG_WARN("the announced stop of the server is over");
        return;
    }
    // Whole minutes, rounded down: 150 seconds give "2", 59 give "0". The end of the hint stays in
    // milliseconds.
    CCCommonUtils::flySystemUpdateHint(stop, false, localText("105324", {std::to_string(left / 60)}),
                                       FlyHintType::maintenance);
}
