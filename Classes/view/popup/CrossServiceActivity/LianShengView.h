/*
 * Declares a popup that lists winning streaks, and the row it uses. The view owns the records and
 * makes a row for each of them, handing over the record and the list's node, which the row needs
 * to judge whether a tap landed in the visible area.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueDict.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class CCLabelQJ;
class CCRichLabelTTF;
class ListView;

/** A player who wins battle after battle, and where his city stands. */
class LianShengCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** Takes taps only inside the list's area. */
    static LianShengCell* create(ValueDict* record, Node* listNode);
    // Replaces both the record and the list node. The record may be null; the row then does
    // nothing on a tap.
    void setData(ValueDict* record, Node* listNode);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(ValueDict* record, Node* listNode);

    Bound<CCLabelQJ> m_txt;
    Bound<Node> m_clickNode;
    CCSafeObject<CCRichLabelTTF> m_richLabel;
    // A plain pointer, because a counted reference from a row to the node around it could keep
    // both alive for good.
    Node* m_listNode = nullptr; // which holds this
    // Kept so that a later tap can still read the point id.
    CCSafeObject<ValueDict> m_info;
};

/** The winning streaks of the war between servers. */
class LianShengView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static LianShengView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void getServerData(ValueDict* reply);

    // Row i of the list shows entry i, so reload the list after changing this.
    std::vector<CCSafeObject<ValueDict>> m_data;
    CCSafeObject<ListView> m_tabView;
    Bound<Node> m_infoList;
    Bound<Node> m_viewBg;
    Bound<CCLabelQJ> m_tip;
};
