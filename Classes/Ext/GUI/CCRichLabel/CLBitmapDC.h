#pragma once

#include "engine/base/Geometry.h"

#include <string>
#include <vector>

struct ccRichFontDefinition;

/** One rectangle of a link. Points from the lower left of the text, without its padding. */
struct LinkMeta
{
    int normalColor = 0; // ARGB
    int selectedColor = 0;
    int tag = 0; // the link's number in the text, which all its rectangles share
    float x = 0;
    float y = 0;
    float width = 0;
    float height = 0;
};

/** What the shell's text renderer delivers while it is being called. */
class CLBitmapDC
{
public:
    static CLBitmapDC* sharedCLBitmapDC();

    /** False when the shell has no renderer or the alignment is unknown. Size-only brings no pixels. */
    bool getBitmapFromJavaShadowStroke(const std::string& text, const ccRichFontDefinition& definition,
                                       bool sizeOnly);

    // Of the last call.
    int m_width = 0;
    int m_height = 0;
    std::vector<unsigned char> m_data; // RGBA, premultiplied, from the top; whoever needs it takes it
    std::vector<LinkMeta> m_linkMetas;
    Point m_shadowStrokePadding; // pixels at the left and bottom
};
