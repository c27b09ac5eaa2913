/*
 * Builds a shader program from two sources and keeps what is needed to build it again: sources,
 * attribute indices and uniforms set by name. Without a GL context, `initWithSources` and `link`
 * succeed without doing anything in the GL; `getProgram` then compiles and links on first use, and
 * does so again once a new context has made the old name void. After each link `lookUp` finds the
 * built-in locations and sends the kept uniforms. Uniforms set by location go straight to the GL
 * and are not kept.
 */
#include "engine/draw/GLProgram.h"

#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/draw/GLContext.h"
#include "engine/draw/Renderer.h"

#include <algorithm>
#include <cmath>
#include <vector>

// Precisions must agree between the two shaders of a program.
static const char* const commonDeclarations = "#ifdef GL_FRAGMENT_PRECISION_HIGH\n"
                                              "uniform highp vec4 u_time;\n"
                                              "#else\n"
                                              "uniform mediump vec4 u_time;\n"
                                              "#endif\n";
static const char* const vertexDeclarations = "uniform mat4 u_mvpMatrix;\n#line 1\n";
static const char* const fragmentDeclarations = "precision mediump float;\n"
                                                "uniform sampler2D u_texture0;\n"
                                                "uniform sampler2D u_texture1;\n"
                                                "#line 1\n";

struct GLProgram::State
{
    struct Kept
    {
        // Kept by name because a location holds only for one linked program.
        std::string name;
        float values[16];
        int count;
    };

    std::string vertexSource;
    std::string fragmentSource;
    std::vector<std::pair<std::string, unsigned>> attributes;
    std::vector<Kept> kept;
    GLName program{[](GLuint name) { glDeleteProgram(name); }};
    bool linked = false;
    // Set when compiling or linking failed; stops further attempts until `initWithSources` or
    // `reload` clears it.
    bool broken = false;
    bool secondSampler = false;
    int matrix = -1;
    int time = -1;

    bool compile();
    bool link();
    void lookUp();
    void apply(const Kept& uniform);
};

void logGLError(const char* file, const char* function, int line)
{
    if (!GLContext::exists())
        return;
    // Reading the error also clears it, so a later check does not report it again.
    if (const GLenum error = glGetError())
        Log::write(LogLevel::error, "OpenGL error 0x%04X in %s %s %d\n", error, file, function, line);
}

static GLuint compileShader(GLenum kind, const char* declarations, const std::string& source)
{
    const GLuint shader = glCreateShader(kind);
    const char* parts[] = {commonDeclarations, declarations, source.c_str()};
    glShaderSource(shader, 3, parts, nullptr);
    glCompileShader(shader);
    GLint compiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (compiled)
        return shader;
    char text[1024] = "";
    glGetShaderInfoLog(shader, sizeof text, nullptr, text);
    LOG_ERROR("%s shader: %s", kind == GL_VERTEX_SHADER ? "vertex" : "fragment", text);
    glDeleteShader(shader);
    return 0;
}

bool GLProgram::State::compile()
{
    linked = false;
    // Assumed until both shaders compile, so that any failure leaves the program marked. Both are
    // compiled even if the first fails, which puts the errors of both in the log.
    broken = true;
    const GLuint vertex = compileShader(GL_VERTEX_SHADER, vertexDeclarations, vertexSource);
    const GLuint fragment = compileShader(GL_FRAGMENT_SHADER, fragmentDeclarations, fragmentSource);
    if (vertex && fragment)
    {
        const GLuint name = glCreateProgram();
        glAttachShader(name, vertex);
        glAttachShader(name, fragment);
        program.set(name);
        broken = false;
    }
    // The program keeps them as long as it needs them.
    if (vertex)
        glDeleteShader(vertex);
    if (fragment)
        glDeleteShader(fragment);
    return !broken;
}

bool GLProgram::State::link()
{
    const GLuint name = program.get();
    // Bound indices take effect only at the next link, so they have to be set before it.
    for (const auto& [attribute, index] : attributes)
        glBindAttribLocation(name, index, attribute.c_str());
    glLinkProgram(name);
    GLint done = 0;
    glGetProgramiv(name, GL_LINK_STATUS, &done);
    linked = done;
    broken = !done;
    if (!linked)
    {
        char text[1024] = "";
        glGetProgramInfoLog(name, sizeof text, nullptr, text);
        LOG_ERROR("linking a shader program: %s", text);
        return false;
    }
    lookUp();
    return true;
}

// Linking resets uniforms to zero and may move their locations, so all of this follows each link.
// `glUniform` calls write to the program in use, hence `glUseProgram` first; it stays in use
// afterwards.
void GLProgram::State::lookUp()
{
    const GLuint name = program.get();
    matrix = glGetUniformLocation(name, "u_mvpMatrix");
    time = glGetUniformLocation(name, "u_time");
    glUseProgram(name);
    glUniform1i(glGetUniformLocation(name, "u_texture0"), 0);
    if (secondSampler)
        glUniform1i(glGetUniformLocation(name, "u_texture1"), 1);
    for (const Kept& uniform : kept)
        apply(uniform);
}

// Needs the program to be in use. A name the shaders lack gives location -1, which the GL ignores
// silently.
void GLProgram::State::apply(const Kept& uniform)
{
    const GLint location = glGetUniformLocation(program.get(), uniform.name.c_str());
    const float* v = uniform.values;
    switch (uniform.count)
    {
    case 1:
        return glUniform1f(location, v[0]);
    case 2:
        return glUniform2f(location, v[0], v[1]);
    case 4:
        return glUniform4f(location, v[0], v[1], v[2], v[3]);
    // Count 16, from `setUniformMatrix4`.
    default:
        return glUniformMatrix4fv(location, 1, GL_FALSE, v);
    }
}

