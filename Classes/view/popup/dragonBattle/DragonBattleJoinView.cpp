#include "view/popup/dragonBattle/DragonBattleJoinView.h"

#include "engine/base/Log.h"

DragonBattleJoinView* DragonBattleJoinView::create()
{
    PENDING();
    return nullptr;
}
