#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class Button;
class CCLabelQJTTF;
class ValueDict;

/** A friend of the social network who has invited the player to the game. One of them can be accepted. */
class RequestFriendCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** A notice with the reply's data. */
    static constexpr const char* accepted = "FB_accetp_app_request";

    /** The record has "fromId", "fromName" and "created_time". Taps count only inside the list's node. */
    static RequestFriendCell* create(ValueDict* record, Node* touchNode);
    void setData(ValueDict* record, Node* touchNode);
    void confirmFun();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(ValueDict* record, Node* touchNode);
    void serverCallBack(ValueDict* params);

    std::string m_fromId;
    Node* m_touchNode = nullptr;
    Bound<Node> m_head;
    Bound<CCLabelQJTTF> m_nameTxt;
    Bound<CCLabelQJTTF> m_timeTxt;
    Bound<Button> m_acceptBtn;
};
