#include "engine/base/Log.h"
#include "scene/cropscene/FunBuild.h"

// What a building has made, and what flies up from it.

void FunBuild::onCheckOutPut()
{
    PENDING();
}

void FunBuild::quickProduceTroop(RefObject* /*key*/)
{
    PENDING();
}

void FunBuild::buildFunctionEffect(RefObject* /*key*/)
{
    PENDING();
}

void FunBuild::showHarvestAni(RefObject* /*object*/)
{
    PENDING();
}

void FunBuild::flyTxt(const std::string& /*text*/, Node* /*parent*/)
{
    PENDING();
}

void FunBuild::onFlyClickTxt(const std::string& /*text*/, Node* /*parent*/)
{
    PENDING();
}

void FunBuild::onFlyOutPut(float /*unused*/)
{
    PENDING();
}

void FunBuild::onFlyOutPutByValue(int /*value*/)
{
    PENDING();
}
