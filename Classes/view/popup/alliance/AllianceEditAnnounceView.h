#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

/** The announcement to read, and for those who may, to write. */
class AllianceEditAnnounceView : public PopupBaseView
{
public:
    static AllianceEditAnnounceView* create(const std::string& text, bool editable);
};
