#include "view/popup/offers/RandPackBox.h"

#include "engine/base/Log.h"

RandPackBox* RandPackBox::create()
{
    PENDING();
    return nullptr;
}
