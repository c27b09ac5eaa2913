#include "view/popup/items/CountControls.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCSliderBar.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/EditBox.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"

#include <algorithm>

CCSliderBar* addCountSlider(Node* container)
{
    constexpr float progressWidth = 300;
    NineSprite* track = CCLoadSprite::createScale9Sprite("huadongtiao3.png");
    track->setInsets({5, 5, 5, 5});
    track->setAnchorPoint({0.5f, 0.5f});
    track->setPosition(147, 31);
    track->setContentSize({304, 26});
    Sprite* progress = CCLoadSprite::createSprite("huadongtiao2.png");
    CCSliderBar* slider =
        CCSliderBar::createSlider(track, progress, CCLoadSprite::createSprite("huadongtiao1.png"));
    slider->setMinimumValue(0);
    slider->setMaximumValue(1);
    slider->setProgressScaleX(progressWidth / std::max(progress->getContentSize().width, 1.f));
    slider->setTag(1);
    slider->setPosition(152, 13); // its middle: the track comes to lie in the container
    slider->setLimitMoveValue(25);
    container->addChild(slider, 1);
    return slider;
}

EditBox* addCountBox(Node* holder, EditBoxDelegate* delegate)
{
    const Size size = holder->getContentSize();
    NineSprite* ground = CCLoadSprite::createScale9Sprite("frame_3.png");
    ground->setInsets({1, 1, 1, 1});
    ground->setContentSize(size);
    EditBox* box = EditBox::create(size, ground);
    box->setInputMode(EditBox::modeDigits);
    box->setText("0");
    box->setDelegate(delegate);
    box->setMaxLength(12);
    box->setReturnType(EditBox::returnDone);
    box->setPosition(size.width / 2, size.height / 2);
    holder->addChild(box);
    return box;
}

int typedCount(std::string text)
{
    std::erase_if(text, [](char c) { return c < '0' || c > '9'; });
    return static_cast<int>(std::min(integerOf(text), 999999999LL));
}
