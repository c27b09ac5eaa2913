/*
 * Declares a popup for one task that is built from a layout: the two layout callbacks connect its
 * nodes and its button to the members here, and the touch callbacks decide when it closes.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class DailyActiveItemInfo;
class Sprite;

/** A task of the day, and the way to where it is done. */
class DailyActiveItemInfoView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static DailyActiveItemInfoView* create(const std::string& itemId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& itemId);
    /* Static, as it builds the text from the given task alone. */
    static std::string targetOf(const DailyActiveItemInfo& task);
    void onGoClick(RefObject* sender, unsigned event);

    Bound<Node> m_mainNode;
    /* A tap that is released outside this node closes the popup. */
    Bound<Node> m_touchNode;
    Bound<CCLabelQJ> m_titleTTF;
    Bound<CCLabelQJ> m_descripTTF;
    Bound<CCLabelQJ> m_infoTTF1;
    Bound<CCLabelQJ> m_infoTTF11;
    Bound<CCLabelQJ> m_jinduTTF;
    Bound<Button> m_goBtn;
    Bound<Sprite> m_infoImg;
    /* Needed after init only by onGoClick. */
    std::string m_itemId;
};
