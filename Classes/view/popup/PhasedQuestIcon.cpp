/*
 * No icon is made here: create() gives its caller null.
 */
#include "view/popup/PhasedQuestIcon.h"

#include "engine/base/Log.h"

PhasedQuestIcon* PhasedQuestIcon::create()
{
    PENDING();
    return nullptr;
}
