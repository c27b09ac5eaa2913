#pragma once

#include "view/popup/PopupBaseView.h"

/** The survey among the players. */
class TestFeedBackView : public PopupBaseView
{
public:
    static TestFeedBackView* create();
};
