/*
 * Declares the history window and the cell for its lines. The window flattens rounds and their
 * entries into m_rows; a cell gets one of these dictionaries together with the kind and finds out
 * from its keys what sort of line to show. Both take their parts from a layout.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueArray.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class ListView;
class ValueDict;

/** A line of the histories: the head of a round or a day, a place in its ranking, or the way to more. */
class ActivityHistoryCell : public TableViewCell, public LayoutOwner
{
public:
    static ActivityHistoryCell* create(ValueDict* row, int kind);
    void setData(ValueDict* row, int kind);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    void clear();
    void showDay(const ValueDict* row, int kind);
    void showEntry(const ValueDict* row, int kind);
    void onClickHistory(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_numLabel;
    Bound<CCLabelQJ> m_nameTxt;
    Bound<CCLabelQJ> m_titleTxt;
    Bound<CCLabelQJ> m_allianceTxt;
    Bound<CCLabelQJ> m_timeTxt;
    Bound<Node> m_line;
    Bound<Node> m_renderBg1;
    Bound<Node> m_renderBg2;
    Bound<Node> m_rankNode;
    Bound<Node> m_allianceNode;
    Bound<Node> m_titleNode;
    Bound<Node> m_rNode;
    Bound<Button> m_btnHistory;
};

/** Who stood where in earlier events. */
class ActivityHistoryView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /* The numbers are places in the table of kinds, so a new one needs its row at the same index.
       Their order counts too: from siegeAlliances on, entries are drawn as a ranking. */
    enum Kind
    {
        ownScores = 0,
        scoreRanks = 1,
        siegeAlliances = 2,
        siegePlayers = 3,
        warPlayers = 4,
        warKingdoms = 5
    };

    /* Takes a plain int; an unknown number gives a window that sends no request and stays empty. */
    static ActivityHistoryView* create(int kind);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    bool init(int kind);
    void ask();
    void showReply(ValueDict* params);
    void addRounds(ValueArray* rounds);
    void addEntries(ValueArray* entries);
    Size sizeOfRow(int index) const;

    int m_kind = 0;
    /* Holds a head, its entries, the next head and so on, in the order shown. It exists before
       init runs, so the list can count it from the start. */
    CCSafeObject<ValueArray> m_rows = ValueArray::create();
    CCSafeObject<ListView> m_list;
    Bound<Node> m_infoList;
    Bound<Node> m_viewBg;
    Bound<CCLabelQJ> m_titleTxt;
    Bound<CCLabelQJ> m_tip;
};
