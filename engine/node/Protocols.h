#pragma once

#include "engine/base/Geometry.h"

#include <string>

/**
 * Colour and opacity, found by cast: sprites, scale-nine sprites, labels, colour layers, controls and menu
 * items have it; plain nodes, plain layers and particle systems do not, and fades do those no harm.
 */
class ColorProtocol
{
public:
    virtual ~ColorProtocol() = default;

    virtual void setColor(const Color3B& color) = 0;
    virtual Color3B getColor() const = 0;
    virtual void setOpacity(uint8_t opacity) = 0;
    virtual uint8_t getOpacity() const = 0;
    /** With the parents' share, where those cascade. */
    virtual Color3B getDisplayedColor() const = 0;
    virtual uint8_t getDisplayedOpacity() const = 0;
    virtual void updateDisplayedColor(const Color3B& parent) = 0;
    virtual void updateDisplayedOpacity(uint8_t parent) = 0;
    virtual void setCascadeColorEnabled(bool enabled) = 0;
    virtual bool isCascadeColorEnabled() const = 0;
    virtual void setCascadeOpacityEnabled(bool enabled) = 0;
    virtual bool isCascadeOpacityEnabled() const = 0;
    /** Whether the colour is multiplied by the opacity, as premultiplied pictures need. */
    virtual void setOpacityModifyRGB(bool modify) = 0;
    virtual bool isOpacityModifyRGB() const = 0;
};

class LabelProtocol
{
public:
    virtual ~LabelProtocol() = default;
    virtual void setString(const std::string& text) = 0;
    virtual const char* getString() const = 0;
};

/** What draws with a texture and a blend function of its own. */
class Texture;
class BlendProtocol
{
public:
    virtual ~BlendProtocol() = default;
    virtual void setBlendFunc(BlendFunc blend) = 0;
    virtual BlendFunc getBlendFunc() const = 0;
};
