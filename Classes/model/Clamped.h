#pragma once

#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"

#include <algorithm>
#include <limits>

/** The number, or the nearest one that the narrower type holds. */
template <class Integer>
Integer clamped(long long number)
{
    using Limits = std::numeric_limits<Integer>;
    return static_cast<Integer>(std::clamp<long long>(number, Limits::min(), Limits::max()));
}

/** Takes a power or a count of kills when the key is there; the server's may have a fraction and be huge. */
template <class Integer>
void readClamped(const ValueDict* data, std::string_view key, Integer& field)
{
    if (data->has(key))
        field = clamped<Integer>(integerOf(data->getDouble(key)));
}
