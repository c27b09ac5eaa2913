#include "view/popup/monsters/MonsterAttackDetailView.h"

#include "engine/base/Log.h"

MonsterAttackDetailView* MonsterAttackDetailView::create(unsigned /*index*/)
{
    PENDING();
    return nullptr;
}
