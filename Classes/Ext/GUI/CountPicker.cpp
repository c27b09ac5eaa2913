/*
 * Keeps one whole count in step between a slider and a number box. showCount holds the count
 * within the bounds and writes both widgets, and setCount does the same and then calls onChange. A
 * drag goes through moveSlider, which writes just the box, as the slider already stands where the
 * finger put it. The slider's value is a share of the maximum, which is asked for anew each time.
 */
#include "Ext/GUI/CountPicker.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCSliderBar.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"

#include <algorithm>
#include <cmath>
#include <utility>

CCSliderBar* createCountSlider(const CountSliderLook& look)
{
    NineSprite* track = CCLoadSprite::createScale9Sprite("huadongtiao3.png");
    track->setInsets({5, 5, 5, 5});
    track->setAnchorPoint({0.5f, 0.5f});
    track->setPosition(look.trackCentre);
    track->setContentSize(look.trackSize);
    Sprite* progress = CCLoadSprite::createSprite(look.progress);
    Sprite* thumb = CCLoadSprite::createSprite("huadongtiao1.png");
    if (isHD())
        thumb->setScaleX(thumb->getScaleX() * look.padThumbScaleX);

    CCSliderBar* slider = CCSliderBar::createSlider(track, progress, thumb);
    slider->setMinimumValue(0);
    slider->setMaximumValue(1);
    // The scale at which the picture is as wide as wanted when the slider is at its right end.
    slider->setProgressScaleX(look.progressWidth / std::max(progress->getContentSize().width, 1.f));
    slider->setTag(1);
    slider->setLimitMoveValue(look.thumbMargin);
    return slider;
}

CountPicker::CountPicker(const Rules& rules, const std::function<int()>& maximum,
                         const std::function<void()>& onChange)
    : m_rules(rules), m_maximum(maximum), m_onChange(onChange), m_count(rules.minimum)
{
}

CountPicker::~CountPicker()
{
    if (m_editBox) // the keyboard may keep it a little longer
        m_editBox->setDelegate(nullptr);
}

CountPicker* CountPicker::create(const Rules& rules, const std::function<int()>& maximum,
                                 const std::function<void()>& onChange)
{
    auto* picker = new CountPicker(rules, maximum, onChange);
    picker->autorelease();
    return picker;
}

CountPicker* CountPicker::create(Node* barNode, Node* editNode, int maximum, Digits digits,
                                 const std::function<void()>& onChange)
{
    if (!barNode || !editNode)
        return nullptr;
    // The maximum is copied into the function, so it stays fixed for this picker.
    CountPicker* picker = create(
        {.leftEnd = 1, .roundsDrags = true, .digits = digits}, [maximum] { return maximum; }, onChange);
    const Size bar = barNode->getContentSize();
    picker
        ->addSlider(barNode, {.trackCentre = {bar.width / 2 - 5, bar.height / 2 + 16},
                              .trackSize = {bar.width, 25},
                              .progressWidth = bar.width,
                              .thumbMargin = 20,
                              .padThumbScaleX = 0.7f})
        ->setPosition(bar.width / 2, bar.height / 2);
    picker
        ->addEditBox(editNode,
                     {.size = editNode->getContentSize(), .ground = "frame_text2.png", .inset = {10, 8}})
        ->setTouchPriority(1);
    // Both widgets exist by now, which showCount needs, and onChange is not called for this first
    // count.
    picker->showCount(1);
    return picker;
}

CCSliderBar* CountPicker::addSlider(Node* holder, const CountSliderLook& look)
{
    m_slider = createCountSlider(look);
    m_slider->addTargetWithActionForControlEvents(this, &CountPicker::moveSlider, ControlEvent::valueChanged);
    if (holder)
        holder->addChild(m_slider, 1);
    return m_slider;
}

