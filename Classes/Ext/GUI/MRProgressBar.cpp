/*
 * Draws progress by resizing a nine-sprite bar, and marks its start and its end with caps. setData
 * puts the bar and background in as children but only holds the caps; changeProgressBar adds each
 * one when its moment comes. The caps' tags record that they are there, so each is placed once and
 * stays until setData clears the children. A cap copies the bar's position when it is added, so
 * setBarOff belongs before that.
 */
#include "Ext/GUI/MRProgressBar.h"

#include "Ext/CCLoadSprite.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"

#include <algorithm>

namespace
{
constexpr int backgroundPlace = 1; // z and tag
constexpr int barPlace = 2;
constexpr int leftCapPlace = 3;
constexpr int rightCapPlace = 4;
} // namespace

MRProgressBar* MRProgressBar::create(NineSprite* bar, Node* background, const std::string& capFrame,
                                     const Size& size, bool showCaps)
{
    if (!bar)
        return nullptr;
    auto* made = createWith<MRProgressBar>(&Node::init);
    made->setData(bar, background, capFrame, size, showCaps);
    return made;
}

void MRProgressBar::setData(NineSprite* bar, Node* background, const std::string& capFrame, const Size& size,
                            bool showCaps)
{
    if (!bar)
        return;
    m_bar = bar;
    m_background = background;
    removeAllChildren();
    m_leftCap = CCLoadSprite::createSprite(capFrame);
    m_rightCap = CCLoadSprite::createSprite(capFrame);
    m_rightCap->setScaleX(-1);
    m_size = size;
    m_showCaps = showCaps;
    addChild(bar, barPlace, barPlace);
    if (background)
    {
        background->setAnchorPoint({0, 0});
        addChild(background, backgroundPlace, backgroundPlace);
    }
    bar->setAnchorPoint({0, 0});
    m_rightCap->setAnchorPoint({0, 0});
    // Its right edge lies on the bar's left edge, so the cap stands outside the bar.
    m_leftCap->setAnchorPoint({1, 0});
    // The bar gets what two caps leave: a size of 200 with caps 10 wide gives 180. The floor of 0
    // covers a size smaller than the caps.
    m_innerSize = {std::max(0.f, size.width - 2 * m_leftCap->getContentSize().width), size.height};
}

void MRProgressBar::changeProgressBar(float fraction)
{
    if (!m_bar)
        return;
    if (m_showCaps && fraction > 0 && !getChildByTag(leftCapPlace))
    {
        m_leftCap->setPosition(m_bar->getPosition());
        addChild(m_leftCap, leftCapPlace, leftCapPlace);
    }
    // Narrower than its edge the bar can't be drawn: there it is squeezed.
    const float width = std::max(0.f, m_innerSize.width * fraction);
    // With an inset of 20 and a width of 5, the bar is laid out 20 wide and scaled by 0.25, which
    // shows 5.
    const float narrowest = m_bar->getInsetLeft();
    m_bar->setPreferredSize({std::max(width, narrowest), m_innerSize.height});
    m_bar->setScaleX(width < narrowest ? width / narrowest : 1);
    m_bar->setVisible(true);
    if (m_showCaps && fraction >= 1 && !getChildByTag(rightCapPlace))
    {
        // Mirrored, it reaches back to the end of the bar.
        m_rightCap->setPosition(m_bar->getPositionX() + m_innerSize.width +
                                    m_rightCap->getContentSize().width,
                                m_bar->getPositionY());
        addChild(m_rightCap, rightCapPlace, rightCapPlace);
    }
}

void MRProgressBar::setBarOff(float x, float y)
{
    if (m_bar)
        m_bar->setPosition(x, y);
}
