#pragma once

#include "Ext/Bindings.h"
#include "view/popup/ArcPopupBaseView.h"

#include <string>

class ArmyInfo;
class Button;
class CCLabelQJ;
class NineSprite;
struct TrainingBuilding;

/** Training under way: the time that is left, and its end for gold. */
class MakingSoldierView : public ArcPopupBaseView, public LayoutOwner
{
public:
    /** Null when none of that kind are being trained. */
    static MakingSoldierView* create(const std::string& armyId, int qid, int buildKey);
    /** Unlike the common rule, it takes only the whole part of the server's factors. */
    static int getGoldByTime(int seconds);

    bool paysAtOnce() const override { return true; }
    void pressReturn() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool load(const std::string& armyId, int qid, int buildKey);
    void addPicture(const TrainingBuilding& building, const ArmyInfo& kind);
    int secondsLeft() const;
    void updateTime(float seconds);
    void killCDClick(RefObject* sender, unsigned event);
    void closeHandle();

    int m_qid = 0;
    int m_buildKey = 0;
    int m_totalTime = 0;

    Bound<Button> m_killCDBtn;
    Bound<CCLabelQJ> m_desLabel;
    Bound<CCLabelQJ> m_timeTxt;
    Bound<CCLabelQJ> m_btnLabel;
    Bound<CCLabelQJ> m_inBtnGoldNum;
    Bound<Node> m_soldierNode;
    Bound<NineSprite> m_timeProgress;
    Bound<NineSprite> m_soldierBg;
};
