#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

/** Uses items that give a resource. */
class UseResToolView : public PopupBaseView
{
public:
    static UseResToolView* create(int resourceType, const std::string& ownerInfo, const std::string& from);
};
