#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

/** Training under way. */
class MakingSoldierView : public PopupBaseView
{
public:
    static MakingSoldierView* create(const std::string& armyId, int qid, int buildKey);
};
