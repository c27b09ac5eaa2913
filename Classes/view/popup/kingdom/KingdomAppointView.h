/*
 * Declares the popup in which an office is given or taken away, and the row that stands for one
 * office in its list. The view keeps all offices and the part of them on show, and remembers the
 * choice as an id, not as a row, so rows can be rebuilt without losing it. Rows report taps by
 * event and never call the view directly.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/kingdom/KingdomOffices.h"

#include <string>

class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class ListView;
class Sprite;
class ValueDict;

/** An office to choose, with what it brings and who holds it. */
class KingdomAppointCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    // Both with the id of an office
    static constexpr const char* tapped = "click_officals_cell_event";
    static constexpr const char* holderChanged = "refres_officals_cell_data";

    static KingdomAppointCell* create(OfficeInfo* office, bool isSelected, Node* listNode);
    // Needs the layout's nodes to be bound. The list node is the area outside which the row
    // ignores taps.
    void setData(OfficeInfo* office, bool isSelected, Node* listNode);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(OfficeInfo* office, bool isSelected, Node* listNode);
    void showOffice();
    void clickCellHandle(RefObject* officeId);
    void refreshCell(RefObject* officeId);

    // Shared with the view's lists, so a new holder written there is seen here on the next
    // showOffice.
    CCSafeObject<OfficeInfo> m_office;
    Node* m_listNode = nullptr; // an ancestor
    Bound<Node> m_clickArea;
    Bound<Node> m_iconNode;
    Bound<Sprite> m_selectNode;
    Bound<CCLabelQJTTF> m_nameTxt;
    Bound<CCLabelQJ> m_txt[3];
    Bound<CCLabelQJ> m_txtValue[3];
    Bound<Node> m_tipNode[3];
};

/** The king gives a player an office, or takes one from its holder to make room. */
class KingdomAppointView : public PopupBaseView, public LayoutOwner
{
public:
    static KingdomAppointView* create(const std::string& uid, const std::string& name);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    // Stands for no choice. It relies on no office having this id, so that selected() finds
    // nothing.
    static constexpr int noOffice = -1;

    bool init(const std::string& uid, const std::string& name);
    void fitWindow(const Node* root);
    // Takes an index into m_offices, not an office id.
    void showTab(size_t first);
    // Null while nothing is chosen, so callers have to test it.
    OfficeInfo* selected() const { return findOffice(m_offices, m_selected); }

    void getOfficersData(ValueDict* reply);
    void refreshData();
    void btnHandle();
    void clickCellHandle(RefObject* officeId);

    void onClickTab1(RefObject* sender, unsigned event);
    void onClickTab2(RefObject* sender, unsigned event);
    void onClickAppointBtn(RefObject* sender, unsigned event);
    void appointedFun();
    void appointedSuccess(ValueDict* reply);
    void onRemoveAppointedBtn(RefObject* sender, unsigned event);
    void removeAppointedFun();
    void removeAppointedSuccess(RefObject* result);

    std::string m_uid; // the candidate's
    std::string m_name;
    Offices m_offices;
    // Holds the same objects as m_offices, not copies of their data.
    Offices m_shown; // of the tab
    int m_selected = noOffice;
    CCSafeObject<ListView> m_table;
    Bound<Node> m_viewBg;
    Bound<Node> m_infoList;
    Bound<Button> m_tab1;
    Bound<Button> m_tab2;
    Bound<Button> m_appointBtn;
    Bound<Button> m_removeBtn;
};
