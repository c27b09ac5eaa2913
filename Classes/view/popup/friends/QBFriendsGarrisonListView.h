#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class FriendInfo;
class FunBuildInfo;
class ListView;
class QBFriendsGarrisonInfo;
class Sprite;
class SystemLabel;

/** A friend, with the way to hire him, or the title of a group. */
class QBFriendsGarrisonListViewCell : public TableViewCell, public LayoutOwner
{
public:
    /** The key is a player's uid, or a group's "number;expanded;idle;all". */
    static QBFriendsGarrisonListViewCell* create(const std::string& key, FunBuildInfo* building);
    void setData(const std::string& key, FunBuildInfo* building);
    static bool isTitle(const std::string& key);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(const std::string& key, FunBuildInfo* building);
    void showTitle(const std::vector<std::string>& fields);
    void showFriend(const FriendInfo& friendInfo);
    void showStatus(const FriendInfo& friendInfo);
    /** He garrisons, and is no friend any more. */
    void showStranger(const QBFriendsGarrisonInfo& garrison);
    Node* showPicture(const std::string& pic, int size);
    /** Null when he can be hired. */
    void showGarrison(const QBFriendsGarrisonInfo* garrison);

    void offerHire();
    void onClickAcceptBtn(RefObject* sender, unsigned event);
    void onCmdSendCallBack(RefObject* result);

    std::string m_uid;
    FunBuildInfo* m_building = nullptr; // the one to hire for, of the building map
    Bound<Node> m_infoNode;
    Bound<Node> m_iconNode;
    Bound<CCLabelQJ> m_vipLabel;
    Bound<SystemLabel> m_nameLabel;
    Bound<CCLabelQJ> m_onlineLabel;
    Bound<Button> m_acceptBtn;
    Bound<Button> m_cancelBtn;
    Bound<Node> m_titleNode;
    Bound<Sprite> m_arrowSpr;
    Bound<CCLabelQJ> m_groupLabel;
    Bound<CCLabelQJ> m_numLabel;
    Bound<Node> m_PanelInvite;
    Bound<Node> m_PanelInvited;
    Bound<CCLabelQJ> m_LbExplan;
    Bound<CCLabelQJ> m_LbJob;
    Bound<Sprite> m_ImgFbFlage;
    Bound<CCLabelQJ> m_LbLevel;
};

/** Whom the player can hire for a building, and who garrisons one already. */
class QBFriendsGarrisonListView : public PopupBaseView, public LayoutOwner
{
public:
    static QBFriendsGarrisonListView* create(FunBuildInfo* building);
    void refreshView();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;

private:
    bool init(FunBuildInfo* building);
    void addBackground();
    void refreshData();
    /** Who can be hired comes first, then who is of more use. */
    static bool sortByStatusAndLevel(const std::string& a, const std::string& b);

    FunBuildInfo* m_building = nullptr; // of the building map
    std::vector<std::string> m_rows;    // the cells' keys
    CCSafeObject<ListView> m_list;
    Bound<Node> m_bgNode;
    Bound<Node> m_listNode;
    Bound<CCLabelQJ> m_tipLabel;
};
