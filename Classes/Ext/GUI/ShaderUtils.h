#pragma once

#include <string>

class GLProgram;
class Node;
class Texture;

/** Programs for special sprites. */
class ShaderUtils
{
public:
    /** Takes the caller's reference over. */
    static void applyShaderProgram(Node* node, GLProgram* program);

    // Whoever asks for one of these owns it. `etc` tells that the picture keeps its alpha apart.
    /** `matrix` has 16 numbers, row by row. */
    static GLProgram* getColorMatrixShaderGLProgram(float* matrix, bool etc);
    static GLProgram* getFlagShaderGLProgram(float waveCrest, float waveLength, float waveSpeed,
                                             float paddingX, bool etc);
    static GLProgram* createProgram(const std::string& fragmentSource, bool etc);

    /**
     * The program that all sprites of a kind share, made on the first request. Its fragment source reads the
     * picture with `texel(place)`, wherever the texture keeps its alpha.
     */
    static GLProgram* getSpriteProgram(const std::string& key, const std::string& fragmentSource,
                                       Texture* texture);
};
