#include "view/popup/TrainDragon/DragonLevelUpPopUpView.h"

#include "engine/base/Log.h"

DragonLevelUpPopUpView* DragonLevelUpPopUpView::create()
{
    PENDING();
    return nullptr;
}

void DragonLevelUpPopUpView::setDate(TrainDragonInfo /*info*/)
{
    PENDING();
}
