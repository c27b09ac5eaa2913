#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueArray.h"
#include "engine/input/TouchDelegate.h"
#include "view/shapes/WaitSign.h"

#include <string>

class Button;
class CCLabelQJ;
class NineSprite;
class Sprite;

/** The player's own daily sign-in, as the content of a panel. */
class DailyRwdView : public Node, public LayoutOwner, public TouchDelegate
{
public:
    enum Mode
    {
        embedded = 0,
        popup = 1 // it fills its own, which a touch beside it closes
    };

    static DailyRwdView* create(int mode);
    DailyRwdView();
    ~DailyRwdView() override;

    /** "reward" is the button that claims. */
    Node* getGuideNode(const std::string& name);
    /** Of the row of days. */
    void setListNodeVisible(bool visible);
    /** Of `FBFriendInfo`: whom a request would go to. */
    ValueArray* getChosenFriends() const { return m_chosenFriends; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    static constexpr int days = 7;

    bool init(int mode);
    void showToday(RefObject* object);
    void askIfOld(RefObject* object);
    void showSignIn(RefObject* object);
    void generateData();
    void refresh();
    void refreshNextDayReward();
    void refreshBtnState();
    void getDailyReward();
    void onRmvWaitInter1(RefObject* day);
    void onRmvWaitInter2(RefObject* day);
    void onClickRwdBtn(RefObject* sender, unsigned event);
    void onClickTipBtn(RefObject* sender, unsigned event);
    void onCloseBtnClick(RefObject* sender, unsigned event);

    // The social network, in "DailyRwdFriends.cpp"
    void afterGetFriendsInfo(RefObject* friends);
    void getInviteFriends(RefObject* friends);
    void takeFriends(RefObject* friends, const char* key, std::string& text, ValueArray* list);
    void addFriends();
    void loginSuccess(RefObject* object);
    void bindSuccess(RefObject* object);
    void checkFriend(float seconds);
    void getRequestFriends(RefObject* object);
    void onSelectClick(RefObject* sender, unsigned event);
    void yesFuns();

    Bound<Node> m_listNode; // of the days' cells
    Bound<Node> m_scNode;   // the panel's frame
    Bound<Node> m_bgNode, m_shipPicNode, m_topNode, m_dayNode, m_bottomNode, m_rwdList, m_moveNode,
        m_touchNode, m_willGetRwd;
    Bound<NineSprite> m_listBg;
    Bound<CCLabelQJ> m_vipLabel, m_tipTxt1, m_tipTxt2, m_tipTxt3, m_funName, m_Description;
    Bound<CCLabelQJ> m_dayLabels[days];
    Bound<CCLabelQJ> m_nextDay;
    Bound<CCLabelQJ> m_nextDayNum;
    Bound<Button> m_rwdBtn;
    Bound<Button> m_tipBtn;
    Bound<Sprite> m_selectSpr;
    Bound<Sprite> m_dayFlags[days];
    Bound<Sprite> m_curFlag;
    Bound<Sprite> m_progressBar;
    Bound<Sprite> m_nextDayGet;
    Bound<Sprite> m_nextNumBack;

    WaitSign m_waitInter;
    int m_mode = embedded;

    CCSafeObject<ValueArray> m_installFriends = ValueArray::create(); // who have the game
    CCSafeObject<ValueArray> m_inviteFriends = ValueArray::create();  // who can be invited
    CCSafeObject<ValueArray> m_chosenFriends = ValueArray::create();
    std::string m_requestId;
    int m_friendReplies = 0;
    // What the claim tells the server of the request that went before it
    int m_requestNum = 0;
    int m_newNum = 0;
    int m_oldNum = 0;
};
