/*
 * Loads an animated construction site, in one layout for kind 1 and another for the rest, and
 * starts its loop on entering the stage. While the layout is read, nodes with one of two name
 * prefixes are gathered into two lists.
 */
#include "scene/cropscene/BuildCCB.h"

#include "Ext/GUI/CCBLoadFile.h"

#include <string_view>

BuildCCB* BuildCCB::create(int kind)
{
    return createWith<BuildCCB>(&BuildCCB::initBuildCCB, kind);
}

bool BuildCCB::initBuildCCB(int kind)
{
    Node* container = Node::create();
    addChild(container);
    CCBLoadFile(kind == 1 ? "CityBuild_L" : "CityBuild_S", container, this);
    setAnchorPoint({0, 0});
    return true;
}

void BuildCCB::onEnter()
{
    CCAniNode::onEnter();
    playTimeline("Loop", &BuildCCB::animationCompCallBack);
}

void BuildCCB::animationCompCallBack()
{
    playTimeline("Loop");
}

bool BuildCCB::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    if (target != static_cast<RefObject*>(this) || !node)
        return false;
    // Compared by prefix, so that numbered nodes of one sort share a list.
    const std::string_view member = name;
    const bool isSmith = member.starts_with("m_datieNode");
    if (!isSmith && !member.starts_with("m_famuNode"))
        return false;
    (isSmith ? m_smiths : m_woodcutters)->add(node);
    return true;
}
