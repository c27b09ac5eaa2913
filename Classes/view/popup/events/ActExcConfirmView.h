/*
 * Declares a window that asks about one offer, found by event id and level. It keeps those two for
 * looking the offer up again and a copy of the offer for noticing that it has changed.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "model/ActExc2Info.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;

/** Asks before the goods of an exchange event are traded. */
class ActExcConfirmView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static ActExcConfirmView* create(const std::string& eventId, int level);

    bool needsReading() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& eventId, int level);
    // Takes notices; their object is ignored, as the present offer is read afresh.
    void closeWithOffer(RefObject* unused);
    void onClickConfBtn(RefObject* sender, unsigned event);

    std::string m_eventId;
    int m_level = 0;
    // Held by value, so changes to the controller's data do not reach it.
    ActExc2Info m_offer; // that it asks about
    Bound<Node> m_touchNode;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_desLabel;
    Bound<CCLabelQJ> m_confLabel;
    Bound<Button> m_confBtn;
    Bound<Node> m_iconNode;
    Bound<CCLabelQJ> m_numLabel;
};
