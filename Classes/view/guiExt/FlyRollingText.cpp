#include "view/guiExt/FlyRollingText.h"

#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "engine/base/Log.h"

FlyRollingText* FlyRollingText::create(const std::string& /*text*/, float /*width*/, float /*fontSize*/,
                                       const Color3B& /*color*/, float /*speed*/, int /*repeatCount*/,
                                       const std::string& /*iconName*/)
{
    PENDING();
    return {};
}

bool FlyRollingText::init()
{
    PENDING();
    return {};
}

void FlyRollingText::rollText()
{
    PENDING();
}

void FlyRollingText::stopAction()
{
    PENDING();
}

float FlyRollingText::getRollingTime() const
{
    PENDING();
    return {};
}
