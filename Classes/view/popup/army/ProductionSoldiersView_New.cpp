#include "view/popup/army/ProductionSoldiersView_New.h"

#include "engine/base/Log.h"

ProductionSoldiersView_New* ProductionSoldiersView_New::create(int /*buildKey*/)
{
    PENDING();
    return nullptr;
}
