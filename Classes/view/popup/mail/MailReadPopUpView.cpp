/*
 * Shows a single plain mail: its sender and portrait, then a scrolled body of text, rewards,
 * answer cells and buttons. The init method measures the room and builds the empty scroll view
 * once, while refreshView rebuilds the whole body whenever the content arrives or a reward is
 * taken. The parts of the body share m_layoutY, a cursor that starts at 0 and falls as each part
 * takes its height, so the order of the calls is the order on the screen. Its negative is the
 * height of the content at the end.
 */
#include "view/popup/mail/MailReadPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCRichLabel/CCRichLabelTTF.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/RewardController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/NameAndPortrait.h"
#include "view/popup/mail/LinkedText.h"
#include "view/popup/mail/MailAllianceCells.h"
#include "view/popup/mail/MailReward.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
bool isOneOf(int type, std::initializer_list<int> types)
{
    return std::ranges::find(types, type) != types.end();
}

/** Its cell says it all. */
bool isAnsweredInCell(int type)
{
    return isOneOf(type, {MailType::allianceInvitation, MailType::teleportInvitation,
                          MailType::allianceKickOut, MailType::applicationRefused});
}

/** The realm's herald stands beside the text. */
bool hasGuide(int type)
{
    return type == MailType::notice || type == MailType::monsterResearch;
}

// Decides how addText has the text's links treated; isFromPlayer is wider and decides whose
// portrait is shown.
bool isWrittenByPlayer(int type)
{
    return isOneOf(type, {MailType::sent, MailType::received, MailType::toAlliance}) ||
           MailType::isModerator(type);
}

bool isFromPlayer(int type)
{
    return isWrittenByPlayer(type) || isAnsweredInCell(type) || type == MailType::allianceApplication;
}
} // namespace

MailReadPopUpView* MailReadPopUpView::create(MailInfo* mail)
{
    return createWith<MailReadPopUpView>(&MailReadPopUpView::init, mail);
}

bool MailReadPopUpView::init(MailInfo* mail)
{
    if (!initReader(mail, "MailReadView"))
        return false;
    const Size window = Director::shared()->getWinSize();
    setContentSize(window);
    m_totalNode->setPositionY(window.height - getTopBarHei2());
    m_backGround->setContentSize(window);
    CCCommonUtils::setComPanelBack(m_backGround, 0);
    CCCommonUtils::setFourNailsToBack(m_backGround);
    loadSheets({7, 8, 205, 2000});
    releaseSheetsWith(this, {7, 8, 205}); // others use the last one
    setTitleName(titleOfBar(), 1);

    // What lies between the top of the layout and the sender's line is lost to the text. A window
    // of 900 with a top bar of 80, a lower node of 90 and 100 above leaves 630.
    const float above = m_totalNode->getContentSize().height - m_userNode->getPositionY();
    m_textHeight = window.height - getTopBarHei() - m_downNode->getContentSize().height - above;
    // The original place is kept because later layouts are set relative to it; moving from the
    // current position would drift with each refresh.
    m_textPlace = m_contentContainer->getPosition();
    m_contentContainer->setContentSize({m_contentContainer->getContentSize().width, m_textHeight});
    // Detached without cleanup, as refrehsReward puts it into the scrolled content if the mail has
    // rewards. Without any it stays out of sight.
    m_rewardNode->removeFromParent(false);

    const Size& area = m_contentContainer->getContentSize();
    m_scrollView = ScrollView::create({std::trunc(area.width), std::trunc(area.height)});
    m_scrollView->setDirection(ScrollDirection::vertical);
    m_scrollView->setTouchPriority(1);
    m_contentContainer->addChild(m_scrollView);
    m_scrollContent = Node::create();
    m_scrollView->addChild(m_scrollContent);
    // Taking a reward rebuilds the body, which fades the rewards and disables their button.
    observeOnStage(this, MailController::rewardTaken, &MailReadPopUpView::refreshContent);

    showSender();
    showHead();
    // Comes last because showing the content needs the scroll view, the measures and the head set
    // up above.
    showOrFetch(true);
    return true;
}

bool MailReadPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return MailReader::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_nameText, m_titleText, m_contentContainer, m_userHeadContainer, m_downNode,
                        m_totalNode, m_rewardNode, m_backGround, m_userNode, m_guideNode, m_kuangBG, m_listBG,
                        m_line, m_headBack);
}

