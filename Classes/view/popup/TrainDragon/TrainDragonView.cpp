#include "view/popup/TrainDragon/TrainDragonView.h"

#include "engine/base/Log.h"

TrainDragonView* TrainDragonView::create(int /*index*/)
{
    PENDING();
    return nullptr;
}
