#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/control/EditBox.h"

#include <functional>
#include <string>

class CCSliderBar;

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

/** The slider by itself. Its values go from 0 to 1. */
CCSliderBar* createCountSlider(const CountSliderLook& look);

struct CountBoxLook
{
    Size size;
    const char* ground = "frame_3.png";
    /** None keeps the frame's own insets. */
    Size inset;
    int maxLength = 12;
};

/**
 * "How many?": a slider and a number box that agree on a count. What is typed counts at once, as the finger
 * that ends the typing may press what pays; the box shows the bounds only then. Its owner holds it, and hands
 * the presses of its own plus and minus buttons to `add`.
 */
class CountPicker : public RefObject, public EditBoxDelegate
{
public:
    enum class Digits
    {
        grouped, // 12,345
        plain,   // 12345
        asTyped  // likewise, but signs and letters stay until the typing ends
    };
    struct Rules
    {
        /** Holds also where the maximum is less. */
        int minimum = 1;
        /** The count that the slider's left end stands for. */
        int leftEnd = 0;
        /** A drag gives the nearest count, not the one below. */
        bool roundsDrags = false;
        Digits digits = Digits::grouped;
    };

    /** The maximum may change. `onChange` hears of every count that is set. */
    static CountPicker* create(const Rules& rules, const std::function<int()>& maximum,
                               const std::function<void()>& onChange);
    /** From 1 on, in the two areas of a dialog; the slider's is 30 high. */
    static CountPicker* create(Node* barNode, Node* editNode, int maximum, Digits digits,
                               const std::function<void()>& onChange = nullptr);
    ~CountPicker() override;

    // Both are needed before a count is set.
    CCSliderBar* addSlider(Node* holder, const CountSliderLook& look);
    EditBox* addEditBox(Node* holder, const CountBoxLook& look);

    int getCount() const { return m_count; }
    /** Held within the bounds. */
    void setCount(long long count);
    void add(int step) { setCount(static_cast<long long>(m_count) + step); }
    /** Likewise, but nobody is told. */
    void showCount(long long count);

    void editBoxEditingDidBegin(EditBox* box) override;
    void editBoxTextChanged(EditBox* box, const std::string& text) override;
    void editBoxEditingDidEnd(EditBox* box) override;

    /** Set when typing begins; for the owner to clear. */
    bool m_isEditing = false;

private:
    CountPicker(const Rules& rules, const std::function<int()>& maximum,
                const std::function<void()>& onChange);
    void moveSlider(RefObject* sender, unsigned event);
    long long numberIn(std::string text) const;
    std::string textOf(long long number) const;

    const Rules m_rules;
    std::function<int()> m_maximum;
    std::function<void()> m_onChange;
    CCSafeObject<CCSliderBar> m_slider;
    CCSafeObject<EditBox> m_editBox;
    int m_count;
    long long m_typed = 0; // before the bounds
    bool m_isSettingSlider = false;
};
