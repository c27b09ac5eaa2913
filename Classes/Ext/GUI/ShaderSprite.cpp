#include "Ext/GUI/ShaderSprite.h"

#include "engine/draw/GLProgram.h"

void ShaderSprite::draw()
{
    GLProgram* program = getShaderProgram();
    if (program && program->getProgram())
    {
        // Draws what was collected with the numbers of the one before.
        program->use();
        setUniforms(*program);
    }
    Sprite::draw();
}
