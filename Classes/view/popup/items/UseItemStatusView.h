#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

/** Uses items of one kind of status. */
class UseItemStatusView : public PopupBaseView
{
public:
    static UseItemStatusView* create(int kind, const std::string& title, const std::string& description);
};
