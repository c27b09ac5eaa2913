#include "view/guiExt/FightVictory.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"

FightVictory* FightVictory::create(const std::string& /*content*/, float /*duration*/,
                                   float /*verticalOffset*/, bool /*initFlag*/, bool /*victory*/)
{
    PENDING();
    return {};
}

bool FightVictory::init(bool /*initFlag*/)
{
    PENDING();
    return {};
}

void FightVictory::setData()
{
    PENDING();
}

void FightVictory::refreshClearDense()
{
    PENDING();
}

void FightVictory::show()
{
    PENDING();
}

void FightVictory::removeSelf(RefObject* /*object*/)
{
    PENDING();
}

void FightVictory::removeAllSelf(RefObject* /*object*/)
{
    PENDING();
}

void FightVictory::onEnter()
{
    PENDING();
}

void FightVictory::onExit()
{
    PENDING();
}

bool FightVictory::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    PENDING();
    return {};
}

void FightVictory::ccTouchEnded(Touch* /*touch*/, TouchEvent* /*event*/)
{
    PENDING();
}

bool FightVictory::onAssignCCBMemberVariable(RefObject* /*target*/, const char* /*name*/, Node* /*node*/)
{
    PENDING();
    return {};
}
