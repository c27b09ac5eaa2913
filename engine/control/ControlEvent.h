#pragma once

#include "engine/base/Handler.h"

/** What a control reports; a handler registers for several by adding them up. */
namespace ControlEvent
{
constexpr unsigned touchDown = 1;
constexpr unsigned touchDragInside = 2;
constexpr unsigned touchDragOutside = 4;
constexpr unsigned touchDragEnter = 8;
constexpr unsigned touchDragExit = 16;
constexpr unsigned touchUpInside = 32;
constexpr unsigned touchUpOutside = 64;
constexpr unsigned touchCancel = 128;
constexpr unsigned valueChanged = 256;
} // namespace ControlEvent

/** Gets the control (code may pass null) and one event. */
using ControlHandler = Handler<RefObject*, unsigned>;
