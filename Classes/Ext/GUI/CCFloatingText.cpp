/*
 * Shows a text that moves away, fades and then removes itself from its parent. The sprite carries
 * the text as a child label, which the first setCurValueStr creates. Type, times and offset have
 * to be set before startAnimation, because it reads them once to build its actions.
 */
#include "Ext/GUI/CCFloatingText.h"

#include "Ext/GUI/CCLabelQJ.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"

CCFloatingText* CCFloatingText::create()
{
    return createWith<CCFloatingText>(&CCFloatingText::init);
}

CCFloatingText* CCFloatingText::create(const std::string& text, int fontSize)
{
    CCFloatingText* made = create();
    // Has to come before the text: the label takes its font size only when it is made.
    made->m_fontSize = fontSize;
    made->initWithString(text);
    return made;
}

bool CCFloatingText::init()
{
    setCascadeOpacityEnabled(true); // the text fades with the sprite
    return Sprite::init();
}

bool CCFloatingText::initWithString(const std::string& text)
{
    setCurValueStr(text);
    return true;
}

void CCFloatingText::setCurValueStr(const std::string& text)
{
    if (m_label)
    {
        // The label is kept, and with it a colour that was set earlier.
        m_label->setString(text);
        return;
    }
    m_label = CCLabelQJ::create(text, static_cast<float>(m_fontSize));
    if (!m_label)
        return;
    m_label->setColor({255, 0, 0});
    addChild(m_label, 1);
}

void CCFloatingText::setColor(const Color3B& color)
{
    if (m_label)
        m_label->setColor(color);
}

void CCFloatingText::startAnimation()
{
    const auto remove = [this] { return VoidCallback::create(this, &CCFloatingText::removeObject); };
    const auto floatAway = [&](float delay, float fade, float duration, const Point& way)
    {
        // Fading and moving run side by side, and the removal waits for the fade. With the default
        // values the move ends after 0.5 seconds and the sprite goes after 0.5 + 0.8 = 1.3.
        return Spawn::create(Sequence::create(DelayTime::create(delay), FadeOut::create(fade), remove()),
                             MoveBy::create(duration, way));
    };
    const bool bordered = m_floatingType == FloatingTypeEnum::shortRise ||
                          m_floatingType == FloatingTypeEnum::borderedFall ||
                          m_floatingType == FloatingTypeEnum::jump;
    if (bordered && m_label)
        m_label->setFntFile("Arial_Bold_Border.fnt");

    switch (m_floatingType)
    {
    case FloatingTypeEnum::shortRise:
        runAction(floatAway(0.3f, 0.3f, 0.6f, {0, 30}));
        break;
    case FloatingTypeEnum::fall:
    case FloatingTypeEnum::borderedFall:
        runAction(floatAway(0.3f, 0.3f, 0.6f, {0, -30}));
        break;
    case FloatingTypeEnum::jump:
        if (!m_label)
            break;
        m_label->setOpacity(20);
        // Here the label moves instead of the sprite, for 0.25 + 0.2 + 0.15 + 0.8 = 1.4 seconds,
        // but the callback still removes the sprite, and the label with it.
        m_label->runAction(Sequence::create(
            DelayTime::create(0.25f), Spawn::create(ScaleTo::create(0.2f, 1.15f), FadeIn::create(0.2f)),
            ScaleTo::create(0.15f, 1), MoveBy::create(0.8f, {0, 60}), remove()));
        break;
    case FloatingTypeEnum::grow:
        // Runs beside the movement and the fade, which the next case adds.
        runAction(ScaleBy::create(m_duration, m_actionScale));
        [[fallthrough]];
    default:
        runAction(floatAway(m_delay, m_fadeOut, m_duration, m_moveByPos));
    }
}
