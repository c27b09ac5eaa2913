#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/control/EditBox.h"

#include <functional>

class CCSliderBar;

/**
 * "How many?": a slider and a number box that agree on a count from 1 to a maximum. Its owner holds it, and
 * hands the presses of its own plus and minus buttons to `add`.
 */
class CountPicker : public RefObject, public EditBoxDelegate
{
public:
    enum class Digits
    {
        plain,  // 12345
        grouped // 12,345
    };

    /** Fills the two areas of a layout; the slider's is 30 high. Begins at 1; a maximum below 1 is 1. */
    static CountPicker* create(Node* barNode, Node* editNode, int maximum, Digits digits,
                               const std::function<void()>& onChange = nullptr);
    ~CountPicker() override;

    int getCount() const { return m_count; }
    /** Held within the bounds. */
    void setCount(long long count);
    void add(int step) { setCount(static_cast<long long>(m_count) + step); }

    /** What is typed counts at once: a tap on "Use" needs no return key. */
    void editBoxTextChanged(EditBox* box, const std::string& text) override;

private:
    CountPicker(int maximum, Digits digits);
    void addSlider(Node* area);
    void addEditBox(Node* area);
    void moveSlider(RefObject* sender, unsigned event);
    void showCount();

    CCSafeObject<CCSliderBar> m_slider;
    CCSafeObject<EditBox> m_editBox;
    std::function<void()> m_onChange;
    Digits m_digits;
    int m_maximum;
    int m_count = 1;
    bool m_isSettingSlider = false;
};
