#include "view/popup/CrossServiceActivity/CSAWorldBtn.h"

#include "engine/base/Log.h"

CSAWorldBtn* CSAWorldBtn::create()
{
    PENDING();
    return nullptr;
}
