/*
 * No view is made here: create() gives its caller null.
 */
#include "view/popup/PanicBuying.h"

#include "engine/base/Log.h"

PanicBuying* PanicBuying::create()
{
    PENDING();
    return nullptr;
}
