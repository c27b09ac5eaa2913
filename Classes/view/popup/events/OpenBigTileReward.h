#pragma once

#include "view/popup/PopupBaseView.h"

class ValueArray;

/** What opening a part of the city brought. Creating it shows it. */
class OpenBigTileReward : public PopupBaseView
{
public:
    static OpenBigTileReward* create(ValueArray* rewards);
    void setData();
    void show();
};
