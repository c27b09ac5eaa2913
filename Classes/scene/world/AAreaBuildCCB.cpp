/*
 * Plays the timelines of a loaded layout: one fades the node in each time it enters the stage,
 * another fades it out and ends in its removal.
 */
#include "scene/world/AAreaBuildCCB.h"

#include "Ext/GUI/CCBLoadFile.h"

AAreaBuildCCB* AAreaBuildCCB::create()
{
    return createWith<AAreaBuildCCB>(&AAreaBuildCCB::init);
}

AAreaBuildCCB* AAreaBuildCCB::setCCBName(const std::string& name)
{
    CCBLoadFile(name.c_str(), this, this, true);
    return this;
}

void AAreaBuildCCB::onEnter()
{
    CCAniNode::onEnter();
    playTimeline("FadeIn");
}

void AAreaBuildCCB::OnPlayOver()
{
    // When the fade-out cannot be played no callback follows, so the node is removed at once.
    if (!playTimeline("FadeOut", &AAreaBuildCCB::OnRemoveSelf))
        OnRemoveSelf();
}

void AAreaBuildCCB::OnRemoveSelf()
{
    removeFromParent();
}