bool MailReadPopUpView::canBeSaved() const
{
    // What the player or a moderator sent can't be saved, only what was received.
    return m_mail->type != MailType::sent && m_mail->type != MailType::moderatorSent;
}

// The head

std::string MailReadPopUpView::titleOfBar() const
{
    constexpr size_t letters = 36;
    // For these kinds the bar shows the mail's title; for the others it shows who sent it.
    const bool isTitled = isAnsweredInCell(m_mail->type) || m_mail->type == MailType::allianceApplication;
    return plainLine(isTitled ? m_mail->title : m_mail->fromName, letters);
}

void MailReadPopUpView::showSender()
{
    constexpr const char* font = "Arial_Bold.fnt";
    std::string name = nameWithAlliance(m_mail->alliance, m_mail->fromName);
    // The name is made plain before the suffix is added, so that markup in it can't swallow the
    // suffix.
    if (m_mail->type == MailType::toAlliance)
        name = plainLine(name) + localText("105589");
    m_nameText->setFntFile(font);
    m_titleText->setFntFile(font);
    m_titleText->setColor(reportTextColor);
    m_nameText->setString(plainLine(name));
    // An invitation has it in the title bar.
    m_titleText->setString(m_mail->type == MailType::teleportInvitation ? "" : plainLine(m_mail->title));
}

void MailReadPopUpView::showHead()
{
    // The width as shown, scale included, less 5 so that the frame stays visible around the
    // portrait.
    const float size = m_headBack->getContentSize().width * m_headBack->getScale() - 5;
    const PlayerInfo& self = player();
    const bool hasNone = m_mail->pic.empty() || m_mail->pic == "0";
    // An empty pic or "0" falls back to the reader's own portrait. An application is exempt,
    // because that would show the reader in the applicant's place.
    const bool isOwn = hasNone && m_mail->type != MailType::allianceApplication;
    const bool isPlayers = isFromPlayer(m_mail->type);
    Sprite* head = !isPlayers ? CCLoadSprite::createSprite("guidePlayerIcon.png")
                              : createPortrait(isOwn ? self.pic : m_mail->pic);
    head->setScale(size / head->getContentSize().width);
    m_userHeadContainer->addChild(head);
    if (isPlayers)
        addCustomPortrait(m_userHeadContainer, isOwn ? self.uid : m_mail->fromUid,
                          isOwn ? self.picVer : m_mail->picVer, size);
}

/** The rewards of a war stand below a picture of it, which needs some of the text's room. */
void MailReadPopUpView::ckfRewardHandle()
{
    // Empty for a mail that isn't about a war, which keeps the layout that refreshView gave it.
    if (m_mail->sourceContents.empty())
        return;
    m_userHeadContainer->removeAllChildren();
    m_line->setVisible(false);
    m_guideNode->setVisible(false);
    m_nameText->setString("");

    const Point place(byScreen(247, 303), byScreen(-25, -40));
    NineSprite* frame = CCLoadSprite::createScale9Sprite("chuzheng_frame01.png");
    frame->setAnchorPoint({0.5f, 0.5f});
    frame->setContentSize({620, 250});
    frame->setPosition(place);
    m_userHeadContainer->addChild(frame);
    Sprite* monster = CCLoadSprite::createSprite("Mail_monster.png");
    monster->setPosition(place);
    m_userHeadContainer->addChild(monster);
    m_userHeadContainer->setVisible(true);

    const float lower = byScreen(0, 120);
    const float width = m_contentContainer->getContentSize().width;
    // Computed from m_textHeight and m_textPlace, not from the current values, so a second refresh
    // gives the same result. On the larger screen, 600 of text height becomes a container of 480
    // and a view of 380.
    m_contentContainer->setContentSize({width, m_textHeight - lower});
    m_contentContainer->setPosition(m_textPlace - Point(0, lower));
    const float height = m_textHeight - lower - 100;
    m_scrollView->setViewSize({width, height});
    m_scrollView->setContentSize({width, static_cast<float>(-m_layoutY)});
    // Scrolls to the top: content 900 high in a view of 380 needs an offset of -520, which is
    // m_layoutY plus the height.
    m_scrollView->setContentOffset({0, m_layoutY + height});
}

// The body

void MailReadPopUpView::refreshContent(RefObject* /*object*/)
{
    // The notice can arrive before the content does; there is nothing to lay out then.
    if (m_mail->isReadContent)
        refreshView();
}

