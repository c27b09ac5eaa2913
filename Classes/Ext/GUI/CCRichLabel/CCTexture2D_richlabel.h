#pragma once

#include "Ext/GUI/CCRichLabel/CLBitmapDC.h"
#include "Ext/GUI/CCRichLabel/ccRichFontDefinition.h"
#include "engine/draw/Texture.h"

/** The picture of a rich text. It knows what it shows, so that all of them can be drawn again. */
class CCTexture2D_richlabel : public Texture
{
public:
    CCTexture2D_richlabel();
    ~CCTexture2D_richlabel() override;

    /** False, and an empty picture, when the shell delivers none. */
    bool initWithRichString(const std::string& text, const ccRichFontDefinition& definition);
    /** Pixels at the left and bottom that shadow and stroke take. */
    virtual const Point& getShadowStrokePadding() const { return m_shadowStrokePadding; }
    virtual const std::vector<LinkMeta>& getLinkMetas() const { return m_linkMetas; }

    static void reloadAllTextures();

private:
    std::string m_text;
    ccRichFontDefinition m_definition;
    Point m_shadowStrokePadding;
    std::vector<LinkMeta> m_linkMetas;
};
