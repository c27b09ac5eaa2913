#pragma once

class GLProgram;
class Node;

/** Programs for special sprites. Who asks for one owns it. */
class ShaderUtils
{
public:
    static void applyShaderProgram(Node* node, GLProgram* program);
    /** `matrix` has 16 numbers, row by row; `etc` tells that the picture keeps its alpha apart. */
    static GLProgram* getColorMatrixShaderGLProgram(float* matrix, bool etc);
    static GLProgram* getFlagShaderGLProgram(float waveCrest, float waveLength, float waveSpeed,
                                             float paddingX, bool etc);
};