void MailReadPopUpView::refreshView()
{
    showSender(); // some kinds tell it only with their content
    setTitleName(titleOfBar(), 1);
    if (hasGuide(m_mail->type))
    {
        // The text gets narrower and moves aside for the herald, who replaces the portrait, the
        // name and the line.
        m_contentContainer->setContentSize({byScreen(380.f, 912.f), m_textHeight - 30});
        m_contentContainer->setPosition(byScreen(-90, -216), m_textPlace.y + byScreen(80, 192));
        m_line->setVisible(false);
        m_nameText->setString("");
        m_guideNode->setVisible(true);
        m_userHeadContainer->setVisible(false);
    }
    m_layoutY = 0;
    // Also takes m_rewardNode off its parent, which it must be before refrehsReward can add it
    // again.
    m_scrollContent->removeAllChildren();
    addText();
    refrehsReward();
    showJoinAllianceBtn();
    showInviteTeleportBtn();
    showKickOutInterface();
    showRefuseApplyInterface();
    setAllBtnPosition();
    showShareBtn();

    const Size& area = m_contentContainer->getContentSize();
    // The parts hang below the node's origin, from 0 down to m_layoutY. Raising the node by that
    // height brings them into the positive range that the scroll view shows.
    m_scrollContent->setPositionY(-m_layoutY);
    m_scrollView->setContentSize({area.width, static_cast<float>(-m_layoutY)});
    m_scrollView->setContentOffset({0, area.height + m_layoutY});
    // Must follow the steps above, since it reads the final m_layoutY and overrides the size and
    // offset just set.
    ckfRewardHandle();
}

void MailReadPopUpView::addText()
{
    if (isAnsweredInCell(m_mail->type))
        return;
    const int width = hasGuide(m_mail->type) ? byScreen(380, 912) : byScreen(580, 1392);
    // The scholars' report has no text of its own.
    const std::string& text = m_mail->contents.empty() ? m_mail->summary : m_mail->contents;
    CCRichLabelTTF* label = createLinkedText(text, {.width = static_cast<float>(width - 30),
                                                    .fontSize = byScreen(22.f, 53.f),
                                                    .color = "ffb59c7a",
                                                    .isFromPlayer = isWrittenByPlayer(m_mail->type)});
    label->setAnchorPoint({0, 1});
    m_scrollContent->addChild(label);
    // Measured before the label of an application is emptied below, which is how its room stays.
    m_layoutY -= static_cast<int>(label->getContentSize().height);
    if (m_mail->type == MailType::allianceApplication)
        label->setString(""); // the cell has it; its room stays
}

void MailReadPopUpView::refrehsReward()
{
    const std::vector<MailReward> rewards = MailReward::attachedTo(m_mail);
    if (rewards.empty())
        return;
    const int count = static_cast<int>(rewards.size());
    const int step = byScreen(120, 240);
    m_layoutY -= 10;
    m_rewardNode->setPosition(byScreen(285, 700), m_layoutY);
    m_scrollContent->addChild(m_rewardNode);
    if (count > 1)
    {
        // The frames grow by one step for each reward after the first. Three rewards on the
        // smaller screen add 240, so the outer one becomes 460 high; a single reward keeps the
        // layout's own size.
        const int more = (count - 1) * step;
        m_listBG->setContentSize(Size(m_listBG->getContentSize().width, more + byScreen(220, 528)));
        m_kuangBG->setContentSize(Size(m_kuangBG->getContentSize().width, more + byScreen(160, 384)));
    }
    // Taken before the cursor moves past the frame: the first row lies 175 or 350 below the
    // frame's top, and each further one a step lower.
    const int top = m_layoutY - byScreen(175, 350);
    m_layoutY = static_cast<int>(m_layoutY - m_listBG->getContentSize().height);

    const bool isTaken = m_mail->rewardStatus == 1;
    for (int i = 0; i < count; ++i)
    {
        const MailReward& reward = rewards[i];
        const bool isItem = reward.type == RewardController::goods;
        Node* row = Node::create();
        row->setScale(byScreen(1, 2));
        // An item's row has its origin at the icon, so its labels use smaller offsets to end up in
        // the same columns. On the smaller screen its name is at 89 + 65 = 154 and 49 + 29 = 78,
        // just where another reward's name is.
        row->setPosition(isItem ? byScreen(89, 180) : 0, top - i * step + (isItem ? byScreen(49, 69) : 0));
        m_scrollContent->addChild(row);
        reward.addIcon(row, {89, 49}, isTaken);

        std::string name = reward.name();
        if (reward.type == RewardController::equip)
        {
            const EquipmentInfo& kind = EquipmentController::getInstance()->getKind(reward.id);
            // A kind with id 0 isn't known and shows no name; otherwise the level follows the
            // name.
            name = kind.id == 0 ? "" : name + "   " + localText("102203") + " " + CC_ITOA(kind.level);
        }
        CCLabelQJ* labels[] = {
            addReportLabel(row, name, 22, {0, 0.5f}, isItem ? Point(65, 29) : Point(154, 78)),
            addReportLabel(row, CC_CMDITOA(reward.count), 20, {1, 0.5f},
                           isItem ? Point(byScreen(411, 561), -35) : Point(byScreen(500, 650), 14))};
        for (CCLabelQJ* label : labels)
            if (isTaken)
            {
                label->setColor(takenRewardColor);
                label->setOpacity(takenRewardOpacity);
            }
    }
}

