#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class AchieveNodeView;
class Button;
class MedalNewNode;

/** The player's achievements, and his medals. */
class AchievementNewView : public PopupBaseView, public LayoutOwner
{
public:
    /** 0 begins with the achievements, anything else with the medals. */
    static AchievementNewView* create(int tab);
    ~AchievementNewView() override;
    void onSelectBtnClick(RefObject* sender, unsigned event);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;

    // Both live as long as the window; the one that is not shown is off stage.
    CCSafeObject<AchieveNodeView> m_achieveView;
    CCSafeObject<MedalNewNode> m_medalView;

private:
    bool init(int tab);
    void showTab(bool medals);

    Bound<Node> m_achieveNode;
    Bound<Button> m_achieveBtn; // the disabled one is the selected one
    Bound<Button> m_medalBtn;
    Bound<Node> m_viewNode;
};
