#include <gmock/gmock.h>

// How the sanitizers live with the Java machine, also when the executable is started by hand or in a
// debugger. Java uses the segment-violation signal for its own null checks and its own signal stacks.
extern "C" const char* __asan_default_options()
{
    return "handle_segv=0:allow_user_segv_handler=1:use_sigaltstack=0:detect_stack_use_after_return=0:"
           "intercept_tls_get_addr=0";
}

extern "C" const char* __ubsan_default_options()
{
    return "print_stacktrace=1";
}

extern "C" const char* __lsan_default_options()
{
    return "print_suppressions=0";
}

// What others keep until the process ends.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libjvm.so\n"
           "leak:libjli.so\n"
           "leak:libjava.so\n"
           "leak:libzip.so\n"
           "leak:libharfbuzz.so\n"
           "leak:libfontmanager.so\n"
           "leak:libfontconfig.so\n"
           "leak:swrast_dri.so\n"
           "leak:libjimage.so\n"
           "leak:ld-linux\n";
}

int main(int argc, char** argv)
{
    testing::InitGoogleMock(&argc, argv);
    return RUN_ALL_TESTS();
}
