#pragma once

#include "engine/layout/LayoutOwner.h"
#include "view/popup/PopupBaseView.h"

#include <string>

/** A notice about wild monsters, which notes the day on which it was shown. No screen opens it. */
class FieldMonsterView : public PopupBaseView, public LayoutOwner
{
public:
    /** It looks the same for every monster. */
    static FieldMonsterView* create(const std::string& monsterId);

private:
    bool init(const std::string& monsterId);
};
