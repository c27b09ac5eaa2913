/*
 * Counts down in a batched label once a second, then hides it and stops the timer.
 */
#include "scene/world/ProgressTimeBar.h"

#include "Ext/CC_ITOA.h"

ProgressTimeBar* ProgressTimeBar::create(const std::string& text, CCLabelBatchNode* batch, int seconds)
{
    auto* bar = new ProgressTimeBar;
    bar->autorelease();
    if (!bar->initWithBatchNode(text, batch))
        return nullptr;
    bar->m_leftTime = seconds;
    // Shows the time at once; with zero seconds it hides the label here, and the timer stops at
    // its first tick.
    bar->updateTime(0);
    bar->schedule(&ProgressTimeBar::updateTime, 1);
    return bar;
}

void ProgressTimeBar::updateTime(float seconds)
{
    setString(CC_SECTOA(static_cast<int>(m_leftTime)));
    if (m_leftTime <= 0)
    {
        unschedule(&ProgressTimeBar::updateTime);
        setVisible(false);
    }
    m_leftTime -= seconds;
}
