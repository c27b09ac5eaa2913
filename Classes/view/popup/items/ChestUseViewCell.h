#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"

#include <string>

class CCLabelQJ;
class NineSprite;
class Sprite;

/** A reward: its picture, its name and how much of it. */
class ChestUseViewCell : public TableViewCell, public LayoutOwner
{
public:
    static ChestUseViewCell* create();
    bool init() override;
    /** The id of an item or a piece of equipment, and the type of the reward. */
    void setData(int id, const std::string& name, int count, int type);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    Bound<NineSprite> m_spr9Bg;
    Bound<Sprite> m_sprChestBg;
    Bound<Node> m_nodeChest;
    Bound<CCLabelQJ> m_labCount;
    Bound<CCLabelQJ> m_labDes;
};
