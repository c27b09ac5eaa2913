#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class NineSprite;

/** The healing that runs, and the gold that would end it now. It closes when the time is over. */
class HealthingView : public PopupBaseView, public LayoutOwner
{
public:
    static HealthingView* create(int buildKey);

    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    bool init(int buildKey);
    void updateInfo();
    void showTimeLeft();
    void onEnterFrame(float seconds);
    void onInstantClick(RefObject* sender, unsigned event);

    int m_qid = 0;
    int m_remaining = 0; // seconds, as shown
    int m_total = 0;
    int m_goldPrice = 0;
    Bound<NineSprite> m_buildBG;
    Bound<Node> m_mainNode;
    Bound<Node> m_btnNode;
    Bound<CCLabelQJ> m_msgLabel;
    Bound<NineSprite> m_timeBar;
    Bound<CCLabelQJ> m_timeLabel;
    Bound<Button> m_instantBtn;
    Bound<CCLabelQJ> m_btnMsgLabel;
    Bound<CCLabelQJ> m_inBtnGoldNum;
};
