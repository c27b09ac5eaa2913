#pragma once

#include "view/guiExt/FlyCBuildNotice.h"

/** Tells what finished, and what the player gained by it. */
class FlyCBuildTitleView : public FlyCBuildNotice
{
public:
    static FlyCBuildTitleView* create();
    bool initFlyCBuildTitleView();
    void onShowInfo(const std::string& title, int exp, int power);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    Bound<SystemLabel> m_title;
};
