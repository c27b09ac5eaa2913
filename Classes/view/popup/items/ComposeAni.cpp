/*
 * Loads the layout of the flash and plays its "showAni" timeline at once, so whoever creates it
 * only has to add it where it should appear.
 */
#include "view/popup/items/ComposeAni.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/AnimationManager.h"

ComposeAni* ComposeAni::create()
{
    return createWith<ComposeAni>(&ComposeAni::init);
}

bool ComposeAni::init()
{
    CCBLoadFile("ComposeMaterial_compo", this, this);
    playTimeline("showAni");
    return true;
}

bool ComposeAni::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_alliance);
}
