#include "Ext/GUI/CCSliderBar.h"

#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"

static constexpr int groundZ = -1000;

CCSliderBar* CCSliderBar::createSlider(NineSprite* background, Sprite* progress, Sprite* thumb)
{
    if (!background)
        return nullptr;
    // It gives the slider its size; the stretched one is what is seen.
    Sprite* ground = Sprite::create();
    ground->setContentSize(background->getContentSize());
    auto* slider = createWith<CCSliderBar>(&Slider::initWithSprites, ground, progress, thumb);
    if (!slider)
        return nullptr;
    slider->addChild(background, groundZ);
    slider->m_backgroundWidth = background->getContentSize().width;
    slider->layoutSubviews();
    return slider;
}

void CCSliderBar::setProgressScaleX(float scale)
{
    m_progressScaleX = scale;
    layoutSubviews();
}

void CCSliderBar::layoutSubviews()
{
    if (!m_thumb || !m_background || !m_progress)
        return;
    // With one thing to choose from, all of it is chosen.
    const bool isOnlyValue = m_maximum == m_minimum && m_value > 0;
    const float share = isOnlyValue ? 1 : getFraction();
    m_thumb->setPositionX((m_backgroundWidth - 2 * m_limitMove) * share + m_limitMove);
    m_progress->setScaleX(m_progressScaleX * share);
}
