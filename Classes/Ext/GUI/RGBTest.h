#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Node.h"

#include <string>

class CCSliderBar;

/** A developer's panel: six sliders tune the colour filter of a sprite, with the plain picture below it. */
class RGBTest : public Node
{
public:
    static RGBTest* create(const std::string& filteredFrame, const std::string& referenceFrame);
    bool init() override;

    /** A slider moved; its tag tells which value it sets. */
    void valueChange(RefObject* sender, unsigned event);
    float getValueByType(CCSliderBar* slider);
    /** What a slider's value from 0 to 1 stands for. */
    float getVaue(float value, float type);
    void refreshView();

private:
    void addRow(int type, float y);

    float m_hue = 0; // degrees
    float m_saturation = 1;
    float m_brightness = 1;
    float m_filterBrightness = 0;
    float m_filterContrast = 1;
    float m_filterSaturation = 1;
    std::string m_filteredFrame;
    std::string m_referenceFrame;
    CCSafeObject<Node> m_filteredHolder;
    CCSafeObject<Node> m_referenceHolder;
    CCSafeObject<Node> m_sliderPanel;
};
