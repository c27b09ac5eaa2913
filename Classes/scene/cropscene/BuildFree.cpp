#include "scene/cropscene/BuildFree.h"

#include "engine/base/Log.h"

BuildFree* BuildFree::create(int /*buildKey*/)
{
    PENDING();
    return nullptr;
}

Node* BuildFree::getGuideNode(const std::string& /*name*/)
{
    PENDING();
    return nullptr;
}

void BuildFree::showGlowEff()
{
    PENDING();
}

void BuildFree::hideGlowEff()
{
    PENDING();
}
