/*
 * No view is made here: create() gives its caller null.
 */
#include "view/popup/SuggestionView.h"

#include "engine/base/Log.h"

SuggestionView* SuggestionView::create()
{
    PENDING();
    return nullptr;
}
