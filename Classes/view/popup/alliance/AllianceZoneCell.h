/*
 * Declares the row that AllianceZonePopView uses for its tiles. It can be given another tile
 * through setData at any time after its layout is loaded.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"

class AllianceZoneInfo;
class Button;
class CCLabelQJ;

/** A tile of the alliance's zone, with the way to it. */
class AllianceZoneCell : public TableViewCell, public LayoutOwner
{
public:
    static AllianceZoneCell* create(AllianceZoneInfo* info);
    ~AllianceZoneCell() override;
    void setData(AllianceZoneInfo* info);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(AllianceZoneInfo* info);
    void onBtnClick(RefObject* sender, unsigned event);

    /* The tile shown now; onBtnClick reads its coordinates, so setData has to replace it together
       with the texts. */
    CCSafeObject<AllianceZoneInfo> m_info;
    Bound<Node> m_iconNode;
    Bound<CCLabelQJ> m_zone;
    Bound<CCLabelQJ> m_pos;
    Bound<CCLabelQJ> m_zoneinfo;
    Bound<Button> m_goBtn;
};
