/*
 * Counts heap objects by their dynamic class, reading the sanitizer's allocator and the tables
 * that the C++ ABI puts behind each virtual object. The addresses of the blocks are gathered under
 * the allocator's lock; after that each block's first word is tried as a pointer to a virtual
 * table, and the type information beside that table names the class. Without the address sanitizer
 * the same function gives an empty map.
 */
#include "kit/LivingObjects.h"

#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>

#include <algorithm>
#include <cxxabi.h>
#include <link.h>

#include <vector>

// The leak checker's own walk over the heap.
namespace __lsan
{
void LockAllocator();
void UnlockAllocator();
void ForEachChunk(void (*callback)(uintptr_t chunk, void* context), void* context);
uintptr_t GetUserBegin(uintptr_t chunk);
} // namespace __lsan

namespace
{
struct Range
{
    uintptr_t begin;
    uintptr_t end;
};

/** Where the loaded modules keep their data, virtual tables among them. */
std::vector<Range> dataOfModules()
{
    std::vector<Range> ranges;
    dl_iterate_phdr(
        [](dl_phdr_info* module, size_t, void* found)
        {
            for (int i = 0; i < module->dlpi_phnum; ++i)
            {
                const auto& part = module->dlpi_phdr[i];
                // Virtual tables and type information are data, so executable segments are left
                // out. The fewer ranges remain, the fewer stray words pass for a table.
                if (part.p_type == PT_LOAD && !(part.p_flags & PF_X))
                    static_cast<std::vector<Range>*>(found)->push_back(
                        {module->dlpi_addr + part.p_vaddr, module->dlpi_addr + part.p_vaddr + part.p_memsz});
            }
            return 0;
        },
        &ranges);
    return ranges;
}

/** It may lie between two variables. */
__attribute__((no_sanitize("address"))) uintptr_t wordAt(uintptr_t address)
{
    return *reinterpret_cast<const uintptr_t*>(address);
}

/** The class of what begins there, or null when that is no such object. */
const std::type_info* classOf(uintptr_t block, const std::vector<Range>& data)
{
    const auto isData = [&](uintptr_t address)
    {
        // The words 16 and 8 bytes before a table are read next, so they must lie in the same
        // segment. In one from 1000 to 2000, addresses from 1016 to 1992 pass.
        return address % sizeof(void*) == 0 &&
               std::ranges::any_of(data, [address](const Range& range)
                                   { return address >= range.begin + 16 && address + 8 <= range.end; });
    };
    const uintptr_t table = wordAt(block);
    // The table of a whole object has its offset to the top, 0, two words before the address that
    // objects point to, and its type information one word before.
    if (!isData(table) || wordAt(table - 16) != 0)
        return nullptr;
    const uintptr_t type = wordAt(table - 8);
    if (!isData(type))
        return nullptr;
    // A type's own class is one of three.
    const uintptr_t kind = wordAt(type);
    // These classes have no base, one base and several bases, and so make the compiler emit each
    // kind of type information. A candidate counts as a type only when its first word equals that
    // of one of them.
    struct Alone
    {
        virtual ~Alone() = default;
    };
    struct Single : Alone
    {
    };
    struct Other : Alone
    {
    };
    struct Several : Single, Other
    {
    };
    const auto kindOf = [](const std::type_info& info) { return wordAt(reinterpret_cast<uintptr_t>(&info)); };
    const bool isType =
        kind == kindOf(typeid(Alone)) || kind == kindOf(typeid(Single)) || kind == kindOf(typeid(Several));
    return isType ? reinterpret_cast<const std::type_info*>(type) : nullptr;
}
} // namespace

std::map<std::string, int> countLivingObjects()
{
    std::vector<uintptr_t> blocks;
    blocks.reserve(8 << 20); // the allocator is locked meanwhile
    __lsan::LockAllocator();
    __lsan::ForEachChunk(
        [](uintptr_t chunk, void* found)
        {
            auto& all = *static_cast<std::vector<uintptr_t>*>(found);
            // Growing the vector would allocate while this thread holds the allocator's lock.
            // Blocks beyond the 8,388,608 reserved places are therefore not counted.
            if (all.size() < all.capacity())
                all.push_back(__lsan::GetUserBegin(chunk));
        },
        &blocks);
    __lsan::UnlockAllocator();

    const std::vector<Range> data = dataOfModules();
    std::map<const std::type_info*, int> counts;
    for (const uintptr_t block : blocks)
    {
        const void* start = reinterpret_cast<const void*>(block);
        // The walk may give blocks that are not allocated, or no longer are since the lock was
        // released.
        if (!__sanitizer_get_ownership(start) || __sanitizer_get_allocated_size(start) < sizeof(void*))
            continue;
        if (const std::type_info* type = classOf(block, data))
            ++counts[type];
    }
    std::map<std::string, int> named;
    for (const auto& [type, count] : counts)
    {
        char* name = abi::__cxa_demangle(type->name(), nullptr, nullptr, nullptr);
        // Added, not assigned: two modules can each have type information for a class of the same
        // name.
        named[name ? name : type->name()] += count;
        free(name);
    }
    return named;
}
#else
std::map<std::string, int> countLivingObjects()
{
    return {};
}
#endif
