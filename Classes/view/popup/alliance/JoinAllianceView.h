/*
 * Declares a popup that owns its layout, feeds and steers its own table, and also receives raw
 * touches. Alliances arrive in pages: m_alliances holds those that have come, m_total, m_hasMore
 * and m_isAsking carry the state of the paging, and m_pressedRow remembers a row. These plain
 * fields have starting values here, so they are defined before init() runs. The Bound members get
 * their nodes through onAssignCCBMemberVariable() and must not be used before the layout is read.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableView.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class AllianceInfo;
class Button;
class CCLabelQJ;
class EditBox;
class Sprite;
class ValueDict;

/** Finds, joins and founds alliances. */
class JoinAllianceView : public PopupBaseView,
                         public LayoutOwner,
                         public TouchDelegate,
                         public TableViewDataSource,
                         public TableViewDelegate
{
public:
    static JoinAllianceView* create(int unused);
    bool init() override;

    /** Whether a shake of the device proposes alliances. */
    static bool canShakeAlliance();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    int numberOfCellsInTableView(TableView* table) override;
    Size tableCellSizeForIndex(TableView* table, int index) override;
    TableViewCell* tableCellAtIndex(TableView* table, int index) override;
    void tableCellHighlight(TableView* table, TableViewCell* cell) override;

private:
    // Below the first row index, 0, so it cannot be mistaken for a row.
    static constexpr int none = -1;

    void arrange();
    void addTable();
    void addSearchField();
    void showFounding();
    void askFirstPage();
    void updateAlliances(ValueDict* params);
    void takePage(const ValueDict* params);
    void showEmptiness();
    bool pullsPastEnd(float distance) const;
    void callMore(float seconds);
    void getMoreInfo(ValueDict* params);
    void showAlliance(RefObject* object);

    // This handler and the next two are connected by name: the layout asks
    // onResolveCCBCCControlSelector() for them.
    void onSearchClick(RefObject* sender, unsigned event);
    void createAlliacne(RefObject* sender, unsigned event);
    void onClickQuickJoinBtn(RefObject* sender, unsigned event);

    void onAllianceShake(RefObject* object);
    void shakeDataBack(ValueDict* params);

    Bound<Node> m_searchBackNode;
    Bound<Button> m_btnAlliance;
    Bound<CCLabelQJ> m_allianceBtnTitle;
    Bound<CCLabelQJ> m_createBtnCost;
    Bound<Node> m_allianceList;
    Bound<Node> m_viewBg;
    Bound<Node> m_searchNode;
    Bound<Node> m_buttonNode;
    Bound<Node> m_bottomNode;
    Bound<Sprite> m_iconGold;
    Bound<Node> m_middleNode;
    Bound<Button> m_btnAlliance_Qjoin;
    CCSafeObject<EditBox> m_searchField;
    CCSafeObject<TableView> m_table;

    // Each entry holds a reference of its own, so an alliance stays alive after the answer that
    // brought it is gone.
    std::vector<CCSafeObject<AllianceInfo>> m_alliances;
    int m_total = 0;         // 0: there are no more
    // True from the start, before a page has come. That last row has no alliance, so a row index
    // has to be checked against m_alliances before it is used there.
    bool m_hasMore = true;   // the list ends with a row that says how to get more
    bool m_isAsking = false; // for a further page
    int m_pressedRow = none;
};
