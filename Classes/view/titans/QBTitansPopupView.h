#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class BitmapLabel;
class Button;
class ButtonLightEffect;
class CCLabelQJ;
class ListView;
class NineSprite;
class QBTitansMosterUI;
class QBTitansTalkUI;
class Sprite;
class SystemLabel;

/**
 * The titans game. Who opens it has sent the `QBTitansOpenCommand`, whose reply fills it and starts its tick.
 */
class QBTitansPopupView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** By it the reply of the open command finds the panel. */
    static constexpr int panelTag = 30001;

    static QBTitansPopupView* create();
    ~QBTitansPopupView() override;

    /** The titans' own tutorial runs. */
    virtual bool getInTutorial() { return m_inTutorial; }
    virtual void setInTutorial(bool inTutorial) { m_inTutorial = inTutorial; }
    /** Also notes the step that begins. */
    Node* getGuideNode(const std::string& name) override;

    /** A panel that comes back from under another one doesn't show the tip of the day again. */
    bool m_wasTipShown = false;

    // What nobody asks for yet
    void addNameToImgBelow(Node* image, const std::string& name, int tag);
    void updateImgNum(int value);
    void playTalkUI();

    HudModes hudModes() const override { return {.opened = HudModes::eventPanel}; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    void onRemoveAnimationPlayBack(bool cleanup) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    enum GuideStep
    {
        noStep = 0,
        prizeStep = 1,
        startStep = 2,
        titanStep = 3,
        boxStep = 4,
        returnStep = 5,
        friendStep = 6
    };

    bool init() override;
    void arrangeOnPad(int extraHeight);
    void showTexts();

    // Notices
    void onOpenCallback(RefObject* object);
    void onErrorCallback(RefObject* object);
    void onKillMonsterLevelUP(RefObject* object);
    void onNoLevelUp(RefObject* result);
    void onStartTitansCallback(RefObject* object);
    void onStopTitansCallback(RefObject* object);
    void onAwardTitansCallback(RefObject* object);
    void onNeedBindFBCallback(RefObject* object);
    void onRefreshEnergy(RefObject* object);

    // Buttons
    void onBtnkRankClick(RefObject* sender, unsigned event);
    void onBtnkStartClick(RefObject* sender, unsigned event);
    void onInviteBtnClick(RefObject* sender, unsigned event);
    void keypressedBtnFriend(RefObject* /*sender*/, unsigned /*event*/) {}
    void onBtnInfoClick(RefObject* sender, unsigned event);
    void onCloseBtnClick(RefObject* sender, unsigned event);
    void onPresentClick(RefObject* sender, unsigned event);
    void confirmBindFB();

    // What it shows
    void resetUI();
    void setupBar(bool titan);
    void setTwoBar();
    void setBtnOKVisible();
    void setAttackNum();
    void setFriendAttack(int bonus);
    void setAutoKill();
    void showAutoKillSigns(bool isOn);
    void playRemainNum(int value, bool animate);
    void updateCD(float seconds);
    bool checkInCD();

    // The fight, in "QBTitansAttack.cpp"
    void ccTouchExt(Touch* touch, TouchEvent* event);
    void guideTouch(Touch* touch, TouchEvent* event);
    void endTutorial();
    void openAwards();
    int attackMonster(bool manual);
    void setupOneSecondtick(bool on);
    void onOneSecondTick(float seconds);
    void playHitEffect(int damage, const Point& point, bool automatic);
    void playHeadEffect(Node* node, bool vertical, int amplitude);
    void playNumberEffect();
    void DelayCallNumEffect(float seconds);
    void playEffectGuide(int end);

    Bound<NineSprite> m_bg0;
    Bound<Sprite> m_bg1, m_pSpGoldIcon, m_manualKillSpr, m_autoKillSpr, m_pImgBag, m_pSprArrow;
    Bound<Node> m_hpBarNode, m_pNodeBg, m_pNodeMoster, m_pNMonsterTu, m_pNodeTuReturn, m_pNodeTorch,
        m_pNHelpFriend, m_pFireNodeLeft, m_pFireNodeRight, m_pNodeListView, m_pNImgNum, m_pNodeTutorial1,
        m_pNodeGoldNum, m_pNodeAutoKill, m_pImgHead, m_autoKillEffNode, m_pNodeInfoContainer,
        m_pNodeDownProContainer, m_buyNode, m_twoIconNode, m_pNodeBoxPar, m_pBigContainer, m_touchBox,
        m_pNodeInfoList, m_cdTipsNode, m_pNodeTreasureBox, m_autoTouchNode;
    Bound<CCLabelQJ> m_pLblAward, m_pLblUserLv, m_pTxtAward, m_pLblAward2, m_pLblLvNum, m_pLblFriendNum,
        m_pLblAutoKill, m_pLblAttack, m_pLblFriAttack, m_pTxtAttack, m_pTxtFriAttack, m_pLblName,
        m_pLblEnergy, m_pLblHp, m_tip1, m_tip2, m_cdTips;
    Bound<BitmapLabel> m_pLblRemainMoney;
    Bound<SystemLabel> m_pLblFriendTip, m_pLblFriendTip2;
    Bound<NineSprite> m_pImgEnergyBar, m_pImgHpBar;
    Bound<Button> m_btnRank, m_btnStart, m_inviteBtn, m_presentBtn, m_willOpenBtn, m_btnBack;

    CCSafeObject<ListView> m_pTableView; // of those who help
    CCSafeObject<QBTitansMosterUI> m_pMosterUI;
    CCSafeObject<QBTitansTalkUI> m_pTalkUI;
    CCSafeObject<ButtonLightEffect> m_pNumLightEffect;
    bool m_wasShown = false;
    int m_curNum = 0;    // taps on the titan in this second
    int m_lastNum = 0;   // and in the one before
    int m_tickCount = 0; // since the last report
    bool m_isHitLeft = false;
    int m_remainMoney = -1; // as shown
    bool m_isAutoKillEffShown = false;
    int m_attackPerSecond = -1;
    int m_guideStep = noStep;
    bool m_inTutorial = false;
};

/** In place of the former one; as wide as the container, or in its own size. Null without a container. */
Sprite* addTitansPicture(Node* container, const std::string& picture, bool inOwnSize);
