/*
 * Opens the ring of materials with the layout for dragon food.
 */
#include "view/dragonView/DragonFoodMakeView.h"

#include "view/shapes/Sheets.h"

DragonFoodMakeView* DragonFoodMakeView::create()
{
    return createWith<DragonFoodMakeView>(
        static_cast<bool (DragonFoodMakeView::*)()>(&DragonFoodMakeView::init));
}

bool DragonFoodMakeView::init()
{
    constexpr int lightInTheMiddle = 2;
    ArcPopupBaseView::init(lightInTheMiddle);
    useSheets(this, {4});
    load("DragonFoodMakeView");
    showJob();
    // Does the work of a frame at once, so the job is up to date before the first tick.
    onEnterFrame(0);
    return true;
}
