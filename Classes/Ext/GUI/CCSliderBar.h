#pragma once

#include "engine/control/Slider.h"

class NineSprite;
class Sprite;

/** The quantity slider: a stretched ground, and a progress picture that is stretched with the value. */
class CCSliderBar : public Slider
{
public:
    /** The ground stays where its owner placed it. */
    static CCSliderBar* createSlider(NineSprite* background, Sprite* progress, Sprite* thumb);
    /** The horizontal scale of the progress picture at the greatest value. */
    void setProgressScaleX(float scale);

protected:
    void layoutSubviews() override;

private:
    float m_progressScaleX = 1;
    float m_backgroundWidth = 0;
};
