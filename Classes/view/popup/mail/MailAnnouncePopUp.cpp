/*
 * Shows the announcement of an app version and lets the player either update or claim the attached
 * reward. init builds the scrolled content and keeps it hidden until the mail can be read;
 * refreshView then fills it, and refreshRewardStatus redraws it after each change of the claim.
 * Both go through refresh, which works out m_mode and m_layoutY, and then showContent, which sizes
 * the scroll view from m_layoutY. m_mode decides both the look of the button and what a tap on it
 * does.
 */
#include "view/popup/mail/MailAnnouncePopUp.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/NumberLists.h"
#include "Net/command/MailUpkeepCommands.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "controller/RewardController.h"
#include "controller/SoundController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "view/popup/mail/MailReward.h"
#include "view/popup/mail/ReportParts.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr int designHeight = 1136;
constexpr int emptyContent = -666; // its lower edge, with room for three rewards
constexpr int noVersion = -1;

/** Of "major.minor.patch". */
int versionCode(const std::string& version)
{
    // "1.2.3" becomes 10203, so codes compare as plain numbers. The order holds as long as minor
    // and patch stay below 100. Text with fewer than three numbers gives noVersion, and parts
    // after the third are ignored.
    const std::vector<int> parts = numbersOf(version, ".");
    return parts.size() < 3 ? noVersion : parts[0] * 10000 + parts[1] * 100 + parts[2];
}

/** Each line break is followed by a blank. */
std::string indented(const std::string& text)
{
    std::string result = text + std::string(18, ' ');
    // The two characters "\r\n" give way to two others, so the length stays the same and the
    // search can go on from the next position: "a\r\nb" becomes "a\n b".
    for (size_t at = 0; (at = result.find('\r', at)) != std::string::npos; ++at)
        result.replace(at, 2, "\n ");
    return result;
}
} // namespace

MailAnnouncePopUp* MailAnnouncePopUp::create(MailInfo* mail)
{
    return createWith<MailAnnouncePopUp>(&MailAnnouncePopUp::init, mail);
}

bool MailAnnouncePopUp::init(MailInfo* mail)
{
    if (!initReader(mail, "MailAnnounce"))
        return false;
    const Size window = Director::shared()->getWinSize();
    // This has to come before the ground is added, because back() would then return the ground
    // instead of the layout.
    reorderChild(getChildren().back(), 1); // the layout, above its ground
    Node* ground = Node::create();
    ground->setContentSize(window);
    addChild(ground);
    CCCommonUtils::setComPanelBack(ground, 0);
    CCCommonUtils::setFourNailsToBack(ground);
    releaseSheetsWith(this, {}, {CCLoadSpriteType::goods});
    setContentSize(window);
    if (m_updateBtn)
        m_updateBtn->setPressSound("");
    setTitleName(localText("102996"));
    m_titleText->setString(localText("114107", {mail->version}));
    m_rewardTitleText->setString(localText("114109"));
    m_updateTitle->setString(localText("114108"));

    const float width = m_listContainer->getContentSize().width;
    // Keeps the distance from the list's top to the window's top as designed and gives the rest of
    // the window to the list. With the container at 1000 and a lower bar of 100, a window of 1136
    // leaves 900 and one of 1280 leaves 1044.
    m_listContainer->setContentSize({width, window.height - (designHeight - m_listContainer->getPositionY()) -
                                                m_downNode->getContentSize().height});
    m_scrollView = scrollIn(m_listContainer);
    // The node moves from the layout into the scrolled content, so it is taken out without cleanup
    // before it gets its new parent.
    m_moveNode->removeFromParent(false);
    m_totalNode->setPositionY(window.height);
    m_content = Node::create();
    m_scrollView->addChild(m_content);
    m_moveNode->setPosition(0, emptyContent);
    m_content->addChild(m_moveNode);
    m_moveNode->setVisible(false); // until there is something to read
    m_updateBtn->setVisible(false);
    observeOnStage(this, MailController::rewardTaken, &MailAnnouncePopUp::onRewardChange);
    showOrFetchForNextTime();
    return true;
}

bool MailAnnouncePopUp::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return MailReader::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_titleText, m_contentText, m_rewardTitleText, m_updateTitle, m_updateContent,
                        m_listContainer, m_ListStartNode, m_downNode, m_totalNode, m_moveNode,
                        m_moveDownListNode, m_bg, m_listBG, m_updateBtn);
}

ControlHandler MailAnnouncePopUp::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    if (const ControlHandler common = MailReader::onResolveCCBCCControlSelector(target, name))
        return common;
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onUpdateBtnClick", &MailAnnouncePopUp::onUpdateBtnClick);
}

// The content

void MailAnnouncePopUp::refreshView()
{
    // False marks the first layout, which also moves the part below the rewards to fit their
    // number.
    refresh(false);
    showContent();
}

void MailAnnouncePopUp::refreshRewardStatus()
{
    // addRewards only appends rows, so the old ones must go first or they would show twice.
    m_ListStartNode->removeAllChildren();
    refresh(true);
    showContent();
}

/** It was claimed, or the claim has failed. */
void MailAnnouncePopUp::onRewardChange(RefObject* /*object*/)
{
    // A hidden node means that refresh has not run yet. Redrawing now would show a mail that may
    // not have its contents, and refresh(true) would leave out the one-time shift.
    if (m_moveNode->isVisible())
        refreshRewardStatus();
}

