#pragma once

#include "Ext/Bindings.h"
#include "Ext/ParticleBatches.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class ListView;
class NineSprite;
class ParticleSystem;

/**
 * The gold mine that friends of the social network fill with miners. A full one is dug with a tap on its box,
 * and rests then.
 */
class BaoZangView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** With mode 1 its end offers VIP time. */
    static BaoZangView* create(int mode);
    BaoZangView();
    ~BaoZangView() override;
    /** The help lies over the popup: nothing below it reacts. */
    static bool getTipFlag() { return s_tipFlag; }

    // What the social network tells
    void afterGetFriendsInfo(RefObject* friends);
    void loginSuccess(RefObject* object);
    void bindSuccess(RefObject* object);
    void faceHelpChange(RefObject* caller);
    void requestShareHandle(RefObject* object);
    void FbRequestUserId(RefObject* object);
    void getInviteFriends(RefObject* friends);
    void openInviteFriends(RefObject* object);
    void askForHelpHandle(RefObject* object);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    struct Notice
    {
        const char* name;
        NoticeHandler handler;
    };
    static const Notice notices[]; // heard for the popup's whole life

    bool init() override;
    void arrange(int added);
    void setTexts();
    void showBound();
    void delayShow(float seconds);
    void showFriendNode();

    // The account
    void onLoginClick(RefObject* sender, unsigned event);
    void delayUseData(float seconds);
    void delayCheck(float seconds);
    void confirmAccount();
    void refuseAccount();

    // The friends' row
    void askForLists();
    void checkFriendsData(float seconds);
    void takeInstalled(ValueArray* friends);
    void askForMines();
    void updateServerData(ValueDict* params);
    void refreshHelpData();
    void showRow();
    void delayParseInvite(float seconds);
    void showTipHandle(float seconds);
    void onCallHelpClick(RefObject* sender, unsigned event);
    void callForHelp();

    // The mine
    void checkBaoZang(float seconds);
    void showProgress(float share);
    void showLevel();
    void onTapBox();
    void digMineSuccess(ValueDict* params);
    void digFail(RefObject* told);
    void playRewardAni(float seconds);
    void playParAni();
    void openRewardView(float seconds);
    void showCD(float seconds);
    void onFBInfoBtnClick(RefObject* sender, unsigned event);
    void onRecordClick(RefObject* sender, unsigned event);

    // The help over the popup
    void onHelpClick(RefObject* sender, unsigned event);
    void addParticle(Node* node, const Rect& frame, bool toBatch);

    static bool s_tipFlag;

    int m_mode = 0;
    CCSafeObject<ListView> m_tabView;
    CCSafeObject<ValueArray> m_displayList = ValueArray::create(); // FBFriendInfo, and places that invite
    CCSafeObject<ValueArray> m_friendList = ValueArray::create();  // FBFriendInfo
    CCSafeObject<ValueArray> m_inviteData = ValueArray::create();  // dictionaries, like the next
    CCSafeObject<ValueArray> m_installData = ValueArray::create();
    CCSafeObject<ValueDict> m_digReply;
    ParticleBatches m_batches; // of the help
    int m_touchLock = 0;       // the box takes no tap while it is above 0; it falls by 1 each second
    int m_sentMiners = 0;      // that the latest dig has taken
    int m_multiple = 0;
    bool m_callHelpSent = false;
    bool m_checkBoundId = false; // the next id that the network tells must be the bound one
    bool m_friendsRequested = false;
    std::string m_boundFbId; // as it was when the popup opened

    Bound<NineSprite> m_viewBg;
    Bound<CCLabelQJ> m_titleTxt;
    Bound<CCLabelQJ> m_lvTxt;
    Bound<NineSprite> m_progress;
    Bound<Button> m_btnLv;
    Bound<Button> m_FBInfoBtn;
    Bound<Button> m_btnCallHelp;
    Bound<Button> m_btnRecord;
    Bound<Button> m_helpBtn;
    Bound<Node> m_friendNode;
    Bound<Node> m_moveNode;
    Bound<Node> m_buttomNode;
    Bound<Node> m_bgNode;
    Bound<Node> m_boxNode;
    Bound<Node> m_boxOpen;
    Bound<Node> m_boxClose;
    Bound<Node> m_boxEffectNode;
    Bound<Node> m_clickRewardArea;
    Bound<Node> m_helpNode;
    Bound<CCLabelQJ> m_helpDesc;
    Bound<Node> m_helpTipNode;
    Bound<Node> m_loginTipNode;
    Bound<Node> m_fbLoginNode;
    Bound<CCLabelQJ> m_loginDesc;
    Bound<CCLabelQJ> m_loginBtnTxt;
    Bound<Node> m_lockNode;
    Bound<CCLabelQJ> m_cdTxt;
    Bound<CCLabelQJ> m_timeTxt;
    Bound<Node> m_fireNode1;
    Bound<Node> m_fireNode2;
    Bound<Node> m_introNode;
};
