#pragma once

#include "Ext/CCSafeObject.h"

#include <cstdint>

/**
 * An object that the shell has built up with the natives of its network class, and gives away. Null, with a
 * log line, when it is building none of that handle.
 */
CCSafeObject<RefObject> takeBuiltByShell(int64_t handle);