void MailReadPopUpView::placeCell(Node* cell, int height)
{
    // A cell is placed by its lower edge, so the cursor drops first. From -300, a cell of 700 with
    // its gap of 20 lies at -1020.
    m_layoutY -= 20 + height;
    cell->setPosition(0, m_layoutY);
    m_scrollContent->addChild(cell);
}

void MailReadPopUpView::showJoinAllianceBtn()
{
    // The invited and the one who decides on an application get the same cell class, which is
    // handed the mail.
    if (isOneOf(m_mail->type, {MailType::allianceInvitation, MailType::allianceApplication}))
        placeCell(MailAllianceInviteCell::create(m_mail), byScreen(700, 1680));
}

void MailReadPopUpView::showInviteTeleportBtn()
{
    if (m_mail->type == MailType::teleportInvitation)
        placeCell(MailInviteTeleCell::create(m_mail), byScreen(450, 1080));
}

void MailReadPopUpView::showKickOutInterface()
{
    if (m_mail->type == MailType::allianceKickOut)
        placeCell(MailAllianceKickCell::create(m_mail), byScreen(600, 1440));
}

void MailReadPopUpView::showRefuseApplyInterface()
{
    // Being refused is shown by the same cell as being kicked out.
    if (m_mail->type == MailType::applicationRefused)
        placeCell(MailAllianceKickCell::create(m_mail), byScreen(600, 1440));
}

/** Three to a row, from the top down. Gives the height that they take. */
static int arrangeInRows(const std::vector<Button*>& buttons, int middle, int top)
{
    constexpr int inRow = 3;
    constexpr int gap = 10;
    const int count = static_cast<int>(buttons.size());
    int height = 0;
    for (int first = 0; first < count; first += inRow)
    {
        // The last row takes what is left: five buttons give rows of three and two.
        const int row = std::min(inRow, count - first);
        const int distance = row == 2 ? byScreen(190, 428) : byScreen(210, 504);
        height += first == 0 ? 0 : gap;
        // Centres the row on middle. Three buttons stand at -210, 0 and 210 from it on the smaller
        // screen, two at -95 and 95. The 32 is half of a row's 64, as a button is placed by its
        // centre.
        for (int i = 0; i < row; ++i)
            buttons[first + i]->setPosition(middle + (2 * i - (row - 1)) * distance / 2,
                                            top - height - byScreen(32, 77));
        height += byScreen(64, 154);
    }
    // Without buttons this is 0; two rows on the smaller screen give 64 + 10 + 64 = 138.
    return height;
}

