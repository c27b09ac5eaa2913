#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "model/TrainDragonInfo.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class NineSprite;
class Sprite;

/** The wheel that decides what the dragon does, or what it brings. The server chooses; the wheel shows it. */
class DragonTurntableView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** A notice: the player agrees to a spin. */
    static constexpr const char* spinAgreed = "playturntableGet";
    // Of the saved settings
    static constexpr const char* dontAsk = "Do_not_show_this_dialog";
    static constexpr const char* dontAskWhenFree = "Do_not_show_this_dialog_free";

    /** The dragon's place in the list of those in training, from 1. */
    static DragonTurntableView* create(int dragonPos);

    HudModes hudModes() const override { return {.opened = HudModes::eventPanel}; }
    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    static constexpr int cellCount = 12;
    struct Cell
    {
        Bound<Node> icon;
        Bound<Sprite> light;
        Bound<Node> touchArea;
        Bound<Node> effect;
    };

    using PopupBaseView::init;
    virtual bool init(int dragonPos);
    void setRewardIcon();
    void setCostInfo(RefObject* object);
    void setUserInfo(RefObject* object);

    // A spin
    void onStartBtnClick(RefObject* sender, unsigned event);
    void popupUseEnergy();
    void playTruntableGet(RefObject* object);
    void spinFailed(RefObject* result);
    void runTurntableAct(float seconds);
    void changeSelectPostion(int index, bool visible);
    void stopAt(int index);

    // What it brings
    void delayPopupActionView(float delay);
    /** Asks for what the cell stands for, and gives its type. */
    int claim(int index);
    void claimFailed(RefObject* result);
    void getLastRewardInfo(RefObject* object);
    void refund();

    int cellUnder(Touch* touch) const;

    Cell m_cells[cellCount];
    Bound<Node> m_headNode;
    Bound<CCLabelQJ> m_lvLabel;
    Bound<CCLabelQJ> m_percentLabel;
    Bound<NineSprite> m_processbar;
    Bound<Node> m_defSprNode;
    Bound<CCLabelQJ> m_resNum;
    Bound<CCLabelQJ> m_goldNum;
    Bound<Button> m_startBtn;

    int m_curIndex = 0;   // lights up next
    int m_stepCount = -1; // of the running spin
    int m_awardIndex = 0;
    int m_paidGold = 0; // for the last spin
    TrainDragonInfo m_dragonInfo;
};
