#pragma once

#include "view/popup/PopupBaseView.h"

/** Chooses the place for a tower. */
class QJAddTowerPopup : public PopupBaseView
{
public:
    static QJAddTowerPopup* create(const std::string& uid, int tileIndex);
};
