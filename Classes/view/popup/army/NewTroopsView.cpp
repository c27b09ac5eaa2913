#include "view/popup/army/NewTroopsView.h"

#include "engine/base/Log.h"

NewTroopsView* NewTroopsView::create()
{
    PENDING();
    return nullptr;
}
