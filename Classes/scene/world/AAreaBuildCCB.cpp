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
    if (AnimationManager* timelines = getAnimationManager())
        timelines->runAnimationsForSequenceNamed("FadeIn");
}

void AAreaBuildCCB::OnPlayOver()
{
    AnimationManager* timelines = getAnimationManager();
    if (!timelines)
        return OnRemoveSelf();
    timelines->setAnimationCompletedCallback(this, &AAreaBuildCCB::OnRemoveSelf);
    timelines->runAnimationsForSequenceNamed("FadeOut");
}

void AAreaBuildCCB::OnRemoveSelf()
{
    removeFromParent();
}
