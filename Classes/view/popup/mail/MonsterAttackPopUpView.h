/*
 * Declares the popup for a monster hunt's report, built on StretchedReader. Views come from
 * create, since init is private, and the bound members are filled by name from the layout before
 * init writes to them.
 */
#pragma once

#include "view/popup/mail/StretchedReader.h"

/** The report of one monster hunt, with its chest. */
class MonsterAttackPopUpView : public StretchedReader
{
public:
    static MonsterAttackPopUpView* create(MailInfo* mail);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(MailInfo* mail);
    void refreshView() override;
    /* Serves as notice handler and as a plain call with null; the argument is ignored. */
    void showChest(RefObject* object);
    void claim();
    void playBurst();
    void removeParticle();

    /* Handed to the reward request; while true the chest stays hidden. */
    bool m_isClaiming = false;
    Bound<Node> m_upNode;
    Bound<Node> m_firstNode;
    Bound<Node> m_playerNode;
    Bound<CCLabelQJ> m_totalText;
    Bound<CCLabelQJ> m_loseText;
    Bound<CCLabelQJ> m_woundedText;
    Bound<CCLabelQJ> m_surplusText;
    Bound<CCLabelQJ> m_title1;
    Bound<CCLabelQJ> m_firstKillHint;
    Bound<Node> m_chest1;
    Bound<Node> m_picNode1;
    Bound<Node> m_particleNode;
    Bound<Node> m_selfCoord;
    Bound<Node> m_battleBtn;
};
