#pragma once

#include "Ext/CCAniNode.h"
#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"
#include "engine/layout/LayoutOwner.h"

#include <string>

/** The harvest skill over a resource building. It removes itself. */
class HarvestSkillAni : public CCAniNode, public LayoutOwner
{
public:
    /** 0 wood, 1 stone, 2 iron, 3 food */
    static HarvestSkillAni* create(int kind);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool initHarvestSkillAni(int kind);
    void onPlayEnd(float seconds);
    void onPlayMusic(float seconds);
    void onDelete();

    CCSafeObject<ValueArray> m_dropNodes;
    std::string m_soundName;
};
