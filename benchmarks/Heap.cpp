/*
 * Replaces the global operator new and delete to estimate who holds the heap, at little cost for
 * each block. take counts a thread's bytes down and, about once in 16 KB, records the block with
 * its backtrace; giveBack drops that record again. What is left in samples() stands for the live
 * heap, and parts() sums it by the function that ownerOf finds in each backtrace. The samples are
 * shared by all threads under one mutex, while the countdown and the sampling flag belong to each
 * thread.
 */
#include "Heap.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <cstdint>
#include <cstdlib>
#include <cxxabi.h>
#include <dlfcn.h>
#include <execinfo.h>
#include <map>
#include <mutex>
#include <new>
#include <string_view>
#include <unordered_map>
#include <utility>

namespace
{
constexpr long interval = 16 << 10;
constexpr double megabyte = 1 << 20;

// Goes to malloc directly, so that the bookkeeping never enters the operators below. Otherwise
// erasing a sample would call giveBack again while it holds the mutex, which a thread can't lock
// twice.
template <class T>
struct OutsideTheHeap
{
    using value_type = T;
    OutsideTheHeap() = default;
    template <class Other>
    OutsideTheHeap(const OutsideTheHeap<Other>& /*other*/)
    {
    }
    T* allocate(size_t count) { return static_cast<T*>(malloc(count * sizeof(T))); }
    void deallocate(T* block, size_t /*count*/) { free(block); }
    bool operator==(const OutsideTheHeap& /*other*/) const { return true; }
};

struct Sample
{
    double bytes;
    std::array<void*, 40> calls; // the innermost first
    int first;                   // who asked for the block
    int depth;
};
using Samples = std::unordered_map<void*, Sample, std::hash<void*>, std::equal_to<void*>,
                                   OutsideTheHeap<std::pair<void* const, Sample>>>;

// Built in static storage and never destroyed, as blocks are still given back while static objects
// are destroyed at exit.
std::mutex& lock()
{
    alignas(std::mutex) static char place[sizeof(std::mutex)];
    static auto* made = new (place) std::mutex;
    return *made;
}

Samples& samples()
{
    alignas(Samples) static char place[sizeof(Samples)];
    static auto* made = new (place) Samples;
    return *made;
}

/** How many samples there are with this end of the address: mostly none, which needs no lock. */
std::atomic<uint16_t>& samplesLike(void* block)
{
    static std::array<std::atomic<uint16_t>, 1 << 14> counts; // small enough to stay in the cache
    return counts[reinterpret_cast<uintptr_t>(block) / 16 % counts.size()];
}

thread_local long untilNext = interval;
thread_local bool isSampling = false;

void* take(size_t size, void* caller)
{
    void* block = malloc(size > 0 ? size : 1);
    if (!block)
        throw std::bad_alloc();
    untilNext -= static_cast<long>(size);
    if (untilNext > 0 || isSampling)
        return block;
    // Any operator new reached from here on returns at the check above instead of starting a
    // sample within a sample.
    isSampling = true;
    // With 1000 bytes left, a block of 40000 brings the countdown to -39000: 39000 / 16384 + 1 = 3
    // intervals, so the sample stands for 49152 bytes and the next is due in 10152.
    const long intervals = -untilNext / interval + 1;
    untilNext += intervals * interval;
    Sample sample{static_cast<double>(intervals * interval), {}, 0, 0};
    sample.depth = backtrace(sample.calls.data(), static_cast<int>(sample.calls.size()));
    // Skips the operator's own frames. If the caller isn't among the 40 calls, first ends at depth
    // and the sample has no owner.
    while (sample.first < sample.depth && sample.calls[static_cast<size_t>(sample.first)] != caller)
        ++sample.first;
    {
        const std::lock_guard guard(lock());
        samples()[block] = sample;
        ++samplesLike(block);
    }
    isSampling = false;
    return block;
}

void giveBack(void* block)
{
    // A sampled block's counter was raised before take returned it, so zero proves that there is
    // nothing to erase.
    if (block && samplesLike(block) > 0)
    {
        // The sample goes before the block is freed: afterwards another thread could get the same
        // address and lose its own sample here.
        const std::lock_guard guard(lock());
        if (samples().erase(block))
            --samplesLike(block);
    }
    free(block);
}

/** Whose memory it is: "" for a library's. */
std::string ownerOf(const Sample& sample)
{
    static constexpr std::string_view containers[] = {"std::", "__gnu_cxx::", "ValueDict::", "ValueArray::",
                                                      "Boxed", "RefObject::", "createWith",  "operator"};
    std::string name;
    for (int i = sample.first; i < sample.depth; ++i)
    {
        Dl_info info{};
        if (!dladdr(sample.calls[static_cast<size_t>(i)], &info) || !info.dli_fname)
            continue;
        const std::string_view file = info.dli_fname;
        if (file.find("libstdc++") != std::string_view::npos)
            continue;
        // The walk has left the game's code. The name is still empty if no function of the game
        // came before, else it is the last container's.
        if (file.find("libgame") == std::string_view::npos)
            return name;
        if (!info.dli_sname)
            continue;
        char* plain = abi::__cxa_demangle(info.dli_sname, nullptr, nullptr, nullptr);
        name = plain ? plain : info.dli_sname;
        free(plain);
        // "void Bag::fill<int>(int)" becomes "void Bag::fill" here and "Bag::fill" in the next
        // line.
        name = name.substr(0, name.find_first_of("<("));
        name = name.substr(name.rfind(' ') + 1); // behind a result
        if (std::ranges::none_of(containers, [&](std::string_view start) { return name.starts_with(start); }))
            return name;
    }
    return name;
}
} // namespace

void* operator new(size_t size)
{
    // Has to be asked here, as inside take it would be an address in this operator.
    return take(size, __builtin_return_address(0));
}
void operator delete(void* block) noexcept
{
    giveBack(block);
}
void operator delete(void* block, size_t /*size*/) noexcept
{
    giveBack(block);
}

std::vector<std::pair<double, std::string>> Heap::parts()
{
    // Copied under the lock and evaluated without it: ownerOf and the map use the ordinary heap,
    // and giving back a block may need the same mutex.
    std::vector<Sample, OutsideTheHeap<Sample>> all;
    {
        const std::lock_guard guard(lock());
        for (const auto& [block, sample] : samples())
            all.push_back(sample);
    }
    std::map<std::string, double> owners;
    for (const Sample& sample : all)
        owners[ownerOf(sample)] += sample.bytes / megabyte;
    owners.erase("");
    std::vector<std::pair<double, std::string>> parts;
    for (const auto& [owner, size] : owners)
        parts.emplace_back(size, owner);
    return parts;
}

// Keeps the earlier state, so that the end of an inner one doesn't switch sampling on while an
// outer one lives. The flag is the thread's, so both ends must run on the same thread.
Heap::Unobserved::Unobserved() : m_before(std::exchange(isSampling, true)) {}

Heap::Unobserved::~Unobserved()
{
    isSampling = m_before;
}

double Heap::size()
{
    double size = 0;
    for (const auto& [part, owner] : parts())
        size += part;
    return size;
}
