#include "view/popup/lord/GeneralSkillListPopUpView.h"

#include "engine/base/Log.h"

GeneralSkillListPopUpView* GeneralSkillListPopUpView::create(GeneralInfo* /*lord*/,
                                                             const std::string& /*treeId*/,
                                                             const std::string& /*buffSourceId*/,
                                                             const std::string& /*text*/)
{
    PENDING();
    return nullptr;
}
