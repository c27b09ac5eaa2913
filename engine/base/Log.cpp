/*
 * Builds one line from a format and sends it to stderr and then to the sink, if one is set. write
 * and writeHere differ only in what stands before the formatted text; both use append to format
 * and put to send. The sink gets the text without the level's word and the line break.
 */
#include "engine/base/Log.h"

#include <cstdarg>
#include <cstdio>
#include <cstring>
#include <mutex>
#include <string>

namespace
{
struct Listener
{
    std::recursive_mutex lock; // a sink may log
    Log::Sink sink = nullptr;
    void* context = nullptr;
};

Listener& listener()
{
    // Never deleted, so that a thread can still log while the process ends.
    static Listener* made = new Listener;
    return *made;
}

void append(std::string& text, const char* format, va_list arguments)
{
    va_list again;
    // The first vsnprintf uses up its arguments, and a text of 512 characters or more needs a
    // second pass.
    va_copy(again, arguments);
    char start[512];
    const int length = vsnprintf(start, sizeof start, format, arguments);
    if (length > 0 && length < static_cast<int>(sizeof start))
    {
        text.append(start, length);
    }
    else if (length > 0)
    {
        const size_t before = text.size();
        // One place more than the text, for the zero that vsnprintf writes; pop_back takes it off
        // again.
        text.resize(before + length + 1);
        vsnprintf(text.data() + before, length + 1, format, again);
        text.pop_back();
    }
    va_end(again);
}

void put(LogLevel level, const std::string& text)
{
    // In the order of LogLevel, whose value is the index.
    static constexpr const char* names[] = {"", "warning: ", "error: "};
    const std::string line = names[static_cast<int>(level)] + text + '\n';
    fwrite(line.data(), 1, line.size(), stderr);

    // Held during the call too, so once setSink returns no other thread is still using the old
    // context.
    std::lock_guard guard(listener().lock);
    if (listener().sink)
        listener().sink(level, text.c_str(), listener().context);
}
} // namespace

void Log::write(LogLevel level, const char* format, ...)
{
    std::string text;
    va_list arguments;
    va_start(arguments, format);
    append(text, format, arguments);
    va_end(arguments);
    put(level, text);
}

void Log::writeHere(LogLevel level, const char* function, const char* file, int line, const char* format, ...)
{
    const char* folderEnd = strrchr(file, '/');
    std::string text =
        std::string(function) + '(' + (folderEnd ? folderEnd + 1 : file) + ':' + std::to_string(line) + ") ";
    va_list arguments;
    va_start(arguments, format);
    append(text, format, arguments);
    va_end(arguments);
    put(level, text);
}

void Log::setSink(Sink sink, void* context)
{
    std::lock_guard guard(listener().lock);
    listener().sink = sink;
    listener().context = context;
}
