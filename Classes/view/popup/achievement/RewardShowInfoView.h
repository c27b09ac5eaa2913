#pragma once

#include "view/popup/DailyActive/BoxInfoPanel.h"

class VoidCallback;

/** Shows what a box holds. Its opener says what the button does. */
class RewardShowInfoView : public BoxInfoPanel
{
public:
    /** Without a list it shows none. */
    static RewardShowInfoView* create(ValueArray* rewards);
    /** The button calls this and closes the popup; without a target it only closes it. */
    void setCallback(RefObject* target, Handler<> function, const std::string& title);
    /** Congratulates instead of naming the list. */
    void showTitle();

    void onEnter() override;

private:
    bool init(ValueArray* rewards);
    void onOkClick(RefObject* sender, unsigned event) override;

    CCSafeObject<VoidCallback> m_callback;
};
