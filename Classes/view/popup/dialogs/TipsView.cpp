/*
 * Shows one text on a ground that is sized to it, with closing left to the base.
 */
#include "view/popup/dialogs/TipsView.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"

TipsView* TipsView::create(const std::string& text, int alignment)
{
    return createWith<TipsView>(&TipsView::init, text, alignment);
}

bool TipsView::init(const std::string& text, int alignment)
{
    if (!load("TipsNewView"))
        return false;
    m_msgLabel->setAlignment(static_cast<HorizontalAlignment>(alignment));
    m_msgLabel->setString(text);
    // Measured after setString, since the height depends on the wrapped text.
    setGroundHeight(static_cast<int>(m_msgLabel->getShownSize().height) + byScreen(50, 100));
    return true;
}
