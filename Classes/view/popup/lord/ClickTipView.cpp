/*
 * Builds a balloon with two lines of rules about stamina and a countdown beneath them. init() lays
 * out the rule text first, because the balloon takes its size from it and the countdown its place
 * from the balloon. update() then rewrites the countdown from the world's stamina and clock and
 * keeps no state of its own between calls.
 */
#include "view/popup/lord/ClickTipView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/NineSprite.h"
#include "model/GlobalData.h"

ClickTipView* ClickTipView::create()
{
    return createWith<ClickTipView>(&ClickTipView::init);
}

bool ClickTipView::init()
{
    NineSprite* balloon = CCLoadSprite::createScale9Sprite("ui_balloons.png");
    balloon->setAnchorPoint({0, 1});
    addChild(balloon);

    const std::string points = std::to_string(GlobalData::shared()->worldConfig.staminaIntervalBase);
    const std::string seconds = std::to_string(WorldController::getInstance()->getStatmineIntervalTime());
    m_ruleLabel = CCLabelQJ::create(localText("103704", {points, seconds}) + "\n" + localText("103049"), 20,
                                    {360, 0}, HorizontalAlignment::left, VerticalAlignment::top);
    m_timeLabel = CCLabelQJ::create("", 20);
    if (!m_ruleLabel || !m_timeLabel)
        return false;
    m_ruleLabel->setColor({188, 170, 142});
    m_ruleLabel->setAnchorPoint({0.5f, 0.5f});
    addChild(m_ruleLabel);
    // Everything hangs down from the origin, hence the negative heights. A text of 300 by 60 gives
    // a ground of 320 by 110: the rules are centred at -40 and fill -10 to -70, and the countdown
    // sits at -90, 20 above the lower edge.
    const Size text = m_ruleLabel->getShownSize();
    const Size ground(text.width + 20, text.height + 50);
    balloon->setPreferredSize(ground);
    m_ruleLabel->setPosition(ground.width / 2, -ground.height / 2 + 15);

    m_timeLabel->setAnchorPoint({0.5f, 0.5f});
    m_timeLabel->setColor({0, 0, 0});
    m_timeLabel->setPosition(ground.width / 2, 20 - ground.height);
    addChild(m_timeLabel);
    // Fills the countdown at once, so that it is not blank until the owner's first update.
    update(0);
    return true;
}

void ClickTipView::update(float /*seconds*/)
{
    WorldController* world = WorldController::getInstance();
    if (world->currentStamina >= GlobalData::shared()->worldConfig.staminaMax)
    {
        m_timeLabel->setString("");
        return;
    }
    // The clock counts in milliseconds and the interval in seconds. With the last gain at 1000000
    // and an interval of 300, the next is due at 1300000; at 1240500 that leaves 59.5 seconds.
    // Once the moment has passed, the difference is held at 0.
    const double next = world->lastStaminaTime + world->getStatmineIntervalTime() * 1000.0;
    const double left = std::max(next - world->getTime(), 0.0);
    m_timeLabel->setString(CCCommonUtils::timeLeftToCountDown(static_cast<int>(integerOf(left / 1000)), ":"));
}
