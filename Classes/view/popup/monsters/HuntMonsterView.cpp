#include "view/popup/monsters/HuntMonsterView.h"

#include "engine/base/Log.h"

HuntMonsterView* HuntMonsterView::create()
{
    PENDING();
    return nullptr;
}
