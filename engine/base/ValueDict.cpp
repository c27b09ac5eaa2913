/*
 * Keeps the entries in a vector in the order of insertion and, once there are more than a few, a
 * hash index of their places beside it. The setters box or retain a value and pass it on with that
 * reference to put; the getters go through find, and the typed ones then ask the object for its
 * scalar. No entry holds null, since null given to put removes the key; copying and releasing rely
 * on that.
 */
#include "engine/base/ValueDict.h"

#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"

#include <algorithm>
#include <functional>

namespace
{
// put builds m_slots only when the entries outnumber this; while m_slots is empty, find walks the
// entries instead.
constexpr size_t mostUnindexed = 8;

size_t hashOf(std::string_view key)
{
    return std::hash<std::string_view>()(key);
}

size_t hashOf(long long key)
{
    // The mask keeps only the low bits, and the low bits of a product depend only on those of the
    // key: multiples of 32 would all start at slot 0 of 32. Folding in the upper half spreads
    // them.
    const uint64_t mixed = static_cast<uint64_t>(key) * 0x9E3779B97F4A7C15u;
    return mixed ^ (mixed >> 32);
}

bool isAt(const ValueDict::Entry& entry, std::string_view key)
{
    return entry.key == key;
}

bool isAt(const ValueDict::Entry& entry, long long key)
{
    return entry.number == key;
}

// Null for an absent key as well as for an object that is no scalar, so the readers need a single
// check.
const BoxedValue* scalar(const RefObject* value)
{
    return value ? value->asScalar() : nullptr;
}
} // namespace

ValueDict* ValueDict::create()
{
    auto* made = new ValueDict();
    made->autorelease();
    return made;
}

// The slots hold places, not pointers, so they fit the copied entries as they are.
ValueDict::ValueDict(const ValueDict& other)
    : RefObject(other), m_entries(other.m_entries), m_slots(other.m_slots), m_numberKeys(other.m_numberKeys)
{
    for (const Entry& entry : m_entries)
        entry.value->retain();
}

ValueDict& ValueDict::operator=(const ValueDict& other)
{
    // The old values leave with the copy at the end of the method, after the new ones are in
    // place.
    ValueDict copied(other);
    m_entries.swap(copied.m_entries);
    m_slots.swap(copied.m_slots);
    std::swap(m_numberKeys, copied.m_numberKeys);
    return *this;
}

ValueDict::~ValueDict()
{
    clear();
}

template <class Key>
int ValueDict::find(Key key) const
{
    // A key of the other kind is simply absent; without this check the unused field of the entries
    // would be compared, and number 0 would match any text entry.
    if (m_numberKeys != std::is_same_v<Key, long long>)
        return -1;
    if (m_slots.empty())
    {
        for (size_t index = 0; index < m_entries.size(); ++index)
        {
            if (isAt(m_entries[index], key))
                return static_cast<int>(index);
        }
        return -1;
    }
    // The number of slots is a power of two, so the mask wraps the walk round at the end. A slot
    // of 0 is empty and ends the search; others hold the place plus 1.
    const size_t mask = m_slots.size() - 1;
    for (size_t slot = hashOf(key) & mask; m_slots[slot]; slot = (slot + 1) & mask)
    {
        if (isAt(m_entries[m_slots[slot] - 1], key))
            return static_cast<int>(m_slots[slot] - 1);
    }
    return -1;
}

