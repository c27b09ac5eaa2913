#include "view/guiExt/FlyHint.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "engine/base/Log.h"

FlyHint* FlyHint::create(const std::string& /*icon*/, const std::string& /*title*/,
                         const std::string& /*content*/, float /*duration*/, float /*verticalOffset*/,
                         bool /*useDefault*/, int /*iconSizeKind*/)
{
    PENDING();
    return {};
}

bool FlyHint::init(bool /*useDefault*/)
{
    PENDING();
    return {};
}

void FlyHint::show()
{
    PENDING();
}

void FlyHint::removeSelf(RefObject* /*object*/)
{
    PENDING();
}

void FlyHint::removeAllSelf(RefObject* /*object*/)
{
    PENDING();
}

void FlyHint::showInNativeUI(float /*seconds*/)
{
    PENDING();
}

void FlyHint::onEnter()
{
    PENDING();
}

void FlyHint::onExit()
{
    PENDING();
}

bool FlyHint::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    PENDING();
    return {};
}

void FlyHint::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    PENDING();
}

bool FlyHint::onAssignCCBMemberVariable(RefObject* /*target*/, const char* /*name*/, Node* /*node*/)
{
    PENDING();
    return {};
}
