/*
 * Declares the reader for a single attack report, whose report part is redrawn through refreshView
 * and whose reward part is redrawn through refreshRewardView, so that collecting does not rebuild
 * the report.
 */
#pragma once

#include "Ext/BoundLabel.h"
#include "view/popup/mail/MailReader.h"

class NineSprite;
class SystemLabel;

/** The report of an attack on the world boss. */
class WorldBossMailView : public MailReader
{
public:
    static WorldBossMailView* create(MailInfo* mail);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(MailInfo* mail);
    void refreshView() override;
    void showBoss();
    // Takes bossLife as the full life of the boss, because the player's damage is shown as a share
    // of it.
    void showOwnResult(const ValueDict* own, const std::string& leader, double bossLife);
    // The argument is not used; it is there so that the method can serve as an observer.
    void refreshRewardView(RefObject* object);
    void onGetRewardBtnPressed(RefObject* sender, unsigned event);

    Bound<Node> m_backGround;
    Bound<Node> m_battlePicNode;
    Bound<Node> m_monsterPicNode;
    Bound<NineSprite> m_monsterBack;
    Bound<CCLabelQJ> m_monsterNameText;
    Bound<CCLabelQJ> m_monsterLifeText;
    Bound<Node> m_bar;
    Bound<CCLabelQJ> m_mailTitle;
    Bound<CCLabelQJ> m_posTxt;
    Bound<CCLabelQJ> m_attackText;
    Bound<CCLabelQJ> m_upTitle;
    BoundLabel m_upNodeText;
    Bound<SystemLabel> m_nameTxt;
    Bound<Node> m_picNode;
    Bound<CCLabelQJ> m_killTxt;
    Bound<CCLabelQJ> m_killCountTxt;
    Bound<CCLabelQJ> m_deadTxt;
    Bound<CCLabelQJ> m_deadCountTxt;
    Bound<CCLabelQJ> m_woundTxt;
    Bound<CCLabelQJ> m_woundCountTxt;
    Bound<CCLabelQJ> m_rewardTxt;
    // These three arrays run in parallel: index i in each belongs to reward entry i.
    Bound<Node> m_rwdPicNodes[3];
    Bound<CCLabelQJ> m_rwdNums[3];
    Bound<Node> m_rwdCovers[3]; // over what has been collected
    Bound<Button> m_getRewardBtn;
};
