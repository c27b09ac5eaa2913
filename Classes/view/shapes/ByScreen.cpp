/*
 * Chooses lengths and a zoom according to whether the device is a tablet.
 */
#include "view/shapes/ByScreen.h"

#include "Ext/Everyday.h"

int byScreen(int phone, int pad)
{
    return isTablet() ? pad : phone;
}

float screenZoom()
{
    return isTablet() ? 2.4f : 1;
}
