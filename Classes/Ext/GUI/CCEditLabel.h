#pragma once

#include "Ext/GUI/EditableLabel.h"

class EditBox;
class Layer;

/** A framed text; a tap opens a dialog on top of everything in which the platform's text input changes it. */
class CCEditLabel : public EditableLabel
{
public:
    /** Posted with the text by a platform that edits it in a window of its own. */
    static constexpr const char* nativeSetString = "MNativeSetString";

    /** The value and the point are the caller's own. */
    static CCEditLabel* create(const Size& size, int value, const Point& point);
    virtual bool init(const Size& size, int value, const Point& point);

    void setEnabled(bool enabled);
    void setSingleLine(bool single);

    void showEditView(RefObject* sender, unsigned event);
    void keypressedBtnOK(RefObject* sender, unsigned event) override;
    void handleNativeSetString(RefObject* text);

    void onExit() override;
    bool onTextFieldInsertText(TextField* field, const std::string& text) override;

private:
    CCSafeObject<Button> m_frame;
    CCSafeObject<Layer> m_dialog; // while it is open
    CCSafeObject<EditBox> m_editBox;
    int m_value = 0;
};
