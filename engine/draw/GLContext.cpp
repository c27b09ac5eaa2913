/*
 * Tells whether the calling thread has a GL context, and deletes GL names at once if so, or else
 * through a call posted to the GL thread.
 */
#include "engine/draw/GLContext.h"

#include "engine/base/GLThread.h"

#include <EGL/egl.h>

bool GLContext::exists()
{
    return eglGetCurrentContext() != EGL_NO_CONTEXT;
}

void GLName::reset()
{
    const GLuint name = get();
    m_name = 0;
    if (!name)
        return;
    if (GLContext::exists())
        m_delete(name);
    else
        GLThread::post(
            [destroy = m_delete, name, context = m_context]
            {
                // In a newer context the same number may belong to another object.
                if (context == GLContext::serial() && GLContext::exists())
                    destroy(name);
            });
}
