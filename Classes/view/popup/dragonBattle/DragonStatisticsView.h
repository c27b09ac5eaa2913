/*
 * Declares the popup that shows the alliance scores, and the list cell that shows one alliance.
 * The popup keeps a ValueDict for each row; a cell is created from such a row, or refilled with
 * another through setData. Whether a row is unfolded is kept in the row and not in the cell, so it
 * can outlast the cell that shows it. Both classes own a layout, which hands them its nodes by
 * name.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <array>
#include <vector>

class Button;
class CCLabelQJ;
class ListView;
class ValueDict;

/** The score board of the dragon battle, and the way out of it. Nothing tells points so far. */
class DragonStatisticsView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static DragonStatisticsView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    // Accepts each touch wherever it lands, without looking at its position.
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }

private:
    bool init() override;
    void addRow(const std::string& alliance, bool isEnemy);
    Size sizeOfRow(int index) const;
    void updateData(RefObject* unused);
    void selectTab(size_t tab);
    // The three handlers ignore their sender and differ only in the index they pass, 0 to 2, which
    // fits the three slots of m_tabs.
    void onClickTab1(RefObject* /*sender*/, unsigned /*event*/) { selectTab(0); }
    void onClickTab2(RefObject* /*sender*/, unsigned /*event*/) { selectTab(1); }
    void onClickTab3(RefObject* /*sender*/, unsigned /*event*/) { selectTab(2); }
    void onClickHelpBtn(RefObject* sender, unsigned event);
    void onEnterClick(RefObject* sender, unsigned event);
    void callSuccess(ValueDict* params);

    Bound<Node> m_viewBg;
    Bound<Node> m_listContainer;
    Bound<Node> m_selectSpr;
    Bound<CCLabelQJ> m_tipTxt;
    Bound<CCLabelQJ> m_timeTxt;
    Bound<CCLabelQJ> m_introTxt;
    std::array<Bound<Button>, 3> m_tabs;
    Bound<Button> m_enterBtn;
    Bound<Node> m_bottomNode;

    CCSafeObject<ListView> m_list;
    std::vector<CCSafeObject<ValueDict>> m_rows; // "name", "isEnemy", "flag": "1" while it is unfolded
};

/** An alliance, which unfolds to its details. */
class DragonStatisticsCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static DragonStatisticsCell* create(ValueDict* row, Node* listArea);
    void setData(ValueDict* row, Node* listArea);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(ValueDict* row, Node* listArea);
    bool isTouched(Touch* touch) const;

    Bound<Node> m_openNode;
    Bound<Node> m_arrow;
    Bound<Node> m_clickNode;
    Bound<CCLabelQJ> m_allianceName;
    Bound<CCLabelQJ> m_scoreTxt;
    Bound<CCLabelQJ> m_numTxt;
    Bound<CCLabelQJ> m_winTxt;
    Bound<CCLabelQJ> m_failTxt;
    Bound<CCLabelQJ> m_killTxt;
    Bound<CCLabelQJ> m_bNumTxt;
    Bound<Node> m_normalNode;
    Bound<Node> m_enemySign;

    // A plain pointer that holds no reference, unlike m_row below, so the cell must not use it
    // once the holder is gone.
    Node* m_listArea = nullptr; // the list's holder, which outlives its rows
    CCSafeObject<ValueDict> m_row;
};
