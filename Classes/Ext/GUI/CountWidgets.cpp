/*
 * Makes the slider and the number box for choosing a count, and reads the number out of typed
 * text. Nothing is kept here: the caller gets each widget, adds it to a node and passes changes
 * from one to the other.
 */
#include "Ext/GUI/CountWidgets.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCSliderBar.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/EditBox.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"

#include <algorithm>

CCSliderBar* createCountSlider(const CountSliderLook& look)
{
    NineSprite* track = CCLoadSprite::createScale9Sprite("huadongtiao3.png");
    track->setInsets({5, 5, 5, 5});
    track->setAnchorPoint({0.5f, 0.5f});
    track->setPosition(look.trackCentre);
    track->setContentSize(look.trackSize);
    Sprite* progress = CCLoadSprite::createSprite(look.progress);
    Sprite* thumb = CCLoadSprite::createSprite("huadongtiao1.png");
    if (isTablet())
        thumb->setScaleX(thumb->getScaleX() * look.padThumbScaleX);

    CCSliderBar* slider = CCSliderBar::createSlider(track, progress, thumb);
    slider->setMinimumValue(0);
    slider->setMaximumValue(1);
    // A picture 20 wide gets a scale of 15 for a progress width of 300. A width below 1 counts as
    // 1, so an empty picture causes no division by zero.
    slider->setProgressScaleX(look.progressWidth / std::max(progress->getContentSize().width, 1.f));
    slider->setTag(1);
    slider->setLimitMoveValue(look.thumbMargin);
    return slider;
}

EditBox* createCountBox(const CountBoxLook& look, EditBoxDelegate* delegate)
{
    NineSprite* ground = CCLoadSprite::createScale9Sprite(look.ground);
    // The width alone decides: at 0 the height is ignored too.
    if (look.inset.width > 0)
        ground->setInsets({look.inset.width, look.inset.height, look.inset.width, look.inset.height});
    ground->setContentSize(look.size);
    EditBox* box = EditBox::create(look.size, ground);
    box->setInputMode(EditBox::modeDigits);
    box->setText("0");
    box->setDelegate(delegate);
    box->setMaxLength(look.maxLength);
    box->setReturnType(EditBox::returnDone);
    box->setPosition(look.size.width / 2, look.size.height / 2);
    return box;
}

long long typedNumber(std::string text)
{
    // "1,250" becomes 1250, and a minus sign is dropped as well.
    std::erase_if(text, [](char c) { return c < '0' || c > '9'; });
    return integerOf(text);
}
