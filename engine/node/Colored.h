/*
 * Mixes colour and opacity into a node class by keeping three values of each: the node's own, the
 * share last received from the parent, and the shown product of both. A change of the own value or
 * of the parent's share recomputes the shown one, calls updateColor() and, if cascading is on,
 * hands the shown value to the children, which do the same. Joining or leaving a parent enters the
 * same path through setParent().
 */
#pragma once

#include "engine/node/Node.h"
#include "engine/node/Protocols.h"

/** Gives a kind of node its own colour and opacity. Cascading to the children starts off. */
template <class Base>
class Colored : public Base, public ColorProtocol
{
public:
    ColorProtocol* asColored() override { return this; }

    void setColor(const Color3B& color) override
    {
        m_color = color;
        /* The remembered share is passed again, so the parent need not be asked. */
        updateDisplayedColor(m_parentColor);
    }
    Color3B getColor() const override { return m_color; }
    void setOpacity(uint8_t opacity) override
    {
        m_opacity = opacity;
        updateDisplayedOpacity(m_parentOpacity);
    }
    uint8_t getOpacity() const override { return m_opacity; }
    Color3B getDisplayedColor() const override { return m_shownColor; }
    uint8_t getDisplayedOpacity() const override { return m_shownOpacity; }

    void updateDisplayedColor(const Color3B& parent) override
    {
        m_parentColor = parent;
        /* Per channel, 200 under a parent's 128 shows as 200 * 128 / 255 = 100. */
        m_shownColor = {share(m_color.r, parent.r), share(m_color.g, parent.g), share(m_color.b, parent.b)};
        updateColor();
        if (m_cascadeColor)
            cascadeColor(m_shownColor);
    }
    void updateDisplayedOpacity(uint8_t parent) override
    {
        m_parentOpacity = parent;
        m_shownOpacity = share(m_opacity, parent);
        updateColor();
        if (m_cascadeOpacity)
            cascadeOpacity(m_shownOpacity);
    }

    void setCascadeColorEnabled(bool enabled) override
    {
        if (m_cascadeColor == enabled)
            return;
        m_cascadeColor = enabled;
        /* Switching off hands the children the share that a node without a parent has, so that
           they show their own colour again. */
        cascadeColor(enabled ? m_shownColor : Color3B{});
    }
    bool isCascadeColorEnabled() const override { return m_cascadeColor; }
    void setCascadeOpacityEnabled(bool enabled) override
    {
        if (m_cascadeOpacity == enabled)
            return;
        m_cascadeOpacity = enabled;
        cascadeOpacity(enabled ? m_shownOpacity : uint8_t(255));
    }
    bool isCascadeOpacityEnabled() const override { return m_cascadeOpacity; }
    void setOpacityModifyRGB(bool modify) override
    {
        m_opacityModifyRGB = modify;
        updateColor();
    }
    bool isOpacityModifyRGB() const override { return m_opacityModifyRGB; }

    /** Takes the share of a parent that cascades, and gives it back on leaving. */
    void setParent(Node* parent) override
    {
        /* The base goes first, since coloredParent() asks for the parent that it stores. */
        Base::setParent(parent);
        const ColorProtocol* colored = coloredParent();
        const Color3B color =
            colored && colored->isCascadeColorEnabled() ? colored->getDisplayedColor() : Color3B{};
        const uint8_t opacity =
            colored && colored->isCascadeOpacityEnabled() ? colored->getDisplayedOpacity() : uint8_t(255);
        /* An equal share skips the walk through the children. */
        if (color != m_parentColor)
            updateDisplayedColor(color);
        if (opacity != m_parentOpacity)
            updateDisplayedOpacity(opacity);
    }

protected:
    /** The shown colour or opacity changed. */
    virtual void updateColor() { this->markChanged(); }
    /** What vertices get: with the opacity multiplied in where the picture needs it. */
    Color4B vertexColor() const
    {
        if (!m_opacityModifyRGB)
            return {m_shownColor.r, m_shownColor.g, m_shownColor.b, m_shownOpacity};
        /* Red 200 at opacity 128 becomes 100, while alpha stays 128. */
        return {share(m_shownColor.r, m_shownOpacity), share(m_shownColor.g, m_shownOpacity),
                share(m_shownColor.b, m_shownOpacity), m_shownOpacity};
    }

private:
    /* The product is at most 65025 and is computed as int, so it can't overflow. Division rounds
       down; 255 leaves the other value unchanged. */
    static uint8_t share(uint8_t own, uint8_t parent) { return static_cast<uint8_t>(own * parent / 255); }
    const ColorProtocol* coloredParent() const
    {
        Node* parent = this->getParent();
        return parent ? parent->asColored() : nullptr;
    }
    void cascadeColor(const Color3B& color)
    {
        /* Reaches direct children only; each passes the colour on if it cascades itself. A child
           without colour ends the chain for everything below it. */
        for (Node* child : this->getChildren())
        {
            if (ColorProtocol* colored = child->asColored())
                colored->updateDisplayedColor(color);
        }
    }
    void cascadeOpacity(uint8_t opacity)
    {
        for (Node* child : this->getChildren())
        {
            if (ColorProtocol* colored = child->asColored())
                colored->updateDisplayedOpacity(opacity);
        }
    }

    Color3B m_color;
    Color3B m_shownColor;
    Color3B m_parentColor;
    uint8_t m_parentOpacity = 255;
    uint8_t m_opacity = 255;
    uint8_t m_shownOpacity = 255;
    bool m_cascadeColor = false;
    bool m_cascadeOpacity = false;
    bool m_opacityModifyRGB = false;
};
