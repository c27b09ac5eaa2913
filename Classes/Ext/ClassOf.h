#pragma once

#include "engine/base/RefObject.h"

#include <algorithm>
#include <string_view>
#include <typeinfo>

/** The name of its class: tables of popups need to know none of the hundreds of headers. */
inline std::string_view classOf(const RefObject* object)
{
    const RefObject& view = *object;
    const std::string_view name = typeid(view).name(); // "9StoreView"
    return name.substr(std::min(name.size(), name.find_first_not_of("0123456789")));
}
