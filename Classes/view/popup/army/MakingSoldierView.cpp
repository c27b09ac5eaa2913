#include "view/popup/army/MakingSoldierView.h"

#include "engine/base/Log.h"

MakingSoldierView* MakingSoldierView::create(const std::string& /*armyId*/, int /*qid*/, int /*buildKey*/)
{
    PENDING();
    return nullptr;
}
