#pragma once

#include "view/popup/PopupBaseView.h"

/** A building in numbers. */
class FunBuildView : public PopupBaseView
{
public:
    static FunBuildView* create(int buildKey);
};
