#pragma once

#include "engine/base/BoxedValue.h"

// What a notice or a callback brings, where that is one number or text.

inline int numberIn(const RefObject* object, int fallback = 0)
{
    const BoxedValue* value = object ? object->asScalar() : nullptr;
    return value ? value->intValue() : fallback;
}

inline std::string textIn(const RefObject* object)
{
    const BoxedValue* value = object ? object->asScalar() : nullptr;
    return value ? value->toText() : "";
}
