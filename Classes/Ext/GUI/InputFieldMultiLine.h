#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/WeakNode.h"
#include "engine/control/TextField.h"
#include "engine/input/TouchDelegate.h"

#include <climits>
#include <string>
#include <vector>

class HiddenTextField;
class NineSprite;
class Sprite;

/**
 * The field in which players write. It breaks the text into lines while it is typed, grows upward by whole
 * lines up to a maximum and then scrolls, and lifts the screen above the keyboard.
 *
 *     auto* field = InputFieldMultiLine::create({475, 200}, "UI_Alliance_TextBox.png", 24);
 *     field->setMaxChars(300);
 *     field->setShowLineNum(6);    // grows up to here; before setLineNumber
 *     field->setLineNumber(2);     // once, before colour and texts
 *     field->setPlaceHolder("Tap here to write");
 */
class InputFieldMultiLine : public Node,
                            public TextFieldDelegate,
                            public TouchDelegate,
                            public KeyboardDelegate
{
public:
    /** With the change of the field's height, as a boxed integer. */
    static constexpr const char* lineAdded = "msg_input_add_line";
    /** With the text's length in characters, as a boxed integer. */
    static constexpr const char* textChanged = "msg_input_text_event";
    // The keyboard lifts the open popups, and sets them down again.
    static constexpr const char* opened = "InputFieldMultiLine.open";
    static constexpr const char* closed = "InputFieldMultiLine.close";

    static InputFieldMultiLine* create(const Size& size, const std::string& backgroundFrame, int fontSize);
    ~InputFieldMultiLine() override;
    bool init(const Size& size, const std::string& backgroundFrame, int fontSize);

    // The text
    /** As if it were typed, with all limits. */
    void setText(const std::string& text);
    std::string getText() const { return m_text; }
    /** Shown until the player opens the field. */
    void setPlaceHolder(const std::string& text);
    /** Replaces the text whenever a tap opens the field. */
    virtual void setDefaultText(const std::string& text) { m_defaultText = text; }
    virtual std::string getDefaultText() const { return m_defaultText; }

    // Its limits
    /** 0 or less is no limit. */
    void setMaxChars(int count) { m_maxChars = count; }
    /** The limit counts for the text's bytes, too. */
    virtual void setcalCharLen(bool bytes) { m_calCharLen = bytes; }
    virtual bool getcalCharLen() const { return m_calCharLen; }
    /** No line breaks from the keyboard. */
    virtual void setOnlySingleLine(bool only) { m_onlySingleLine = only; }
    virtual bool getOnlySingleLine() const { return m_onlySingleLine; }

    // The look
    /** The field's height is that of so many lines; it never gets fewer. */
    virtual void setLineNumber(int count);
    /** Those that show now. */
    virtual int getLineNumber() const { return static_cast<int>(m_labels.size()); }
    void setShowLineNum(int count) { m_maxLines = count; }
    void setFontColor(const Color3B& color);
    void resize(const Size& size);
    void changeBG(const std::string& frameName);
    void setBgVisible(bool visible);

    // The keyboard
    void openIME();
    void closeIME();
    void checkIME() {}
    bool getIsEditing() const { return m_editing; }
    /** Opening moves the screen up, by half of it or by this much. */
    virtual void setMoveFlag(bool move) { m_moveFlag = move; }
    virtual bool getMoveFlag() const { return m_moveFlag; }
    void setAddH(int height) { m_addH = height; }

    // Touches
    void setEnabled(bool enabled);
    bool getEnabled() const { return m_enabled; }
    void setTouchEnabled(bool enabled, bool flag = false);
    virtual void setTouchPriority(int priority);
    virtual int getTouchPriority() const { return m_touchPriority; }
    void setSwallowsTouches(bool swallows);
    void registerWithTouchDispatcher();
    void addTargetedDelegate() { setTouchEnabled(true); }
    /** Tells fields apart in the log. */
    virtual void setTestId(int id) { m_testId = id; }
    virtual int getTestId() const { return m_testId; }

    virtual void keyBackClicked();
    virtual void keyMenuClicked() {}

    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    bool onTextFieldAttach(TextField* field) override;
    bool onTextFieldInsertText(TextField* field, const std::string& text) override;
    bool onTextFieldDeleteBackward(TextField* field, const std::string& text, int length) override;
    void keyboardWillShow(const Rect& keyboard) override;
    void keyboardWillHide(const Rect& keyboard) override;

private:
    // The text in lines
    bool isFull() const;
    void insertCharacter(const std::string& character);
    void wrap(size_t lastCharacter);
    void takeLineBack();
    bool isTooWide(const std::string& typed);
    float widthOf(const std::string& line) const;
    float lineWidth() const { return getContentSize().width - 20; }

    // The lines on their labels
    void fitHeight();
    void addLine();
    void delLine();
    void grow(int height);
    SystemLabel* addLabel();
    int currentLabel() const;
    void showLines();
    void placeCursor();

    // What the keyboard moves
    Node* screen() const;
    void liftFromGround();
    void lift(float height);
    void setDown();

    int m_testId = 0;
    bool m_moveFlag = false;
    bool m_calCharLen = false;
    bool m_onlySingleLine = false;
    bool m_swallowsTouches = false;
    bool m_touchEnabled = false;
    bool m_enabled = true;
    bool m_editing = false;
    int m_touchPriority = -1000;
    int m_firstLineCount = 0;
    int m_maxChars = INT_MAX;
    int m_maxLines = 0;
    int m_addH = -1;
    int m_fontSize = 0;
    std::string m_defaultText;

    std::string m_text; // the finished lines and the current one, in order
    int m_characters = 0;
    std::vector<std::string> m_finishedLines;
    std::string m_currentLine; // one that a line break began has it in front
    float m_currentWidth = 0;  // it is no wider
    float m_letterWidths[128] = {};

    CCSafeObject<NineSprite> m_background;
    CCSafeObject<HiddenTextField> m_textField;
    CCSafeObject<Sprite> m_cursor;
    std::vector<SystemLabel*> m_labels; // children; the first is the lowest
    WeakNode m_lifted;
};
