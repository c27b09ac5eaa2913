#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

/** A tip with a pointer, at a height of its own. */
class TipsGuideView : public PopupBaseView
{
public:
    static TipsGuideView* create(const std::string& text, float y, int alignment);
};
