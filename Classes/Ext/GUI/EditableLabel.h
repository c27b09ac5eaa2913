#pragma once

#include "Ext/Bindings.h"
#include "engine/action/CallActions.h"
#include "engine/control/TextField.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class Button;
class NineSprite;

/** A text on a label that players edit elsewhere: what `CCEditText` and `CCEditLabel` have in common. */
class EditableLabel : public Node,
                      public LayoutOwner,
                      public TextFieldDelegate,
                      public KeyboardDelegate,
                      public KeyDelegate
{
public:
    /** Cut to the maximum length. */
    virtual void setString(const std::string& text);
    /** The real text, also of a password. */
    virtual std::string getString() { return m_text; }

    /** In characters; 0 or less is no limit. */
    virtual void setMaxLength(int length) { m_maxLength = length; }
    void setInputMode(int mode) { m_inputMode = mode; }
    /** Shows one "*" a character. */
    void enablePasswordMode(bool enabled) { m_isPassword = enabled; }
    void setHorizontalAlignment(HorizontalAlignment alignment);

    /** Runs when the player begins to write. */
    virtual void setBeforeInputCallBack(CallAction* callback) { m_beforeInputCallBack = callback; }
    virtual CallAction* getBeforeInputCallBack() { return m_beforeInputCallBack; }
    virtual void setFinishCallBack(CallAction* callback) { m_finishCallBack = callback; }
    virtual CallAction* getFinishCallBack() { return m_finishCallBack; }

    /** Ends the editing. */
    virtual void keypressedBtnOK(RefObject* sender, unsigned event) = 0;

    /** It always has its own size. */
    using Node::setScale;
    void setScale(float scale) override;
    void onEnter() override;
    void onExit() override;
    void keyboardWillHide(const Rect& keyboard) override;
    bool onTextFieldDetach(TextField* field) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

protected:
    /** So much of a text is shown; the rest is only kept. */
    static constexpr size_t mostShown = 2048;

    void makeLabel(float fontSize);
    bool isFull(int characters) const;
    static void run(CallAction* callback);

    Size m_size;
    CCSafeObject<SystemLabel> m_label;
    CCSafeObject<Node> m_layout; // holds the two below, and is shown only while needed
    CCSafeObject<Button> m_OKBtn;
    CCSafeObject<NineSprite> m_bg;
    int m_inputMode = 0;
    bool m_isPassword = false;
    bool m_isMultiLine = false;

private:
    std::string m_text;
    int m_maxLength = -1;
    CCSafeObject<CallAction> m_finishCallBack;
    CCSafeObject<CallAction> m_beforeInputCallBack;
};
