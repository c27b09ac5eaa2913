/*
 * Runs the registered benchmarks and prints their costs as multiples of a reference loop, which
 * makes limits comparable between machines of different speed. `Bench::runAll` times that loop
 * first, then resets the shared result variables before each benchmark. The benchmark's function
 * calls one of the measuring functions, which leave their result, its unit and its costliest parts
 * in those variables. `runAll` reads them for the report and the limit, and the exit status tells
 * whether all limits were kept.
 */
#include "Bench.h"
#include "Heap.h"

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <cstring>
#include <ctime>
#include <vector>

namespace
{
constexpr size_t namedOnes = 5;

double loop;
double measured;
double unit;
const char* unitName;
std::vector<std::pair<double, std::string>> named; // what counts most

void name(std::vector<std::pair<double, std::string>> parts)
{
    // Pairs compare by their number first, so the costliest parts come to the front and survive
    // the cut.
    std::ranges::sort(parts, std::greater());
    parts.resize(std::min(parts.size(), namedOnes));
    named = std::move(parts);
}

std::vector<const Bench*>& all()
{
    // Created at the first call, so that a `Bench` constructed before `main` finds the list
    // whatever the order in which the files are initialised.
    static std::vector<const Bench*> benches;
    return benches;
}

struct Vertex
{
    float x, y, z;
    uint8_t color[4];
    float u, v;
};
static_assert(sizeof(Vertex) == 24);

struct Square
{
    float x, y, halfWidth, halfHeight, scale, angle;
};

// Turns each square into four vertices, so `vertices` needs room for four times as many. Bit 0 of
// the corner chooses right, bit 1 the greater y: corner 2 of an unturned square of scale 1 lies at
// (-16, +24) from its centre.
void writeQuads(const std::vector<Square>& squares, std::vector<Vertex>& vertices)
{
    Vertex* vertex = vertices.data();
    for (const Square& square : squares)
    {
        const float sine = std::sin(square.angle) * square.scale;
        const float cosine = std::cos(square.angle) * square.scale;
        for (int corner = 0; corner < 4; ++corner)
        {
            const float u = corner & 1;
            const float v = corner >> 1;
            const float x = (u * 2 - 1) * square.halfWidth;
            const float y = (v * 2 - 1) * square.halfHeight;
            *vertex++ = {square.x + x * cosine - y * sine,
                         square.y + x * sine + y * cosine,
                         0,
                         {255, 255, 255, 255},
                         u,
                         v};
        }
    }
}

double measureLoop()
{
    std::vector<Square> squares(10000);
    for (size_t i = 0; i < squares.size(); ++i)
        squares[i] = {i * 0.5f, i * 0.25f, 16, 24, 1 + i * 0.0001f, i * 0.01f};
    std::vector<Vertex> vertices(squares.size() * 4);
    measure(
        [&]
        {
            writeQuads(squares, vertices);
            keep(vertices[0]);
        });
    return measured;
}

} // namespace

Bench::Bench(const char* name, double limit, void (*run)()) : m_name(name), m_limit(limit), m_run(run)
{
    all().push_back(this);
}

bool Bench::runAll(const char* filter)
{
    // Comes before all benchmarks, because the loop's time is the unit they are divided by.
    loop = measureLoop();
    printf("one loop takes %.0f microseconds\n", loop * 1e6);
    bool kept = true;
    for (const Bench* bench : all())
    {
        if (!strstr(bench->m_name, filter))
            continue;
        measured = 0;
        // `countAs` and `measureInRunsOf` change the unit, which must not carry over to the next
        // benchmark.
        unit = loop;
        unitName = "loops";
        named.clear();
        bench->m_run();
        // With a loop of 0.5 ms, a result of 6 ms counts as 12 loops and breaks a limit of 8.
        const double times = measured / unit;
        const bool slow = bench->m_limit > 0 && times > bench->m_limit;
        printf("%8.2f %s  %s%s\n", times, unitName, bench->m_name, slow ? "  TOO SLOW" : "");
        for (const auto& [part, name] : named)
            printf("%14.2f  %s\n", part / unit, name.c_str());
        kept = kept && !slow;
    }
    return kept;
}

double threadSeconds()
{
    timespec time;
    // The processor time of the calling thread alone: sleeping and the work of other threads do
    // not count.
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return time.tv_sec + time.tv_nsec * 1e-9;
}

double secondsOfLoop()
{
    return loop;
}

// Keeps the fastest round, the one least disturbed. There are at least 5 rounds and at most 1000;
// in between, half a second of processor time decides, preparation included. A round of 1 ms thus
// runs about 500 times, one of 200 ms five times.
void measure(const std::function<void()>& round, const std::function<void()>& prepare)
{
    const Heap::Unobserved quick;
    measured = 1e9;
    const double end = threadSeconds() + 0.5;
    for (int rounds = 0; rounds < 5 || (rounds < 1000 && threadSeconds() < end); ++rounds)
    {
        if (prepare)
            prepare();
        const double start = threadSeconds();
        round();
        measured = std::min(measured, threadSeconds() - start);
    }
}

void measureEach(int steps, const std::function<void(int)>& step)
{
    measure(
        [&]
        {
            for (int i = 0; i < steps; ++i)
                step(i);
        });
    // The mean step of the fastest pass, not the fastest step.
    measured /= steps;
}

void measureWorst(int steps, const std::function<void(int)>& step, const std::function<void(int)>& prepare)
{
    const Heap::Unobserved quick;
    measured = 1e9;
    for (int round = 0; round < 3; ++round)
    {
        double worst = 0;
        for (int i = 0; i < steps; ++i)
        {
            prepare(i);
            const double start = threadSeconds();
            step(i);
            worst = std::max(worst, threadSeconds() - start);
        }
        // The least of the three worst steps: with 9, 4 and 5 ms the result is 4, so a chance
        // delay counts only if it hits every round.
        measured = std::min(measured, worst);
    }
}

void measureSlowest(std::vector<std::pair<double, std::string>> all)
{
    name(std::move(all));
    measured = named.empty() ? 0 : named.front().first;
}

void countAs(const char* what, double count, std::vector<std::pair<double, std::string>> parts)
{
    measured = count;
    // With a unit of 1 the count is printed as it is. The name is kept as a pointer and must live
    // until `runAll` has printed it.
    unit = 1;
    unitName = what;
    name(std::move(parts));
}

// Makes one run the unit for what is measured next. It has to come before the real measurement,
// which overwrites `measured`.
void measureInRunsOf(const char* name, const std::function<void()>& run)
{
    measure(run);
    unit = measured;
    unitName = name;
}

int main(int argc, char** argv)
{
    setenv("ALSOFT_DRIVERS", "none", 1); // silent also where there is a sound device
    // The core's log would drown the figures.
    if (!freopen("/dev/null", "w", stderr))
        return 1;
    return Bench::runAll(argc > 1 ? argv[1] : "") ? 0 : 1;
}
