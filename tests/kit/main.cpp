#include "engine/base/BoxedValue.h"

#include <gmock/gmock.h>

#include <cstdlib>
#include <sys/mman.h>
#include <unistd.h>

// How the sanitizers live with the Java machine, also when the executable is started by hand or in a
// debugger. Java uses the segment-violation signal for its own null checks and its own signal stacks.
extern "C" const char* __asan_default_options()
{
    return "handle_segv=0:allow_user_segv_handler=1:use_sigaltstack=0:detect_stack_use_after_return=0:"
           "intercept_tls_get_addr=0:allocator_release_to_os_interval_ms=-1:malloc_context_size=16";
}

// The sanitizer maps every large block anew, and half of a test's time went into touching the pages of
// decoded sheets one by one.
extern "C" void __sanitizer_malloc_hook(const volatile void* block, size_t size)
{
    constexpr uintptr_t page = 4096;
    constexpr size_t hugePage = 2 << 20;
    if (size >= hugePage)
    {
        madvise(reinterpret_cast<void*>(reinterpret_cast<uintptr_t>(block) & ~(page - 1)), size,
                MADV_HUGEPAGE);
    }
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
           "leak:libawt.so\n"
           "leak:libzip.so\n"
           "leak:libharfbuzz.so\n"
           "leak:libfontmanager.so\n"
           "leak:libfontconfig.so\n"
           "leak:swrast_dri.so\n"
           "leak:libjimage.so\n"
           "leak:ld-linux\n";
}

// Ends a process whose test hangs. Each test has the time for itself, so that on a busy machine no healthy
// one pays for those before it.
class TimeLimit : public testing::EmptyTestEventListener
{
    void OnTestStart(const testing::TestInfo&) override
    {
        if (const char* seconds = getenv("TEST_SECONDS"))
            alarm(static_cast<unsigned>(wholeOf(seconds)));
    }
};

int main(int argc, char** argv)
{
    setenv("ALSOFT_DRIVERS", "none", 1); // silent also where there is a sound device
    testing::InitGoogleMock(&argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new TimeLimit);
    return RUN_ALL_TESTS();
}
