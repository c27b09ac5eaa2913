#include "Ext/CCCommonUtils.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/Sprite.h"
#include "engine/particle/ParticleBatchNode.h"
#include "Ext/GUI/FilterSprite.h"

void CCCommonUtils::flySystemUpdateHint(double /*endTime*/, bool /*isLogin*/, const std::string& /*tip*/, FlyHintType /*type*/, const std::string& /*icon*/)
{
    PENDING();
}

void CCCommonUtils::recordStep(const std::string& /*step*/)
{
    PENDING();
}
