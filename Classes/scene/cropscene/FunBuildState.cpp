#include "scene/cropscene/FunBuildState.h"

#include "engine/base/Log.h"

FunBuildState* FunBuildState::create(int /*buildKey*/)
{
    PENDING();
    return nullptr;
}

bool FunBuildState::isCanClick()
{
    PENDING();
    return false;
}

void FunBuildState::ClickState()
{
    PENDING();
}

Node* FunBuildState::getGuideNode(const std::string& /*name*/)
{
    PENDING();
    return nullptr;
}
