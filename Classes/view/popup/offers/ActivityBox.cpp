#include "view/popup/offers/ActivityBox.h"

#include "engine/base/Log.h"

ActivityBox* ActivityBox::create(int /*tag*/)
{
    PENDING();
    return nullptr;
}
