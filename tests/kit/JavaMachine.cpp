#include "kit/JavaMachine.h"

#include <dlfcn.h>

#include <filesystem>
#include <string>

namespace
{

[[noreturn]] void fail(const std::string& why)
{
    fprintf(stderr, "the Java machine did not start: %s\n", why.c_str());
    abort();
}

} // namespace

JavaMachine& JavaMachine::shared()
{
    static JavaMachine* machine = new JavaMachine;
    return *machine;
}

JavaVM* JavaMachine::vm()
{
    return shared().m_vm;
}

JNIEnv* JavaMachine::env()
{
    JNIEnv* env = nullptr;
    if (vm()->GetEnv(reinterpret_cast<void**>(&env), JNI_VERSION_1_6) == JNI_EDETACHED)
    {
        vm()->AttachCurrentThreadAsDaemon(reinterpret_cast<void**>(&env), nullptr);
    }
    return env;
}

bool JavaMachine::hadException()
{
    if (!env()->ExceptionCheck())
    {
        return false;
    }
    env()->ExceptionDescribe();
    env()->ExceptionClear();
    return true;
}

JavaMachine::JavaMachine()
{
    // Opened on first use: most tests do without Java and should not pay for it.
    void* library = dlopen(JAVA_HOME "/lib/server/libjvm.so", RTLD_NOW | RTLD_GLOBAL);
    if (!library)
    {
        fail(dlerror());
    }
    // On a new machine Java lists the fonts once and unloads this library: what it keeps would count as
    // leaked.
    dlopen("libfontconfig.so.1", RTLD_NOW | RTLD_NODELETE);
    auto create = reinterpret_cast<decltype(&JNI_CreateJavaVM)>(dlsym(library, "JNI_CreateJavaVM"));

    std::string build = std::filesystem::read_symlink("/proc/self/exe").parent_path();
    std::string classPath = "-Djava.class.path=" + build + "/shell";
    std::string libraryPath = "-Djava.library.path=" + build;
    JavaVMOption options[] = {
        {classPath.data(), nullptr},
        {libraryPath.data(), nullptr},
        // Quick to start and small: many test processes run at once.
        {const_cast<char*>("-XX:TieredStopAtLevel=1"), nullptr},
        {const_cast<char*>("-XX:+UseSerialGC"), nullptr},
        {const_cast<char*>("-Xshare:auto"), nullptr},
        {const_cast<char*>("-Xmx256m"), nullptr},
        // A crash report belongs into the test's output, not into a file.
        {const_cast<char*>("-XX:+ErrorFileToStderr"), nullptr},
        {const_cast<char*>("-XX:-CreateCoredumpOnCrash"), nullptr},
    };
    JavaVMInitArgs arguments = {JNI_VERSION_1_6, std::size(options), options, JNI_FALSE};
    JNIEnv* env = nullptr;
    if (jint error = create(&m_vm, reinterpret_cast<void**>(&env), &arguments))
    {
        fail("error " + std::to_string(error));
    }

    // The process already has the library; this makes its natives known to Java, by the same path.
    jclass loader = env->FindClass("org/glintbox/tests/Loader");
    jmethodID load = loader ? env->GetStaticMethodID(loader, "load", "(Ljava/lang/String;)V") : nullptr;
    if (load)
    {
        env->CallStaticVoidMethod(loader, load, env->NewStringUTF((build + "/libgame.so").c_str()));
    }
    if (env->ExceptionCheck())
    {
        env->ExceptionDescribe();
        fail("libgame.so could not be loaded from Java");
    }
}
