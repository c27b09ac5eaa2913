#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class ActivityEventObj;
class Button;
class CCLabelQJ;
class ValueDict;

/** The war between servers: its time, the player's score, and the way there and back. */
class CrossServiceActivityView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static CrossServiceActivityView* create(ActivityEventObj* event);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(ActivityEventObj* event);
    void usePictures();
    void showPrice();
    void getData(ValueDict* reply);
    void showHint();
    void updateTime(float seconds);
    void showRunning();

    /** False when something stands in the way, which the player is told. */
    bool mayEnter();
    void enterCKF();
    void leaveCKF();
    void healSoldier();
    int priceHealing();
    void onCostGoldBack();

    void onClickBtn1(RefObject* sender, unsigned event);
    void onCloseClick(RefObject* sender, unsigned event);
    void onInfoClick(RefObject* sender, unsigned event);
    void onClickExitBtn(RefObject* sender, unsigned event);

    CCSafeObject<ActivityEventObj> m_event;
    float m_timeY = 0; // while the war runs
    float m_tipY = 0;
    int m_gold = 0; // for the end of the healing
    int m_qid = 0;
    Bound<Button> m_btnClose;
    Bound<Button> m_btn1;
    Bound<Button> m_exitBtn;
    Bound<CCLabelQJ> m_titleTxt;
    Bound<CCLabelQJ> m_readyTime;
    Bound<CCLabelQJ> m_readyTip;
    Bound<CCLabelQJ> m_tipTxt;
    Bound<CCLabelQJ> m_numTxt;
    Bound<CCLabelQJ> m_txt1;
    Bound<CCLabelQJ> m_txt2;
    Bound<CCLabelQJ> m_txt3;
    Bound<Node> m_icon;
    Bound<Node> m_requireNode;
    Bound<Node> m_clickArea;
    Bound<Node> m_infoNode;
};
