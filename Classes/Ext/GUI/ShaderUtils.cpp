#include "Ext/GUI/ShaderUtils.h"

#include "engine/base/Log.h"

void ShaderUtils::applyShaderProgram(Node* /*node*/, GLProgram* /*program*/)
{
    PENDING();
}

GLProgram* ShaderUtils::getColorMatrixShaderGLProgram(float* /*matrix*/, bool /*etc*/)
{
    PENDING();
    return nullptr;
}

GLProgram* ShaderUtils::getFlagShaderGLProgram(float /*waveCrest*/, float /*waveLength*/, float /*waveSpeed*/,
                                               float /*paddingX*/, bool /*etc*/)
{
    PENDING();
    return nullptr;
}
