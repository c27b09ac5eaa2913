/*
 * Routes one push to the shared QBTitansModel, which gets the whole message unopened.
 */
#include "Net/push/PushBase.h"
#include "view/titans/QBTitansModel.h"

namespace
{
void titansEnergyChanged(ValueDict* message)
{
    QBTitansModel::shared()->handleResponse(message);
}

const PushRoutes routes = {
    {"push.sync.killTitan.energy", titansEnergyChanged},
};
} // namespace