/** Takes over a reference to the value. */
template <class Key>
void ValueDict::put(Key key, RefObject* value)
{
    constexpr bool byNumber = std::is_same_v<Key, long long>;
    if (!value)
    {
        // Here there is no reference to give back, as the setters retain only what isn't null.
        remove(key);
        return;
    }
    // The first entry decides the kind of key, so an emptied dictionary may change it.
    if (m_entries.empty())
        m_numberKeys = byNumber;
    if (m_numberKeys != byNumber)
    {
        LOG_ERROR("a dictionary takes text keys or integer keys, not both");
        // The reference was handed over, so it must be given up here even though nothing is
        // stored.
        value->release();
        return;
    }
    if (const int index = find(key); index >= 0)
    {
        // The new value stands in the entry before the old one is released, whose destructor may
        // read this key. Setting the same object again works, as the setter has retained it first.
        std::exchange(m_entries[index].value, value)->release();
        return;
    }
    Entry& entry = m_entries.emplace_back();
    if constexpr (byNumber)
        entry.number = key;
    else
        entry.key = key;
    entry.value = value;

    if (m_entries.size() <= mostUnindexed)
        return;
    // Keeps at least half of the slots empty, so that each search meets an empty one. The ninth
    // entry gives 18 > 0 and makes 32 slots, the seventeenth 34 > 32 and makes 128, the 65th 130 >
    // 128 and makes 512.
    if (m_entries.size() * 2 > m_slots.size())
    {
        index(std::max<size_t>(32, m_slots.size() * 4));
        return;
    }
    const size_t mask = m_slots.size() - 1;
    size_t slot = hashOf(key) & mask;
    while (m_slots[slot])
        slot = (slot + 1) & mask;
    // The newcomer is the last entry, so its place plus 1 is the size.
    m_slots[slot] = static_cast<uint32_t>(m_entries.size());
}

// Builds the index anew from the entries. The number of slots must be a power of two and greater
// than that of the entries, or the mask fails or the walk finds no empty slot.
void ValueDict::index(size_t slots)
{
    m_slots.assign(slots, 0);
    const size_t mask = slots - 1;
    for (size_t index = 0; index < m_entries.size(); ++index)
    {
        const Entry& entry = m_entries[index];
        size_t slot = (m_numberKeys ? hashOf(entry.number) : hashOf(entry.key)) & mask;
        while (m_slots[slot])
            slot = (slot + 1) & mask;
        m_slots[slot] = static_cast<uint32_t>(index + 1);
    }
}

void ValueDict::set(std::string_view key, RefObject* value)
{
    if (value)
        value->retain();
    put(key, value);
}

void ValueDict::set(long long key, RefObject* value)
{
    if (value)
        value->retain();
    put(key, value);
}

void ValueDict::set(std::string_view key, const std::string& value)
{
    put(key, new BoxedText(value));
}

// Without this overload a literal would be taken as a bool, since a pointer turns into one before
// it turns into a std::string.
void ValueDict::set(std::string_view key, const char* value)
{
    put(key, new BoxedText(value ? value : ""));
}

void ValueDict::set(std::string_view key, int value)
{
    put(key, new BoxedInt(value));
}

void ValueDict::set(std::string_view key, long long value)
{
    put(key, new BoxedLong(value));
}

void ValueDict::set(std::string_view key, double value)
{
    put(key, new BoxedDouble(value));
}

void ValueDict::set(std::string_view key, bool value)
{
    put(key, new BoxedFlag(value));
}

// The pointer is borrowed: setting or removing the key may end the object.
RefObject* ValueDict::get(std::string_view key) const
{
    const int index = find(key);
    return index < 0 ? nullptr : m_entries[index].value;
}

RefObject* ValueDict::get(long long key) const
{
    const int index = find(key);
    return index < 0 ? nullptr : m_entries[index].value;
}

ValueDict* ValueDict::getDict(std::string_view key) const
{
    return dynamic_cast<ValueDict*>(get(key));
}

ValueArray* ValueDict::getArray(std::string_view key) const
{
    return dynamic_cast<ValueArray*>(get(key));
}

// A new one is autoreleased and isn't stored under the key, so what is set in it doesn't show up
// in this dictionary.
ValueDict* ValueDict::dict(std::string_view key) const
{
    ValueDict* found = getDict(key);
    return found ? found : create();
}

std::vector<ValueDict*> ValueDict::records(std::string_view key) const
{
    return recordsOf(getArray(key));
}

std::string ValueDict::getText(std::string_view key, std::string_view fallback) const
{
    const BoxedValue* value = scalar(get(key));
    return value ? value->toText() : std::string(fallback);
}

int ValueDict::getInt(std::string_view key, int fallback) const
{
    const BoxedValue* value = scalar(get(key));
    return value ? value->intValue() : fallback;
}

long long ValueDict::getLong(std::string_view key, long long fallback) const
{
    const BoxedValue* value = scalar(get(key));
    return value ? value->longValue() : fallback;
}

