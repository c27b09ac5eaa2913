#include "Ext/GUI/CountPicker.h"

#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCSliderBar.h"
#include "Ext/GUI/CountWidgets.h"

#include <algorithm>
#include <cmath>

CountPicker::CountPicker(int maximum, Digits digits) : m_digits(digits), m_maximum(std::max(maximum, 1)) {}

CountPicker::~CountPicker() = default;

CountPicker* CountPicker::create(Node* barNode, Node* editNode, int maximum, Digits digits,
                                 const std::function<void()>& onChange)
{
    if (!barNode || !editNode)
        return nullptr;
    auto* picker = new CountPicker(maximum, digits);
    picker->autorelease();
    picker->addSlider(barNode);
    picker->addEditBox(editNode);
    picker->setCount(1);
    picker->m_onChange = onChange;
    return picker;
}

void CountPicker::addSlider(Node* area)
{
    const Size size = area->getContentSize();
    m_slider = createCountSlider({.trackCentre = {size.width / 2 - 5, size.height / 2 + 16},
                                  .trackSize = {size.width, 25},
                                  .progressWidth = size.width,
                                  .thumbMargin = 20,
                                  .padThumbScaleX = 0.7f});
    m_slider->setMinimumValue(1.f / static_cast<float>(m_maximum));
    m_slider->setPosition(size.width / 2, size.height / 2);
    m_slider->addTargetWithActionForControlEvents(this, &CountPicker::moveSlider, ControlEvent::valueChanged);
    area->addChild(m_slider);
}

void CountPicker::addEditBox(Node* area)
{
    m_editBox =
        createCountBox({.size = area->getContentSize(), .ground = "frame_text2.png", .inset = {10, 8}}, this);
    m_editBox->setTouchPriority(1);
    area->addChild(m_editBox);
}

void CountPicker::setCount(long long count)
{
    m_count = static_cast<int>(std::clamp<long long>(count, 1, m_maximum));
    // The slider reports this too, but its float can't tell large counts apart.
    m_isSettingSlider = true;
    m_slider->setValue(static_cast<float>(m_count) / static_cast<float>(m_maximum));
    m_isSettingSlider = false;
    showCount();
    if (m_onChange)
        m_onChange();
}

void CountPicker::moveSlider(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!m_isSettingSlider)
        setCount(std::llround(static_cast<double>(m_slider->getValue()) * m_maximum));
}

void CountPicker::showCount()
{
    m_editBox->setText(m_digits == Digits::grouped ? CC_CMDITOA(m_count) : std::to_string(m_count));
}

void CountPicker::editBoxTextChanged(EditBox* /*box*/, const std::string& text)
{
    setCount(typedNumber(text));
}
