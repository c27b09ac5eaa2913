#include "view/shapes/ByScreen.h"

#include "Ext/CCCommonUtils.h"

int byScreen(int phone, int pad)
{
    return CCCommonUtils::isIosAndroidPad() ? pad : phone;
}

float screenZoom()
{
    return CCCommonUtils::isIosAndroidPad() ? 2.4f : 1;
}
