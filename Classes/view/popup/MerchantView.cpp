/*
 * No view is made here: create() gives its caller null.
 */
#include "view/popup/MerchantView.h"

#include "engine/base/Log.h"

MerchantView* MerchantView::create()
{
    PENDING();
    return nullptr;
}
