/*
 * Shows a tutorial text at a chosen height, using the base's load and then loosening its rule for
 * closing.
 */
#include "view/popup/dialogs/TipsGuideView.h"

#include "Ext/GUI/CCLabelQJ.h"

TipsGuideView* TipsGuideView::create(const std::string& text, float y, int alignment)
{
    return createWith<TipsGuideView>(&TipsGuideView::init, text, y, alignment);
}

bool TipsGuideView::init(const std::string& text, float y, int alignment)
{
    if (!load("TipsGuideViewCCB"))
        return false;
    setModelLayerOpacity(0);
    // Replaces the callback that load has set, so it must come after load; a tap on the ground now
    // closes the tip too.
    setModelLayerTouchCallback([this](Touch*) { onClickCloseBtn(nullptr, 0); });
    // In a window 960 high, 0 becomes 480.
    m_totalNode->setPositionY(y == 0 ? getContentSize().height / 2 : y);
    m_msgLabel->setAlignment(static_cast<HorizontalAlignment>(alignment));
    m_msgLabel->setString(text);
    return true;
}

bool TipsGuideView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return TipBase::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_totalNode);
}
