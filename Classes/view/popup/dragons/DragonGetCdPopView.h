#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "model/FirstDragonConfig.h"
#include "view/popup/PopupBaseView.h"

#include <deque>

class Button;
class CCClipNode;
class CCLabelQJ;
class NineSprite;
class ValueDict;

/**
 * The first dragon egg. It hatches by itself, and sooner when the player taps or rubs it. That warms it: when
 * it is too hot it must cool down first, or be cooled for gold.
 */
class DragonGetCdPopView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static DragonGetCdPopView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    static constexpr int markCount = 4;

    bool init() override;
    void addThermometer();
    void addEgg();

    // Each second
    void refreshCD(float seconds);
    void letFetch();
    void refreshTemp();
    void refreshCoolBtn();

    // What the server tells
    void askInfo(bool isFirst);
    void onDataRenewed(RefObject* object);
    void readState(const ValueDict* params);
    void onGetInfoCmdOkHander(ValueDict* params);
    void onGetInfoCmdErrorHander(RefObject* result);
    void onClickEggCmdOkHander(ValueDict* params);
    void onBuyCoolCmdOkHander(ValueDict* params);

    void onClickEgg();
    /** Whether this tap ends a quick burst of them. */
    bool isCritical(int now);
    void showSaved(int seconds, int critId);
    void onGetBtnClick(RefObject* sender, unsigned event);
    void onCloseBtnClick(RefObject* sender, unsigned event);
    void onBuyCoolDownSure();

    Bound<CCLabelQJ> m_markTexts[markCount];
    Bound<Node> m_arrows[markCount];
    Bound<CCLabelQJ> m_tips1;
    Bound<CCLabelQJ> m_tips2;
    Bound<CCLabelQJ> m_tips3;
    Bound<CCLabelQJ> m_time;
    Bound<NineSprite> m_back;
    Bound<NineSprite> m_click;
    Bound<Button> m_getBtn;
    Bound<Node> m_aniNode;
    Bound<Node> m_aniNode2; // where the egg goes
    Bound<Node> m_cdNode;
    Bound<Node> m_heat;
    CCSafeObject<CCClipNode> m_clip; // shows the heat up to the temperature

    FirstDragonConfig m_config;
    Size m_heatSize;
    std::deque<int> m_clickTimes; // of the last taps, in server seconds as all times here
    int m_lastCritTime = 0;
    int m_rubCount = 0; // since the last tap
    bool m_isCooling = false;
    bool m_infoLoaded = false;
    bool m_isAsking = false;
    bool m_canFetch = false;
    bool m_glows = false;
    int m_temperature = 0;
    int m_coolPrice = 0;
    int m_coolingFinishTime = 0;
};
