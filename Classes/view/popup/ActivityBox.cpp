/*
 * Ignores the tag, calls PENDING and returns null to the caller.
 */
#include "view/popup/ActivityBox.h"

#include "engine/base/Log.h"

ActivityBox* ActivityBox::create(int /*tag*/)
{
    PENDING();
    return nullptr;
}
