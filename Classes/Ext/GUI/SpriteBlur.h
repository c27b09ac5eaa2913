#pragma once

#include "Ext/GUI/ShaderSprite.h"

#include <string>

/** The picture out of focus. */
class SpriteBlur : public ShaderSprite
{
public:
    /** Null when the file can't be loaded. */
    static SpriteBlur* create(const std::string& file);
    ~SpriteBlur() override;

    using Sprite::initWithTexture;
    bool initWithTexture(Texture* texture, const Rect& rect, bool rotated = false) override;

    /** How many pixels of the picture lie between those that flow together. */
    void setBlurSize(float size);
    void initProgram();
    /** Back in the foreground the old program is lost. */
    void listenBackToForeground(RefObject* object);

protected:
    void setUniforms(GLProgram& program) override;

private:
    Point m_blurStep;      // in texture coordinates
    float m_subtract[4]{}; // from the blurred colour
};