double ValueDict::getDouble(std::string_view key, double fallback) const
{
    const BoxedValue* value = scalar(get(key));
    return value ? value->doubleValue() : fallback;
}

bool ValueDict::getBool(std::string_view key, bool fallback) const
{
    const BoxedValue* value = scalar(get(key));
    return value ? value->boolValue() : fallback;
}

// Also false when the key holds something other than a scalar. The field then keeps its value, so
// it can be filled with a default beforehand.
bool ValueDict::read(std::string_view key, std::string& field) const
{
    const BoxedValue* value = scalar(get(key));
    if (value)
        field = value->toText();
    return value;
}

bool ValueDict::read(std::string_view key, int& field) const
{
    const BoxedValue* value = scalar(get(key));
    if (value)
        field = value->intValue();
    return value;
}

bool ValueDict::read(std::string_view key, long long& field) const
{
    const BoxedValue* value = scalar(get(key));
    if (value)
        field = value->longValue();
    return value;
}

bool ValueDict::read(std::string_view key, float& field) const
{
    const BoxedValue* value = scalar(get(key));
    if (value)
        field = value->floatValue();
    return value;
}

bool ValueDict::read(std::string_view key, double& field) const
{
    const BoxedValue* value = scalar(get(key));
    if (value)
        field = value->doubleValue();
    return value;
}

bool ValueDict::read(std::string_view key, bool& field) const
{
    const BoxedValue* value = scalar(get(key));
    if (value)
        field = value->boolValue();
    return value;
}

void ValueDict::remove(std::string_view key)
{
    removeAt(find(key));
}

void ValueDict::remove(long long key)
{
    removeAt(find(key));
}

void ValueDict::removeAt(int index)
{
    if (index < 0)
        return;
    RefObject* value = m_entries[index].value;
    if (!m_slots.empty())
    {
        // Takes the place out of the index, closes the gap there, and moves the later places down by one.
        const uint32_t place = static_cast<uint32_t>(index + 1);
        const size_t mask = m_slots.size() - 1;
        // Reads the entry by its old place, so the entries must stay whole until the gap is
        // closed.
        const auto home = [&](uint32_t at)
        {
            const Entry& entry = m_entries[at - 1];
            return (m_numberKeys ? hashOf(entry.number) : hashOf(entry.key)) & mask;
        };
        size_t gap = home(place);
        while (m_slots[gap] != place)
            gap = (gap + 1) & mask;
        for (size_t next = (gap + 1) & mask; m_slots[next]; next = (next + 1) & mask)
        {
            // A slot may move back into the gap only if that isn't before its home, where a search
            // starts. With the gap at 5 and next at 7, home 4 gives 3 >= 2 and it moves; home 6
            // gives 1 >= 2 and it stays.
            if (((next - home(m_slots[next])) & mask) >= ((next - gap) & mask))
            {
                m_slots[gap] = m_slots[next];
                gap = next;
            }
        }
        m_slots[gap] = 0;
        if (place != m_entries.size())
        {
            // With place 3 of 10 gone, 4 to 10 become 3 to 9, as the entries move down below.
            // Empty slots stay 0.
            for (uint32_t& slot : m_slots)
                slot -= slot > place;
        }
    }
    m_entries.erase(m_entries.begin() + index);
    value->release();
}

void ValueDict::clear()
{
    // What dies may look at this dictionary.
    std::vector<Entry> entries;
    entries.swap(m_entries);
    // Before the releases too: leftover slots would send find to places that m_entries no longer
    // has.
    m_slots.clear();
    for (const Entry& entry : entries)
        entry.value->release();
}

RefObject* ValueDict::copy() const
{
    return new ValueDict(*this);
}

// The pointers are borrowed from the list. Null entries are passed over as well, since the cast
// gives null for them.
std::vector<ValueDict*> recordsOf(const ValueArray* list)
{
    std::vector<ValueDict*> records;
    if (!list)
        return records;
    records.reserve(list->count());
    for (RefObject* entry : *list)
        if (auto* record = dynamic_cast<ValueDict*>(entry))
            records.push_back(record);
    return records;
}
