#pragma once

#include "engine/base/Geometry.h"
#include "engine/node/Colored.h"
#include "engine/node/Protocols.h"
#include "engine/text/Alignment.h"

#include <string>

/**
 * The label of all game texts. It holds one inner label, whose kind follows the interface language. Its size
 * on screen is `getContentSize()` times `getOriginScaleX()` and `getOriginScaleY()`; a plain node pointer
 * gives the size of the holder, which is 0.
 */
class CCLabelQJ : public Colored<Node>, public LabelProtocol
{
public:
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

    void setString(const char* text) override;
    void setString(const std::string& text);
    /** Fills the values in, as printf does, only when `formatted`. */
    void setString(const char* format, bool formatted, ...);
    const char* getString() const override;

    void setFontSize(float size);
    float getFontSize() const;
    const char* getFontName() const;
    void setFntFile(const char* file);
    void setDimensions(const Size& size);
    void setAlignment(HorizontalAlignment alignment);
    void setHorizontalAlignment(HorizontalAlignment alignment);
    void setVerticalAlignment(VerticalAlignment alignment);
    const Size& getContentSize() const;
    float getOriginScaleX();
    float getOriginScaleY();
    /** Narrows a wider text to the width; never widens it back. */
    void setMaxScaleXByWidth(float width);
};
