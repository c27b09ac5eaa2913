#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class Button;
class CCLabelQJ;
class FriendInfo;
class Sprite;
class SystemLabel;
class ZVHeadImgNode;

/**
 * A row of the friends list: a friend or an applicant, whose uid is its key, or the title of a group, whose
 * key tells "relation;open;online;all".
 */
class FriendsCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    /** A notice with the relation, as a text. */
    static constexpr const char* titleTouched = "FRIEND_TITLE_TOUCHED";

    static std::string titleKey(int group, bool isOpen, int online, int all);
    static bool isTitle(const std::string& key);

    /** Touches count only inside the list's node. */
    static FriendsCell* create(const std::string& key, Node* clipNode);
    void setData(const std::string& key, Node* clipNode);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& key, Node* clipNode);
    void showTitle(const std::vector<std::string>& fields);
    void showFriend(const FriendInfo* info);
    void onClickAcceptBtn(RefObject* sender, unsigned event);
    void onClickCancelBtn(RefObject* sender, unsigned event);

    std::string m_rowKey; // of a title only the relation
    bool m_isTitle = false;
    Node* m_clipNode = nullptr;
    CCSafeObject<ZVHeadImgNode> m_headImgNode;
    Bound<Node> m_infoNode;
    Bound<Node> m_touchNode1;
    Bound<Node> m_iconNode;
    Bound<CCLabelQJ> m_vipLabel;
    Bound<SystemLabel> m_nameLabel;
    Bound<CCLabelQJ> m_onlineLabel;
    Bound<Button> m_acceptBtn;
    Bound<Button> m_cancelBtn;
    Bound<Node> m_titleNode;
    Bound<Node> m_touchNode2;
    Bound<Sprite> m_arrowSpr;
    Bound<CCLabelQJ> m_groupLabel;
    Bound<CCLabelQJ> m_numLabel;
    Bound<Sprite> m_pImgRecruited;
    Bound<Sprite> m_pImgRecruit;
    Bound<SystemLabel> m_LbFBFlage;
    Bound<Sprite> m_ImgFbFlage;
};
