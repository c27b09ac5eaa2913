#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

#include <string>

class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class EditBox;
class ListView;
class NineSprite;

/** A friend, whom a tap chooses or leaves out. */
class FriendPicCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** A notice without an object: the choice has changed. */
    static constexpr const char* clicked = "MFB_invite_cell_click";

    /** Taps count only inside the list's node. */
    static FriendPicCell* create(ValueDict* record, Node* touchNode);
    void setData(ValueDict* record, Node* touchNode);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(ValueDict* record, Node* touchNode);
    bool isHit(Touch* touch) const;

    Bound<CCLabelQJTTF> m_nameTxt;
    Bound<Node> m_selectNode;
    Bound<Node> m_head;
    Bound<Node> m_clickNode;
    CCSafeObject<ValueDict> m_info;
    Node* m_touchNode = nullptr;
};

/**
 * Friends of the social network, 50 at a time, of whom the chosen ones get a request. It writes into the
 * records that it is given: their "flag" is "1" for who is chosen, or has had a request.
 */
class FacebookInviteView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    static constexpr const char* invitation = "0";
    static constexpr const char* callForHelp = "2"; // which is also told to everybody

    /** Dictionaries as `SocialFriends` gives them; null is none. */
    static FacebookInviteView* create(const ValueArray* friends, const std::string& type);
    FacebookInviteView();
    ~FacebookInviteView() override;
    void getRequestFriends(RefObject* object);
    void onCellClickHandle(RefObject* object);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    bool init(const ValueArray* friends, const std::string& type);
    void stretch();
    void choose(ValueDict* record);
    void refreshData();
    void delayShowData(float seconds);
    void showSelectButton();
    void publishCall();
    void onSendClick(RefObject* sender, unsigned event);
    void onSellectClick(RefObject* sender, unsigned event);
    void onSearchClick(RefObject* sender, unsigned event);

    std::string m_type;
    CCSafeObject<ValueArray> m_data = ValueArray::create();    // those that show
    CCSafeObject<ValueArray> m_srcData = ValueArray::create(); // all
    CCSafeObject<ListView> m_tabView;
    CCSafeObject<EditBox> m_editBox;
    int m_sendCount = 0; // who got the latest request
    bool m_isSelectAll = true;

    Bound<Node> m_listContainer;
    Bound<NineSprite> m_viewBg;
    Bound<Button> m_sendBtn;
    Bound<Button> m_selectBtn;
    Bound<CCLabelQJ> m_desLabel;
    Bound<Node> m_fireNode1;
    Bound<Node> m_fireNode2;
    Bound<Node> m_bottomNode;
    Bound<CCLabelQJ> m_tip;
    Bound<Node> m_searchNode;
    Bound<Button> m_searchBtn;
};
