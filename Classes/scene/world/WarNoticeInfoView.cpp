/*
 * Fills a popup with a title and four translated paragraphs and stacks them in a scroll view. init
 * loads the layout first, because the labels it then writes to are bound through
 * onAssignCCBMemberVariable. addParagraphs follows once the texts are in, and the help button
 * leads to a FAQ entry.
 */
#include "scene/world/WarNoticeInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

#include <cmath>

WarNoticeInfoView* WarNoticeInfoView::create()
{
    return createWith<WarNoticeInfoView>(&WarNoticeInfoView::init);
}

bool WarNoticeInfoView::init()
{
    constexpr const char* paragraphs[] = {"110136", "110137", "110138", "110139"};
    PopupBaseView::init();
    useSheets(this, {7, 208, 310});
    loadLayout(this, "WarNoticeInfo", Director::shared()->getWinSize());
    m_titleLabel->setString(localText("110070"));
    // The texts have to be in place before addParagraphs, which stacks the labels by their shown
    // heights.
    for (size_t i = 0; i < std::size(paragraphs); ++i)
        m_infoLabel[i]->setString(localText(paragraphs[i]));
    addParagraphs();
    closeBeside(this, m_touchNode);
    return true;
}

/** From the last one at the bottom upward. */
void WarNoticeInfoView::addParagraphs()
{
    constexpr int margin = 30;
    ScrollView* scroll = scrollIn(m_listNode);
    float y = margin;
    // The counter is signed because the loop ends below zero, where a size_t would wrap around.
    for (int i = static_cast<int>(std::size(m_infoLabel)) - 1; i >= 0; --i)
    {
        const Bound<CCLabelQJ>& paragraph = m_infoLabel[i];
        if (!paragraph)
            continue;
        // A node has one parent at a time, so the label leaves the layout before it joins the
        // scroll view.
        paragraph->removeFromParent(false);
        scroll->addChild(paragraph);
        paragraph->setPosition(16, y);
        // Truncating keeps the positions whole: from y = 30, a label 40.6 high gives 70, and with
        // the margin the next one starts at 100. After the top label, y is the full height with a
        // margin above it.
        y = std::trunc(y + paragraph->getShownSize().height) + margin;
    }
    showFromTop(scroll, y);
}

bool WarNoticeInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_infoLabel", m_infoLabel)
        .MEMBERS(m_listNode, m_touchNode, m_titleLabel, m_helpBtn);
}

ControlHandler WarNoticeInfoView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickHelpBtn", &WarNoticeInfoView::onClickHelpBtn);
}

void WarNoticeInfoView::onClickHelpBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    CCCommonUtils::showHelpShiftFAQ("45201");
}
