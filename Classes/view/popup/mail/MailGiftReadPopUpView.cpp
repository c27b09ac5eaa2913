/*
 * Shows a gift mail with its sender, message and first attached item, and a button that claims the
 * gift or, once nothing is left to claim, opens a letter to the sender. init stretches the layout
 * to the screen before the message is placed, because refreshView measures against the stretched
 * list area. The button's look and its action both follow hasUnclaimedReward, asked anew each
 * time. A claim only sends a request; the rewardTaken notice then leads to refreshContent, which
 * greys the gift.
 */
#include "view/popup/mail/MailGiftReadPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCRichLabel/CCRichLabelTTF.h"
#include "Net/command/MailUpkeepCommands.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/NameAndPortrait.h"
#include "view/popup/mail/MailGiftView.h"
#include "view/popup/mail/MailReward.h"
#include "view/popup/mail/MailWritePopUpView.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr Color3B takenColor{90, 85, 81};
constexpr int giftHeight = 450; // below a message that scrolls
} // namespace

MailGiftReadPopUpView* MailGiftReadPopUpView::create(MailInfo* mail)
{
    return createWith<MailGiftReadPopUpView>(&MailGiftReadPopUpView::init, mail);
}

bool MailGiftReadPopUpView::init(MailInfo* mail)
{
    loadSheets({11});
    releaseSheetsWith(this, {11}, {CCLoadSpriteType::goods});
    // Binds the nodes used below, so a failure here has to end init before any of them is touched.
    if (!initReader(mail, "MailGiftReadView"))
        return false;
    // The last child is the layout that has just been loaded.
    setContentSize(getChildren().back()->getContentSize());
    fitHeight();
    showSender();
    showGift();
    observeOnStage(this, MailController::rewardTaken, &MailGiftReadPopUpView::refreshContent);
    // Gives a gift taken earlier its grey look at once. It has to follow showGift, since it tints
    // the sprites that showGift adds.
    refreshContent(nullptr);
    showOrFetch();
    return true;
}

bool MailGiftReadPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return MailReader::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_totalNode, m_buildBG, m_bg, m_line, m_nameText, m_titleText, m_contentText,
                        m_rewardTitle, m_rewardDesc, m_sprContent, m_rewardBtn, m_giftNode,
                        m_userHeadContainer, m_rewardNode, m_listNode, m_nodeCount, m_numLabel);
}

ControlHandler MailGiftReadPopUpView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    if (const ControlHandler common = MailReader::onResolveCCBCCControlSelector(target, name))
        return common;
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onRewardClick", &MailGiftReadPopUpView::onRewardClick);
}

void MailGiftReadPopUpView::fitHeight()
{
    float growth = 0;
    if (isHD())
    {
        // Cut to whole points: an extended height of 250 gives 104, not 104.17.
        growth = std::trunc(getExtendHeight() / 2.4f);
        m_bg->growBy(0, growth);
    }
    else
        growth = stretchBG(m_bg);
    m_buildBG->growBy(0, growth);
    growDownward(m_listNode, growth);
    // The message and the gift move up by the growth, so they keep their distance from the raised
    // top edge.
    m_contentText->moveBy(0, growth);
    m_rewardNode->moveBy(0, growth);
}

void MailGiftReadPopUpView::showSender()
{
    constexpr const char* font = "Arial_Bold.fnt";
    m_nameText->setFntFile(font);
    m_titleText->setFntFile(font);
    m_nameText->setString(plainLine(nameWithAlliance(m_mail->alliance, m_mail->fromName)));
    m_titleText->setString(plainLine(m_mail->title));

    // A mail without a portrait, or with "0", shows the player's own.
    const bool hasNone = m_mail->pic.empty() || m_mail->pic == "0";
    Sprite* head = createPortrait(hasNone ? player().pic : m_mail->pic);
    CCCommonUtils::setSpriteMaxSize(head, 92);
    head->setPosition(10, 4);
    m_userHeadContainer->addChild(head);
}

