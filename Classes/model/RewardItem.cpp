/*
 * Gives the localized name for the reward types 0, 2, 4 and 6, and an empty string for others.
 */
#include "model/RewardItem.h"

#include "controller/LocalController.h"

std::string RewardItem::getItemName() const
{
    switch (type)
    {
    case 0:
        return localText("105003");
    case 2:
        return localText("105005");
    case 4:
        return localText("105002");
    case 6:
        return localText("105115");
    default:
        return {};
    }
}
