/*
 * Declares the window in which the player picks one of four waiting times for a rally against a
 * target. The arrays of texts, boxes and buttons run in parallel: index i in each belongs to
 * option i + 1. The target is fixed when the window is created, and the selection lasts until
 * confirm or a time button hands both to deploy.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <array>

class Button;
class CCLabelQJ;

/** How long a rally waits for the alliance. The choice leads on to that of the troops. */
class AllianceMassTeamView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static AllianceMassTeamView* create(int targetIndex);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    /* Also the offset of the second set of times in rallyTimes, so a change here has to go with
       that table, the layout and the onClickBtn handlers. */
    static constexpr int optionCount = 4;

    bool init(int targetIndex);
    /** Options count from 1. */
    void deploy(int option);
    void onClickConfirm(RefObject* sender, unsigned event);
    void onClickCancel(RefObject* sender, unsigned event);
    void onClickBtn1(RefObject* /*sender*/, unsigned /*event*/) { deploy(1); }
    void onClickBtn2(RefObject* /*sender*/, unsigned /*event*/) { deploy(2); }
    void onClickBtn3(RefObject* /*sender*/, unsigned /*event*/) { deploy(3); }
    void onClickBtn4(RefObject* /*sender*/, unsigned /*event*/) { deploy(4); }

    int m_targetIndex = 0;
    /* Counts from 0, unlike deploy. Confirming without touching a box takes the first option. */
    int m_selectIndex = 0;
    Bound<Node> m_listContainer;
    Bound<Node> m_viewBg;
    Bound<CCLabelQJ> m_infoTxt;
    std::array<Bound<CCLabelQJ>, optionCount> m_txt;
    Bound<CCLabelQJ> m_descTxt;
    Bound<Button> m_btnCancel;
    Bound<Button> m_btnConfirm;
    std::array<Bound<Node>, optionCount> m_box;
    Bound<Node> m_selectSpr;
    std::array<Bound<Button>, optionCount> m_btn;
    Bound<Node> m_hideNode;
};
