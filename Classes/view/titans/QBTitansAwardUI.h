#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueArray.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/WaitSign.h"

#include <string>

class Button;
class CCLabelQJ;
class CCLabelQJTTF;
class ListView;
class NineSprite;
class Sprite;

/** An earlier award. */
class QBTitansAwardCell : public TableViewCell, public LayoutOwner
{
public:
    static QBTitansAwardCell* create(int index);
    /** Shown when it enters the stage. */
    void setData(int index) { setTag(index); }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;

private:
    bool init(int index);

    Bound<CCLabelQJTTF> m_nameTxt;
    Bound<CCLabelQJTTF> m_goldTxt;
};

/** The gold that the fallen titans have left in the bag, and what the player took before. */
class QBTitansAwardUI : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static QBTitansAwardUI* create();
    QBTitansAwardUI();
    ~QBTitansAwardUI() override;

    /** "reward": the tutorial has come to the collecting. */
    Node* getGuideNode(const std::string& name) override;
    /** Of `FBFriendInfo`: whom a request would go to. */
    const ValueArray* getChosenFriends() const { return m_chosenFriends; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void updateButton();
    void onBtnkOKClick(RefObject* sender, unsigned event);
    void flyIcon();

    // Friends on the social network, who can be asked to help
    void initFBdata();
    void afterGetFriendsInfo(RefObject* object);
    void getInviteFriends(RefObject* object);
    void takeFriends(const char* key, std::string& copy, ValueArray* list);
    void addFriends();
    void checkFriend(float seconds);
    void onSelectClick(RefObject* sender, unsigned event);
    void yesFuns();
    void fbshare();

    Bound<CCLabelQJ> m_pLblAwardTitle, m_LbRewardText, m_pLblAward, m_LbRewardText_rest, m_pLblAward_rest,
        m_pLblAwardNo, m_friendTxt, m_tipTxt3;
    Bound<Button> m_pBtnOK;
    Bound<Button> m_selectBtn;
    Bound<Sprite> m_icon, m_selectSpr, m_GoldIcon2, m_ImgBaoxiang, m_ImgBaoxiangBG;
    Bound<Node> m_infoList, m_getAwardNode, m_friendNode, m_NodeShareCheck, m_NodeWait, m_TouchNode, m_NodeBX,
        m_rightUpLine, m_leftUpLine;

    CCSafeObject<ListView> m_table;
    bool m_inTutorial = false;
    CCSafeObject<ValueArray> m_installFriends; // who have the game
    CCSafeObject<ValueArray> m_inviteFriends;  // who can be invited
    CCSafeObject<ValueArray> m_chosenFriends;
    int m_friendReplies = 0;
    WaitSign m_wait;
};
