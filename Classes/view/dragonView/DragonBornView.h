/*
 * A dragon panel that gives its base a name and leaves it the rest.
 */
#pragma once

#include "view/dragonView/DragonPanelView.h"

/** The hatchery. */
class DragonBornView : public DragonPanelView
{
public:
    static DragonBornView* create();
    using DragonPanelView::init;
    bool init() override { return initPanel("DragonBornView"); }
};
