#include "engine/base/Log.h"
#include "scene/cropscene/BuildFree.h"
#include "scene/cropscene/FunBuild.h"
#include "scene/cropscene/FunBuildState.h"

// Which bubble stands over a building.

void FunBuild::canShowState()
{
    PENDING();
}

void FunBuild::addFunBuildState()
{
    PENDING();
}

void FunBuild::removeFunBuildState()
{
    PENDING();
}

void FunBuild::hideFreeState(bool /*hide*/)
{
    PENDING();
}

void FunBuild::removeFreeState(int /*type*/)
{
    PENDING();
}

void FunBuild::delayShowFreeState(float /*seconds*/)
{
    PENDING();
}

void FunBuild::onRemoveBuildState(RefObject* /*key*/)
{
    PENDING();
}

void FunBuild::onShowBuildState(RefObject* /*key*/)
{
    PENDING();
}

void FunBuild::addWorkShopBuildState(RefObject* /*unused*/)
{
    PENDING();
}

void FunBuild::refreshSignState(RefObject* /*unused*/)
{
    PENDING();
}

void FunBuild::updateSignCCBCD(float /*unused*/)
{
    PENDING();
}

void FunBuild::canPlayAttackAni()
{
    PENDING();
}

void FunBuild::showGlowEff()
{
    if (m_buildFree)
        m_buildFree->showGlowEff();
}

void FunBuild::hideGlowEff()
{
    if (m_buildFree)
        m_buildFree->hideGlowEff();
}

void FunBuild::addDragonCDBar(int /*endTime*/)
{
    PENDING();
}

void FunBuild::showFixBubble()
{
    PENDING();
}
