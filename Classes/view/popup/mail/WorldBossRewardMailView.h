/*
 * Declares the reward mail as a scrolling column that is thrown away and rebuilt by
 * refreshContent, while the scroll view and the nodes of the layout stay.
 */
#pragma once

#include "view/popup/mail/MailReader.h"

class NineSprite;

/** The reward for the end of the world boss. */
class WorldBossRewardMailView : public RewardMailReader
{
public:
    static WorldBossRewardMailView* create(MailInfo* mail);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;

private:
    bool init(MailInfo* mail);
    void refreshView() override;
    // Also serves as the observer of rewardTaken; the argument is not used.
    void refreshContent(RefObject* object);
    void addText();
    void refrehsReward();
    void addCollectButton();
    void showShareBtn();

    void onRewardClick(RefObject* sender, unsigned event);
    void onShareBtnClick(RefObject* sender, unsigned event);

    int m_cursor = 0; // the lower edge of what is there, from 0 downward
    CCSafeObject<ScrollView> m_scrollView;
    CCSafeObject<Node> m_contentNode;
    Bound<Node> m_totalNode;
    Bound<Node> m_backGround;
    Bound<Node> m_contentContainer;
    Bound<Node> m_downNode;
    Bound<CCLabelQJ> m_titleText;
    // Moved out of the layout by init, then put into m_contentNode again at each refresh of a mail
    // with rewards.
    Bound<Node> m_rewardNode;
    Bound<NineSprite> m_listBG;
    Bound<Node> m_battlePicNode;
};
