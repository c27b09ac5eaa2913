#pragma once

#include "engine/base/Geometry.h"
#include "engine/text/Alignment.h"

#include <string>

/** How the shell draws a rich text. */
struct ccRichFontDefinition
{
    std::string m_fontName; // or a font file
    float m_fontSize = 0;
    HorizontalAlignment m_alignment = HorizontalAlignment::center;
    VerticalAlignment m_vertAlignment = VerticalAlignment::top;
    Size m_dimensions; // a side of 0 or less follows the text
    Color3B m_fontFillColor;
    bool m_shadowEnabled = false;
    Size m_shadowOffset; // to the right and up
    float m_shadowBlur = 0;
    int m_shadowColor = static_cast<int>(0xff333333); // ARGB
    bool m_strokeEnabled = false;
    Color3B m_strokeColor{0, 0, 0};
    float m_strokeSize = 0;
    bool operator==(const ccRichFontDefinition&) const = default;
};
