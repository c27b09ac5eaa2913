#include "view/popup/offers/PanicBuying.h"

#include "engine/base/Log.h"

PanicBuying* PanicBuying::create()
{
    PENDING();
    return nullptr;
}
