#include "view/popup/research/ScienceListView.h"

#include "engine/base/Log.h"

ScienceListView* ScienceListView::create(int /*buildKey*/)
{
    PENDING();
    return nullptr;
}

void ScienceListView::playClose(int /*position*/, bool /*force*/)
{
    PENDING();
}
