#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/control/TextField.h"
#include "engine/input/TouchDelegate.h"

/** A one-line text field with a cursor: a tap on it opens the keyboard, a tap elsewhere closes it. */
class DTCursorTextField : public TextField, public TextFieldDelegate, public TouchDelegate
{
public:
    static DTCursorTextField* textFieldWithPlaceHolder(const char* placeHolder, const char* fontName,
                                                       float fontSize);
    void initCursorSprite(int height);
    void setCursorColor(const Color3B& color);

    void openIME();
    void closeIME();

    /** Shows a text in another form; the placeholder when there is none. */
    void setString(const char* display, const char* text);
    using TextField::setString;

    /** Asterisks, one a byte. */
    void setIsPsw(bool password) { m_isPassword = password; }
    bool getIsPsw() const { return m_isPassword; }
    /** In bytes. */
    void setLimitNum(int limit) { m_limit = limit; }
    int getLimitNum() const { return m_limit; }
    void setDesignedSize(const Size& size) { m_designedSize = size; }
    const Size& getDesignedSize() const { return m_designedSize; }

    bool isInTextField(Touch* touch);
    /** From the anchor point. */
    Rect getRect() const;

    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    bool onTextFieldAttach(TextField* field) override;
    bool onTextFieldInsertText(TextField* field, const std::string& text) override;
    bool onTextFieldDeleteBackward(TextField* field, const std::string& text, int length) override;

private:
    void write(const std::string& text);
    void placeCursor();

    CCSafeObject<Sprite> m_cursor;
    Point m_touchBegin;
    bool m_isPassword = false;
    int m_limit = 1024;
    Size m_designedSize;
};
