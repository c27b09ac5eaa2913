#include "view/popup/army/TroopCounter.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCSliderBar.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"

#include <algorithm>
#include <climits>

/** Of its digits alone; more than an int holds is the largest int. */
static int numberOf(const std::string& text)
{
    long long number = 0;
    for (const char digit : text)
    {
        if (digit >= '0' && digit <= '9')
            number = std::min<long long>(number * 10 + (digit - '0'), INT_MAX);
    }
    return static_cast<int>(number);
}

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

CCSliderBar* TroopCounter::addSlider(Node* holder, const SliderLook& look)
{
    NineSprite* track = CCLoadSprite::createScale9Sprite("huadongtiao3.png");
    track->setInsets({5, 5, 5, 5});
    track->setAnchorPoint({0.5f, 0.5f});
    track->setPosition(look.trackX, 31);
    track->setContentSize({look.width, 25});
    Sprite* progress = CCLoadSprite::createSprite(look.progress);
    Sprite* thumb = CCLoadSprite::createSprite("huadongtiao1.png");
    if (CCCommonUtils::isIosAndroidPad())
        thumb->setScaleX(thumb->getScaleX() * look.padThumbScaleX);
    m_slider = CCSliderBar::createSlider(track, progress, thumb);
    m_slider->setMinimumValue(0);
    m_slider->setMaximumValue(1);
    m_slider->setProgressScaleX(look.progressWidth / std::max(progress->getContentSize().width, 1.f));
    m_slider->setTag(1);
    m_slider->setLimitMoveValue(look.thumbMargin);
    m_slider->addTargetWithActionForControlEvents(this, &TroopCounter::moveSlider,
                                                  ControlEvent::valueChanged);
    if (holder)
        holder->addChild(m_slider, 1);
    return m_slider;
}

void TroopCounter::addEditBox(Node* holder, const BoxLook& look)
{
    NineSprite* ground = CCLoadSprite::createScale9Sprite(look.ground);
    ground->setInsets({look.inset, look.inset, look.inset, look.inset});
    ground->setContentSize(look.size);
    m_editBox = EditBox::create(look.size, ground);
    m_editBox->setInputMode(EditBox::modeDigits);
    m_editBox->setText("0");
    m_editBox->setDelegate(this);
    m_editBox->setTouchPriority(look.priority);
    m_editBox->setMaxLength(look.maxLength);
    m_editBox->setReturnType(EditBox::returnDone);
    m_editBox->setPosition(look.size.width / 2, look.size.height / 2);
    if (holder)
        holder->addChild(m_editBox);
}

void TroopCounter::setCount(long long count)
{
    m_count = static_cast<int>(std::clamp<long long>(count, m_minimum, std::max(m_maximum(), m_minimum)));
    placeThumb();
    showCount();
    m_onChange();
}

void TroopCounter::takeTyped()
{
    setCount(numberOf(m_editBox->getText()));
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
    const auto count = static_cast<int>(static_cast<double>(m_slider->getValue()) * m_maximum());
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

void TroopCounter::editBoxTextChanged(EditBox* box, const std::string& text)
{
    box->setText(CC_CMDITOA(numberOf(text)));
}

void TroopCounter::editBoxReturn(EditBox* /*box*/)
{
    takeTyped();
}
