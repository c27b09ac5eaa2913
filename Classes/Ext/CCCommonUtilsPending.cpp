/*
 * Gives recordStep a body that ignores the step's name and only runs PENDING.
 */
#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/FilterSprite.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/Sprite.h"
#include "engine/particle/ParticleBatchNode.h"

void CCCommonUtils::recordStep(const std::string& /*step*/)
{
    PENDING();
}
