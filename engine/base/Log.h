#pragma once

enum class LogLevel
{
    info,
    warning,
    error
};

namespace Log
{
using Sink = void (*)(LogLevel level, const char* text, void* context);

void write(LogLevel level, const char* format, ...) __attribute__((format(printf, 2, 3)));
/** Writes a line with "function(file:line) " in front, the file without its folders. */
void writeHere(LogLevel level, const char* function, const char* file, int line, const char* format, ...)
    __attribute__((format(printf, 5, 6)));
/** Every line goes here too, on the thread that writes it; null ends it. Tests listen this way. */
void setSink(Sink sink, void* context);
} // namespace Log

#define LOG_INFO(...) Log::write(LogLevel::info, __VA_ARGS__)
#define LOG_WARN(...) Log::write(LogLevel::warning, __VA_ARGS__)
#define LOG_ERROR(...) Log::write(LogLevel::error, __VA_ARGS__)
/** A line that tells where it was written: "onEnter(CityView.cpp:42) text". */
#define LOG_HERE(...) Log::writeHere(LogLevel::info, __func__, __FILE__, __LINE__, __VA_ARGS__)

/** Reports a broken expectation at error level and goes on: the game never stops for one. */
#define EXPECT_THAT_OR_LOG(condition, ...) ((condition) ? (void)0 : Log::write(LogLevel::error, __VA_ARGS__))
