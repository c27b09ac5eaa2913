/*
 * Declares the popup that shows a drill ground's conditions and price and unlocks it on a click.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/ArcPopupBaseView.h"

class Button;
class CCLabelQJ;
class ScrollView;

/** What a further drill ground needs and costs. Each one lets another march leave. */
class DrillsUnlockView : public ArcPopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    // buildKey finds the ground in the building data, while pos only chooses the notice text.
    static DrillsUnlockView* create(int buildKey, int pos);

    Node* getGuideNode(const std::string& name) override;
    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onEnterTransitionDidFinish() override;
    void onExit() override;
    // Claims each touch, though the view registers without swallowing, so other receivers can
    // still get it.
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }

private:
    using ArcPopupBaseView::init;
    // Stands beside the base class's init, which the using declaration keeps from being hidden.
    bool init(int buildKey, int pos);
    void updateInfo(RefObject* unused);
    // Moves y down to where the next row belongs.
    void addRow(int kind, int id, int value, float& y);
    void onUnlockClick(RefObject* sender, unsigned event);

    Bound<Node> m_infoList;
    Bound<Button> m_unlockBtn;
    Bound<CCLabelQJ> m_btnMsgLabel;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_noticeInfo;
    Bound<Node> m_mainNode;
    Bound<Node> m_topNode;
    Bound<Node> m_unLockNode;

    int m_buildKey = 0;
    int m_pos = 0;
    // Set by updateInfo; 0 when no price is listed.
    int m_goldCost = 0;
    int m_openCount = 0; // entries into the scene
    Bound<ScrollView> m_scrollView;
};
