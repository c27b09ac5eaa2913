/*
 * Looks up one of five colours by quality; any number outside 1 to 5 gives a muted grey-brown.
 */
#include "view/shapes/QualityColor.h"

Color3B strongColorOf(int quality)
{
    constexpr Color3B colors[] = {{0, 255, 0}, {0, 175, 255}, {252, 0, 255}, {255, 120, 0}, {255, 222, 0}};
    return quality >= 1 && quality <= 5 ? colors[quality - 1] : Color3B{176, 168, 148};
}
