/*
 * Declares the window that lists alliance members for sending resources, and the cell that shows
 * one of them. The window holds the records and the table; a cell keeps the record it was last
 * given and hands it to the trade window on a click. Both classes own a layout, which finds their
 * nodes and click handlers by name through the two overrides.
 */
#pragma once

#include "Ext/Bindings.h"
#include "Ext/BoundLabel.h"
#include "engine/control/TableViewCell.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class Button;
class CCLabelQJ;
class ListView;
class PlayerInfo;
class ValueDict;

/** The members to whom the player can send resources. */
class AllianceMarketView : public PopupBaseView, public LayoutOwner
{
public:
    static AllianceMarketView* create();
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    void updateInfo(ValueDict* params);
    void openJoinAlliance(RefObject* sender, unsigned event);

    Bound<Node> m_infoList;
    Bound<Node> m_viewBg;
    Bound<CCLabelQJ> m_infoTxt;
    Bound<Node> m_noAllianeNode;
    Bound<CCLabelQJ> m_noAllianceTip;
    Bound<Button> m_btnJoin;
    /* Row i of the table is entry i, so a change here needs a reloadData. The entries hold on to
       their records even if the alliance's map drops them. */
    std::vector<CCSafeObject<PlayerInfo>> m_data;
    CCSafeObject<ListView> m_tabView;
};

class AllianceMarketCell : public TableViewCell, public LayoutOwner
{
public:
    static AllianceMarketCell* create(PlayerInfo* member);
    void setData(PlayerInfo* member);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(PlayerInfo* member);
    void onBtnHelpClick(RefObject* sender, unsigned event);

    Bound<Node> m_head;
    BoundLabel m_nameTxt;
    Bound<CCLabelQJ> m_powerTxt;
    Bound<Button> m_btnHelp;
    /* Set by setData, and read when the button is clicked. */
    CCSafeObject<PlayerInfo> m_info;
};
