/*
 * Builds the gift box node by loading one fixed layout, and always reports success.
 */
#include "scene/cropscene/TaskGiftCCB.h"

#include "Ext/GUI/CCBLoadFile.h"

TaskGiftCCB* TaskGiftCCB::create()
{
    return createWith<TaskGiftCCB>(&TaskGiftCCB::initTaskGiftCCB);
}

bool TaskGiftCCB::initTaskGiftCCB()
{
    CCBLoadFile("libao_dongtai", this, this);
    return true;
}
