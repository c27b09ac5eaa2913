/*
 * Keeps a vector of object pointers and one reference for each place that isn't null. What comes
 * in is retained, or is new and brings its maker's reference; what goes out is released. The
 * vector is changed before the release, so that a destructor that runs then finds the array as it
 * will stay.
 */
#include "engine/base/ValueArray.h"

#include "engine/base/BoxedValue.h"

#include <algorithm>

namespace
{
RefObject* retained(RefObject* value)
{
    if (value)
        value->retain();
    return value;
}
} // namespace

ValueArray* ValueArray::create()
{
    auto* made = new ValueArray();
    made->autorelease();
    return made;
}

ValueArray::ValueArray(const ValueArray& other) : RefObject(other), m_values(other.m_values)
{
    for (RefObject* value : m_values)
        retained(value);
}

ValueArray& ValueArray::operator=(const ValueArray& other)
{
    // The copy retains the new objects before the old ones are released with it at the end, so
    // assigning an array to itself works too.
    ValueArray copied(other);
    m_values.swap(copied.m_values);
    return *this;
}

ValueArray::~ValueArray()
{
    clear();
}

void ValueArray::add(RefObject* value)
{
    m_values.push_back(retained(value));
}

void ValueArray::add(const std::string& text)
{
    // The new text's first reference passes to the array; retaining it as well would keep it for
    // good.
    m_values.push_back(new BoxedText(text));
}

void ValueArray::addAll(const ValueArray* others)
{
    if (!others)
        return;
    // Read once: an array of 3 added to itself ends with 6, where asking count() in each round
    // would never end.
    const int end = others->count(); // an array may be added to itself
    m_values.reserve(m_values.size() + end);
    for (int index = 0; index < end; ++index)
        add(others->m_values[index]);
}

void ValueArray::insert(int index, RefObject* value)
{
    // Clamped, not refused as in set: in an array of 3, place -1 becomes 0 and place 9 becomes 3,
    // the end.
    m_values.insert(m_values.begin() + std::clamp(index, 0, count()), retained(value));
}

void ValueArray::set(int index, RefObject* value)
{
    if (index < 0 || index >= count())
        return;
    RefObject* before = std::exchange(m_values[index], retained(value));
    if (before)
        before->release();
}

RefObject* ValueArray::get(int index) const
{
    return index >= 0 && index < count() ? m_values[index] : nullptr;
}

std::string ValueArray::getText(int index) const
{
    const RefObject* held = get(index);
    const BoxedValue* value = held ? held->asScalar() : nullptr;
    return value ? value->toText() : std::string();
}

int ValueArray::getInt(int index) const
{
    const RefObject* held = get(index);
    const BoxedValue* value = held ? held->asScalar() : nullptr;
    return value ? value->intValue() : 0;
}

int ValueArray::indexOf(const RefObject* value) const
{
    // Compares addresses, not contents: two boxed texts that read alike are different objects
    // here.
    const auto found = std::find(m_values.begin(), m_values.end(), value);
    return found == m_values.end() ? -1 : static_cast<int>(found - m_values.begin());
}

void ValueArray::remove(RefObject* value)
{
    removeAt(indexOf(value));
}

void ValueArray::removeAt(int index)
{
    if (index < 0 || index >= count())
        return;
    RefObject* value = m_values[index];
    m_values.erase(m_values.begin() + index);
    if (value)
        value->release();
}

void ValueArray::clear()
{
    // What dies may look at this array.
    std::vector<RefObject*> values;
    values.swap(m_values);
    for (RefObject* value : values)
    {
        if (value)
            value->release();
    }
}

void ValueArray::reverse()
{
    std::reverse(m_values.begin(), m_values.end());
}

void ValueArray::exchange(int one, int other)
{
    if (one >= 0 && one < count() && other >= 0 && other < count())
        std::swap(m_values[one], m_values[other]);
}

RefObject* ValueArray::copy() const
{
    return new ValueArray(*this);
}
