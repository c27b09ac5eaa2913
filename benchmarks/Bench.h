#pragma once

#include <functional>
#include <string>
#include <vector>

/**
 * A measurement registers itself from its own file and calls `measure` once:
 *
 *     BENCH("10,000 timers due in one frame", 2)
 *     {
 *         ... prepare ...
 *         measure([&] { Scheduler::shared()->tick(1); });
 *     }
 *
 * Times are given in loops: one loop turns, scales and writes 10,000 quads in the plainest way, which makes
 * figures of different machines comparable. The limit is in loops too; 0 means none.
 */
#define BENCH(name, limit) BENCH_AT_LINE(name, limit, __LINE__)
#define BENCH_AT_LINE(name, limit, line) BENCH_NAMED(name, limit, line)
#define BENCH_NAMED(name, limit, line)                                                                       \
    static void bench##line();                                                                               \
    static const Bench registered##line(name, limit, bench##line);                                           \
    static void bench##line()

class Bench
{
public:
    Bench(const char* name, double limit, void (*run)());

    /** Measures all whose name contains the text, prints them and tells whether all kept their limits. */
    static bool runAll(const char* filter);

private:
    const char* m_name;
    double m_limit;
    void (*m_run)();
};

/** The best of many rounds, in processor time of this thread. What `prepare` does before each one is not
 * counted. */
void measure(const std::function<void()>& round, const std::function<void()>& prepare = nullptr);

/** The mean of steps that differ from each other, such as the frames of a second. */
void measureEach(int steps, const std::function<void(int)>& step);

/**
 * The worst of steps that differ from each other, in the best of a few rounds. What `prepare` does before
 * each step is not counted.
 */
void measureWorst(int steps, const std::function<void(int)>& step, const std::function<void(int)>& prepare);

/** The processor time of this thread in seconds, for who takes the time himself. */
double threadSeconds();

double secondsOfLoop();

/** In place of one figure: the slowest of several in seconds, with a line for each of the worst five. */
void measureSlowest(std::vector<std::pair<double, std::string>> named);

/** In place of a time: the figure and its limit are a number of these, and the largest parts have lines. */
void countAs(const char* name, double count, std::vector<std::pair<double, std::string>> parts = {});

/** Time and limit of this measurement are not in loops but in runs of this. */
void measureInRunsOf(const char* name, const std::function<void()>& run);

/** Makes the compiler believe that the value is used. */
template <class T>
void keep(const T& value)
{
    asm volatile("" : : "g"(&value) : "memory");
}
