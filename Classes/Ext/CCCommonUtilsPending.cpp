#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/FilterSprite.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/Sprite.h"
#include "engine/particle/ParticleBatchNode.h"

void CCCommonUtils::flyHint(const std::string& /*icon*/, const std::string& /*title*/,
                            const std::string& /*content*/, float /*duration*/, float /*verticalOffset*/,
                            bool /*centre*/, float /*heightRatio*/, const std::string& /*mailId*/,
                            int /*iconSizeKind*/)
{
    PENDING();
}

void CCCommonUtils::flyHintWithDefault(const std::string& /*icon*/, const std::string& /*title*/,
                                       const std::string& /*content*/, float /*duration*/,
                                       float /*verticalOffset*/, int /*kind*/)
{
    PENDING();
}

void CCCommonUtils::flySystemUpdateHint(double /*endTime*/, bool /*isLogin*/, const std::string& /*tip*/,
                                        int /*type*/, const std::string& /*icon*/)
{
    PENDING();
}

void CCCommonUtils::flyTextOnParent(const std::string& /*text*/, Node* /*parent*/, const Point& /*position*/,
                                    const Color3B& /*color*/, FloatingTypeEnum /*type*/, int /*fontSize*/)
{
    PENDING();
}

void CCCommonUtils::flyUiResText(const std::string& /*text*/, Node* /*parent*/, const Point& /*position*/,
                                 const Color3B& /*color*/, FloatingTypeEnum /*type*/, int /*fontSize*/)
{
    PENDING();
}

void CCCommonUtils::recordStep(const std::string& /*step*/)
{
    PENDING();
}

bool CCCommonUtils::isBtnOpen(int /*id*/)
{
    PENDING();
    return false;
}

void CCCommonUtils::resetData(ValueDict* /*data*/)
{
    PENDING();
}
