#pragma once

#include "engine/draw/Sprite.h"

/**
 * A sprite whose colour and opacity run from a start to an end along a vector. A vector of (0, 0), the first
 * one, makes it a plain sprite. The start colour is the sprite's own.
 */
class CCGradientSprite : public Sprite
{
public:
    static CCGradientSprite* create();
    static CCGradientSprite* create(const std::string& file);
    static CCGradientSprite* create(const std::string& file, const Rect& rect);
    static CCGradientSprite* createWithTexture(Texture* texture);
    static CCGradientSprite* createWithTexture(Texture* texture, const Rect& rect);
    /** Null for a null frame, and, with a log line, for an unknown name. */
    static CCGradientSprite* createWithSpriteFrame(SpriteFrame* frame);
    static CCGradientSprite* createWithSpriteFrameName(const std::string& name);

    using Sprite::setColor;
    virtual void setColor(const Color4B& start, const Color4B& end, const Point& vector);
    virtual Color3B getStartColor() const { return getColor(); }
    virtual void setStartColor(const Color3B& color) { setColor(color); }
    virtual Color3B getEndColor() const { return m_endColor; }
    virtual void setEndColor(const Color3B& color) { change(m_endColor, color); }
    virtual uint8_t getStartOpacity() const { return m_startOpacity; }
    virtual void setStartOpacity(uint8_t opacity) { change(m_startOpacity, opacity); }
    virtual uint8_t getEndOpacity() const { return m_endOpacity; }
    virtual void setEndOpacity(uint8_t opacity) { change(m_endOpacity, opacity); }
    virtual Point getVector() const { return m_vector; }
    virtual void setVector(const Point& vector) { change(m_vector, vector); }
    /** The whole run of colours fits into the sprite, whatever the direction. */
    virtual bool getCompressedInterpolation() const { return m_compressed; }
    virtual void setCompressedInterpolation(bool compressed) { change(m_compressed, compressed); }

protected:
    void updateColor() override;

private:
    template <class T>
    void change(T& field, const T& value)
    {
        field = value;
        updateColor();
    }

    Point m_vector;
    Color3B m_endColor;
    uint8_t m_startOpacity = 255;
    uint8_t m_endOpacity = 0;
    bool m_compressed = true;
};