EditBox* CountPicker::addEditBox(Node* holder, const CountBoxLook& look)
{
    NineSprite* ground = CCLoadSprite::createScale9Sprite(look.ground);
    if (look.inset.width > 0)
        ground->setInsets({look.inset.width, look.inset.height, look.inset.width, look.inset.height});
    ground->setContentSize(look.size);
    m_editBox = EditBox::create(look.size, ground);
    m_editBox->setInputMode(EditBox::modeDigits);
    m_editBox->setText("0");
    m_editBox->setDelegate(this);
    m_editBox->setMaxLength(look.maxLength);
    m_editBox->setReturnType(EditBox::returnDone);
    m_editBox->setPosition(look.size.width / 2, look.size.height / 2);
    if (holder)
        holder->addChild(m_editBox);
    return m_editBox;
}

void CountPicker::setCount(long long count)
{
    showCount(count);
    if (m_onChange)
        m_onChange();
}

void CountPicker::showCount(long long count)
{
    // The upper bound is raised to the minimum where it is less, as std::clamp needs ordered
    // bounds. With a minimum of 1 and a maximum of 0 the count is 1, and the slider can't be
    // touched.
    const int maximum = m_maximum();
    m_count =
        static_cast<int>(std::clamp<long long>(count, m_rules.minimum, std::max(maximum, m_rules.minimum)));
    m_editBox->setText(textOf(m_count));
    // The slider reports this too, but its float can't tell large counts apart.
    const auto whole = static_cast<float>(std::max(maximum, 1));
    // While this is set, moveSlider returns at once, so the exact m_count isn't replaced by one
    // worked out from the float.
    m_isSettingSlider = true;
    // With a left end of 1 and a maximum of 1, both ends of the slider are 1. CCSliderBar then
    // shows a full bar.
    m_slider->setMinimumValue(static_cast<float>(m_rules.leftEnd) / whole);
    m_slider->setValue(static_cast<float>(m_count) / whole);
    m_isSettingSlider = false;
    m_slider->setTouchEnabled(maximum > 0);
}

void CountPicker::moveSlider(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_isSettingSlider)
        return;
    const double count = static_cast<double>(m_slider->getValue()) * m_maximum();
    // A share of 0.57 with a maximum of 10 is 5.7, which gives 6 when drags are rounded and 5
    // otherwise.
    m_count = static_cast<int>(m_rules.roundsDrags ? std::round(count) : count);
    // setCount moves the thumb back to the minimum and calls onChange itself, hence the return.
    if (m_count < m_rules.minimum)
        return setCount(m_rules.minimum);
    m_editBox->setText(textOf(m_count));
    if (m_onChange)
        m_onChange();
}

// Typing

void CountPicker::editBoxEditingDidBegin(EditBox* /*box*/)
{
    m_isEditing = true;
    // The number to compare the first change with, so that a text which still reads as the same
    // count sets nothing.
    m_typed = m_count;
}

void CountPicker::editBoxTextChanged(EditBox* box, const std::string& text)
{
    const long long number = numberIn(text);
    // Made before setCount, which writes the bounded count into the box.
    const std::string typed = m_rules.digits == Digits::asTyped ? text : textOf(number);
    // Compared with the number last typed, not with the bounded count. With a maximum of 50,
    // typing 57 sets the count to 50 while the box goes on saying 57, and one more digit is
    // compared with 57. A change that leaves the number the same doesn't call onChange.
    if (std::exchange(m_typed, number) != number)
        setCount(number);
    box->setText(typed); // bounds would get in the way of the next digit
}

/** What was read stays: taken anew, the same text would give more where the maximum has grown meanwhile. */
void CountPicker::editBoxEditingDidEnd(EditBox* /*box*/)
{
    // m_count is normally within the bounds already. Setting it again replaces what was typed in
    // the box by the count that holds, and calls onChange once more.
    setCount(m_count);
}

/** Twelve digits can be typed: more than an int holds. */
long long CountPicker::numberIn(std::string text) const
{
    // The box shows grouped numbers with separators, which come back in its text: "12,345" has to
    // be read as 12345.
    if (m_rules.digits != Digits::asTyped)
        std::erase_if(text, [](char c) { return c < '0' || c > '9'; });
    return integerOf(text);
}

std::string CountPicker::textOf(long long number) const
{
    return m_rules.digits == Digits::grouped ? CC_CMDITOAL(number) : std::to_string(number);
}
