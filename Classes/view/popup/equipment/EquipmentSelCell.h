#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"

#include <string>

class CCLabelQJ;
class Touch;

/** What can go into a slot of the forge: a material, or a piece of the bag. */
class EquipmentSelCell : public TableViewCell, public LayoutOwner
{
public:
    /** The player has chosen it. Its object is the id, as text. */
    static constexpr const char* picked = "change.mate.sel";
    enum Kind
    {
        piece = 0,   // by its uuid
        material = 1 // by its item id
    };

    static EquipmentSelCell* create(const std::string& id, int kind, int count);
    static Size gridSize();
    /** The count is that of a material which is left for a slot. */
    void setData(const std::string& id, int kind, int count);
    void cellTouchEnded(Touch* touch);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(const std::string& id, int kind, int count);

    Bound<CCLabelQJ> m_numLabel;
    Bound<Node> m_picNode;
    std::string m_cellId;
    int m_cellKind = piece;
    int m_count = 0;
};
