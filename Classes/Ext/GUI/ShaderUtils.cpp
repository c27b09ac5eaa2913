/*
 * Builds GL programs for sprites, each in a plain variant and one that takes alpha from the red of
 * a second texture. createProgram does the compiling and linking for the others. Programs from it
 * and from the two file-based makers are new at each call and the caller's to release; those from
 * getSpriteProgram are shared through the cache, and the caller gets no reference of its own.
 */
#include "Ext/GUI/ShaderUtils.h"

#include "engine/draw/GLProgram.h"
#include "engine/draw/ShaderCache.h"
#include "engine/draw/Texture.h"
#include "engine/files/CCFileUtils.h"
#include "engine/node/Node.h"

namespace
{
// Places in a large sheet need more than medium precision.
constexpr const char* precise = "#ifdef GL_FRAGMENT_PRECISION_HIGH\n"
                                "precision highp float;\n"
                                "#endif\n";
// Both variants define texel alike, so a source given to getSpriteProgram needs no version for
// each kind of texture.
constexpr const char* plainTexel = "vec4 texel(vec2 place) { return texture2D(u_texture0, place); }\n";
constexpr const char* etcTexel = "vec4 texel(vec2 place)\n"
                                 "{\n"
                                 "    return vec4(texture2D(u_texture0, place).rgb, "
                                 "texture2D(u_texture1, place).r);\n"
                                 "}\n";

// The flag picks both the file, such as Flag_ETC.fsh, and the vertex source, so that the two
// match.
GLProgram* createFromFile(const std::string& name, bool etc)
{
    return ShaderUtils::createProgram(
        CCFileUtils::shared()->readFile("shader/" + name + (etc ? "_ETC.fsh" : ".fsh")), etc);
}
} // namespace

// Uses up the caller's reference, so it isn't meant for a program from getSpriteProgram.
void ShaderUtils::applyShaderProgram(Node* node, GLProgram* program)
{
    node->setShaderProgram(program);
    CHECK_GL_ERROR();
    if (program)
        program->release();
}

GLProgram* ShaderUtils::createProgram(const std::string& fragmentSource, bool etc)
{
    auto* program = new GLProgram;
    program->initWithSources(etc ? ShaderCache::etcVertexSource() : ShaderCache::standardVertexSource(),
                             fragmentSource);
    // In GL an attribute's place takes effect at the next link, so these come before it; uniform
    // locations exist only after it.
    program->addAttribute("a_position", GLProgram::positionAttribute);
    program->addAttribute("a_color", GLProgram::colorAttribute);
    program->addAttribute("a_texCoord", GLProgram::texCoordAttribute);
    CHECK_GL_ERROR();
    program->link();
    CHECK_GL_ERROR();
    program->updateUniforms(etc);
    CHECK_GL_ERROR();
    return program;
}

GLProgram* ShaderUtils::getSpriteProgram(const std::string& key, const std::string& fragmentSource,
                                         Texture* texture)
{
    const bool etc = texture && texture->getAlphaTexture();
    // Keeps the variants apart in the cache, as saoguang and saoguang_ETC.
    const std::string fullKey = etc ? key + "_ETC" : key;
    ShaderCache* cache = ShaderCache::shared();
    if (GLProgram* program = cache->programForKey(fullKey))
        return program;
    GLProgram* program =
        createProgram(precise + std::string(etc ? etcTexel : plainTexel) + fragmentSource, etc);
    cache->addProgram(program, fullKey);
    // Gives up the reference from new, once the cache has the program.
    program->release();
    return program;
}

GLProgram* ShaderUtils::getColorMatrixShaderGLProgram(float* matrix, bool etc)
{
    GLProgram* program = createFromFile("ColorMatrix", etc);
    float columns[16]; // as the GL reads them
    // Turns rows into columns: entry 1 is read from matrix[4], entry 4 from matrix[1]. The matrix
    // must hold 16 floats.
    for (int i = 0; i < 16; ++i)
        columns[i] = matrix[i % 4 * 4 + i / 4];
    program->setUniformMatrix4("u_colorMatrix", columns);
    return program;
}

GLProgram* ShaderUtils::getFlagShaderGLProgram(float waveCrest, float waveLength, float waveSpeed,
                                               float paddingX, bool etc)
{
    GLProgram* program = createFromFile("Flag", etc);
    program->setUniform("u_waveCrest", waveCrest);
    program->setUniform("u_waveLength", waveLength);
    program->setUniform("u_waveSpeed", waveSpeed);
    program->setUniform("u_paddingX", paddingX);
    return program;
}
