#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJTTF;
class Draft;
class InputFieldMultiLine;
class ValueDict;

/** The announcement to read, and for those who may, to write. */
class AllianceEditAnnounceView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static AllianceEditAnnounceView* create(const std::string& text, bool editable);
    ~AllianceEditAnnounceView() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& text, bool editable);
    void addField();
    void onWritten(RefObject* object);
    void onClickClose();
    void onSaveClick(RefObject* sender, unsigned event);
    void success(ValueDict* params);
    void saveFailed(RefObject* result);

    Bound<Button> m_btnEdit;
    Bound<Button> m_btnSave;
    Bound<Node> m_textNode;
    Bound<Node> m_bg;
    Bound<CCLabelQJTTF> m_announceTxt;
    CCSafeObject<InputFieldMultiLine> m_field; // only for those who may write
    Draft* m_draft = nullptr;                  // a child of the field
    bool m_isUntouched = true;                 // the field has not got the announcement yet
    // Of the touch that is under way
    bool m_isOnText = false;
    bool m_isBeside = false; // and puts no keyboard away
};
