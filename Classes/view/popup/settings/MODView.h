#pragma once

#include "view/popup/settings/ModeratorPanel.h"

class Button;
class CCLabelQJ;
class ValueDict;

/** What a moderator does, and the gold that he gets for it from time to time. */
class MODView : public ModeratorPanel
{
public:
    static MODView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    void update(float seconds) override;
    void getRewardData();
    void getRewardDataBack(ValueDict* reply);
    void claimFailed(RefObject* result);
    void getRewardBack(RefObject* result);
    void onClickReward(RefObject* sender, unsigned event);
    void onClickMODManager(RefObject* sender, unsigned event);
    void onClickMODList(RefObject* sender, unsigned event);

    bool m_rewardSent = false;
    bool m_rewardInfoReady = false;
    Bound<Button> m_rewardBtn;
    Bound<Button> m_managerBtn;
    Bound<Button> m_listBtn;
    Bound<CCLabelQJ> m_timeText;
    Bound<CCLabelQJ> m_introText1;
    Bound<CCLabelQJ> m_introText2;
};
