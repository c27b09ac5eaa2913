#include "view/popup/settings/HelpView.h"

#include "Ext/CCWebView.h"
#include "Ext/GUI/CCBLoadFile.h"

#include <cmath>

HelpView::HelpView() = default;

HelpView::~HelpView() = default;

HelpView* HelpView::create()
{
    return createWith<HelpView>(&HelpView::init);
}

bool HelpView::init()
{
    PopupBaseView::init();
    loadLayout(this, "BuildMoreInfoView");
    m_mainNode->moveBy(0, std::trunc(getExtendHeight() / 2));
    m_infoList->growBy(0, stretchBG(m_buildBG));
    m_webView = CCWebView::create({0, 0}, m_infoList->getContentSize(), m_infoList);
    m_webView->loadUrl("");
    return true;
}

bool HelpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_mainNode, m_buildBG, m_infoList);
}
