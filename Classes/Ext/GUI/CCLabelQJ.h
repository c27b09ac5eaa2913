#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/Geometry.h"
#include "engine/node/Node.h"
#include "engine/node/Protocols.h"
#include "engine/text/Alignment.h"

#include <string>

class CCLabelQJBMFont;
class CCLabelQJTTF;
class CCRichLabelTTF;

/**
 * The label of all game texts. It holds one inner label, whose kind follows the interface language, and hands
 * everything on to it but its place. Its size on screen is `getShownSize()`; a plain node pointer gives the
 * size of the holder, which is 0.
 */
class CCLabelQJ : public Node, public LabelProtocol, public ColorProtocol
{
public:
    // Null when the font can't be loaded.
    static CCLabelQJ* create(const std::string& text = "");
    static CCLabelQJ* create(const std::string& text, float size);
    static CCLabelQJ* create(const std::string& text, const char* fontFile);
    static CCLabelQJ* create(const std::string& text, const char* fontName, float size);
    static CCLabelQJ* create(const std::string& text, float size, const Size& dimensions,
                             HorizontalAlignment horizontal, VerticalAlignment vertical);
    static CCLabelQJ* create(const std::string& text, const char* fontFile, float width,
                             HorizontalAlignment alignment, const Point& imageOffset = {});

    // Which kind of label is made from now on.
    /** Reads the interface language; the loading scene calls it at every start. */
    static void initFont();
    static void enableBmFont(bool enabled);
    static void enableRichFont(bool enabled);
    static bool canBeSupportedWithBmpFont(const std::string& language);
    static bool canUseRich(const std::string& language);

    void setString(const std::string& text) override;
    /** Fills the values in, as printf does, only when `formatted`. */
    void setString(const char* format, int formatted, ...);
    const char* getString() const override;

    void setFontSize(float size);
    float getFontSize() const;
    std::string getFontName() const;
    /** For bitmap fonts only. */
    void setFntFile(const char* file);
    void setDimensions(const Size& size);
    void setAlignment(HorizontalAlignment alignment);
    void setHorizontalAlignment(HorizontalAlignment alignment);
    void setVerticalAlignment(VerticalAlignment alignment);
    /** Of the text, before any scale. */
    const Size& getContentSize() const;
    float getOriginScaleX() const;
    float getOriginScaleY() const;
    /** On screen, before any parent's scale: `getContentSize()` times `getOriginScaleX()` and Y. */
    Size getShownSize() const;
    /** Narrows a wider text to the width; never widens it back. */
    void setMaxScaleXByWidth(float width);

    bool init() override;
    void setScale(float scale) override;
    void setScale(float x, float y) override;
    void setScaleX(float scale) override;
    void setScaleY(float scale) override;
    /** Half the scale in a bitmap font, which layouts count on. */
    float getScale() const override;
    float getScaleX() const override;
    float getScaleY() const override;
    void setAnchorPoint(const Point& anchor) override;
    /** Of the text, from where this label stands. */
    Rect boundingBox() const override;
    void setParent(Node* parent) override;

    ColorProtocol* asColored() override { return this; }
    void setColor(const Color3B& color) override;
    Color3B getColor() const override;
    void setOpacity(uint8_t opacity) override;
    uint8_t getOpacity() const override;
    Color3B getDisplayedColor() const override;
    uint8_t getDisplayedOpacity() const override;
    void updateDisplayedColor(const Color3B& parent) override;
    void updateDisplayedOpacity(uint8_t parent) override;
    void setCascadeColorEnabled(bool enabled) override;
    bool isCascadeColorEnabled() const override;
    void setCascadeOpacityEnabled(bool enabled) override;
    bool isCascadeOpacityEnabled() const override;
    void setOpacityModifyRGB(bool modify) override;
    bool isOpacityModifyRGB() const override;

private:
    CCLabelQJ() = default;
    bool hold(const std::string& text, const char* fontFile, float width, HorizontalAlignment alignment,
              const Point& imageOffset);
    template <class Kind>
    bool take(Kind*& place, Kind* label);
    /** Calls the function with the label of whatever kind. */
    template <class Function>
    decltype(auto) inner(Function&& function) const;

    // One of these is set.
    CCLabelQJBMFont* m_bitmapLabel = nullptr;
    CCLabelQJTTF* m_systemLabel = nullptr;
    CCRichLabelTTF* m_richLabel = nullptr;
    CCSafeObject<Node> m_node; // the same one, which is the only child
};
