/*
 * Loads the layout "AllianceBtnAni" into the node, which is its owner too, then starts the
 * timeline "showAni", so the loading must come first.
 */
#include "view/popup/alliance/AllianceAni.h"

#include "Ext/Bindings.h"
#include "Ext/GUI/CCBLoadFile.h"

AllianceAni* AllianceAni::create()
{
    return createWith<AllianceAni>(&AllianceAni::init);
}

bool AllianceAni::init()
{
    CCBLoadFile("AllianceBtnAni", this, this);
    playTimeline("showAni");
    return true;
}

bool AllianceAni::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_alliance);
}
