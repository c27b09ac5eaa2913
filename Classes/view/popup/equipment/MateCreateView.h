#pragma once

#include "view/popup/PopupBaseView.h"

/** Combines four pieces of a material into one of the next quality. */
class MateCreateView : public PopupBaseView
{
public:
    /** The mode is 1 for pieces of equipment; then the counts of this and of the next one follow. */
    static MateCreateView* create(int itemId, int mode, int count, int nextCount);
};
