#include "view/popup/research/ScienceView.h"

#include "engine/base/Log.h"

ScienceView* ScienceView::create(int /*buildKey*/, int /*category*/)
{
    PENDING();
    return nullptr;
}
