/*
 * Declares the reader for a gathering's mail, which sets its fixed titles and column once in init
 * and leaves what depends on the rewards to refreshView.
 */
#pragma once

#include "view/popup/mail/StretchedReader.h"

/** The report of one gathering. */
class ResourceMailPopUpView : public StretchedReader
{
public:
    static ResourceMailPopUpView* create(MailInfo* mail);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(MailInfo* mail);
    void refreshView() override;
    void showRewards();
    void onPosClick(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_titleText;
    Bound<CCLabelQJ> m_rewardTitle;
    Bound<CCLabelQJ> m_playerTitle;
    Bound<CCLabelQJ> m_nameText;
    Bound<CCLabelQJ> m_descriptionText;
    Bound<CCLabelQJ> m_posTxt;
    Bound<CCLabelQJ> m_deleteBtnTitle;
    Bound<Node> m_battlePicNode;
    Bound<Node> m_playerNode;
    /* Hidden as a whole when the mail has no rewards. */
    Bound<Node> m_rewardNode;
    /* Parent of the reward rows, which hang downward from its origin. */
    Bound<Node> m_rewardCellNode;
    /* Set to the right of m_nameText, and also the area in which a tap opens the tile. */
    Bound<Node> m_posBG;
};
