#pragma once

#include "engine/base/Geometry.h"

/** The strong colour of a sea monster, its chest or a mystery box, by its quality from 1 to 5. */
Color3B strongColorOf(int quality);
