/*
 * Declares a popup made from a text and an alignment.
 */
#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

/** A plain tip. */
class TipsView : public PopupBaseView
{
public:
    static TipsView* create(const std::string& text, int alignment);
};
