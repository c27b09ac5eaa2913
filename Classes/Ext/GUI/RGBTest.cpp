/*
 * Feeds six slider values into a filtered sprite and shows the result above an unfiltered one. The
 * row number ties the parts together: it is the slider's tag, the index into the tables and, with
 * an offset, the tag of the value label. A moved slider reaches valueChange, which converts its
 * position, updates label and field, and has refreshView build the sprite anew.
 */
#include "Ext/GUI/RGBTest.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCSliderBar.h"
#include "Ext/GUI/FilterSprite.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"

#include <cmath>

namespace
{
// The order must match both rows and the list of fields in valueChange, which are indexed by it.
enum Row
{
    hueRow,
    saturationRow,
    brightnessRow,
    filterBrightnessRow,
    filterContrastRow,
    filterSaturationRow
};

/** By row: what it is called, and where its slider starts. */
constexpr struct
{
    const char* name;
    // A slider position, not the converted value: 0.5 becomes a brightness of 0 and 0.1 a contrast
    // of 1, the same as the members' initial values.
    float start;
} rows[] = {{"H", 0}, {"S", 1}, {"B", 1}, {"亮度", 0.5f}, {"对比度", 0.1f}, {"饱和度", 0.1f}};

constexpr float rowHeight = 60;
// Labels get 10 to 15, clear of the sliders' 0 to 5 under the same parent.
constexpr int valueLabelTag = 10; // plus the row
constexpr float progressWidth = 248;
} // namespace

RGBTest* RGBTest::create(const std::string& filteredFrame, const std::string& referenceFrame)
{
    auto* panel = new RGBTest;
    panel->autorelease();
    // The names must be set before init, which already loads both pictures.
    panel->m_filteredFrame = filteredFrame;
    panel->m_referenceFrame = referenceFrame;
    return panel->init() ? panel : nullptr;
}

bool RGBTest::init()
{
    const float top = Director::shared()->getWinSize().height;
    const auto addHolder = [this](float y)
    {
        Node* holder = Node::create();
        holder->setPosition(320, y);
        addChild(holder);
        return holder;
    };
    m_filteredHolder = addHolder(top - 200);
    m_referenceHolder = addHolder(top - 360);
    m_sliderPanel = addHolder(top - 460);
    for (int row = hueRow; row <= filterSaturationRow; ++row)
        addRow(row, static_cast<float>(-row) * rowHeight);
    m_referenceHolder->addChild(CCLoadSprite::createSprite(m_referenceFrame));
    refreshView();
    return true;
}

void RGBTest::addRow(int type, float y)
{
    NineSprite* background = CCLoadSprite::createScale9Sprite("huadongtiao3.png");
    background->setInsets({5, 5, 5, 5});
    background->setPosition(123, 31);
    background->setContentSize({252, 26});
    Sprite* progress = CCLoadSprite::createSprite("huadongtiao4.png");
    CCSliderBar* slider =
        CCSliderBar::createSlider(background, progress, CCLoadSprite::createSprite("huadongtiao1.png"));
    slider->setMinimumValue(0);
    slider->setMaximumValue(1);
    // Stretches the picture to the same length whatever its own width: one 124 wide is scaled by
    // 2.
    slider->setProgressScaleX(progressWidth / progress->getContentSize().width);
    slider->setTag(type);
    slider->setLimitMoveValue(25);
    slider->setTouchPriority(1);
    slider->setPosition(0, y);
    slider->addTargetWithActionForControlEvents(this, &RGBTest::valueChange, ControlEvent::valueChanged);
    m_sliderPanel->addChild(slider);

    const auto addLabel = [&](const std::string& text, float x, float anchorX)
    {
        CCLabelQJ* label = CCLabelQJ::create(text);
        label->setAnchorPoint({anchorX, 0.5f});
        label->setPosition(x, y);
        m_sliderPanel->addChild(label);
        return label;
    };
    const float start = rows[type].start;
    addLabel(CC_ITOA_2(getVaue(start, static_cast<float>(type))), 290, 1)->setTag(type + valueLabelTag);
    addLabel(rows[type].name, 0, 0);
    // Comes after the label is added, so that a change event sent from here would find it.
    slider->setValue(start);
}

float RGBTest::getValueByType(CCSliderBar* slider)
{
    return slider ? getVaue(slider->getValue(), static_cast<float>(slider->getTag())) : 0;
}

float RGBTest::getVaue(float value, float type)
{
    switch (static_cast<int>(type))
    {
    case hueRow:
        // Whole degrees: 0.5 gives 180 and 1 gives 360. Being whole already, the value loses
        // nothing when refreshView casts it to int.
        return std::floor(value * 360);
    case filterBrightnessRow:
        // Spreads 0 to 1 over -1 to 1, so 0.25 gives -0.5 and the middle changes nothing from the
        // initial 0.
        return value * 2 - 1;
    case filterContrastRow:
    case filterSaturationRow:
        return value * 10;
    default:
        return value;
    }
}

void RGBTest::valueChange(RefObject* sender, unsigned /*event*/)
{
    auto* slider = dynamic_cast<CCSliderBar*>(sender);
    if (!slider)
        return;
    const int type = slider->getTag();
    const float value = getValueByType(slider);
    // The cast gives null when no label has the tag, and the text is then left alone.
    if (auto* label = dynamic_cast<CCLabelQJ*>(m_sliderPanel->getChildByTag(type + valueLabelTag)))
        label->setString(CC_ITOA_2(value));
    float* const fields[] = {
        &m_hue, &m_saturation, &m_brightness, &m_filterBrightness, &m_filterContrast, &m_filterSaturation};
    // Keeps a tag outside the six rows from writing past the list.
    if (type >= hueRow && type <= filterSaturationRow)
        *fields[type] = value;
    refreshView();
}

void RGBTest::refreshView()
{
    // Without this, each slider move would stack another sprite on the last.
    m_filteredHolder->removeAllChildren();
    const Color3B tint = CCCommonUtils::covertHSBToRGB(static_cast<int>(m_hue), m_saturation, m_brightness);
    m_filteredHolder->addChild(CCCommonUtils::addFilterSprite(m_filteredFrame, tint, m_filterBrightness,
                                                              m_filterContrast, m_filterSaturation));
}
