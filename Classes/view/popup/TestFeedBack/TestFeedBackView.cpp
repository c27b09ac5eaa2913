#include "view/popup/TestFeedBack/TestFeedBackView.h"

#include "engine/base/Log.h"

TestFeedBackView* TestFeedBackView::create()
{
    PENDING();
    return nullptr;
}
