#pragma once

#include "engine/base/Geometry.h"

/** The colour of the daily activity's texts. */
constexpr Color3B parchment{208, 193, 152};
