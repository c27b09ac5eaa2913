/*
 * Defines the factory of this popup, which gives null, so callers check before pushing it.
 */
#include "view/popup/WorldTaskPopView.h"

#include "engine/base/Log.h"

WorldTaskPopView* WorldTaskPopView::create()
{
    PENDING();
    return nullptr;
}
