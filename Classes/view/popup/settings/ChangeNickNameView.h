#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

/** Renames the player. */
class ChangeNickNameView : public PopupBaseView
{
public:
    static ChangeNickNameView* create(const std::string& itemUuid);
};
