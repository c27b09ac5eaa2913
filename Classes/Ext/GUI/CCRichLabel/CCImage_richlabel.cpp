/*
 * Gets rich text drawn or measured by the one shared `CLBitmapDC`, which leaves its results in its
 * own fields. Both methods therefore read them straight after the call, before another text can
 * replace them.
 */
#include "Ext/GUI/CCRichLabel/CCImage_richlabel.h"

#include "Ext/GUI/CCRichLabel/ccRichFontDefinition.h"

bool CCImage_richlabel::initWithRichStringShadowStroke(const std::string& text,
                                                       const ccRichFontDefinition& definition)
{
    CLBitmapDC* receiver = CLBitmapDC::sharedCLBitmapDC();
    // The last argument is false to draw and true, as in `measureRichString`, to measure only. An
    // empty buffer counts as a failure too, and the image is then left untouched.
    if (!receiver->getBitmapFromJavaShadowStroke(text, definition, false) || receiver->m_data.empty())
        return false;
    // Moved to save a copy of the pixels, so the receiver's buffer can't be read again after this.
    m_pixels = std::move(receiver->m_data);
    m_width = receiver->m_width;
    m_height = receiver->m_height;
    m_hasAlpha = true;
    m_linkMetas = receiver->m_linkMetas;
    m_shadowStrokePadding = receiver->m_shadowStrokePadding;
    return true;
}

Size CCImage_richlabel::measureRichString(const std::string& text, const std::string& fontName, int fontSize,
                                          int maxWidth, const Size& shadowOffset, float strokeSize)
{
    ccRichFontDefinition definition;
    definition.m_fontName = fontName;
    definition.m_fontSize = static_cast<float>(fontSize);
    definition.m_vertAlignment = VerticalAlignment::center;
    definition.m_dimensions = {static_cast<float>(maxWidth), 0};
    definition.m_shadowEnabled = shadowOffset != Size();
    definition.m_shadowOffset = shadowOffset;
    definition.m_strokeEnabled = strokeSize != 0;
    definition.m_strokeSize = strokeSize;
    const CLBitmapDC* receiver = CLBitmapDC::sharedCLBitmapDC();
    if (!CLBitmapDC::sharedCLBitmapDC()->getBitmapFromJavaShadowStroke(text, definition, true))
        return {};
    return {static_cast<float>(receiver->m_width), static_cast<float>(receiver->m_height)};
}
