/*
 * Turns the place of a finger into a value and shows that value by the thumb and a stretched
 * progress picture. Without scroll views that take touches round it, the slider follows the finger
 * from the first contact. Inside them it offers the touch to these lists too and waits: a sideways
 * movement or a tap makes it the slider's and cancels it in the lists. On the track,
 * valueForLocation() reverses what layoutSubviews() does.
 */
#include "engine/control/Slider.h"

#include "engine/control/HitTest.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/Sprite.h"
#include "engine/input/TouchDispatcher.h"

#include <algorithm>
#include <cmath>

namespace
{
/** As a list's: a finger trembles this much without meaning a drag. */
constexpr float dragThreshold = 10;
} // namespace

Slider* Slider::create(const std::string& background, const std::string& progress, const std::string& thumb)
{
    return create(Sprite::create(background), Sprite::create(progress), Sprite::create(thumb));
}

Slider* Slider::create(Sprite* background, Sprite* progress, Sprite* thumb)
{
    return createWith<Slider>(&Slider::initWithSprites, background, progress, thumb);
}

bool Slider::initWithSprites(Sprite* background, Sprite* progress, Sprite* thumb)
{
    if (!Control::init() || !background || !progress || !thumb)
        return false;
    m_background = background;
    m_progress = progress;
    m_thumb = thumb;
    setContentSize({background->getContentSize().width,
                    std::max(background->getContentSize().height, thumb->getContentSize().height)});
    const float middle = getContentSize().height / 2;
    background->setAnchorPoint({0.5f, 0.5f});
    background->setPosition({getContentSize().width / 2, middle});
    // Held at its left edge, so that the scaling in layoutSubviews() grows it to the right.
    progress->setAnchorPoint({0, 0.5f});
    progress->setPosition({0, middle});
    thumb->setPosition({0, middle});
    addChild(background);
    addChild(progress);
    addChild(thumb);
    layoutSubviews();
    return true;
}

// A maximum below the minimum gives the minimum too, so a range can be set in either order: coming
// from 0 to 1, a minimum of 5 moves the value to 5, and a maximum of 10 then keeps it.
void Slider::setValue(float value)
{
    // A value that is no number, as of an empty range, is the least.
    m_value = value >= m_minimum ? std::max(m_minimum, std::min(value, m_maximum)) : m_minimum;
    layoutSubviews();
    sendActionsForControlEvents(ControlEvent::valueChanged);
}

void Slider::setMinimumValue(float minimum)
{
    m_minimum = minimum;
    setValue(m_value);
}

void Slider::setMaximumValue(float maximum)
{
    m_maximum = maximum;
    setValue(m_value);
}

void Slider::setLimitMoveValue(float margin)
{
    m_limitMove = margin;
    layoutSubviews();
}

bool Slider::isTouchInside(Touch* touch) const
{
    return Control::isTouchInside(touch) || (m_thumb && isTouchOn(m_thumb, touch));
}

std::vector<ScrollView*> Slider::lists() const
{
    std::vector<ScrollView*> found;
    // Goes from the innermost view outwards and passes over those that take no touches.
    for (ScrollView* view = scrollViewRound(this); view; view = scrollViewRound(view))
    {
        if (view->isTouchEnabled())
            found.push_back(view);
    }
    return found;
}

bool Slider::ccTouchBegan(Touch* touch, TouchEvent* event)
{
    if (!isTouchTaken(touch))
        return false;
    m_touch = touch;
    m_waits = false;
    for (ScrollView* list : lists())
    {
        m_waits = true;
        // One that is asked after the slider would not hear of the finger.
        TouchHandler* handler = TouchDispatcher::shared()->findHandler(list);
        // A list that already claimed the touch is not asked twice, and a claim is noted only when
        // the list accepts.
        if (handler && std::ranges::find(handler->claimed, touch) == handler->claimed.end() &&
            list->ccTouchBegan(touch, event))
            handler->claimed.push_back(touch);
    }
    if (!m_waits)
        setValue(valueForLocation(convertTouchToNodeSpace(touch)));
    return true;
}

void Slider::ccTouchMoved(Touch* touch, TouchEvent* event)
{
    if (!touch || touch != m_touch || !canBeTouched())
        return;
    if (m_waits)
    {
        const Point way = touch->getLocation() - touch->getStartLocation();
        if (std::max(std::fabs(way.x), std::fabs(way.y)) < dragThreshold)
            return;
        // With a way of (3, 12) the slider lets go and ignores the rest of the touch; (12, 5), or
        // a tie, makes it slide.
        if (std::fabs(way.x) < std::fabs(way.y))
        {
            m_touch = nullptr;
            return;
        }
        m_waits = false;
        takeFromLists(touch, event);
    }
    setValue(valueForLocation(convertTouchToNodeSpace(touch)));
}

void Slider::ccTouchEnded(Touch* touch, TouchEvent* event)
{
    if (!touch || touch != m_touch)
        return;
    m_touch = nullptr;
    // Still waiting means a tap. Otherwise the value was already set while the finger was down.
    if (!m_waits || !canBeTouched())
        return;
    takeFromLists(touch, event);
    setValue(valueForLocation(convertTouchToNodeSpace(touch)));
}

void Slider::ccTouchCancelled(Touch* touch, TouchEvent* /*event*/)
{
    if (touch == m_touch)
        m_touch = nullptr;
}

void Slider::takeFromLists(Touch* touch, TouchEvent* event)
{
    // A list that has forgotten the touch ignores its later moves, so it no longer scrolls with
    // that finger.
    for (ScrollView* list : lists())
        list->ccTouchCancelled(touch, event);
}

void Slider::layoutSubviews()
{
    if (!m_thumb || !m_progress || !m_background)
        return;
    const float share = getFraction();
    // With a width of 200 and a margin of 10, a share of 0.5 puts the thumb at 10 + 180 * 0.5 =
    // 100.
    m_thumb->setPositionX(m_limitMove + (getContentSize().width - 2 * m_limitMove) * share);
    m_progress->setScaleX(share);
}

float Slider::getFraction() const
{
    return m_maximum > m_minimum ? (m_value - m_minimum) / (m_maximum - m_minimum) : 0;
}

float Slider::valueForLocation(const Point& inSlider) const
{
    // On that track x = 55 gives 45 / 180, a share of 0.25. Places beyond the margins count as the
    // ends, and a track with no length left gives the minimum.
    const float way = getContentSize().width - 2 * m_limitMove;
    const float share = way > 0 ? std::clamp((inSlider.x - m_limitMove) / way, 0.f, 1.f) : 0;
    return m_minimum + (m_maximum - m_minimum) * share;
}

std::vector<Node*> Slider::coloredParts() const
{
    return {m_background, m_progress, m_thumb};
}
