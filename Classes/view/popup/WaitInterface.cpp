/*
 * Defines the waiting sign's show and remove; show gives null, so a caller that keeps the result
 * must test it before calling remove.
 */
#include "view/popup/WaitInterface.h"

#include "engine/base/Log.h"

WaitInterface* WaitInterface::show(Node* /*parent*/, const Point& /*centre*/, const Size& /*size*/,
                                   int /*maskOpacity*/, float /*delay*/)
{
    PENDING();
    return nullptr;
}

void WaitInterface::remove()
{
    PENDING();
}
