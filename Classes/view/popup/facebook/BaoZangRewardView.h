/*
 * Declares the popup for a dig's reward, which reads the reply while it is created and keeps no
 * pointer to it.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

class Button;
class CCLabelQJ;
class ValueDict;

/** What a dig in the friends' gold mine has brought. */
class BaoZangRewardView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    /** The dig's reply, with "gold" and "goods"; null shows nothing. */
    static BaoZangRewardView* create(ValueDict* reward);

    bool needsReading() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;

private:
    bool init(ValueDict* reward);
    /* Expects a dictionary that isn't null; init checks for it. */
    void showGoods(const ValueDict* goods);
    void showGold(const ValueDict* gold);
    void onThankClick(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_rewardTitle;
    /* The amount of gold, without the multiple, which has its badge in m_goldNode. */
    Bound<CCLabelQJ> m_reward1;
    /* The item's name and number. */
    Bound<CCLabelQJ> m_reward2;
    Bound<Button> m_thankBtn;
    Bound<Node> m_goldNode;
    Bound<Node> m_icon2;
    /* A tap outside this node closes the popup. */
    Bound<Node> m_clickArea;
};
