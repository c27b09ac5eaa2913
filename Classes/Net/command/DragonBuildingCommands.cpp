#include "Net/command/DragonBuildingCommands.h"

#include "controller/DragonBuildingController.h"

PlantDragonFood::PlantDragonFood(const std::string& uuid, int food, const std::string& key) : CommandBase(key)
{
    putParam("uuid", uuid);
    putParam("food", std::to_string(food));
}

bool PlantDragonFood::handleRecieve(ValueDict* reply)
{
    return takeReply(reply, [](ValueDict* params)
                     { DragonBuildingController::getInstance()->endPlantFood(params); });
}
