/*
 * Declares two views of the same sign-in, one a popup window of its own and one a node to be
 * placed in another popup. Each owns a NewPlayerDays, which binds and draws the shared parts, and
 * adds its own frame, touch handling and way of closing. Only the window serves the tutorial.
 */
#pragma once

#include "engine/input/TouchDelegate.h"
#include "view/popup/DailyActive/NewPlayerDays.h"
#include "view/popup/PopupBaseView.h"

class ScrollView;

/** The seven days of sign-in for new players. */
class NewPlayerQianDaoView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static NewPlayerQianDaoView* create();

    /** The claim button; from then on claims tell the server the tutorial's step. */
    Node* getGuideNode(const std::string& name) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void drawBackground();
    void createBody();
    void refreshData();
    /* Answer to a claim, good or bad: ends the waiting and redraws. */
    void retData(RefObject* object);
    /* Redraws without ending the waiting. */
    void onDataRenewed(RefObject* object);
    void onClickRwdBtn(RefObject* sender, unsigned event);
    void onClickTipBtn(RefObject* sender, unsigned event);

    NewPlayerDays m_days;
    Bound<Node> m_infoList;
    Bound<Node> m_mainNode;
    Bound<Node> m_bgNode;
    Bound<Button> m_tipBtn;
    Bound<CCLabelQJ> m_vipLabel;
    Bound<CCLabelQJ> m_tipTxt1;
    Bound<CCLabelQJ> m_tipTxt2;
    CCSafeObject<ScrollView> m_scrollView;
    /* Height at which the touch began, to tell a tap from a drag when it ends. */
    int m_touchStartY = 0;
    /* Empty until the tutorial has been given the claim button; after that, claims carry its step. */
    std::string m_guideKey;
};

/** The new player's days as the content of another popup. */
class NewPlayerQianDaoPopView : public Node, public LayoutOwner, public TouchDelegate
{
public:
    static NewPlayerQianDaoPopView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void retData(RefObject* object);
    void onDataRenewed(RefObject* object);
    void onClickRwdBtn(RefObject* sender, unsigned event);
    void onCloseBtnClick(RefObject* sender, unsigned event);

    NewPlayerDays m_days;
    /* A touch that ends outside this node and on no day closes the popups. */
    Bound<Node> m_touchNode;
    Bound<Node> m_mainNode;
    Bound<Node> m_bgNode;
    Bound<Button> m_tipBtn;
};
