/*
 * No box is made here: create() gives its caller null.
 */
#include "view/popup/RandPackBox.h"

#include "engine/base/Log.h"

RandPackBox* RandPackBox::create()
{
    PENDING();
    return nullptr;
}
