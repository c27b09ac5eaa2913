/*
 * Declares the reader for update announcements, which derives its content, its button and its
 * scroll height from the mail, the app's version and the state of the claim.
 */
#pragma once

#include "view/popup/mail/MailReader.h"

class NineSprite;
class SystemLabel;

/** The announcement of an update, with what the players get for it. */
class MailAnnouncePopUp : public RewardMailReader
{
public:
    static MailAnnouncePopUp* create(MailInfo* mail);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    // What a tap on the button does. refresh works it out anew each time; none means that there is
    // neither an update to get nor a reward to claim.
    enum Mode
    {
        none,
        update,
        claim
    };

    bool init(MailInfo* mail);
    void refreshView() override;
    bool isTaken() const;
    // With again false it also shifts m_moveDownListNode by the number of rewards, so that call
    // belongs to the first showing only.
    void refresh(bool again);
    void refreshRewardStatus();
    void onRewardChange(RefObject* object);
    void showButton(int mailVersion, int appVersion);
    void addRewards();
    void showContent();
    void onUpdateBtnClick(RefObject* sender, unsigned event);

    int m_mode = none;
    // Makes isTaken true while the mail's own rewardStatus still says otherwise.
    bool m_isClaiming = false;
    int m_layoutY = 0; // the content's lower edge
    CCSafeObject<Node> m_content;
    CCSafeObject<ScrollView> m_scrollView;
    Bound<CCLabelQJ> m_titleText, m_contentText, m_rewardTitleText, m_updateTitle;
    Bound<SystemLabel> m_updateContent;
    Bound<Node> m_listContainer, m_ListStartNode, m_downNode, m_totalNode, m_moveNode, m_moveDownListNode;
    Bound<NineSprite> m_bg, m_listBG;
    Bound<Button> m_updateBtn;
};
