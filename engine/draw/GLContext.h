#pragma once

#include <GLES2/gl2.h>

/** The GL context: what was made in an earlier one is gone with it. */
class GLContext
{
public:
    /** Whether the calling thread can use the GL. */
    static bool exists();
    /** Counts up with each new context. */
    static unsigned serial() { return s_serial; }
    static void renew() { ++s_serial; }

private:
    static inline unsigned s_serial = 1;
};

/** The name of a GL object; 0 when it was never made or its context is gone. */
class GLName
{
public:
    using Delete = void (*)(GLuint name);

    explicit GLName(Delete destroy) : m_delete(destroy) {}
    ~GLName() { reset(); }
    GLName(const GLName&) = delete;
    GLName& operator=(const GLName&) = delete;

    GLuint get() const { return m_context == GLContext::serial() ? m_name : 0; }
    void set(GLuint name)
    {
        reset();
        m_name = name;
        m_context = GLContext::serial();
    }
    /** Deletes it; any thread may. */
    void reset();

private:
    Delete m_delete;
    GLuint m_name = 0;
    unsigned m_context = 0;
};
