#pragma once

#include "engine/base/RefObject.h"

#include <memory>
#include <string>

/**
 * A shader program. Built-in uniforms, filled by `setUniformsForBuiltins` when the sources use them:
 * "u_mvpMatrix" (mat4), "u_time" (vec4: elapsed seconds / 10, themselves, * 2, * 4),
 * "u_texture0" and "u_texture1" (samplers of units 0 and 1). Every fragment source starts with their
 * declarations, and with medium precision.
 */
class GLProgram : public RefObject
{
public:
    static constexpr unsigned positionAttribute = 0;
    static constexpr unsigned colorAttribute = 1;
    static constexpr unsigned texCoordAttribute = 2;

    GLProgram();
    ~GLProgram() override;

    /** Compiles now when there is a context, else on first use. False, with the compiler's log, on an error.
     */
    bool initWithSources(const std::string& vertexSource, const std::string& fragmentSource);
    void addAttribute(const std::string& name, unsigned index);
    bool link();
    /** Looks up the built-in uniforms; the second sampler is bound to unit 1 on request. */
    void updateUniforms(bool secondSampler = false);

    /** Draws what was queued before, then makes this the current program. */
    void use();
    /** The matrix is that of the node being drawn. */
    void setUniformsForBuiltins();

    int getUniformLocation(const std::string& name);
    void setUniform(int location, int value);
    void setUniform(int location, float x);
    void setUniform(int location, float x, float y);
    void setUniform(int location, float x, float y, float z);
    void setUniform(int location, float x, float y, float z, float w);
    void setUniformMatrix4(int location, const float* matrices, int count = 1);
    /** By name; kept, and set again after a new surface. */
    void setUniform(const std::string& name, float x);
    void setUniform(const std::string& name, float x, float y);
    void setUniform(const std::string& name, float x, float y, float z, float w);
    void setUniformMatrix4(const std::string& name, const float* matrix);

    unsigned getProgram() const;
    /** Builds it again with a new context. */
    void reload();

private:
    friend class Renderer;
    struct State;
    std::unique_ptr<State> m_state;
};

/** Logs a pending GL error with the place. */
void logGLError(const char* file, const char* function, int line);
#define CHECK_GL_ERROR() logGLError(__FILE__, __func__, __LINE__)
