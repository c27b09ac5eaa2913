/*
 * Declares the state and the callbacks of a popup with three pages, whose number m_page holds. The
 * layout's nodes reach the Bound members by name through onAssignCCBMemberVariable, and its
 * buttons find their handlers through onResolveCCBCCControlSelector, so both depend on names
 * shared with the layout. Methods that take a RefObject* or a ValueDict* receive senders, answers
 * and notices, and the notices table ties names to methods of the first kind. The rows for invited
 * players keep a pointer to the panel and ask it for its page before they take a touch.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <set>
#include <string>
#include <vector>

class Button;
class CCLabelQJ;
class EditBox;
class InviteForGiftViewRewardShowCell;
class LayerColor;
class ListView;
class NineSprite;
class ScrollView;
class Sprite;
class SystemLabel;
class ValueArray;
class ValueDict;

/**
 * Invites players, for gifts. On its first page the player names who invited him, on the second he hands out
 * his own code and claims what that has brought, and on the third he sees who came.
 */
class InviteForGiftView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    // The numbers begin at 1, while arrays of three such as m_pages and m_titleTxt are indexed
    // from 0, so a page cannot serve as an index as it stands: invitedPage, 3, would lie past
    // their end.
    enum Page
    {
        giftPage = 1,
        invitePage = 2,
        invitedPage = 3
    };
    /** The main city's levels with which an invited player brings a reward. */
    static constexpr int rewardLevels[] = {1, 5, 10, 16, 19, 22, 26, 28, 30};

    static InviteForGiftView* create();
    InviteForGiftView();
    ~InviteForGiftView() override;
    void onEnter() override;
    void onExit() override;
    // InviteForGiftViewFriendsCell::ccTouchBegan compares this with invitedPage, so the value
    // decides whether the rows take touches at all.
    int getMpage() const { return m_page; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;

private:
    // The handler is a pointer to a member, so calling it needs a panel:
    // (panel->*handler)(object). Its type admits methods that take one RefObject* and return
    // nothing; those that take a ValueDict* or a float do not fit into the table.
    struct Notice
    {
        const char* name;
        void (InviteForGiftView::*handler)(RefObject*);
    };
    // One table for all panels, and const, so a panel cannot add entries of its own at run time.
    static const std::vector<Notice> notices;

    bool init() override;
    void stretch();
    void showTexts();
    void addCodeBox();

    // Pages
    void onClickGiftBtn(RefObject* sender, unsigned event);
    void onClickInviteBtn(RefObject* sender, unsigned event);
    void onClickInviteListBtn(RefObject* sender, unsigned event);
    // Takes a Page rather than an int, so the int in m_page cannot be handed back to it without a
    // cast.
    void changePage(Page page);
    /** The way to the social network, or what comes from there. */
    void offerLogIn(bool offers);
    bool isLinked() const;

    // Who invited the player
    void onInviteInfo(ValueDict* info);
    void onNoInviteInfo(RefObject* result);
    void takeInviter(const ValueDict* data);
    void updateInviterInfo();
    void onEnterClick(RefObject* sender, unsigned event);
    void enterCode();
    void clearCode();
    void onCodeCallBack(ValueDict* inviter);
    void onCodeRefused(RefObject* result);
    void refreshData(RefObject* reply);
    void onMailBtnClick(RefObject* sender, unsigned event);
    void removeWaitInterface(float seconds);

    // For so many invited players: InviteForGiftRewards.cpp, with the next two groups
    void refreshReward(int received);
    void showReward(const ValueArray* items);
    void onRewardBtnClick(RefObject* sender, unsigned event);
    void onInviteReward(ValueDict* data);
    void onRwdInfoClick(RefObject* sender, unsigned event);
    void flyReward(RefObject* rewards);
    void updateInvitedNum();

    // For their levels, one at a time
    void addLevelRewards();
    void setRewardShowInfo(int level);
    void updateSelectedLevel();
    /** Right is 1, left is -1. */
    void slideTo(int index, int from);
    void ComeOutAnimFinish();
    void showFromItsTop(const InviteForGiftViewRewardShowCell* cell);
    void endSwipe();

    // The invited players
    void updatemInvitedData();
    void setInvitedListInfo();

    // Ways to invite, and the social network: InviteForGiftSocial.cpp
    void onCopyClick(RefObject* sender, unsigned event);
    void onJumpBtnClick(RefObject* sender, unsigned event);
    void onBranchBtnClick(RefObject* sender, unsigned event);
    void onFacebookClick(RefObject* sender, unsigned event);
    void copyToSend(const std::string& text);
    void getBranchUrl(RefObject* url);
    void loginSuccess(RefObject* uid);
    void bindSuccess(RefObject* binding);
    void getRequestFriends(RefObject* requests);
    void takeRequest(ValueDict* record);
    void delayShowData(float seconds);
    void delayShowAppRequestView(float seconds);
    void getServerCallBack(ValueDict* answer);
    void endCheck(const std::vector<ValueDict*>& kept);
    void refreshTableView();
    void afterGetFriendsInfo(RefObject* friends);
    void getInviteFriends(RefObject* friends);

    // An int, to which a Page converts by itself. The panel starts on the first page.
    int m_page = giftPage;
    std::string m_inviterUid;
    std::string m_inviterName;
    std::string m_inviterServer;
    // Starts false, in step with the three empty strings above; code that changes one of the four
    // has to keep the others in agreement.
    bool m_hasInviter = false;
    int m_inviteCount = 0;
    int m_receiveCount = 0;
    int m_nextRewardCount = 0;
    std::string m_inviteCode;
    std::string m_boundFbId; // when the panel was built
    CCSafeObject<ValueDict> m_inviteInfo;
    bool m_altCopyText = false;
    int m_addHeight = 0;
    float m_requestsX = 0;
    CCSafeObject<EditBox> m_codeEditBox;

    // Starts at 0, the first index of rewardLevels. That array has nine entries, so 8 is its last
    // valid index; index 3, for example, is level 16.
    int m_levelIndex = 0;
    bool m_isSliding = false;
    Point m_touchStart;
    CCSafeObject<Node> m_rewardShowContainer;
    CCSafeObject<ScrollView> m_rewardShowScroll;
    CCSafeObject<ListView> m_invitedTableView;
    // Uids are enough for the rows, since InviteForGiftViewFriendsCell looks up the rest by uid
    // each time it is given one.
    std::vector<std::string> m_invitedUids;

    // Being a set, it keeps an id that comes twice just once.
    std::set<std::string> m_seenRequestIds;
    // Held apart from the shown list below, so the two can differ while a check is under way.
    CCSafeObject<ValueArray> m_requestData; // being checked
    CCSafeObject<ValueArray> m_requestList; // shown
    CCSafeObject<ListView> m_requestTableView;
    bool m_fbClicked = false;
    CCSafeObject<ValueArray> m_installedFriends;
    CCSafeObject<ValueArray> m_invitableFriends;
    int m_friendListCount = 0;

    // From here on the members are Bound: the layout fills them by name as it loads, and they must
    // not be used before that. A name that no longer matches the layout's leaves its member
    // unfilled.
    Bound<NineSprite> m_buildBG;
    Bound<Node> m_scrollNode1;
    Bound<Node> m_titleNode3;
    Bound<Node> m_infoGiftNode1;
    Bound<Node> m_infoGiftNode2;
    Bound<Node> m_infoInviteNode;
    Bound<Button> m_giftBtn;
    Bound<Button> m_inviteBtn;
    Bound<Button> m_inviteListBtn;
    Bound<Button> m_copyBtn;
    Bound<CCLabelQJ> m_copyBtnText;
    Bound<Button> m_enterBtn;
    Bound<Button> m_mailBtn;
    Bound<Button> m_jumpBtn;
    Bound<CCLabelQJ> m_jumpBtnText;
    Bound<CCLabelQJ> m_infoLabel1;
    Bound<CCLabelQJ> m_infoLabel2;
    Bound<CCLabelQJ> m_infoLabel3;
    Bound<SystemLabel> m_infoLabel4;
    Bound<CCLabelQJ> m_infoLabel5;
    Bound<CCLabelQJ> m_infoLabel6;
    Bound<CCLabelQJ> m_infoLabel7;
    Bound<CCLabelQJ> m_infoLabel12;
    Bound<Node> m_fbNode;
    Bound<Button> m_facebookBtn;
    Bound<CCLabelQJ> m_fbText;
    Bound<Node> m_fbIcon;
    Bound<Node> m_rewardNode;
    // This array and the three after it have the same length, so 0 to 3 are the valid indexes in
    // each; a change to one length has to be checked against the others.
    Bound<Node> m_rwdNode[4];
    Bound<Node> m_rwdPicNode[4];
    Bound<CCLabelQJ> m_rwdNum[4];
    Bound<LayerColor> m_rwdCover[4];
    Bound<Button> m_rewardBtn;
    Bound<CCLabelQJ> m_rewardBtnText;
    Bound<CCLabelQJ> m_upBarText;
    // Five labels here, unlike the nine of the same name in InviteForGiftViewFriendsCell, which go
    // with rewardLevels.
    Bound<CCLabelQJ> m_downBarTxt[5];
    Bound<NineSprite> m_progressBar;
    Bound<CCLabelQJ> m_titleTxt[3];
    Bound<Node> m_upBgSpr1;
    Bound<CCLabelQJ> m_tvTipTxt;
    Bound<Node> m_tableViewNode;
    Bound<Node> m_jumpBtnNode;
    Bound<Node> m_copyBtnNode;
    Bound<Node> m_branchBtnNode;
    Bound<Button> m_branchBtn;
    Bound<CCLabelQJ> m_branchBtnText;
    Bound<Node> m_pages[3];
    Bound<CCLabelQJ> m_Page1_NumContent;
    Bound<Node> m_rewardShowNode;
    Bound<Node> m_downNode;
    Bound<NineSprite> m_listBG;
    Bound<CCLabelQJ> m_LbInvitedNum;
    Bound<Node> m_ScViewRewardList;
    Bound<CCLabelQJ> m_LbLevelTitle;
    Bound<Sprite> m_pageFlag;
    Bound<Node> m_NodeNoInvited;
    Bound<CCLabelQJ> m_NoInvitedText;
    Bound<Button> m_BtnInviteFriend;
    Bound<Node> m_TbViewList;
    Bound<CCLabelQJ> m_LbFriendList;
};
