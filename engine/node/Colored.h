#pragma once

#include "engine/node/Node.h"
#include "engine/node/Protocols.h"

/** Gives a kind of node its own colour and opacity. Cascading to the children starts off. */
template <class Base>
class Colored : public Base, public ColorProtocol
{
public:
    void setColor(const Color3B& color) override
    {
        m_color = color;
        const ColorProtocol* parent = cascadingParent();
        updateDisplayedColor(parent && parent->isCascadeColorEnabled() ? parent->getDisplayedColor() : Color3B{});
    }
    Color3B getColor() const override { return m_color; }
    void setOpacity(uint8_t opacity) override
    {
        m_opacity = opacity;
        const ColorProtocol* parent = cascadingParent();
        updateDisplayedOpacity(parent && parent->isCascadeOpacityEnabled() ? parent->getDisplayedOpacity() : 255);
    }
    uint8_t getOpacity() const override { return m_opacity; }
    Color3B getDisplayedColor() const override { return m_shownColor; }
    uint8_t getDisplayedOpacity() const override { return m_shownOpacity; }

    void updateDisplayedColor(const Color3B& parent) override
    {
        m_shownColor = {share(m_color.r, parent.r), share(m_color.g, parent.g), share(m_color.b, parent.b)};
        updateColor();
        if (m_cascadeColor)
            cascadeColor(m_shownColor);
    }
    void updateDisplayedOpacity(uint8_t parent) override
    {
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

    using Node::addChild;
    void addChild(Node* child, int z, int tag) override
    {
        Base::addChild(child, z, tag);
        auto* colored = m_cascadeColor || m_cascadeOpacity ? dynamic_cast<ColorProtocol*>(child) : nullptr;
        if (colored && m_cascadeColor)
            colored->updateDisplayedColor(m_shownColor);
        if (colored && m_cascadeOpacity)
            colored->updateDisplayedOpacity(m_shownOpacity);
    }

protected:
    /** The shown colour or opacity changed. */
    virtual void updateColor() { this->markChanged(); }
    /** What vertices get: with the opacity multiplied in where the picture needs it. */
    Color4B vertexColor() const
    {
        if (!m_opacityModifyRGB)
            return {m_shownColor.r, m_shownColor.g, m_shownColor.b, m_shownOpacity};
        return {share(m_shownColor.r, m_shownOpacity), share(m_shownColor.g, m_shownOpacity),
                share(m_shownColor.b, m_shownOpacity), m_shownOpacity};
    }

private:
    static uint8_t share(uint8_t own, uint8_t parent) { return static_cast<uint8_t>(own * parent / 255); }
    const ColorProtocol* cascadingParent() const { return dynamic_cast<const ColorProtocol*>(this->getParent()); }
    void cascadeColor(const Color3B& color)
    {
        for (Node* child : this->getChildren())
        {
            if (auto* colored = dynamic_cast<ColorProtocol*>(child))
                colored->updateDisplayedColor(color);
        }
    }
    void cascadeOpacity(uint8_t opacity)
    {
        for (Node* child : this->getChildren())
        {
            if (auto* colored = dynamic_cast<ColorProtocol*>(child))
                colored->updateDisplayedOpacity(opacity);
        }
    }

    Color3B m_color;
    Color3B m_shownColor;
    uint8_t m_opacity = 255;
    uint8_t m_shownOpacity = 255;
    bool m_cascadeColor = false;
    bool m_cascadeOpacity = false;
    bool m_opacityModifyRGB = false;
};
