/*
 * Formats the army's current numbers for display. Each function asks the controllers anew and
 * stores nothing, so a caller has to call again to follow a change. Traps and wounded share
 * withRoom, which puts the count before the room for that type.
 */
#include "view/popup/army/ArmyFigures.h"

#include "Ext/CC_ITOA.h"
#include "controller/ArmyController.h"
#include "controller/WorldController.h"

static std::string withRoom(int count, ArmyController::Capacity room)
{
    return CC_CMDITOA(count) + "/" + CC_CMDITOA(ArmyController::getInstance()->getMaxNumByType(room, false));
}

std::string ArmyFigures::soldiers()
{
    return CC_CMDITOA(ArmyController::getInstance()->getTotalArmy());
}

std::string ArmyFigures::marchSlots()
{
    const int slots = WorldController::getMaxMarchCount();
    // With 3 slots and 1 march under way this gives 2, printed as "2/3".
    const int free = slots - WorldController::getInstance()->getCurrentMarchCount();
    return std::to_string(free) + "/" + std::to_string(slots);
}

std::string ArmyFigures::upkeep()
{
    return CC_CMDITOA(ArmyController::getInstance()->getTotalUpKeep()) + "/h";
}

std::string ArmyFigures::traps()
{
    return withRoom(ArmyController::getInstance()->getTotalFortNum(), ArmyController::trapRoom);
}

std::string ArmyFigures::wounded()
{
    return withRoom(ArmyController::getInstance()->getTotalDead(), ArmyController::woundedRoom);
}
