#include "Ext/GUI/CountPicker.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCSliderBar.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"

#include <algorithm>
#include <cmath>

/** Twelve digits can be typed: more than an int holds. */
static long long numberOf(std::string text)
{
    std::erase_if(text, [](char c) { return c < '0' || c > '9'; });
    return integerOf(text);
}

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
    NineSprite* track = CCLoadSprite::createScale9Sprite("huadongtiao3.png");
    track->setInsets({5, 5, 5, 5});
    track->setAnchorPoint({0.5f, 0.5f});
    track->setContentSize({size.width, 25});
    track->setPosition(size.width / 2 - 5, size.height / 2 + 16);
    Sprite* progress = CCLoadSprite::createSprite("huadongtiao2.png");
    Sprite* thumb = CCLoadSprite::createSprite("huadongtiao1.png");
    if (CCCommonUtils::isIosAndroidPad())
        thumb->setScaleX(0.7f);
    m_slider = CCSliderBar::createSlider(track, progress, thumb);
    m_slider->setMinimumValue(1.f / static_cast<float>(m_maximum));
    m_slider->setMaximumValue(1);
    m_slider->setProgressScaleX(size.width / std::max(progress->getContentSize().width, 1.f));
    m_slider->setTag(1);
    m_slider->setLimitMoveValue(20);
    m_slider->setPosition(size.width / 2, size.height / 2);
    m_slider->addTargetWithActionForControlEvents(this, &CountPicker::moveSlider, ControlEvent::valueChanged);
    area->addChild(m_slider);
}

void CountPicker::addEditBox(Node* area)
{
    const Size size = area->getContentSize();
    NineSprite* ground = CCLoadSprite::createScale9Sprite("frame_text2.png");
    ground->setInsets({10, 8, 10, 8});
    ground->setContentSize(size);
    m_editBox = EditBox::create(size, ground);
    m_editBox->setInputMode(EditBox::modeDigits);
    m_editBox->setDelegate(this);
    m_editBox->setMaxLength(12);
    m_editBox->setReturnType(EditBox::returnDone);
    m_editBox->setPosition(size.width / 2, size.height / 2);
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
    showNumber(m_count);
    if (m_onChange)
        m_onChange();
}

void CountPicker::moveSlider(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!m_isSettingSlider)
        setCount(std::llround(static_cast<double>(m_slider->getValue()) * m_maximum));
}

void CountPicker::showNumber(long long number)
{
    m_editBox->setText(m_digits == Digits::grouped ? CC_CMDITOAD(static_cast<double>(number))
                                                   : std::to_string(number));
}

void CountPicker::editBoxTextChanged(EditBox* /*box*/, const std::string& text)
{
    showNumber(numberOf(text));
}

void CountPicker::editBoxReturn(EditBox* box)
{
    setCount(numberOf(box->getText()));
}
