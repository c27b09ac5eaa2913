/*
 * Fills the dragon map from the server's list and sends the feed and sell orders for dragons in
 * it. The orders name a dragon by its uuid and leave the map alone, so the replies need only show
 * a refusal and have nothing to undo.
 */
#include "controller/DragonController.h"

#include "Net/Refusal.h"
#include "Net/command/DragonCommands.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "model/DragonInfo.h"
#include "model/GlobalData.h"

static std::map<int, DragonInfo>& dragons()
{
    return GlobalData::shared()->dragonMap;
}

DragonController* DragonController::getInstance()
{
    static auto* instance = new DragonController();
    return instance;
}

void DragonController::setDragonDataFromServer(ValueDict* data)
{
    const ValueArray* list = data->getArray("dragon");
    if (!list)
    {
        GameController::getInstance()->removeWaitInterface();
        return;
    }
    for (ValueDict* entry : recordsOf(list))
    {
        const int id = entry->getInt("id");
        // Reuses a dragon that is there already; those missing from the list stay in the map.
        DragonInfo& dragon = dragons()[id];
        // Before the server's data, so that these have the last word.
        dragon.SetInfoFromXml(rowOf(id));
        dragon.SetInfoFromServer(entry);
    }
}

bool DragonController::startFeedDragon(int id)
{
    if (!dragons().contains(id))
        return false;
    (new DragonFeedCommand(dragons().at(id).uuid, "dragon.feed"))->sendAndRelease();
    return true;
}

bool DragonController::startSellDragon(int id)
{
    if (!dragons().contains(id))
        return false;
    (new DragonSellCommand(dragons().at(id).uuid, "dragon.sell"))->sendAndRelease();
    return true;
}

void DragonController::endFeedDragon(ValueDict* params)
{
    showsRefusal(params);
}

void DragonController::endSellDragon(ValueDict* params)
{
    showsRefusal(params);
}
