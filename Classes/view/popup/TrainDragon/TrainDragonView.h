#pragma once

#include "view/popup/PopupBaseView.h"

/** Trains a dragon. */
class TrainDragonView : public PopupBaseView
{
public:
    static TrainDragonView* create(int index);
};
