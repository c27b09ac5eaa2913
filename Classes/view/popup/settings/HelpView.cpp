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
    m_mainNode->setPositionY(m_mainNode->getPositionY() + std::trunc(getExtendHeight() / 2));
    const float growth = stretchBG(m_buildBG);
    const Size page(m_infoList->getContentSize().width, m_infoList->getContentSize().height + growth);
    m_infoList->setContentSize(page);
    m_webView = CCWebView::create({0, 0}, page, m_infoList);
    m_webView->loadUrl("");
    return true;
}

bool HelpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .as("m_mainNode", m_mainNode)
        .as("m_buildBG", m_buildBG)
        .as("m_infoList", m_infoList);
}
