#include "view/popup/DailyActive/Training1View.h"

#include "engine/base/Log.h"

Training1View* Training1View::create()
{
    PENDING();
    return nullptr;
}
