#pragma once

#include "view/popup/PopupBaseView.h"

/**
 * An offer that fills the screen; what it shows closes it. The kind tells who opens it: 12 the choice of a
 * gift's receiver, 13 the display, 14 the game by itself, 20 who lacks growth. All are null without anything
 * to show.
 */
class RechargeACTVCell : public PopupBaseView
{
public:
    static RechargeACTVCell* create(int kind);
    static RechargeACTVCell* createMonthCard(int kind);
    static RechargeACTVCell* createDailyRwd(int kind);
    static RechargeACTVCell* createDailyGuideRwd(int kind);
    ~RechargeACTVCell() override;

private:
    bool init(int kind);
    bool initRechargeACTVCell(int kind);
    bool initMonthCard(int kind);
    bool initDailyRwd(int kind);
    bool initDailyGuideRwd(int kind);
    bool host(Node* view);

    int m_kind = 0;
};
