#pragma once

#include <jni.h>

// The Java virtual machine inside the test process: one for all tests, started on first use, with the
// compiled shell on its class path and libgame.so loaded.
class JavaMachine
{
public:
    static JavaVM* vm();

    // For the calling thread, which is attached when it was not.
    static JNIEnv* env();

    // Prints and clears a pending Java exception; true when there was one.
    static bool hadException();

private:
    JavaMachine();

    static JavaMachine& shared();

    JavaVM* m_vm = nullptr;
};
