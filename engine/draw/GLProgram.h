#pragma once

#include "engine/base/RefObject.h"

#include <memory>
#include <string>

/**
 * A shader program. Vertex sources may use "u_mvpMatrix" (mat4), fragment sources "u_texture0" and
 * "u_texture1" (the samplers of units 0 and 1), both "u_time" (vec4: elapsed seconds / 10, themselves, * 2, *
 * 4). These are declared in front of every source, and `setUniformsForBuiltins` fills them; fragments have
 * medium precision.
 *
 * Nothing needs a GL context until the program is used. With a new context it builds itself again, with the
 * uniforms that were set by name.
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
    virtual bool initWithSources(const std::string& vertexSource, const std::string& fragmentSource);
    virtual void addAttribute(const std::string& name, unsigned index);
    virtual bool link();
    /** Looks up the built-in uniforms; the second sampler is bound to unit 1 on request. */
    virtual void updateUniforms(bool secondSampler = false);

    /** Draws what was queued before, then makes this the current program. */
    virtual void use();
    /** The matrix is that of the node being drawn. */
    virtual void setUniformsForBuiltins();

    int getUniformLocation(const std::string& name);
    /** For the program in use. */
    void setUniform(int location, int value);
    void setUniform(int location, float x);
    void setUniform(int location, float x, float y);
    void setUniform(int location, float x, float y, float z);
    void setUniform(int location, float x, float y, float z, float w);
    void setUniformMatrix4(int location, const float* matrices, int count = 1);
    /** By name, in use or not; kept, and set again after a new surface. */
    void setUniform(const std::string& name, float x);
    void setUniform(const std::string& name, float x, float y);
    void setUniform(const std::string& name, float x, float y, float z, float w);
    void setUniformMatrix4(const std::string& name, const float* matrix);

    /** The GL program, built if need be; 0 without a context or with broken sources. */
    unsigned getProgram() const;
    /** Builds it again with a new context. */
    virtual void reload();

private:
    friend class Renderer;
    struct State;
    void keep(const std::string& name, const float* values, int count);
    /** The builtins under that matrix, for the program in use. */
    void setBuiltins(const float* matrix);
    std::unique_ptr<State> m_state;
};

/** Logs a pending GL error with the place. */
void logGLError(const char* file, const char* function, int line);
#define CHECK_GL_ERROR() logGLError(__FILE__, __func__, __LINE__)
