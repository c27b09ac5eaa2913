/*
 * Declares the reader for gift mails, which builds on the common reward reader and adds its own
 * layout, claim button and reply.
 */
#pragma once

#include "view/popup/mail/MailReader.h"

class NineSprite;

/** A gift from another player, who can be thanked once it is taken. */
class MailGiftReadPopUpView : public RewardMailReader
{
public:
    static MailGiftReadPopUpView* create(MailInfo* mail);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(MailInfo* mail);
    void refreshView() override;
    void fitHeight();
    void showSender();
    void showGift();
    /* Serves as the handler of a notice and is also called directly with null; the object is
       ignored. */
    void refreshContent(RefObject* object);
    void onRewardClick(RefObject* sender, unsigned event);

    /* Set through the claim request, and read by onRewardClick to ignore taps meanwhile. */
    bool m_isClaiming = false;
    Bound<Node> m_totalNode, m_giftNode, m_userHeadContainer, m_rewardNode, m_listNode, m_nodeCount;
    Bound<NineSprite> m_buildBG, m_bg, m_line, m_sprContent;
    Bound<CCLabelQJ> m_nameText, m_titleText, m_contentText, m_rewardTitle, m_rewardDesc, m_numLabel;
    Bound<Button> m_rewardBtn;
};
