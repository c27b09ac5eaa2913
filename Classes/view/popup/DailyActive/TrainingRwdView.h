#pragma once

#include "view/popup/DailyActive/BoxInfoPanel.h"

/** What the kills of the trial have earned; its button ends the trial. */
class TrainingRwdView : public BoxInfoPanel
{
public:
    /** Null unless attacks or a chest can still be had. */
    static TrainingRwdView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;
    void addRows(int kills);
    void addParticle();
    void playGiftAnim(float seconds);
    void onOkClick(RefObject* sender, unsigned event) override;

    Bound<CCLabelQJ> m_rwdInfoLabel;
};

/** One kind of reward, with a piece for each kill of its tier. */
class TrainingRwdCell : public Node, public LayoutOwner
{
public:
    /** The tier counts from 1 to 3. */
    static TrainingRwdCell* create(int tier, int kills);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(int tier, int kills);

    Bound<CCLabelQJ> m_infoLabel;
    Bound<CCLabelQJ> m_numLabel;
    Bound<Node> m_iconNode;
};
