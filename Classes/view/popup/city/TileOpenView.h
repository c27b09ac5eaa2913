#pragma once

#include "view/popup/PopupBaseView.h"

/** Opens a zone of the city. */
class TileOpenView : public PopupBaseView
{
public:
    static TileOpenView* create(int zone);
};
