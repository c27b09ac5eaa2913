#pragma once

#include "engine/control/Button.h"
#include "engine/text/Alignment.h"

class EditBox;
class SystemLabel;

class EditBoxDelegate
{
public:
    virtual ~EditBoxDelegate() = default;
    virtual void editBoxEditingDidBegin(EditBox* /*box*/) {}
    virtual void editBoxEditingDidEnd(EditBox* /*box*/) {}
    /** Only for what the player typed. */
    virtual void editBoxTextChanged(EditBox* /*box*/, const std::string& /*text*/) {}
    virtual void editBoxReturn(EditBox* /*box*/) {}
};

/** What the platform's text input is asked to open with. */
struct EditBoxRequest
{
    std::string title; // the placeholder
    std::string text;
    int inputMode;
    int inputFlag;
    int returnType;
    int maxLength; // characters; 0 is no limit
};

/** A field that the platform's text input fills. */
class EditBox : public Button
{
public:
    enum ReturnType
    {
        returnDefault = 0,
        returnDone = 1,
        returnSend = 2
    };
    enum InputFlag
    {
        flagPassword = 0,
        flagNone = 1,
        flagAllCapitals = 2,
        flagSentenceCapitals = 3
    };
    enum InputMode
    {
        modeAny = 0,
        modeEmail = 1,
        modeDigits = 2,
        modeNumberPad = 3
    };

    static EditBox* create(const Size& size, NineSprite* normal, NineSprite* pressed = nullptr,
                           NineSprite* disabled = nullptr);
    virtual bool initWithSize(const Size& size, NineSprite* normal, NineSprite* pressed,
                              NineSprite* disabled);

    virtual void setDelegate(EditBoxDelegate* delegate) { m_delegate = delegate; }
    virtual EditBoxDelegate* getDelegate() const { return m_delegate; }
    /** Never raises text-changed. */
    virtual void setText(const std::string& text);
    virtual std::string getText() const { return m_text; }
    virtual void setPlaceHolder(const std::string& text);
    virtual std::string getPlaceHolder() const { return m_placeHolder; }

    virtual void setFont(const std::string& name, float size);
    virtual void setFontName(const std::string& name);
    virtual void setFontSize(float size);
    virtual void setFontColor(const Color3B& color);
    virtual void setPlaceholderFont(const std::string& name, float size);
    virtual void setPlaceholderFontSize(float size);
    virtual void setPlaceholderFontColor(const Color3B& color);

    /** In characters; 0 or less is no limit. */
    virtual void setMaxLength(int characters) { m_maxLength = characters; }
    virtual void setReturnType(int type) { m_returnType = type; }
    virtual void setInputFlag(int flag);
    virtual void setInputMode(int mode) { m_inputMode = mode; }

    /** Opens the text input, as a tap does. */
    virtual void openInput();
    virtual bool isEditing() const;

    /** The platform's side: it opens its input and answers through the calls below, on the GL thread. */
    using Opener = void (*)(const EditBoxRequest& request);
    static void setOpener(Opener opener);
    /** The text as typed so far; for inputs that tell it meanwhile. */
    static void inputChanged(const std::string& text);
    /** `returned`: by the return key, not by closing the input. */
    static void inputEnded(const std::string& text, bool returned);

protected:
    void layoutSubviews() override;
    std::vector<Node*> coloredParts() const override;

private:
    void tapped(RefObject* sender, unsigned event);
    void typed(const std::string& text);
    void refresh();

    EditBoxDelegate* m_delegate = nullptr;
    SystemLabel* m_label = nullptr;
    std::string m_text;
    std::string m_placeHolder;
    std::string m_fontName;
    std::string m_placeholderFontName;
    float m_fontSize = 24;
    float m_placeholderFontSize = 24;
    Color3B m_fontColor;
    Color3B m_placeholderColor{120, 112, 104}; // to be read on dark and light grounds
    int m_maxLength = 0;
    int m_returnType = returnDefault;
    int m_inputFlag = flagNone;
    int m_inputMode = modeAny;
};
