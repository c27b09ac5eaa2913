/*
 * Works out from an item's data row and the player's current stamina how much an item gives and
 * how many fit below the maximum.
 */
#include "view/popup/items/StaminaItems.h"

#include "Ext/Everyday.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "model/GlobalData.h"
#include "model/ToolInfo.h"
#include "view/popup/items/UseResToolView.h"

#include <algorithm>

bool isStaminaItem(int itemId)
{
    const ToolInfo& tool = toolOf(itemId);
    return tool.type == ToolInfo::resource && tool.type2 == UseResToolView::stamina;
}

int missingStamina()
{
    return GlobalData::shared()->worldConfig.staminaMax - WorldController::getInstance()->currentStamina;
}

int staminaOf(int itemId)
{
    // At least 1, because usefulStaminaItems divides by it.
    return std::max(rowOf(itemId)->getInt("para"), 1);
}

int usefulStaminaItems(int itemId)
{
    // The division rounds down: 120 missing at 50 each gives 2; 30 missing gives 0, raised to 1.
    return std::max(missingStamina() / staminaOf(itemId), 1);
}

bool wastesStamina(int itemId)
{
    return isStaminaItem(itemId) && missingStamina() > 0 && staminaOf(itemId) > missingStamina();
}
