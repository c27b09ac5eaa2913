/*
 * Creates the panel; the cast picks the init without parameters from its overloads.
 */
#include "view/dragonView/DragonBornView.h"

DragonBornView* DragonBornView::create()
{
    return createWith<DragonBornView>(static_cast<bool (DragonBornView::*)()>(&DragonBornView::init));
}
