#pragma once

#include "view/popup/DailyActive/BoxInfoPanel.h"

/** What a box of the day holds. An open one is claimed here. */
class DailyActiveBoxInfoView : public BoxInfoPanel
{
public:
    /** The id is the points that the box needs; the number is its place on the strip. */
    static DailyActiveBoxInfoView* create(const std::string& boxId, int boxNumber);
    void initBoxInfo();
    void reloadData(RefObject* unused);

    void onExit() override;

private:
    bool init(const std::string& boxId, int boxNumber);
    void showTexts(const std::string& title, const char* button);
    void addParticle();
    void playGiftAnim(float seconds);
    void onOkClick(RefObject* sender, unsigned event) override;

    std::string m_boxId;
    int m_boxNumber = 0;
};
