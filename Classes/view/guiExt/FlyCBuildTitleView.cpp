/*
 * Adds a title to the shared notice of experience and power.
 */
#include "view/guiExt/FlyCBuildTitleView.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "engine/text/SystemLabel.h"

FlyCBuildTitleView* FlyCBuildTitleView::create()
{
    return createWith<FlyCBuildTitleView>(&FlyCBuildTitleView::initFlyCBuildTitleView);
}

bool FlyCBuildTitleView::initFlyCBuildTitleView()
{
    return initNotice("FlyCBuildTitleView");
}

bool FlyCBuildTitleView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The base class tries the name first; the title is matched if it declines.
    return FlyCBuildNotice::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_title);
}

void FlyCBuildTitleView::onShowInfo(const std::string& title, int exp, int power)
{
    // The message hides this notice as well, so it must go out before `showGains` makes it
    // visible.
    clearStage();
    m_title->setString(title);
    showGains(exp, power);
}
