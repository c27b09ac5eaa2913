#pragma once

#include "Ext/CCAniNode.h"
#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"
#include "engine/layout/LayoutOwner.h"

/** A construction site with people at work. */
class BuildCCB : public CCAniNode, public LayoutOwner
{
public:
    /** 1 is the castle's large one. */
    static BuildCCB* create(int kind);
    virtual bool initBuildCCB(int kind);
    void onEnter() override;
    void animationCompCallBack();
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    CCSafeObject<ValueArray> m_woodcutters = ValueArray::create();
    CCSafeObject<ValueArray> m_smiths = ValueArray::create();
};
