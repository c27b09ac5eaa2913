#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "model/FBFriendInfo.h"

class CCLabelQJ;
class CCLabelQJTTF;
class NineSprite;

/** A friend of the social network in a gold mine's row: a tap helps him, if he calls. Or a place that invites
 * one. */
class FBFriendCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** Notices without an object. */
    static constexpr const char* openInvitation = "FB_open_invite_view";
    static constexpr const char* refreshMarks = "FB_refresh_friend_data";

    /** Taps count only inside the list's node. */
    static FBFriendCell* create(FBFriendInfo* info, Node* touchNode);
    void setData(FBFriendInfo* info, Node* touchNode);
    void refreshHelpData(RefObject* object);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(FBFriendInfo* info, Node* touchNode);
    void help();

    Bound<Node> m_icon;
    Bound<Node> m_eventNode;
    Bound<Node> m_defIcon;
    Bound<NineSprite> m_clickNode;
    Bound<CCLabelQJTTF> m_nameTxt;
    Bound<CCLabelQJ> m_eventTxt;
    Bound<CCLabelQJ> m_txt1;
    Bound<CCLabelQJ> m_txt2;
    Bound<Node> m_helpNode;
    Bound<CCLabelQJ> m_helpTxt;
    CCSafeObject<FBFriendInfo> m_info;
    Node* m_touchNode = nullptr; // the list's
};
