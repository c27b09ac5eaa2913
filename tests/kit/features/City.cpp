#include "Ext/CCDevice.h"
#include "engine/files/UserDefaults.h"
#include "kit/Feature.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"

namespace
{
void forget()
{
    // A Yes to starting for gold would hold for the whole day.
    for (const char* question : {"showWarningInstantUp", "imeBuildLogic"})
        UserDefaults::shared()->setInt(question + CCDevice::getDeviceUid(), 0);
}

void own(Belongings& all)
{
    using std::to_string;
    GlobalData* global = GlobalData::shared();
    const ResourceInfo& stock = global->resourceInfo;
    all.insert({{"gold", to_string(global->playerInfo.gold)},
                {"wood", to_string(stock.wood)},
                {"food", to_string(stock.food)},
                {"iron", to_string(stock.iron)},
                {"stone", to_string(stock.stone)},
                {"silver", to_string(stock.silver)}});
    for (const auto& [key, building] : global->buildingMap)
        all["building " + to_string(key)] =
            "level " + to_string(building.level) + ", state " + to_string(building.state);
    for (const auto& [qid, queue] : global->queueMap)
    {
        const bool rented = queue.endTime > global->getWorldTime();
        all["queue " + to_string(qid)] =
            (queue.key.empty() ? "idle" : "works on " + queue.key) + (rented ? ", rented" : "");
    }
}

const Feature::Added city({.forget = forget, .own = own});
} // namespace
