/*
 * Declares the window for one exchange event, which owns its layout, listens to notices and takes
 * touches. init builds it from the event; after that it is driven by the notices bound in
 * observe(), by a tick that keeps the price current, and by the button handlers that the layout
 * names. An exchange or a refresh that succeeds runs from a raised flag, over the reply and a
 * delay, to a closing notice for the rows.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "model/ActivityEventObj.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class ListView;

/** The levels of an exchange event: goods that the player has collected for a reward. */
class ActivityExcNewView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    // Notices between the window and its rows; with the level where there is one
    static constexpr const char* headTouched = "msg.touch.cell.head";
    static constexpr const char* bodyTouched = "msg.touch.cell.body";
    static constexpr const char* startExchange = "msg.start.exc.process";
    // This and the next go from the window to the rows; the three above come to the window,
    // headTouched with the level of the row.
    static constexpr const char* endExchange = "msg.end.exc.process";
    static constexpr const char* endRefresh = "msg.end.refresh.process";

    /** After an exchange the reward flies to the bag before the level changes. */
    static constexpr float pauseBeforeSpin = 2.5f;

    static ActivityExcNewView* create(ActivityEventObj* event);

    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(ActivityEventObj* event);
    void addFrame();
    void setTexts();
    void observe();

    // What there is to see
    int levels() const;
    // While this holds, taps on the rows and on the refresh button do nothing, so no tap unfolds a
    // row during a spin.
    bool isBusy() const { return m_isRefreshing || m_isExchanging; }
    void showData(RefObject* unused);
    void onDataRenewed(RefObject* unused);
    void refreshTopIcons();
    void refreshTabView();
    void refreshRefBtn();
    void expand(int level);
    void onEnterFrame(float seconds);
    void setButtonsEnabled(bool enabled);
    void stopAtEnds();

    // Rows and replies
    void onGetTouchHeadMsg(RefObject* level);
    void onGetTouchBodyMsg(RefObject* unused);
    void exchangeStarts(RefObject* unused);
    void exchanged(RefObject* level);
    void exchangeEnds(float seconds);
    void exchangeFailed(RefObject* unused);
    void refreshed(RefObject* unused);
    void refreshEnds(float seconds);
    void refreshFailed(RefObject* unused);

    void refresh(int gold);
    void confirmFun();
    void close();
    void onClickCloseBtn(RefObject* sender, unsigned event);
    void onClickRefreshBtn(RefObject* sender, unsigned event);
    void onClickBuyBtn(RefObject* sender, unsigned event);
    void onClickTipBtn(RefObject* sender, unsigned event);

    CCSafeObject<ActivityEventObj> m_event;
    CCSafeObject<ListView> m_list;
    int m_expanded = 0; // a level, or 0
    // Carries the level from exchanged() to the delayed exchangeEnds(); levels count from 1.
    int m_exchangedLevel = 0;
    // Set by refresh(); cleared by refreshEnds(), refreshFailed() or onExit().
    bool m_isRefreshing = false;
    // Set by exchangeStarts(); cleared by exchangeEnds(), exchangeFailed() or onExit().
    bool m_isExchanging = false;
    // This and the other bound parts are filled while the layout loads, so init must not use them
    // before CCBLoadFile.
    Bound<Node> m_iconMainNode;
    Bound<Node> m_labelMainNode;
    Bound<Node> m_bgNode;
    Bound<CCLabelQJ> m_titleLabel;
    Bound<CCLabelQJ> m_rewardLabel;
    Bound<CCLabelQJ> m_collectLabel;
    Bound<Button> m_buyBtn;
    Bound<Button> m_refreshBtn;
    Bound<Node> m_listNode;
    // A tap outside this node closes the window.
    Bound<Node> m_touchNode;
    Bound<CCLabelQJ> m_refreshLabel;
    Bound<CCLabelQJ> m_goldLabel;
};
