#pragma once

#include "Ext/CCSafeObject.h"
#include "Ext/GUI/CountWidgets.h"
#include "engine/control/EditBox.h"

#include <functional>

/**
 * "How many troops?": a slider from 0 to 1 and a number box that agree on a count. Unlike with `CountPicker`,
 * the greatest count changes while the view is open, and a drag rounds down. Its owner holds it.
 */
class TroopCounter : public RefObject, public EditBoxDelegate
{
public:
    /** The slider of the popups that dismiss. */
    static constexpr CountSliderLook dismissalSlider{.trackCentre = {149, 31},
                                                     .trackSize = {304, 25},
                                                     .progress = "huadongtiao4.png",
                                                     .progressWidth = 300};

    /** The minimum holds also where the maximum is less. `onChange` hears of every count that is set. */
    static TroopCounter* create(int minimum, const std::function<int()>& maximum,
                                const std::function<void()>& onChange);
    ~TroopCounter() override;

    // Both are needed before a count is set.
    CCSliderBar* addSlider(Node* holder, const CountSliderLook& look);
    EditBox* addEditBox(Node* holder, const CountBoxLook& look);

    int getCount() const { return m_count; }
    /** Held within the bounds. */
    void setCount(long long count);
    void add(int step) { setCount(static_cast<long long>(m_count) + step); }
    /** For a maximum that has changed; nobody is told. With nothing to choose, the slider takes no touch. */
    void followMaximum();

    void editBoxEditingDidBegin(EditBox* box) override;
    /** What is typed counts at once, without the return key. */
    void editBoxTextChanged(EditBox* box, const std::string& text) override;

    /** Set when typing begins; for the owner to clear. */
    bool m_isEditing = false;

private:
    TroopCounter(int minimum, const std::function<int()>& maximum, const std::function<void()>& onChange);
    void moveSlider(RefObject* sender, unsigned event);
    void placeThumb();
    void showCount();

    const int m_minimum;
    std::function<int()> m_maximum;
    std::function<void()> m_onChange;
    CCSafeObject<CCSliderBar> m_slider;
    CCSafeObject<EditBox> m_editBox;
    int m_count;
    bool m_ignoreSliderEvent = false;
};
