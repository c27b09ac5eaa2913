#pragma once

#include "engine/draw/Sprite.h"

class GLProgram;

/** Shares its program with others of its kind, and gives it numbers of its own before it draws. */
class ShaderSprite : public Sprite
{
public:
    void draw() override;

protected:
    /** Of the program in use. Those that it lacks don't matter. */
    virtual void setUniforms(GLProgram& program) = 0;
};