GLProgram::GLProgram() : m_state(std::make_unique<State>()) {}

GLProgram::~GLProgram() = default;

// True without a context means only that the sources were stored; their errors show up when
// `getProgram` or `link` compiles them. Attributes and kept uniforms survive new sources.
bool GLProgram::initWithSources(const std::string& vertexSource, const std::string& fragmentSource)
{
    m_state->vertexSource = vertexSource;
    m_state->fragmentSource = fragmentSource;
    m_state->program.reset();
    m_state->linked = m_state->broken = false;
    return !GLContext::exists() || m_state->compile();
}

void GLProgram::addAttribute(const std::string& name, unsigned index)
{
    m_state->attributes.emplace_back(name, index);
}

// A program that is already compiled is only linked again, which brings in attributes added since.
bool GLProgram::link()
{
    if (!GLContext::exists())
        return true;
    if (!m_state->program.get() && (m_state->broken || !m_state->compile()))
        return false;
    return m_state->link();
}

void GLProgram::updateUniforms(bool secondSampler)
{
    m_state->secondSampler = secondSampler;
    if (m_state->linked && m_state->program.get())
        m_state->lookUp();
}

// `linked` may still be true from an earlier context, but `program.get()` is 0 there, so the name
// is tested too. In that case `compile` makes a new program and `link` restores its attributes and
// uniforms.
unsigned GLProgram::getProgram() const
{
    const GLuint name = m_state->program.get();
    if (name && m_state->linked)
        return name;
    if (!GLContext::exists())
        return 0;
    // Broken sources are reported once.
    if (m_state->broken)
        return 0;
    if ((name || m_state->compile()) && m_state->link())
        return m_state->program.get();
    return 0;
}

// Clearing `broken` gives failed sources another try. Without a context the build waits for a
// later `getProgram`.
void GLProgram::reload()
{
    m_state->program.reset();
    m_state->linked = m_state->broken = false;
    getProgram();
}

void GLProgram::use()
{
    // Quads still queued must be drawn before another program comes into use.
    Renderer::shared()->flush();
    Renderer::shared()->useProgram(getProgram());
}

void GLProgram::setUniformsForBuiltins()
{
    float matrix[16];
    Renderer::shared()->getMatrix(matrix);
    setBuiltins(matrix);
}

// Writes to the program in use, which must be this one, as the locations are its own. Built-ins
// that the shaders don't use have location -1 and are skipped.
void GLProgram::setBuiltins(const float* matrix)
{
    if (m_state->matrix >= 0)
        glUniformMatrix4fv(m_state->matrix, 1, GL_FALSE, matrix);
    if (m_state->time >= 0)
    {
        const auto seconds = static_cast<float>(Director::shared()->getElapsedSeconds());
        // After 20 seconds `u_time` is (2, 20, 40, 80).
        glUniform4f(m_state->time, seconds / 10, seconds, seconds * 2, seconds * 4);
    }
}

int GLProgram::getUniformLocation(const std::string& name)
{
    const GLuint program = getProgram();
    return program ? glGetUniformLocation(program, name.c_str()) : -1;
}

// This and the other overloads that take a location write to the program in use. Their values are
// lost at the next link, unlike those set by name.
void GLProgram::setUniform(int location, int value)
{
    if (location >= 0)
        glUniform1i(location, value);
}

void GLProgram::setUniform(int location, float x)
{
    if (location >= 0)
        glUniform1f(location, x);
}

void GLProgram::setUniform(int location, float x, float y)
{
    if (location >= 0)
        glUniform2f(location, x, y);
}

void GLProgram::setUniform(int location, float x, float y, float z)
{
    if (location >= 0)
        glUniform3f(location, x, y, z);
}

void GLProgram::setUniform(int location, float x, float y, float z, float w)
{
    if (location >= 0)
        glUniform4f(location, x, y, z, w);
}

void GLProgram::setUniformMatrix4(int location, const float* matrices, int count)
{
    if (location >= 0)
        glUniformMatrix4fv(location, count, GL_FALSE, matrices);
}

// Stores the value under its name, replacing an earlier one, and sends it at once if the program
// is linked in this context. Otherwise it waits for `lookUp`. `values` must hold `count` floats,
// at most 16.
void GLProgram::keep(const std::string& name, const float* values, int count)
{
    auto& kept = m_state->kept;
    auto found =
        std::find_if(kept.begin(), kept.end(), [&](const State::Kept& one) { return one.name == name; });
    if (found == kept.end())
        found = kept.insert(kept.end(), {name, {}, count});
    // What is queued still needs the old value.
    Renderer::shared()->flush();
    found->count = count;
    std::copy_n(values, count, found->values);
    if (const GLuint program = m_state->linked ? m_state->program.get() : 0)
    {
        glUseProgram(program);
        m_state->apply(*found);
    }
}

void GLProgram::setUniform(const std::string& name, float x)
{
    keep(name, &x, 1);
}

void GLProgram::setUniform(const std::string& name, float x, float y)
{
    const float values[] = {x, y};
    keep(name, values, 2);
}

void GLProgram::setUniform(const std::string& name, float x, float y, float z, float w)
{
    const float values[] = {x, y, z, w};
    keep(name, values, 4);
}

void GLProgram::setUniformMatrix4(const std::string& name, const float* matrix)
{
    keep(name, matrix, 16);
}
