#pragma once

#include "Ext/GUI/CCRichLabel/CLBitmapDC.h"
#include "engine/draw/Image.h"

struct ccRichFontDefinition;

/** A rich text as the shell draws it: premultiplied, with the places of its links. */
class CCImage_richlabel : public Image
{
public:
    /** False when the shell delivers no picture. */
    bool initWithRichStringShadowStroke(const std::string& text, const ccRichFontDefinition& definition);
    virtual const Point& getShadowStrokePadding() const { return m_shadowStrokePadding; }
    virtual const std::vector<LinkMeta>& getLinkMetas() const { return m_linkMetas; }

    /** The size in pixels that a text takes, wrapped at a width above 0. */
    static Size measureRichString(const std::string& text, const std::string& fontName, int fontSize,
                                  int maxWidth, const Size& shadowOffset = {}, float strokeSize = 0);

private:
    Point m_shadowStrokePadding;
    std::vector<LinkMeta> m_linkMetas;
};
