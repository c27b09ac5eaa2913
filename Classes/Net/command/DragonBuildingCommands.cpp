/*
 * Sends which food to plant, as text, under the caller's key and passes the reply to the
 * `DragonBuildingController`.
 */
#include "Net/command/DragonBuildingCommands.h"

#include "controller/DragonBuildingController.h"

PlantDragonFood::PlantDragonFood(const std::string& uuid, int food, const std::string& key) : CommandBase(key)
{
    putParam("uuid", uuid);
    putParam("food", std::to_string(food));
}

void PlantDragonFood::take(ValueDict* params)
{
    DragonBuildingController::getInstance()->endPlantFood(params);
}
