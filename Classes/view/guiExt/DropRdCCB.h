#pragma once

#include "Ext/CCAniNode.h"
#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"
#include "engine/layout/LayoutOwner.h"

#include <string>
#include <vector>

class SkeletonData;

/** A drop of one resource that the player was given. It removes itself. */
class DropRdCCB : public CCAniNode, public LayoutOwner
{
public:
    /** 0 wood, 1 stone, 2 iron, 3 food, 5 coins */
    static DropRdCCB* create(int type);
    bool initDropRdCCB(int type);

    /** A rain of 28 pieces, for drops that derive from this one. */
    void onPlayDrop();
    void onDropOneCell(RefObject* index);

    void onPlayMusic(float seconds);
    void onPlayEnd();
    void onDelete(float seconds);

    void onEnter() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

protected:
    CCSafeObject<ValueArray> m_cells; // the pieces of the rain; they fade out at the end

private:
    void onFadedOut(float seconds);

    CCSafeObject<ValueArray> m_dropNodes;
    std::vector<Point> m_cellPoints;
    CCSafeObject<SkeletonData> m_cellData;
    std::string m_soundName;
    std::string m_cellAnimation;
    std::string m_timeline;
};
