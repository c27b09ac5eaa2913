/*
 * Builds the engine's standard GL programs once and hands them out by key. Their sources are put
 * together from strings: one vertex shader for all of them, and a fragment shader made of a start,
 * a way to get the color and a way to write it. The programs lie in a map that holds references to
 * them; other code can add its own, and a reload goes over the same map.
 */
#include "engine/draw/ShaderCache.h"

#include "engine/base/Log.h"
#include "engine/base/Ref.h"
#include "engine/draw/GLProgram.h"

#include <unordered_map>

// The position's third number brightens: the projection drops it, so that highlighted sprites merge with
// others.
static const char* const standardVertex = R"(
attribute vec4 a_position;
attribute vec4 a_color;
attribute vec2 a_texCoord;
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
void main()
{
    gl_Position = u_mvpMatrix * a_position;
    v_fragmentColor = vec4(a_color.rgb * (1.0 + 0.6 * a_position.z), a_color.a);
    v_texCoord = a_texCoord;
}
)";

// Opens main, which the output part closes with its brace. A source therefore needs exactly one
// texel part, which declares color, and one output part after it.
static const char* const fragmentStart = R"(
varying vec4 v_fragmentColor;
varying vec2 v_texCoord;
void main()
{
)";
static const char* const plainTexel =
    "    vec4 color = v_fragmentColor * texture2D(u_texture0, v_texCoord);\n";
// The alpha is the red channel of the second texture; that of the first is ignored.
static const char* const etcTexel =
    "    vec4 color = v_fragmentColor * vec4(texture2D(u_texture0, v_texCoord).rgb, "
    "texture2D(u_texture1, v_texCoord).r);\n";
static const char* const noTexel = "    vec4 color = v_fragmentColor;\n";
static const char* const colored = "    gl_FragColor = color;\n}\n";
// The weights add up to 1, so white stays white, while pure red becomes 0.299 in the three
// channels.
static const char* const gray =
    "    gl_FragColor = vec4(vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), color.a);\n}\n";

// Tests the alpha after the vertex color is multiplied in: a texel of 0.8 on a half opaque sprite
// gives 0.4 and is dropped at a threshold of 0.5.
static const char* const tested =
    "    if (color.a <= u_alphaThreshold)\n        discard;\n    gl_FragColor = color;\n}\n";

struct ShaderCache::State
{
    std::unordered_map<std::string, Ref<GLProgram>> programs;
};

ShaderCache* ShaderCache::shared()
{
    static auto* cache = new ShaderCache; // outlives the GL, and all that draws
    return cache;
}

ShaderCache::ShaderCache() : m_state(new State)
{
    const auto add = [this](const char* key, const char* texel, const char* output)
    {
        const auto program = makeRef<GLProgram>();
        // Comparing pointers is enough, as the parts are passed as these very constants. The
        // uniform has to be declared ahead of main, thus before the start.
        program->initWithSources(standardVertex, (output == tested ? "uniform float u_alphaThreshold;" : "") +
                                                     std::string(fragmentStart) + texel + output);
        program->addAttribute("a_position", GLProgram::positionAttribute);
        program->addAttribute("a_color", GLProgram::colorAttribute);
        program->addAttribute("a_texCoord", GLProgram::texCoordAttribute);
        program->updateUniforms(texel == etcTexel);
        addProgram(program, key);
        return program;
    };
    // One program under two keys, so that what was put back to normal merges again.
    addProgram(add(positionTextureColor, plainTexel, colored), positionTexture);
    addProgram(add(positionTextureColorETC, etcTexel, colored), positionETC1A);
    add(positionColor, noTexel, colored);
    add(positionTextureGray, plainTexel, gray);
    add(positionETC1Gray, etcTexel, gray);
    add(alphaTest, plainTexel, tested);
}

ShaderCache::~ShaderCache()
{
    delete m_state;
}

GLProgram* ShaderCache::programForKey(const std::string& key)
{
    const auto found = m_state->programs.find(key);
    return found == m_state->programs.end() ? nullptr : found->second.getObject();
}

void ShaderCache::addProgram(GLProgram* program, const std::string& key)
{
    if (!program)
    {
        LOG_WARN("no program for the shader key %s", key.c_str());
        return;
    }
    m_state->programs[key] = program;
}

void ShaderCache::reloadDefaultShaders()
{
    // Programs added from outside are reloaded too, and one under two keys is reloaded once for
    // each.
    for (const auto& [key, program] : m_state->programs)
        program->reload();
}

const char* ShaderCache::standardVertexSource()
{
    return standardVertex;
}

const char* ShaderCache::etcVertexSource()
{
    return standardVertex;
}
