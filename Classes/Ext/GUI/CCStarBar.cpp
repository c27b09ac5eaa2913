/*
 * Builds a row of dark stars, each with a hidden holder over it that carries a lit star and a node
 * for its glow, and shows a level on them. The first accepted setProgress lays out the whole row
 * at once. A later one bursts the completed star first, and the end of that animation runs the
 * same layout. m_current is 0 until progress was accepted, and both vectors are indexed by star
 * from the left.
 */
#include "Ext/GUI/CCStarBar.h"

#include "Ext/CCLoadSprite.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"
#include "view/shapes/Particles.h"

namespace
{
constexpr float starDistance = 65;
constexpr int glowTag = 99;

void addGlow(Node* place, const char* first, const char* second)
{
    addParticles(place, {first, second});
}
} // namespace

CCStarBar* CCStarBar::createStarBar(int count)
{
    return createWith<CCStarBar>(static_cast<bool (CCStarBar::*)(int)>(&CCStarBar::init), count);
}

bool CCStarBar::init(int count)
{
    m_starCount = count;
    for (int i = 0; i < count; ++i)
    {
        const float x = starDistance * static_cast<float>(i);
        Sprite* dark = CCLoadSprite::createSprite("icon_xingxing02.png");
        dark->setPosition(x, 0);
        addChild(dark);

        Node* holder = Node::create();
        holder->setPosition(x, -0.5f);
        holder->setVisible(false);
        addChild(holder);
        Sprite* lit = CCLoadSprite::createSprite("icon_xingxing01.png");
        holder->addChild(lit);
        // An empty node above the lit star, found again by its tag in glowOf. Clearing its
        // children takes the particles away and leaves the star.
        holder->addChild(Node::create(), 3, glowTag);
        m_holders.push_back(holder);
        m_litStars.push_back(lit);
    }
    return true;
}

Node* CCStarBar::glowOf(int star) const
{
    return m_holders[star]->getChildByTag(glowTag);
}

void CCStarBar::setProgress(int stars, float subProgress, bool full)
{
    m_full = full;
    if (stars <= 0 || (stars == 1 && subProgress == 0))
        return;
    const bool isFirst = m_current == 0;
    // Completing the last star doesn't change the number of stars, so it needs its own test. With
    // 5 stars, (5, 0.4, false) followed by (5, 1, true) gets through here and bursts star index 4.
    const bool completesLast = m_current == m_starCount && subProgress != m_subProgress && full;
    if (!isFirst && stars == m_current && !completesLast)
        return;
    m_subProgress = subProgress;
    m_current = stars;
    if (isFirst)
        setInitAnim();
    else
        setOneStarUpAnim();
}

void CCStarBar::setInitAnim()
{
    for (int i = 0; i < m_starCount; ++i)
    {
        Sprite* star = m_litStars[i];
        glowOf(i)->removeAllChildren();
        star->stopAllActions();
        // A blink that is stopped halfway leaves the star partly faded, and a burst may leave it
        // enlarged, so both are reset.
        star->setOpacity(255);
        star->setScale(1);
        const bool isInProgress = !m_full && i + 1 == m_current;
        m_holders[i]->setVisible(m_full || i < m_current);
        if (m_full || isInProgress)
            addGlow(glowOf(i), "UIGlowLoop_1", "UIGlowLoop_2");
        if (isInProgress)
            star->runAction(RepeatForever::create(Sequence::create(FadeOut::create(1), FadeIn::create(1))));
    }
}

void CCStarBar::setOneStarUpAnim()
{
    // The newest star is the one in progress, unless all are complete.
    const int completed = m_current - (m_full ? 1 : 2);
    // With 3 stars and not full, this is 1: the second star bursts, as the third is now in
    // progress. Going back to one unfinished star gives -1, and the row is just laid out.
    if (completed < 0 || completed >= m_starCount)
    {
        setInitAnim();
        return;
    }
    glowOf(completed)->removeAllChildren();
    addGlow(glowOf(completed), "UIGlow_1", "UIGlow_2");
    // The newly begun star appears only when setInitAnim runs, 0.4 seconds later.
    m_litStars[completed]->runAction(Sequence::create(ScaleTo::create(0.2f, 1.2f), ScaleTo::create(0.2f, 1),
                                                      VoidCallback::create(this, &CCStarBar::setInitAnim)));
}

void CCStarBar::onExit()
{
    stopAllActions();
    Node::onExit();
}
