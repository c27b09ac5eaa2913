#pragma once

#include "view/popup/PopupBaseView.h"

/** The tasks on the world map. */
class WorldTaskPopView : public PopupBaseView
{
public:
    static WorldTaskPopView* create();
    /** Shows the accepted tasks. */
    void setRightTabData();
};
