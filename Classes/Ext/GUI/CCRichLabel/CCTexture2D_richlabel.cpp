/*
 * Turns a rich text into a texture by way of a CCImage_richlabel, and keeps a registry of the
 * living textures so that each can be drawn again from its stored text and definition.
 */
#include "Ext/GUI/CCRichLabel/CCTexture2D_richlabel.h"

#include "Ext/GUI/CCRichLabel/CCImage_richlabel.h"

#include <unordered_set>

static std::unordered_set<CCTexture2D_richlabel*>& allTextures()
{
    // Never freed, so that a texture destroyed during program exit can still erase itself.
    static auto* textures = new std::unordered_set<CCTexture2D_richlabel*>;
    return *textures;
}

CCTexture2D_richlabel::CCTexture2D_richlabel()
{
    allTextures().insert(this);
}

CCTexture2D_richlabel::~CCTexture2D_richlabel()
{
    allTextures().erase(this);
}

bool CCTexture2D_richlabel::initWithRichString(const std::string& text,
                                               const ccRichFontDefinition& definition)
{
    // Stored before drawing, so that a reload can try again after a failure.
    m_text = text;
    m_definition = definition;
    CCImage_richlabel image;
    if (!image.initWithRichStringShadowStroke(text, definition) || !initWithImage(&image))
        return false;
    setPremultipliedAlpha(true);
    m_shadowStrokePadding = image.getShadowStrokePadding();
    m_linkMetas = image.getLinkMetas();
    return true;
}

void CCTexture2D_richlabel::reloadAllTextures()
{
    for (CCTexture2D_richlabel* texture : allTextures())
        texture->initWithRichString(std::string(texture->m_text),
                                    ccRichFontDefinition(texture->m_definition));
}
