#include "view/popup/world/CityCrashView.h"

#include "engine/base/Log.h"

CityCrashView* CityCrashView::create()
{
    PENDING();
    return nullptr;
}
