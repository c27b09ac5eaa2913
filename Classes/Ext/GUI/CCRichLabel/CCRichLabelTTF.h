#pragma once

#include "Ext/GUI/CCRichLabel/CCGradientSprite.h"
#include "Ext/GUI/CCRichLabel/ccRichFontDefinition.h"
#include "engine/text/WithRoom.h"

#include <memory>
#include <string>

class CallAction;
class CCRichLabelTTFLinkStateSynchronizer;
class Menu;

/**
 * A text that the shell draws, with markup: "[color=ffb59c7a]...[/color]" (alpha first), "[u]...[/u]" and
 * "[link bg=00000000 bg_click=00000000]...[/link]". Links are numbered from 0 as they come, and exist once
 * the text is set.
 */
class CCRichLabelTTF : public WithRoom<CCGradientSprite>, public LabelProtocol
{
public:
    static CCRichLabelTTF* create();
    static CCRichLabelTTF* create(const std::string& text, const std::string& fontName, float fontSize,
                                  const Size& dimensions = {},
                                  HorizontalAlignment horizontal = HorizontalAlignment::center,
                                  VerticalAlignment vertical = VerticalAlignment::top);
    CCRichLabelTTF();
    ~CCRichLabelTTF() override;

    bool init() override;
    virtual bool initWithString(const std::string& text, const std::string& fontName, float fontSize,
                                const Size& dimensions = {},
                                HorizontalAlignment horizontal = HorizontalAlignment::left,
                                VerticalAlignment vertical = VerticalAlignment::top);
    virtual bool initWithStringAndTextDefinition(const std::string& text,
                                                 const ccRichFontDefinition& definition);

    void setString(const std::string& text) override;
    const char* getString() const override { return m_text.c_str(); }

    // A change draws the whole text anew; without `update` that waits for the next one.
    void setFontName(const std::string& name);
    std::string getFontName() const { return m_definition.m_fontName; }
    void setFontSize(float size);
    float getFontSize() const { return m_definition.m_fontSize; }
    void setDimensions(const Size& dimensions);
    Size getDimensions() const { return m_definition.m_dimensions; }
    void setHorizontalAlignment(HorizontalAlignment alignment);
    HorizontalAlignment getHorizontalAlignment() const { return m_definition.m_alignment; }
    void setVerticalAlignment(VerticalAlignment alignment);
    VerticalAlignment getVerticalAlignment() const { return m_definition.m_vertAlignment; }
    void setFontFillColor(const Color3B& color, bool update = true);
    Color3B getFontFillColor() const { return m_definition.m_fontFillColor; }
    void enableShadow(const Size& offset, int shadowColor, float blur, bool update = true);
    void disableShadow(bool update = true);
    void enableStroke(const Color3B& color, float size, bool update = true);
    void disableStroke(bool update = true);
    void setTextDefinition(const ccRichFontDefinition& definition, bool update = true);
    const ccRichFontDefinition& getTextDefinition() const { return m_definition; }

    /** The text has its colours from the fill colour and the markup. */
    void setColor(const Color3B& /*color*/) override {}
    void setColor(const Color4B& start, const Color4B& end, const Point& vector) override;

    /** What a tap on the link runs; an `ObjectCallback` gets the link's number. */
    void setLinkTarget(int link, CallAction* target);
    void setLinkTargetForAll(CallAction* target);
    void setLinkPriority(int priority);

    /** Draws all rich texts again. */
    static void reloadAll();

private:
    friend class CCRichLabelTTFLinkStateSynchronizer;

    bool updateTexture();
    void placeLinks(const class CCTexture2D_richlabel* texture);
    void onLinkMenuItemClicked(RefObject* item);
    Menu* getLinkMenu() const;
    template <class Function>
    void setTargets(CallAction* target, Function&& isMeant);

    std::unique_ptr<CCRichLabelTTFLinkStateSynchronizer> m_synchronizer;
    std::string m_text;
    ccRichFontDefinition m_definition;
    bool m_linksDirty = true; // the links are those of another text
};