void MailAnnouncePopUp::showContent()
{
    // m_layoutY is negative, so raising the content by its amount puts the lower edge at 0. The
    // offset is the view's height less the content's, which shows the top: with a view of 700 and
    // m_layoutY at -1014, the content is 1014 high and the offset is -314.
    m_content->setPositionY(-m_layoutY);
    m_scrollView->setContentSize(Size(m_listContainer->getContentSize().width, -m_layoutY));
    m_scrollView->setContentOffset({0, m_listContainer->getContentSize().height + m_layoutY});
}

void MailAnnouncePopUp::refresh(bool again)
{
    // Starts from the constant each time, because the steps below subtract from it and would
    // otherwise add up over several refreshes.
    m_layoutY = emptyContent;
    m_moveNode->setVisible(true);
    showSaveState();
    // showButton sets only update or claim, so without this reset a claimed reward would leave the
    // button in claim mode.
    m_mode = none;
    m_updateContent->setString(indented(m_mail->contents));
    m_updateContent->setPositionX(30);
    const int mailVersion = versionCode(m_mail->version);
    const int appVersion = versionCode(CCDevice::getVersionName());
    int count = 0; // without both versions nothing can be claimed here
    if (mailVersion != noVersion && appVersion != noVersion)
    {
        showButton(mailVersion, appVersion);
        addRewards();
        count = static_cast<int>(MailReward::attachedTo(m_mail).size());
    }
    const int step = byScreen(98, 196);
    m_rewardTitleText->setVisible(count > 0);
    if (!again)
        m_moveDownListNode->setPositionY(std::trunc(m_moveDownListNode->getPositionY() + (3 - count) * step));
    if (count > 0)
        m_layoutY -= std::max(count - 4, 0) * step + byScreen(50, 120);
    m_layoutY -= static_cast<int>(m_updateContent->getContentSize().height);
}

void MailAnnouncePopUp::showButton(int mailVersion, int appVersion)
{
    const std::string& url = GlobalData::shared()->updateUrl;
    // The update goes before the reward: a mail for 1.3.0 (10300) seen in app 1.2.9 (10209) offers
    // the update even if a reward is attached. The reward can be claimed once the app is at least
    // as new as the mail.
    if (mailVersion > appVersion)
        m_mode = update;
    else if (!isTaken() && !m_mail->rewardId.empty())
        m_mode = claim;
    // Without a usable address the button stays hidden, though m_mode remains update.
    m_updateBtn->setVisible(m_mode == claim || (m_mode == update && !url.empty() && url != "null"));
    CCCommonUtils::setButtonTitle(m_updateBtn, localText(m_mode == update ? "102999" : "105572"));
}

void MailAnnouncePopUp::addRewards()
{
    constexpr Color3B taken{194, 171, 140};
    const int step = byScreen(98, 196);
    int y = 0;
    for (const MailReward& reward : MailReward::attachedTo(m_mail))
    {
        const bool isItem = reward.type == RewardController::goods;
        Node* row = Node::create();
        row->setScale(byScreen(1, 2));
        // Rows for goods start higher, and their labels sit at 5 instead of 45 within the row. y
        // itself starts at 0 and falls by one step for each reward.
        row->setPosition(isItem ? 59 : 0, isItem ? y + byScreen(49, 69) : y);
        m_ListStartNode->addChild(row);
        reward.addIcon(row, {59, 49}, isTaken());
        CCLabelQJ* name = addReportLabel(row, reward.name(), 22, {0, 0.5f},
                                         isItem ? Point(65, 5) : Point(byScreen(120, 114), 45));
        CCLabelQJ* count =
            addReportLabel(row, CC_CMDITOA(reward.count), 22, {0, 0.5f},
                           isItem ? Point(byScreen(469, 569), 5) : Point(byScreen(515, 610), 45));
        name->setColor(isTaken() ? taken : Color3B{255, 186, 0});
        count->setColor(isTaken() ? taken : Color3B{255, 0, 0});
        y -= step;
    }
}

// The button

/** It looks so before the server has agreed; the mail counts as claimed only then. */
bool MailAnnouncePopUp::isTaken() const
{
    return m_isClaiming || m_mail->rewardStatus == 1;
}

void MailAnnouncePopUp::onUpdateBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (PopupViewController::getInstance()->getPlayingInAnim())
        return;
    // In update mode the next test returns, so one tap never both updates and claims.
    if (m_mode == update)
        GameController::getInstance()->updateVersion(nullptr);
    if (m_mode != claim)
        return;
    m_updateBtn->setVisible(false);
    SoundController::sharedSound()->playEffects("ui_reward");
    // On failure onRewardChange redraws the rows, and the button returns as soon as isTaken is
    // false again.
    request(this, new MailGetRewardCommand(m_mail->uid, m_mail->type))
        .sets(m_isClaiming)
        .orElse(&MailAnnouncePopUp::onRewardChange)
        .send();
    // Comes after the request so that isTaken already sees m_isClaiming and the rewards are drawn
    // in the colour of taken ones.
    refreshRewardStatus();
}
