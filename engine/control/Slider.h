#pragma once

#include "engine/control/Control.h"

class ScrollView;
class Sprite;

/**
 * A value on a track. Every setting of it, also to the same, clamps, lays out and raises `valueChanged` once.
 * In a list it waits for a tap or a sideways movement; a finger that moves otherwise is the list's.
 */
class Slider : public Control
{
public:
    static Slider* create(const std::string& background, const std::string& progress,
                          const std::string& thumb);
    static Slider* create(Sprite* background, Sprite* progress, Sprite* thumb);
    virtual bool initWithSprites(Sprite* background, Sprite* progress, Sprite* thumb);

    virtual void setValue(float value);
    virtual float getValue() const { return m_value; }
    /** These set the value again. */
    virtual void setMinimumValue(float minimum);
    virtual void setMaximumValue(float maximum);
    /** How far the thumb stays from both ends. */
    virtual void setLimitMoveValue(float margin);

    bool isTouchInside(Touch* touch) const override; // the thumb counts too
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void ccTouchCancelled(Touch* touch, TouchEvent* event) override;

protected:
    /** Places thumb and progress; runs during initialisation already. */
    void layoutSubviews() override;
    /** 0 to 1; 0 when minimum and maximum are equal. */
    float getFraction() const;
    virtual float valueForLocation(const Point& inSlider) const;
    std::vector<Node*> coloredParts() const override;

    // Null until initialised; children of the slider.
    Sprite* m_background = nullptr;
    Sprite* m_progress = nullptr;
    Sprite* m_thumb = nullptr;
    float m_value = 0;
    float m_minimum = 0;
    float m_maximum = 1;
    float m_limitMove = 0;
    const Touch* m_touch = nullptr; // the one that slides; only compared

private:
    /** Those round it that follow fingers. */
    std::vector<ScrollView*> lists() const;
    void takeFromLists(Touch* touch, TouchEvent* event);

    bool m_waits = false; // the finger may still mean a list
};
