/*
 * Declares the popup for the message of an application, created for one alliance id. The field,
 * its draft and the sending flag work together: the draft keeps unsent text, and the flag holds
 * the send button off while a request is under way.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class Draft;
class InputFieldMultiLine;
class ValueDict;

/** What an applicant wants to tell the alliance's managers. */
class AllianceApplyInfoView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static AllianceApplyInfoView* create(const std::string& allianceId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& allianceId);
    void addField();
    // Both called directly and used as a scheduled callback, hence the unused seconds.
    void checkInput(float seconds);
    void onSendClick(RefObject* sender, unsigned event);
    void onNoSendClick(RefObject* sender, unsigned event);
    void onShowTips(ValueDict* params);
    void onNotSent(RefObject* result);

    Bound<Button> m_sendBtn;
    Bound<Button> m_nosendBtn;
    Bound<Node> m_messageNode;
    Bound<Node> m_fireNode1;
    Bound<Node> m_fireNode2;
    Bound<CCLabelQJ> m_titleLabel;
    Bound<CCLabelQJ> m_tipsLabel;
    // Goes into both the request and the key of the draft.
    std::string m_allianceId;
    CCSafeObject<InputFieldMultiLine> m_field;
    Draft* m_draft = nullptr; // a child of the field
    // Set through the request in onSendClick and read by checkInput.
    bool m_isSending = false;
};