/** A long message scrolls together with the gift. */
void MailGiftReadPopUpView::refreshView()
{
    constexpr float shortMessage = 120;
    // The width of 570 is fixed and the height of 0 lets the text wrap as far as it needs, so the
    // height can be measured once the string is set.
    CCRichLabelTTF* message = CCRichLabelTTF::create("", "Helvetica", 22, {570, 0}, HorizontalAlignment::left,
                                                     VerticalAlignment::top);
    // m_contentText never gets the text; it only lends its colour and position to this label.
    message->setFontFillColor(m_contentText->getColor());
    message->setString(withoutMarkup(m_mail->contents));
    const float height = message->getContentSize().height;
    const int total = static_cast<int>(height + giftHeight);
    const Size& area = m_listNode->getContentSize();
    // In an area 600 high, a message of 200 makes 650 with the gift and scrolls. One of 130 makes
    // 580 and fits, so the gift just moves down by 10. Up to 120 nothing moves.
    if (height > shortMessage && total > area.height)
    {
        ScrollView* scroll = ScrollView::create(area);
        scroll->setDirection(ScrollDirection::vertical);
        // Taken out without cleanup, as the same node goes straight into the scrolling content.
        m_rewardNode->removeFromParent(false);
        m_rewardNode->setPosition(0, 0);
        scroll->addChild(m_rewardNode);
        message->setAnchorPoint({0, 0});
        // Anchored at its bottom, the message begins right above the 450 that the gift takes up.
        message->setPosition(m_contentText->getPositionX(), giftHeight);
        scroll->addChild(message);
        m_listNode->addChild(scroll);
        showFromTop(scroll, static_cast<float>(total));
        return;
    }
    if (height > shortMessage)
        m_rewardNode->moveBy(0, -std::trunc(height - shortMessage));
    // Anchored at its top, the message grows downward from where the layout has its text.
    message->setAnchorPoint({0, 1});
    message->setPosition(m_contentText->getPosition());
    m_listNode->addChild(message);
}

void MailGiftReadPopUpView::showGift()
{
    const std::vector<MailReward> gifts = MailReward::attachedTo(m_mail);
    // An id of 0 counts as no gift. Only the first attachment is shown.
    if (gifts.empty() || gifts[0].id == 0)
        return;
    MailGiftView::addToolIcon(gifts[0].id, m_giftNode, m_rewardTitle, m_rewardDesc);
    // A single item goes without the count.
    m_nodeCount->setVisible(gifts[0].count >= 2);
    m_numLabel->setString(CC_CMDITOA(gifts[0].count));
}

void MailGiftReadPopUpView::refreshContent(RefObject* /*object*/)
{
    // Runs from init and again on each rewardTaken notice. The change goes one way: nothing here
    // brings the colours of an unclaimed gift back.
    const bool isTaken = !hasUnclaimedReward();
    setButtonTitle(m_rewardBtn, localText(isTaken ? "101386" : "101313").c_str(), 0.9f, 0.75f, false);
    if (!isTaken)
        return;
    for (Node* child : m_giftNode->getChildren())
        if (auto* picture = dynamic_cast<Sprite*>(child))
            picture->setColor(takenColor);
    for (const unsigned state : {ControlState::normal, ControlState::highlighted, ControlState::selected})
        m_rewardBtn->setBackgroundSpriteForState(CCLoadSprite::createScale9Sprite("Mail_btn05.png"), state);
    // Set after the loop so that the new backgrounds take this size, too.
    m_rewardBtn->setPreferredSize({230, 70});
    m_rewardDesc->setColor(takenColor);
    m_rewardTitle->setColor(takenColor);
}

void MailGiftReadPopUpView::onRewardClick(RefObject* /*sender*/, unsigned /*event*/)
{
    PopupViewController* popups = PopupViewController::getInstance();
    // Holds off both actions while a claim is under way, so a second tap can't send another one.
    if (m_isClaiming)
        return;
    if (!hasUnclaimedReward())
        popups->addPopupInViewWithAnim(MailWritePopUpView::create(m_mail->fromName, "", "", m_mail->uid));
    else if (!popups->getPlayingInAnim())
    {
        // m_isClaiming is tied to the request, which also keeps the button waiting.
        request(this, new MailGetRewardCommand(m_mail->uid, m_mail->type))
            .waitOn(m_rewardBtn)
            .sets(m_isClaiming)
            .send();
    }
}
