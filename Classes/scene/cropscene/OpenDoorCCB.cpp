/*
 * Shows the gate layout chenmen and starts its timeline "men" whenever it enters the scene.
 */
#include "scene/cropscene/OpenDoorCCB.h"

#include "Ext/GUI/CCBLoadFile.h"

OpenDoorCCB* OpenDoorCCB::create()
{
    return createWith<OpenDoorCCB>(&OpenDoorCCB::initOpenDoorCCB);
}

bool OpenDoorCCB::initOpenDoorCCB()
{
    CCBLoadFile("chenmen", this, this);
    return true;
}

void OpenDoorCCB::onEnter()
{
    CCAniNode::onEnter();
    playTimeline("men");
}
