#pragma once

#include "view/popup/mail/MailReader.h"

#include <string>

class NineSprite;
class Sprite;

/** A mail that has no reader of its own: its text, what is attached, and what can be answered. */
class MailReadPopUpView : public RewardMailReader
{
public:
    static MailReadPopUpView* create(MailInfo* mail);

    HudModes hudModes() const override { return {.slidIn = HudModes::bareTitle}; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(MailInfo* mail);
    void refreshView() override;
    bool canBeSaved() const override;
    void refreshContent(RefObject* object);

    // The head
    std::string titleOfBar() const;
    void showSender();
    void showHead();
    void ckfRewardHandle();

    // The body; each section goes below those that are there
    void addText();
    void refrehsReward();
    void showJoinAllianceBtn();
    void showInviteTeleportBtn();
    void showKickOutInterface();
    void showRefuseApplyInterface();
    void setAllBtnPosition();
    void showShareBtn();
    void placeCell(Node* cell, int height);

    // Handlers; `MailReadActions.cpp`
    void onRewardClick(RefObject* sender, unsigned event);
    void onBlockClick(RefObject* sender, unsigned event);
    void blockAction();
    void onReplyClick(RefObject* sender, unsigned event);
    void askCustomerService();
    void onFbLikeClick(RefObject* sender, unsigned event);
    void onDonateClick(RefObject* sender, unsigned event);
    void onShareBtnClick(RefObject* sender, unsigned event);

    int m_layoutY = 0;      // the lower edge of the last section, from 0 downward
    float m_textHeight = 0; // of the area, as the next two are before a guide stands beside it
    Point m_textPlace;
    CCSafeObject<ScrollView> m_scrollView;
    CCSafeObject<Node> m_scrollContent;
    Bound<CCLabelQJ> m_nameText, m_titleText;
    Bound<Node> m_contentContainer, m_userHeadContainer, m_downNode, m_totalNode, m_rewardNode, m_backGround;
    Bound<Node> m_userNode, m_guideNode;
    Bound<NineSprite> m_kuangBG, m_listBG, m_line;
    Bound<Sprite> m_headBack;
};
