#pragma once

/** Where in the code something was asked for; as a default argument, the caller's place. */
struct SourcePlace
{
    const char* file = "";
    const char* function = "";
    int line = 0;

    static constexpr SourcePlace current(const char* file = __builtin_FILE(),
                                         const char* function = __builtin_FUNCTION(),
                                         int line = __builtin_LINE())
    {
        return {file, function, line};
    }
};
