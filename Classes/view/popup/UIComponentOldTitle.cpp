/*
 * Defines the factory of the title bar; it gives null for every type, so callers test the result
 * before adding it to a parent.
 */
#include "view/popup/UIComponentOldTitle.h"

#include "engine/base/Log.h"

UIComponentOldTitle* UIComponentOldTitle::create(int /*type*/)
{
    PENDING();
    return nullptr;
}
