#pragma once

#include "view/popup/PopupBaseView.h"

/** The kinds of research. */
class ScienceListView : public PopupBaseView
{
public:
    static ScienceListView* create(int buildKey);
    void playClose(int position, bool force);
};
