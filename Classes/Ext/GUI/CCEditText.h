#pragma once

#include "Ext/GUI/EditableLabel.h"
#include "engine/control/EditBox.h"

class HiddenTextField;
class Layer;

/**
 * A text on a panel that the keyboard writes after a tap. While it is open, a bar above the keyboard can
 * repeat the text.
 */
class CCEditText : public EditableLabel, public TouchDelegate, public EditBoxDelegate
{
public:
    static CCEditText* create(const Size& size, const std::string& backgroundFrame, bool multiLine,
                              bool showInputBar);
    ~CCEditText() override;
    virtual bool init(const Size& size, const std::string& backgroundFrame, bool multiLine,
                      bool showInputBar);

    void setString(const std::string& text) override;
    void setText(const char* text);
    /** As shown: a password in asterisks, a long text cut. */
    const char* getText() const;

    void setFontName(const std::string& name);
    void setFontSize(float size);
    void setFontColor(const Color3B& color);
    void setMaxLength(int length) override;
    void setInputFlag(int flag);
    void setReturnType(int type);
    /** Enabling opens the keyboard, too. */
    void setEnabled(bool enabled);
    void setSingleLine(bool single);

    void keypressedBtnOK(RefObject* sender, unsigned event) override;
    void keyBackClicked() override;

    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void keyboardWillShow(const Rect& keyboard) override;
    bool onTextFieldInsertText(TextField* field, const std::string& text) override;
    bool onTextFieldDeleteBackward(TextField* field, const std::string& text, int length) override;
    void editBoxEditingDidBegin(EditBox* box) override;
    void editBoxEditingDidEnd(EditBox* box) override;

private:
    void makeInputBar();
    void showInputBar();
    void showEnd(std::string text);
    void wrapLabel();

    CCSafeObject<NineSprite> m_background;
    CCSafeObject<EditBox> m_editBox; // keeps the settings of the platform's input; never shown
    CCSafeObject<HiddenTextField> m_textField;
    CCSafeObject<Layer> m_inputBar;
    CCSafeObject<SystemLabel> m_inputBarLabel;
    float m_barHeight = 220; // where the input bar stands
    bool m_editing = false;
    bool m_enabled = true;
};
