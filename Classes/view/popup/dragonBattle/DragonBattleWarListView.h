/*
 * Declares a popup that shows a list of rooms and the table cell for one of them. The popup keeps
 * the room records and the list view; a cell is made from one record and can be handed another
 * through setData, so one cell can serve several rooms in turn. A cell takes its touches itself
 * and keeps two records, the one on show and the one asked about, which can differ while a reply
 * is under way.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueDict.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <vector>

class Button;
class CCLabelQJ;
class ListView;
class Sprite;

/** The times for which an alliance can apply. */
class DragonBattleWarListView : public PopupBaseView, public LayoutOwner
{
public:
    static DragonBattleWarListView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    void getData(ValueDict* params);
    void onManageClick(RefObject* sender, unsigned event);
    void onWarRankClick(RefObject* sender, unsigned event);
    void onClickHelp(RefObject* sender, unsigned event);

    Bound<Node> m_viewBg;
    Bound<Node> m_infoList;
    Bound<CCLabelQJ> m_tipTxt;
    Bound<Node> m_bottomNode;
    Bound<Button> m_historyBtn;
    Bound<Button> m_helpBtn;
    Bound<Button> m_manageBtn;
    Bound<Sprite> m_dragonBg;

    CCSafeObject<ListView> m_list;
    // Each safe object holds a reference of its own, so a record lives at least as long as it is
    // listed here.
    std::vector<CCSafeObject<ValueDict>> m_rooms;
};

/** A time: a tap on it applies. */
class DragonWarCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static DragonWarCell* create(ValueDict* room);
    void setData(ValueDict* room);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(ValueDict* room);
    void confirmFun();
    void successCallBack(ValueDict* params);

    Bound<CCLabelQJ> m_txt1;
    Bound<CCLabelQJ> m_txt2;
    Bound<CCLabelQJ> m_signTxt;
    Bound<Node> m_icon;
    Bound<Node> m_signNode;
    Bound<Node> m_clickNode;

    CCSafeObject<ValueDict> m_room;
    CCSafeObject<ValueDict> m_asked; // the row may show another by the time the reply comes
};
