#include "scene/cropscene/FunBuild.h"

#include "engine/base/Log.h"

void FunBuild::showBuildBtnsViewForGuide()
{
    PENDING();
}
