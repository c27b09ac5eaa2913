#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

class GeneralInfo;

/** A talent tree of the lord. */
class GeneralSkillListPopUpView : public PopupBaseView
{
public:
    static GeneralSkillListPopUpView* create(GeneralInfo* lord, const std::string& treeId,
                                             const std::string& buffSourceId, const std::string& text);
};
