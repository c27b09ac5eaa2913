#pragma once

#include "view/dragonView/DragonPanelView.h"

/** Brings a dragon up. Nothing opens it yet. */
class DragonUpgradeView : public DragonPanelView
{
public:
    static DragonUpgradeView* create();
    using DragonPanelView::init;
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    void onSkillClick(RefObject* sender, unsigned event);
    void onSellClick(RefObject* sender, unsigned event) override;
    void onMoveClick(RefObject* sender, unsigned event) override;
    void onFeed1Click(RefObject* sender, unsigned event);
    void onFeed2Click(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_consumemTxt;
    Bound<CCLabelQJ> m_allFoodTxt;
    Bound<Node> m_btnNode2;
    Bound<Sprite> m_foodSpr;
    Bound<Button> m_skillBtn;
    Bound<Button> m_feedBtn1;
    Bound<Button> m_feedBtn2;
};
