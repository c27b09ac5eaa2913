#pragma once

#include "engine/base/Ref.h"

/** The engine's pointer under the game's name. */
template <class T>
using CCSafeObject = Ref<T>;
