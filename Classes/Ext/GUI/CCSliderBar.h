#pragma once

#include "engine/control/Slider.h"

class NineSprite;
class Sprite;

/** A slider whose progress picture is stretched with the value. */
class CCSliderBar : public Slider
{
public:
    static CCSliderBar* createSlider(NineSprite* background, Sprite* progress, Sprite* thumb);
    /** The width of the progress picture at the greatest value. */
    void setProgressScaleX(float scale);
};
