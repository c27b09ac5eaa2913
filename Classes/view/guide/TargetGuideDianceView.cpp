#include "view/guide/TargetGuideDianceView.h"

#include "engine/base/Log.h"

TargetGuideDianceView* TargetGuideDianceView::create()
{
    PENDING();
    return nullptr;
}
