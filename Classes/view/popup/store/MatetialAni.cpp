/*
 * Plays a short animation as soon as it is created: init loads the layout first, since the
 * timeline comes with it, and the sprite is bound meanwhile.
 */
#include "view/popup/store/MatetialAni.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/AnimationManager.h"

MatetialAni* MatetialAni::create()
{
    return createWith<MatetialAni>(&MatetialAni::init);
}

bool MatetialAni::init()
{
    CCBLoadFile("ComposeMaterial_apart", this, this);
    playTimeline("showAni");
    return true;
}

bool MatetialAni::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_alliance);
}
