#include "view/popup/TrainDragon/DragonActionView.h"

#include "engine/base/Log.h"

DragonActionView* DragonActionView::create(int /*type*/, const std::string& /*dragonUuid*/)
{
    PENDING();
    return nullptr;
}
