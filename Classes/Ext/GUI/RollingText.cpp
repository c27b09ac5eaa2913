/*
 * Lays texts side by side in a clipped strip and, if they are too long for it, shifts them left in
 * timed steps. The first step, run from create, only lays out; later ones scroll, append the next
 * text behind the last and drop those that have left. m_next runs through the array in both
 * phases.
 */
#include "Ext/GUI/RollingText.h"

#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/RollRender.h"

// Points and seconds.
static constexpr int height = 30;
static constexpr float stepTime = 0.02f;
// step ignores the time passed, so this over stepTime makes about 100 points a second.
static constexpr float stepLength = 2;
static constexpr int firstGap = 5;
static constexpr int laterGap = 70;

RollingText* RollingText::create(ValueArray* texts, int width, const Color3B& color)
{
    auto* ticker = createWith<RollingText>(&Node::init);
    ticker->m_texts = texts;
    ticker->m_width = width;
    ticker->m_fontColor = color;
    ticker->m_clipNode = CCClipNode::create(width, height);
    ticker->m_clipNode->setAnchorPoint({0, 0.5f});
    ticker->addChild(ticker->m_clipNode);
    ticker->step(0);
    return ticker;
}

void RollingText::onEnter()
{
    Node::onEnter();
    schedule(&RollingText::step, stepTime);
}

void RollingText::onExit()
{
    unschedule(&RollingText::step);
    Node::onExit();
}

int RollingText::append(int x)
{
    RollRender* item = RollRender::create(m_texts->getText(m_next++), m_fontColor);
    item->setPosition(static_cast<float>(x), 0);
    m_clipNode->addChild(item);
    return item->getW();
}

void RollingText::layOut()
{
    int x = 0;
    while (m_next < m_texts->count())
    {
        m_itemWidth = append(x);
        x += m_itemWidth + firstGap;
    }
    // x includes the gap after the last text: widths of 100 and 120 make 230, so a strip of 229
    // scrolls and one of 230 stands still.
    m_scrolls = m_width < x;
}

void RollingText::step(float /*seconds*/)
{
    if (!m_texts || !m_texts->count())
        return;
    if (!m_clipNode->getChildrenCount())
        return layOut();
    if (!m_scrolls)
        return;
    // A copy, because append and removeChild change the children during the loop.
    const std::vector<Node*> items = m_clipNode->getChildren();
    for (Node* node : items)
    {
        auto* item = static_cast<RollRender*>(node);
        const int width = item->getW();
        const float x = item->getPositionX() - stepLength;
        item->setPositionX(x);
        const float end = x + static_cast<float>(width);
        // The last one stays until its follower is there.
        if (item == items.back() && end < static_cast<float>(m_width))
        {
            // After layOut m_next equals the count, which wraps to 0 here.
            m_next %= m_texts->count();
            append(static_cast<int>(end) + laterGap);
        }
        if (end < 0)
            m_clipNode->removeChild(item);
    }
}
