#pragma once

#include "engine/base/Ref.h"
#include "engine/control/Control.h"

#include <optional>
#include <string>

class NineSprite;
class SpriteFrame;

/**
 * A background and a title for each state; a state without its own shows the normal one's. Its preferred size
 * is its content size at once.
 */
class Button : public Control
{
public:
    static Button* create();
    static Button* create(const std::string& title, const std::string& fontName, float fontSize);
    static Button* create(NineSprite* background);
    static Button* create(Node* titleLabel, NineSprite* background);
    Button();
    ~Button() override;

    bool init() override;
    virtual bool initWithLabelAndBackground(Node* titleLabel, NineSprite* background);

    /** Makes the titles; anything with the label protocol will do. */
    using TitleFactory = Node* (*)(const std::string& text, const std::string& fontName, float fontSize);
    static void setTitleFactory(TitleFactory factory);
    /** Plays a press; an empty name is silent and never comes here. */
    using SoundPlayer = void (*)(const std::string& name);
    static void setSoundPlayer(SoundPlayer player);

    // One state each. Setting a text keeps the state's label and its look.
    virtual void setTitleForState(const std::string& title, unsigned state);
    virtual std::string getTitleForState(unsigned state) const;
    virtual void setTitleColorForState(const Color3B& color, unsigned state);
    virtual Color3B getTitleColorForState(unsigned state) const;
    virtual void setTitleLabelForState(Node* label, unsigned state);
    virtual Node* getTitleLabelForState(unsigned state) const;
    virtual void setTitleFontForState(const std::string& fontName, unsigned state);
    virtual void setTitleFontSizeForState(float size, unsigned state);
    virtual void setBackgroundSpriteForState(NineSprite* sprite, unsigned state);
    virtual void setBackgroundSpriteFrameForState(SpriteFrame* frame, unsigned state);
    virtual NineSprite* getBackgroundSpriteForState(unsigned state) const;

    /** Those shown now. A title that was moved stays where it was put. */
    virtual Node* getTitleLabel() const { return m_shownTitle; }
    virtual NineSprite* getBackgroundSprite() const { return m_shownBackground; }
    virtual std::string getCurrentTitle() const { return getTitleForState(getState()); }

    /** A width or height of 0 comes from the background. */
    virtual void setPreferredSize(const Size& size);
    virtual Size getPreferredSize() const { return m_preferredSize; }
    /** The background grows round the title; setting a preferred size ends it. */
    virtual void setFitToTitle(bool fit);
    virtual void setZoomOnTouchDown(bool zoom) { m_zooms = zoom; }
    virtual void setPressSound(const std::string& name) { m_sound = name; }
    virtual bool isPushed() const { return m_pushed; }

    void setContentSize(const Size& size) override;
    void setEnabled(bool enabled) override;
    Affine nodeToParentTransform() const override;

    /** Called by code they press the button as a finger would, once. */
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;
    void setTouchEnabled(bool enabled) override;
    void onExit() override;

protected:
    void layoutSubviews() override;
    std::vector<Node*> coloredParts() const override;

private:
    struct Look
    {
        std::optional<std::string> title;
        std::optional<Color3B> titleColor;
        std::optional<std::string> fontName;
        std::optional<float> fontSize;
        Ref<Node> label;
        Ref<NineSprite> background;
        Point labelPlace; // where the button put it
        bool labelPlaced = false;
    };
    Look& look(unsigned state);
    const Look& look(unsigned state) const { return const_cast<Button*>(this)->look(state); }
    /** The state's own, else the normal one's. */
    Look& lookWithLabel(unsigned state);
    void makeLabel(unsigned state);
    void showLabel(Look& look);
    void fit();
    void endPress();
    bool isScrolledAway() const;

    Look m_looks[4]; // one a state bit
    Node* m_shownTitle = nullptr;
    NineSprite* m_shownBackground = nullptr;
    const Touch* m_touch = nullptr; // the one that presses; only compared
    Size m_preferredSize;
    std::string m_sound = "click";
    bool m_fitToTitle = false;
    bool m_zooms = true;
    bool m_pushed = false;
};
