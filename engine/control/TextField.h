#pragma once

#include "engine/input/KeyboardDispatcher.h"
#include "engine/text/SystemLabel.h"

class TextField;

class TextFieldDelegate
{
public:
    virtual ~TextFieldDelegate() = default;
    // True refuses.
    virtual bool onTextFieldAttach(TextField* /*field*/) { return false; }
    virtual bool onTextFieldDetach(TextField* /*field*/) { return false; }
    // True: handled, the field leaves its text alone.
    virtual bool onTextFieldInsertText(TextField* /*field*/, const std::string& /*text*/) { return false; }
    /** The text's last character, of that many bytes. */
    virtual bool onTextFieldDeleteBackward(TextField* /*field*/, const std::string& /*text*/, int /*length*/)
    {
        return false;
    }
};

/** A label that the keyboard writes while it is attached. Without a text it shows its placeholder. */
class TextField : public SystemLabel, public KeyboardDelegate
{
public:
    static TextField* create(const std::string& placeHolder, const std::string& fontName, float fontSize);
    virtual bool initWithPlaceHolder(const std::string& placeHolder, const std::string& fontName,
                                     float fontSize);

    /** The delegate is not kept. */
    virtual void setDelegate(TextFieldDelegate* delegate) { m_delegate = delegate; }
    virtual TextFieldDelegate* getDelegate() const { return m_delegate; }
    /** False when somebody refuses: the delegate, or who has the keyboard now. */
    virtual bool attachToKeyboard();
    virtual bool detachFromKeyboard();

    void setString(const std::string& text) override;
    /** Never the placeholder. */
    const char* getString() const override { return m_inputText.c_str(); }
    virtual void setPlaceHolder(const std::string& text);
    virtual const std::string& getPlaceHolder() const { return m_placeHolder; }
    /** Of the text, in characters. */
    virtual int getCharCount() const;

    void insertText(const std::string& text) override;
    void deleteBackward() override;
    std::string getContentText() const override { return m_inputText; }
    bool canDetach() override;

protected:
    /** Shows the text in another form, such as asterisks, or the placeholder when there is none. */
    void showText(const std::string& display, const std::string& text);

private:
    std::string m_inputText;
    std::string m_placeHolder;
    TextFieldDelegate* m_delegate = nullptr;
};
