#pragma once

#include "Ext/Bindings.h"

class Button;
class CCClipNode;
class CCLabelQJ;
class NineSprite;
struct TrainingBuilding;

/** The foot of a training view: the two buttons that order, or in their place the batch that runs. */
class TrainingBar
{
public:
    /** What the analytics call a speed-up of training. */
    static constexpr int speedUpKind = 2;

    TrainingBar();
    ~TrainingBar();

    MemberBindings& bind(MemberBindings& bindings);
    /** After the layout has loaded. Shows the building's batch, when it has one. */
    void setUp(const TrainingBuilding& building);

    // Ordering
    void showBottomNodes(bool visible);
    void showTrainBtnsEnabled(bool enabled);
    void setTrainTime(int seconds);
    void setImeCostGold(int gold);

    // The batch
    bool isBusy() const;
    void showCDNodes(bool visible);
    /** For every frame. True when the batch has just ended: the buttons are back. */
    bool update(CCLabelQJ* timeLabel);
    int getCDCostGold() const { return m_cdGold; }
    /** Ends a batch for the gold that is shown, and closes every popup. */
    void ClearCD(int qid) const;
    int getQid() const { return m_qid; }

    Bound<Button> m_immediateBtn;
    Bound<Button> m_trainBtn;

private:
    int m_qid;
    int m_cdGold = 0;
    CCSafeObject<CCClipNode> m_clipNode;

    Bound<Node> m_bottomNode;
    Bound<CCLabelQJ> m_btnTitle1;
    Bound<CCLabelQJ> m_btnUseGoldTxt;
    Bound<CCLabelQJ> m_timeTxt;
    Bound<Node> m_cdBarNode;
    Bound<CCLabelQJ> m_nameText;
    Bound<NineSprite> m_progrossBar;
    Bound<Button> m_clearCDBtn;
    Bound<CCLabelQJ> m_cdBtnTxt;
    Bound<CCLabelQJ> m_cdGoldTxt;
};
