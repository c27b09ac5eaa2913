#include "view/popup/guide/CommanderGetView.h"

#include "engine/base/Log.h"

CommanderGetView* CommanderGetView::create()
{
    PENDING();
    return nullptr;
}
