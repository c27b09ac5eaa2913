#include "view/popup/settings/SuggestionView.h"

#include "engine/base/Log.h"

SuggestionView* SuggestionView::create()
{
    PENDING();
    return nullptr;
}
