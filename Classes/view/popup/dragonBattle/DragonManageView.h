/*
 * Declares a popup with a count of fighters and a list of members, and the cell for one member.
 * Popup and cells hold the same records, so a state changed in a record reaches both; the popup
 * hears of it through onFighterChange, and the cell when setData runs again.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueDict.h"
#include "engine/control/TableViewCell.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class Button;
class CCLabelQJ;
class ListView;

/** Who of the alliance's members fights in the dragon battle. The server decides who may choose them. */
class DragonManageView : public PopupBaseView, public LayoutOwner
{
public:
    static DragonManageView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;
    void getData(ValueDict* params);
    /** A member has been chosen or taken out. */
    void onFighterChange(RefObject* member);
    // Writes both counts into m_txt1, so it has to follow every change to either of them.
    void showCount();

    Bound<Node> m_viewBg;
    Bound<Node> m_infoList;
    Bound<CCLabelQJ> m_txt1;
    Bound<CCLabelQJ> m_txt2;
    Bound<CCLabelQJ> m_txt3;
    Bound<CCLabelQJ> m_txt4;
    Bound<CCLabelQJ> m_txt5;
    Bound<Node> m_titleNode;

    CCSafeObject<ListView> m_list;
    // Replaced as a whole when the reply brings a list.
    std::vector<CCSafeObject<ValueDict>> m_members;
    int m_fighters = 3; // both until the reply comes
    int m_mostFighters = 5;
};

class DragonMemberCell : public TableViewCell, public LayoutOwner
{
public:
    static DragonMemberCell* create(ValueDict* member);
    // Accepts null, which leaves the texts unchanged.
    void setData(ValueDict* member);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(ValueDict* member);
    void onClickBatlle(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_txt1;
    Bound<CCLabelQJ> m_txt2;
    Bound<CCLabelQJ> m_txt3;
    Bound<Button> m_battleBtn;

    // Keeps the record alive while the cell shows it.
    CCSafeObject<ValueDict> m_member;
};
