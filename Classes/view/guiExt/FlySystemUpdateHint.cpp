#include "view/guiExt/FlySystemUpdateHint.h"

#include "engine/action/Action.h"
#include "engine/base/Log.h"

FlySystemUpdateHint* FlySystemUpdateHint::create(double /*endTime*/, bool /*showAtOnce*/,
                                                 const std::string& /*text*/, FlyHintType /*type*/,
                                                 const std::string& /*iconName*/)
{
    PENDING();
    return {};
}

bool FlySystemUpdateHint::init()
{
    PENDING();
    return {};
}

float FlySystemUpdateHint::getRollTime() const
{
    PENDING();
    return {};
}

void FlySystemUpdateHint::loop(float /*seconds*/)
{
    PENDING();
}

void FlySystemUpdateHint::rollText()
{
    PENDING();
}

void FlySystemUpdateHint::removeSelf(RefObject* /*object*/)
{
    PENDING();
}

void FlySystemUpdateHint::showUIQuestNode()
{
    PENDING();
}

void FlySystemUpdateHint::hideUIQuestNode()
{
    PENDING();
}

void FlySystemUpdateHint::showInNativeUI(float /*seconds*/)
{
    PENDING();
}

void FlySystemUpdateHint::onEnter()
{
    PENDING();
}

void FlySystemUpdateHint::onExit()
{
    PENDING();
}

bool FlySystemUpdateHint::onAssignCCBMemberVariable(RefObject* /*target*/, const char* /*name*/,
                                                    Node* /*node*/)
{
    PENDING();
    return {};
}
