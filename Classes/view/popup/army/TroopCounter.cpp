/*
 * Keeps a slider and a number box in step with one count, m_count. Typed text and steps go through
 * setCount, which bounds the count, moves the thumb, writes the box and calls m_onChange. A drag
 * comes in through moveSlider, which leaves the thumb where the finger put it. The maximum is
 * asked for anew whenever it is needed, so it may change between calls.
 */
#include "view/popup/army/TroopCounter.h"

#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCSliderBar.h"

#include <algorithm>

TroopCounter::TroopCounter(int minimum, const std::function<int()>& maximum,
                           const std::function<void()>& onChange)
    : m_minimum(minimum), m_maximum(maximum), m_onChange(onChange), m_count(minimum)
{
}

TroopCounter::~TroopCounter()
{
    // A touch or the keyboard may keep the controls a little longer.
    if (m_slider)
        m_slider->setEnabled(false);
    if (m_editBox)
        m_editBox->setDelegate(nullptr);
}

TroopCounter* TroopCounter::create(int minimum, const std::function<int()>& maximum,
                                   const std::function<void()>& onChange)
{
    auto* counter = new TroopCounter(minimum, maximum, onChange);
    counter->autorelease();
    return counter;
}

CCSliderBar* TroopCounter::addSlider(Node* holder, const CountSliderLook& look)
{
    m_slider = createCountSlider(look);
    m_slider->addTargetWithActionForControlEvents(this, &TroopCounter::moveSlider,
                                                  ControlEvent::valueChanged);
    if (holder)
        holder->addChild(m_slider, 1);
    return m_slider;
}

EditBox* TroopCounter::addEditBox(Node* holder, const CountBoxLook& look)
{
    m_editBox = createCountBox(look, this);
    if (holder)
        holder->addChild(m_editBox);
    return m_editBox;
}

void TroopCounter::setCount(long long count)
{
    // The bounds are applied before narrowing, so a number beyond int cannot wrap. The inner max
    // keeps the upper bound from falling below the lower, as std::clamp requires: minimum 1 and
    // maximum 0 give 1.
    m_count = static_cast<int>(std::clamp<long long>(count, m_minimum, std::max(m_maximum(), m_minimum)));
    placeThumb();
    showCount();
    m_onChange();
}

void TroopCounter::followMaximum()
{
    const int maximum = m_maximum();
    m_count = std::max(std::min(m_count, maximum), m_minimum);
    showCount();
    m_slider->setTouchEnabled(maximum > 0);
}

/** The slider's float is not read back: it would lose one of some counts. */
void TroopCounter::placeThumb()
{
    const int maximum = std::max(m_maximum(), 1);
    // setValue may raise valueChanged at once, and moveSlider would then round the count down
    // again, so the flag shuts it out.
    m_ignoreSliderEvent = true;
    m_slider->setValue(static_cast<float>(m_count) / static_cast<float>(maximum));
    m_ignoreSliderEvent = false;
}

void TroopCounter::showCount()
{
    m_editBox->setText(CC_CMDITOA(m_count));
}

void TroopCounter::moveSlider(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_ignoreSliderEvent)
        return;
    // The cast cuts off the fraction: 0.5 of a maximum of 7 is 3.5 and counts as 3.
    const auto count = static_cast<int>(static_cast<double>(m_slider->getValue()) * m_maximum());
    // setCount also pulls the thumb back to the minimum.
    if (count < m_minimum)
        return setCount(m_minimum);
    m_count = count;
    showCount();
    m_onChange();
}

void TroopCounter::editBoxEditingDidBegin(EditBox* /*box*/)
{
    m_isEditing = true;
}

void TroopCounter::editBoxTextChanged(EditBox* /*box*/, const std::string& text)
{
    setCount(typedNumber(text));
}
