#pragma once

#include "view/popup/PopupBaseView.h"

enum class MoveCityType
{
    city = 0,
    item = 1
};

/** Chooses the place for the player's city or for an item. */
class MoveCityPopUpView : public PopupBaseView
{
public:
    static MoveCityPopUpView* create(MoveCityType type, int itemId);
    void addMailUid(const std::string& uid);
    void setAlMoveType(int type);
};
