#pragma once

#include "engine/node/Node.h"

#include <string>

class CCSliderBar;
class EditBox;
class EditBoxDelegate;

// What every "how many?" is made of. The caller places the slider, and keeps the two in step.

struct CountSliderLook
{
    Point trackCentre;
    Size trackSize;
    const char* progress = "huadongtiao2.png";
    float progressWidth = 0;
    /** How far the thumb stays from each end. */
    float thumbMargin = 25;
    float padThumbScaleX = 1;
};

/** Its values go from 0 to 1. */
CCSliderBar* createCountSlider(const CountSliderLook& look);

struct CountBoxLook
{
    Size size;
    const char* ground = "frame_3.png";
    /** None keeps the frame's own insets. */
    Size inset;
    int maxLength = 12;
};

/** It takes digits, says "0", and fills a holder of its size. */
EditBox* createCountBox(const CountBoxLook& look, EditBoxDelegate* delegate);

/** Only the digits count. Twelve can be typed: more than an int holds. */
long long typedNumber(std::string text);
