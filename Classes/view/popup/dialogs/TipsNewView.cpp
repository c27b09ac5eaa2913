/*
 * Shows a title, a dividing line and a message, measuring both texts to size the ground and then
 * placing the three parts downwards from its top edge.
 */
#include "view/popup/dialogs/TipsNewView.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/draw/NineSprite.h"

TipsNewView* TipsNewView::create(const std::string& title, const std::string& message, int alignment,
                                 float titleFontSize, float messageFontSize)
{
    return createWith<TipsNewView>(&TipsNewView::init, title, message, alignment, titleFontSize,
                                   messageFontSize);
}

bool TipsNewView::init(const std::string& title, const std::string& message, int alignment,
                       float titleFontSize, float messageFontSize)
{
    if (!load("TipsNewView02"))
        return false;
    // The sizes must be set before the texts are measured below, or the ground would fit the old
    // size.
    if (titleFontSize > 0)
        m_titleLabel->setFontSize(titleFontSize);
    if (messageFontSize > 0)
        m_msgLabel->setFontSize(messageFontSize);
    m_titleLabel->setAlignment(static_cast<HorizontalAlignment>(alignment));
    m_titleLabel->setString(title);
    m_msgLabel->setAlignment(static_cast<HorizontalAlignment>(alignment));
    m_msgLabel->setString(message);

    // From the top down
    const int titleHeight = static_cast<int>(m_titleLabel->getShownSize().height);
    const int messageHeight = static_cast<int>(m_msgLabel->getShownSize().height);
    const int ground = titleHeight + messageHeight + byScreen(50, 100);
    setGroundHeight(ground);
    const int gap = byScreen(10, 20);
    // With a title 30 high, a message 100 high, byScreen giving 50 and 10, and the ground's middle
    // at 0, the ground is 180 high. The title's middle comes to 90 - 25 = 65 and its lower edge to
    // 50, the line to 45 and the message's middle to 50 - 60 = -10.
    const float titleY = m_buildBG->getPositionY() + static_cast<float>(ground) / 2 -
                         static_cast<float>(titleHeight / 2 + gap);
    const float titleEnd = titleY - static_cast<float>(titleHeight / 2);
    m_titleLabel->setPositionY(titleY);
    m_buildBG2->setPositionY(titleEnd - static_cast<float>(gap / 2));
    m_msgLabel->setPositionY(titleEnd - static_cast<float>(messageHeight / 2 + gap));
    return true;
}

bool TipsNewView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return TipBase::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_titleLabel, m_buildBG2);
}
