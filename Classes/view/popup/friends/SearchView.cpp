#include "view/popup/friends/SearchView.h"

#include "engine/base/Log.h"

SearchView* SearchView::create()
{
    PENDING();
    return nullptr;
}
