/*
 * Settings for placing text; the horizontal numbers count halves of a line's spare width.
 */
#pragma once

enum class HorizontalAlignment
{
    left = 0,
    center = 1,
    right = 2
};

enum class VerticalAlignment
{
    top = 0,
    center = 1,
    bottom = 2
};
