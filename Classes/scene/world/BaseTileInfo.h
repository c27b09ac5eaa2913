#pragma once

#include "view/popup/PopupBaseView.h"

/** A panel about a tile, fixed on the screen. */
class BaseTileInfo : public PopupBaseView
{
};