void MailReadPopUpView::setAllBtnPosition()
{
    constexpr Color3B light{255, 251, 233};
    GlobalData* global = GlobalData::shared();
    const bool isPersonal = isOneOf(m_mail->type, {MailType::received, MailType::toAlliance});
    // A sender who is already blocked keeps the button, but disabled and with another title.
    const bool isBlocked = global->chatShieldInfo.isShield(m_mail->fromUid);
    const bool isChinese = global->publishChannel == "cn1";
    // The order of the entries is the order of the buttons. Those not shown are skipped without
    // leaving a gap, since positions are given out afterwards.
    const struct
    {
        bool isShown;
        const char* background;
        Size size;
        const char* title;
        ControlHandler handler;
        bool isEnabled = true;
        Color3B color = reportTextColor;
    } kinds[] = {
        {isPersonal,
         "Mail_btn04.png",
         {170, 64},
         isBlocked ? "101219" : "105312",
         &MailReadPopUpView::onBlockClick,
         !isBlocked},
        {!m_mail->rewardId.empty(),
         "Mail_btn03.png",
         {224, 60},
         "105572",
         &MailReadPopUpView::onRewardClick,
         m_mail->rewardStatus == 0,
         light},
        {m_mail->like == 1 && !global->isXiaoMiPlatForm(),
         "Mail_btn03.png",
         {170, 64},
         isChinese ? "4100010" : "107113",
         &MailReadPopUpView::onFbLikeClick},
        {m_mail->donate == 1, "Mail_btn03.png", {170, 64}, "115495", &MailReadPopUpView::onDonateClick},
        {isPersonal || (m_mail->type == MailType::studio && m_mail->reply == 1),
         "Mail_btn05.png",
         {170, 64},
         "105506",
         &MailReadPopUpView::onReplyClick},
    };
    m_layoutY -= 10;
    std::vector<Button*> buttons;
    for (const auto& kind : kinds)
    {
        if (!kind.isShown)
            continue;
        Button* button = Button::create(CCLoadSprite::createScale9Sprite(kind.background));
        button->setBackgroundSpriteForState(CCLoadSprite::createScale9Sprite("Mail_btn06.png"),
                                            ControlState::disabled);
        button->setPreferredSize(kind.size);
        CCCommonUtils::setButtonTitle(button, localText(kind.title));
        CCCommonUtils::setButtonTitleColor(button, kind.color);
        button->setScale(screenZoom());
        button->addTargetWithActionForControlEvents(this, kind.handler, ControlEvent::touchUpInside);
        button->setEnabled(kind.isEnabled);
        // The handler tells which entry this is, so the special cases don't depend on its place in
        // the table.
        if (kind.handler == ControlHandler(&MailReadPopUpView::onRewardClick))
            button->setPressSound("ui_collect");
        if (kind.handler == ControlHandler(&MailReadPopUpView::onFbLikeClick))
        {
            Sprite* icon = CCLoadSprite::createSprite(isChinese ? "weibo.png" : "quest_facebook_icon1.png");
            // The icon covers the left end of the button, so the title's anchor is shifted to move
            // the words to the right of it.
            CCCommonUtils::setSpriteMaxSize(icon, 80, true);
            icon->setPosition(30, kind.size.height / 2);
            button->addChild(icon);
            if (Node* title = button->getTitleLabel())
                title->setAnchorPoint({0.12f, 0.5f});
        }
        m_scrollContent->addChild(button);
        buttons.push_back(button);
    }
    // Laid out once all buttons are known, because the spacing of a row depends on how many it
    // holds.
    m_layoutY -=
        arrangeInRows(buttons, static_cast<int>(m_contentContainer->getContentSize().width) / 2, m_layoutY);
}

void MailReadPopUpView::showShareBtn()
{
    if (!m_mail->share)
        return;
    Sprite* icon = CCLoadSprite::createSprite("facebook_icon.png");
    icon->setScale(0.7f);
    // The content size leaves the scale out, so the shown width is worked out by hand.
    const float iconWidth = icon->getContentSize().width * 0.7f;
    CCLabelQJ* label = CCLabelQJ::create(localText("110145"), 24);
    label->setAnchorPoint({0, 0.5f});
    label->setAlignment(HorizontalAlignment::left);
    // Label, a gap of 10, icon and a margin of 25 at either end. A label of 120 and an icon of 40
    // give 220: the icon's centre is at -65, and the label runs from -35 to 85, 25 short of the
    // edge at 110.
    const float width = label->getShownSize().width + 10 + iconWidth + 50;

    Node* holder = Node::create();
    Button* button = Button::create(CCLoadSprite::createScale9Sprite("btn_green3.png"));
    button->setPreferredSize({width, 88});
    button->addTargetWithActionForControlEvents(this, &MailReadPopUpView::onShareBtnClick,
                                                ControlEvent::touchUpInside);
    icon->setPosition(-width / 2 + iconWidth / 2 + 25, 0);
    label->setPosition(icon->getPositionX() + iconWidth / 2 + 10, 0);
    // The button goes in first, so that the icon and the label are drawn over it.
    for (Node* part : {static_cast<Node*>(button), static_cast<Node*>(icon), static_cast<Node*>(label)})
        holder->addChild(part);
    holder->setScale(screenZoom());
    // The holder is placed by its centre, so the cursor moves down before it for the upper half
    // and again after it for the lower.
    m_layoutY -= byScreen(60, 144);
    holder->setPosition(m_contentContainer->getContentSize().width * 0.5f, m_layoutY);
    m_scrollContent->addChild(holder);
    m_layoutY -= byScreen(50, 120);
}
