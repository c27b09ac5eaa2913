/*
 * Runs the invitation popup with its three pages: entering an inviter's code, inviting others, and
 * the list of invited players. Construction registers the notices, init loads the layout and fits
 * it to the screen, and onEnter asks the server for the invitation state and opens the invite
 * page. The inviter may arrive with that answer, with an accepted code or with an accepted social
 * request, and all three ways meet in takeInviter. m_hasInviter and m_page then decide which parts
 * of the gift page are visible.
 */
#include "view/popup/friends/InviteForGiftView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/SocialAccount.h"
#include "Net/command/InviteCommands.h"
#include "controller/FunBuildController.h"
#include "controller/GameController.h"
#include "controller/InvitedFriendsListController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "engine/action/CallActions.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/control/EditBox.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/node/Layer.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "view/popup/facebook/RequestFriendCell.h"
#include "view/popup/friends/InviteWarningView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
// Numbers of invited friends. They serve both as label texts and as endings of the layout names
// bound in onAssignCCBMemberVariable, so a change here needs matching names in the layout.
constexpr int milestones[] = {1, 3, 5, 10, 20};

void setHeight(Node* node, float height)
{
    node->setContentSize({node->getContentSize().width, height});
}

CCSafeNotificationCenter* center()
{
    return CCSafeNotificationCenter::sharedNotificationCenter();
}
} // namespace

// Constructor and destructor both walk this table, so a notice added here is registered and
// withdrawn without further code.
const std::vector<InviteForGiftView::Notice> InviteForGiftView::notices = {
    {RequestFriendCell::accepted, &InviteForGiftView::refreshData},
    {FBUtilies::loginSucess, &InviteForGiftView::loginSuccess},
    {"UserBindOK", &InviteForGiftView::bindSuccess},
    {FBUtilies::requestFriends, &InviteForGiftView::getRequestFriends},
    {FBUtilies::friendsList, &InviteForGiftView::afterGetFriendsInfo},
    {FBUtilies::invitableFriends, &InviteForGiftView::getInviteFriends},
    {"branch", &InviteForGiftView::getBranchUrl},
};

InviteForGiftView* InviteForGiftView::create()
{
    return createWith<InviteForGiftView>(&InviteForGiftView::init);
}

/** It hears all its life, also while another popup hides it. */
InviteForGiftView::InviteForGiftView()
{
    for (const Notice& notice : notices)
        center()->addObserver(this, notice.handler, notice.name);
}

InviteForGiftView::~InviteForGiftView()
{
    // Mirrors the loop of the constructor, so that no name stays registered for a view that is
    // gone.
    for (const Notice& notice : notices)
        center()->removeObserver(this, notice.name);
}

bool InviteForGiftView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {6, 1004, 500});
    // The layout fills the bound members, so everything below that touches a node has to come
    // after this call.
    loadLayout(this, "InviteForGiftView");
    setTitleName(localText("105075"));
    const std::vector<std::string> method =
        CCCommonUtils::splitString(GlobalData::shared()->inviteMethodText, "|");
    // Exactly two parts with a leading "1" choose the other caption: "1|x" does, while "1" alone
    // or "0|x" does not. showTexts reads the flag, so it is set before that call.
    m_altCopyText = method.size() == 2 && method[0] == "1";
    m_inviteCode = player().inviteCode;
    // Taken once here and compared in loginSuccess with the account that logs in; isLinked asks
    // SocialAccount anew instead.
    m_boundFbId = SocialAccount::boundId();
    m_inviteInfo = ValueDict::create();
    m_requestData = ValueArray::create();
    m_requestList = ValueArray::create();
    m_installedFriends = ValueArray::create();
    m_invitableFriends = ValueArray::create();

    m_infoGiftNode1->setVisible(false);
    m_infoGiftNode2->setVisible(false);
    stretch();
    showTexts();
    addCodeBox();
    // Remembered after stretch and before any page change, because changePage moves the node far
    // aside and needs this value to bring it back.
    m_requestsX = m_tableViewNode->getPositionX();
    // Count and rows are read from m_requestList whenever the list asks, so a change to that array
    // shows only after reloadData, which refreshTableView calls.
    m_requestTableView = ListView::in(
        m_tableViewNode, byScreen(Size(600, 170), Size(1500, 280)), [this] { return m_requestList->count(); },
        [this](int i)
        {
            return m_requestTableView->cell<RequestFriendCell>(static_cast<ValueDict*>(m_requestList->get(i)),
                                                               m_scrollNode1.getObject());
        });
    m_requestTableView->setTouchPriority(3);

    addLevelRewards();
    updatemInvitedData();
    setInvitedListInfo();
    touchesOnStage(this, 2, Swallow::no);
    return true;
}

void InviteForGiftView::stretch()
{
    // The height of the code panel is the room that the request table gains on smaller screens; HD
    // uses a fixed position instead.
    const float codeHeight = m_infoGiftNode1->getContentSize().height;
    if (isHD())
        m_scrollNode1->setPositionY(-204.4f);
    else
    {
        m_scrollNode1->moveBy(0, codeHeight + 12);
        m_scrollNode1->growBy(0, codeHeight);
        growDownward(m_tableViewNode, codeHeight);
        m_tvTipTxt->moveBy(0, codeHeight);
    }

    m_addHeight = static_cast<int>(stretchBG(m_buildBG));
    // On HD the result of stretchBG is replaced by the height beyond 2048: a window 2732 high
    // gives 684, one of 2048 gives 0. The call above is still made for what it does to the
    // background.
    if (isHD())
        m_addHeight = static_cast<int>(Director::shared()->getWinSize().height) - 2048;
    const auto more = static_cast<float>(m_addHeight);
    m_rewardShowNode->growBy(0, more);
    m_titleNode3->moveBy(0, more);
    // Depends on the height just grown: a reward area 500 high puts this node at -510, ten units
    // below it. Moving this line above growBy would leave it at the old place.
    m_downNode->setPositionY(-m_rewardShowNode->getContentSize().height - 10);
    m_listBG->moveBy(0, more);
    // The height is set to the node's own y, after the move: at y 600 it becomes 600 high. The
    // reward list below copies this height, so the order matters.
    setHeight(m_listBG, m_listBG->getPositionY());
    m_ScViewRewardList->moveBy(0, more);
    setHeight(m_ScViewRewardList, m_listBG->getContentSize().height);
    m_scrollNode1->growBy(0, more);
    // On smaller screens this adds to the growth by codeHeight above, so the table gains both
    // amounts.
    growDownward(m_tableViewNode, more);
}

void InviteForGiftView::showTexts()
{
    CCCommonUtils::setButtonTitle(m_giftBtn, localText("105365"));
    CCCommonUtils::setButtonTitle(m_inviteBtn, localText("105359"));
    CCCommonUtils::setButtonTitle(m_inviteListBtn, localText("10003008"));
    CCCommonUtils::setButtonTitle(m_enterBtn, localText("105039"));
    CCCommonUtils::setButtonTitle(m_mailBtn, localText("105048"));
    // The table holds references to the bound labels, so it has to be built after the layout is
    // loaded. A new fixed caption needs only a row here.
    const struct
    {
        const Bound<CCLabelQJ>& label;
        const char* text;
    } texts[] = {
        {m_jumpBtnText, "105359"},
        {m_infoLabel6, "105359"},
        {m_copyBtnText, m_altCopyText ? "105375" : "105360"},
        {m_branchBtnText, "105037"},
        {m_rewardBtnText, "105036"},
        {m_infoLabel1, "105038"},
        {m_infoLabel2, "105044"},
        {m_infoLabel3, "105045"},
        {m_infoLabel5, "105047"},
        {m_infoLabel7, "105361"},
        {m_upBarText, "105362"},
        {m_titleTxt[0], "105366"},
        {m_titleTxt[2], "105363"},
        {m_fbText, "107089"},
        {m_infoLabel12, "10003003"},
        {m_LbFriendList, "10003003"},
        {m_Page1_NumContent, "105364"},
    };
    for (const auto& [label, text] : texts)
        label->setString(localText(text));
    // Only the caption for now; updateInviterInfo sets it again with the inviter's name behind it.
    m_infoLabel4->setString(localText("105046"));
    // On the China platform this title keeps the text that the layout gave it.
    if (!GlobalData::shared()->isChinaPlatForm())
        m_titleTxt[1]->setString(localText("105367"));
    for (size_t i = 0; i < std::size(milestones); ++i)
        m_downBarTxt[i]->setString(std::to_string(milestones[i]));
    // Measured after the loop has set the text, since the shown size depends on it. The height is
    // cut to a whole number before halving: 37.6 becomes 37 and gives 18.5.
    if (isHD())
        m_infoLabel12->setPositionY(
            static_cast<float>(static_cast<int>(m_infoLabel12->getShownSize().height)) / 2);
}

void InviteForGiftView::addCodeBox()
{
    const Size area = m_infoGiftNode1->getContentSize();
    m_codeEditBox = EditBox::create({420, 60}, CCLoadSprite::createScale9Sprite("UI_Alliance_TextBox.png"));
    m_codeEditBox->setMaxLength(16);
    m_codeEditBox->setFontSize(24);
    m_codeEditBox->setFontColor({0, 0, 0});
    m_codeEditBox->setAnchorPoint({0.5f, 0.5f});
    // Centred across the panel and 30 above its middle: an area of 600 by 200 puts the box at 300,
    // 130.
    m_codeEditBox->setPosition(area.width / 2, area.height / 2 + 30);
    m_codeEditBox->setInputFlag(EditBox::flagAllCapitals);
    m_codeEditBox->setReturnType(EditBox::returnDone);
    // As a child of this panel the box appears and vanishes with it, so it cannot be used once an
    // inviter is known.
    m_infoGiftNode1->addChild(m_codeEditBox);
}

// Bindings

bool InviteForGiftView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    auto bindings = bindMembers(this, target, name, node);
    // These labels are numbered by milestone, not by index: m_downBarTxt20 in the layout lands in
    // m_downBarTxt[4]. That is why they are bound one by one and not as a family.
    for (size_t i = 0; i < std::size(milestones); ++i)
        bindings.as("m_downBarTxt" + std::to_string(milestones[i]), m_downBarTxt[i]);
    return bindings
        .MEMBERS(m_buildBG, m_scrollNode1, m_titleNode3, m_infoGiftNode1, m_infoGiftNode2, m_infoInviteNode,
                 m_giftBtn, m_inviteBtn, m_inviteListBtn, m_copyBtn, m_copyBtnText, m_enterBtn, m_mailBtn,
                 m_jumpBtn, m_jumpBtnText, m_infoLabel1, m_infoLabel2, m_infoLabel3, m_infoLabel4,
                 m_infoLabel5, m_infoLabel6, m_infoLabel7, m_infoLabel12, m_fbNode, m_facebookBtn, m_fbText,
                 m_fbIcon, m_rewardNode)
        .asFamily("m_rwdNode", m_rwdNode)
        .asFamily("m_rwdPicNode", m_rwdPicNode)
        .asFamily("m_rwdNum", m_rwdNum)
        .asFamily("m_rwdCover", m_rwdCover)
        .MEMBERS(m_rewardBtn, m_rewardBtnText, m_upBarText, m_progressBar)
        .asFamily("m_titleTxt", m_titleTxt)
        .MEMBERS(m_upBgSpr1, m_tvTipTxt, m_tableViewNode, m_jumpBtnNode, m_copyBtnNode, m_branchBtnNode,
                 m_branchBtn, m_branchBtnText)
        .asFamily("m_Page", m_pages)
        .MEMBERS(m_Page1_NumContent, m_rewardShowNode, m_downNode, m_listBG, m_LbInvitedNum,
                 m_ScViewRewardList, m_LbLevelTitle, m_pageFlag, m_NodeNoInvited, m_NoInvitedText,
                 m_BtnInviteFriend, m_TbViewList, m_LbFriendList);
}

ControlHandler InviteForGiftView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    // The names must match those in the layout. Two of them, onJumpBtnClick and
    // onClickBtnInviteFriend, lead to the same handler, so a change to it affects both buttons.
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickGiftBtn", &InviteForGiftView::onClickGiftBtn)
        .does("onClickInviteBtn", &InviteForGiftView::onClickInviteBtn)
        .does("onClickInviteListBtn", &InviteForGiftView::onClickInviteListBtn)
        .does("onEnterClick", &InviteForGiftView::onEnterClick)
        .does("onMailBtnClick", &InviteForGiftView::onMailBtnClick)
        .does("onRewardBtnClick", &InviteForGiftView::onRewardBtnClick)
        .does("onRwdInfoClick", &InviteForGiftView::onRwdInfoClick)
        .does("onCopyClick", &InviteForGiftView::onCopyClick)
        .does("onJumpBtnClick", &InviteForGiftView::onJumpBtnClick)
        .does("onBranchBtnClick", &InviteForGiftView::onBranchBtnClick)
        .does("onFacebookClick", &InviteForGiftView::onFacebookClick)
        .does("onClickBtnInviteFriend", &InviteForGiftView::onJumpBtnClick);
}

// Enter and exit

void InviteForGiftView::onEnter()
{
    PopupBaseView::onEnter();
    m_progressBar->setScaleX(0);
    // Set before updateInviterInfo, which leaves the two gift panels alone on any other page. The
    // call to onClickInviteBtn below then makes the invite page the one the player sees.
    m_page = giftPage;
    updateInviterInfo();
    m_rewardNode->setVisible(false);
    offerLogIn(false);
    // Failure and success end in the same place, because onNoInviteInfo passes an empty dictionary
    // on to onInviteInfo.
    request(this, new InviteInfoCommand)
        .orElse(&InviteForGiftView::onNoInviteInfo)
        .then(&InviteForGiftView::onInviteInfo);
    onClickInviteBtn(nullptr, 0);
    post(InvitedFriendsListController::clearReward);
}

void InviteForGiftView::onExit()
{
    // A wait sign may still be up when the popup closes before its requests have come, so it is
    // taken away here.
    GameController::getInstance()->removeWaitInterface();
    PopupBaseView::onExit();
}

// Pages

void InviteForGiftView::changePage(Page page)
{
    m_page = page;
    const Bound<Button>* tabs[] = {&m_giftBtn, &m_inviteBtn, &m_inviteListBtn};
    // Pages count from 1 and the arrays from 0: page 2 disables m_inviteBtn and shows m_pages[1].
    // loginSuccess and bindSuccess rely on the disabled tab to recognise the gift page.
    for (int i = 0; i < 3; ++i)
    {
        (*tabs[i])->setEnabled(i + 1 != page);
        m_pages[i]->setVisible(i + 1 == page);
    }
    // The rows of requests take touches where they stand, seen or not.
    const float away = byScreen(1000, 2000);
    m_tableViewNode->setPositionX(page == giftPage ? m_requestsX : away);
    m_scrollNode1->setVisible(page == giftPage);
}

bool InviteForGiftView::isLinked() const
{
    // Both are needed: a session without a bound account, or a bound account without a session,
    // still counts as not linked.
    return FBUtilies::fbIsLogin() && !SocialAccount::boundId().empty();
}

void InviteForGiftView::offerLogIn(bool offers)
{
    // The login offer and the request table take turns, so exactly one of them is switched on by
    // each call.
    m_fbNode->setVisible(offers);
    m_upBgSpr1->setVisible(offers);
    m_tableViewNode->setVisible(!offers);
}

void InviteForGiftView::onClickGiftBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // Login is offered only to a player who has no inviter yet and is not linked; otherwise the
    // request table takes its place.
    offerLogIn(!m_hasInviter && !isLinked());
    m_infoGiftNode1->setVisible(!m_hasInviter);
    m_infoGiftNode2->setVisible(m_hasInviter);
    if (!m_hasInviter && GlobalData::shared()->isChinaPlatForm())
    {
        // Has to follow offerLogIn, which may just have switched these nodes on.
        m_fbNode->setVisible(false);
        m_upBgSpr1->setVisible(false);
        m_titleTxt[0]->setString(localText("105366"));
    }
    changePage(giftPage);
}

void InviteForGiftView::onClickInviteBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    const bool givesLink = GlobalData::shared()->inviteSwitchOn;
    const bool isChina = GlobalData::shared()->isChinaPlatForm();
    m_infoInviteNode->setVisible(true);
    // Elsewhere than China, the jump and copy buttons show while the switch is off, and the branch
    // button alone while it is on. In China only the copy button can show, and only with the
    // switch off.
    m_jumpBtnNode->setVisible(!givesLink && !isChina);
    m_copyBtnNode->setVisible(!givesLink);
    m_branchBtnNode->setVisible(givesLink && !isChina);
    // The copy button has no neighbour in this case, so it moves to a place of its own.
    if (isChina)
        m_copyBtnNode->setPositionX(320);
    m_infoGiftNode1->setVisible(false);
    m_infoGiftNode2->setVisible(false);
    // A code typed on the gift page but not sent is dropped when the player comes here.
    clearCode();
    updateInvitedNum();
    updateSelectedLevel();
    changePage(invitePage);
}

void InviteForGiftView::onClickInviteListBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    changePage(invitedPage);
}

// Who invited the player

void InviteForGiftView::onNoInviteInfo(RefObject* /*result*/)
{
    // An empty dictionary has none of the inviter's keys, so no inviter is taken, while the
    // counts, the reward and the login offer are still brought up to date.
    onInviteInfo(ValueDict::create());
}

void InviteForGiftView::onInviteInfo(ValueDict* info)
{
    // The last milestone is 20, so higher counts are cut to it: 35 is stored as 20, while 7 stays
    // 7.
    constexpr int most = 20;
    // All three keys must be there, since takeInviter reads each of them.
    if (info->has("uid") && info->has("name") && info->has("server"))
        takeInviter(info);
    m_receiveCount = info->getInt("receiveCount");
    m_inviteInfo = info;
    m_inviteCount = std::min(info->getInt("inviteCount"), most);
    refreshReward(m_receiveCount);

    const bool isLinkedNow = isLinked();
    // Who has left by now must not wait: nothing would take the sign away.
    if (!m_hasInviter && isLinkedNow && isRunning())
    {
        FBUtilies::getAppRequestList();
        GameController::getInstance()->showWaitInterface();
        // getRequestFriends takes the sign away when the requests come; this timer does it after 5
        // seconds if they do not.
        scheduleOnce(&InviteForGiftView::removeWaitInterface, 5);
    }
    offerLogIn(!isLinkedNow);
}

void InviteForGiftView::removeWaitInterface(float /*seconds*/)
{
    GameController::getInstance()->removeWaitInterface();
}

void InviteForGiftView::takeInviter(const ValueDict* data)
{
    m_inviterUid = data->getText("uid");
    m_inviterName = data->getText("name");
    m_inviterServer = data->getText("server");
    // Set before the update below, which writes the name and server and swaps the panels only if
    // this is true.
    m_hasInviter = true;
    updateInviterInfo();
}

void InviteForGiftView::updateInviterInfo()
{
    if (m_hasInviter)
    {
        m_infoLabel4->setString(localText("105046") + plainLine(m_inviterName));
        m_infoLabel5->setString(localText("105047") + m_inviterServer);
    }
    // The labels are refreshed on every page, but the panels only on the gift page, so that
    // neither shows up over another one. onClickGiftBtn sets them again when the player returns.
    if (m_page != giftPage)
        return;
    m_infoGiftNode1->setVisible(!m_hasInviter);
    m_infoGiftNode2->setVisible(m_hasInviter);
}

void InviteForGiftView::onEnterClick(RefObject* /*sender*/, unsigned /*event*/)
{
    constexpr int lastYoungLevel = 5;
    // City level 5 still sends the code at once; from level 6 on the warning opens first and is
    // given enterCode and clearCode as its callbacks.
    if (FunBuildController::getInstance()->getMainCityLv() <= lastYoungLevel)
        return enterCode();
    openPopup(InviteWarningView::create(VoidCallback::create(this, &InviteForGiftView::enterCode),
                                        VoidCallback::create(this, &InviteForGiftView::clearCode)));
}

void InviteForGiftView::enterCode()
{
    const std::string code = m_codeEditBox->getText();
    // An empty box only brings a hint, and no request is sent.
    if (code.empty())
        return hint("105077");
    request(this, new InviteAcceptCommand(code))
        .waitOnScreen()
        .orElse(&InviteForGiftView::onCodeRefused)
        .then(&InviteForGiftView::onCodeCallBack);
}

void InviteForGiftView::clearCode()
{
    m_codeEditBox->setText("");
}

void InviteForGiftView::onCodeCallBack(ValueDict* inviter)
{
    // An answer without a uid names no inviter and leaves the view as it was.
    if (!inviter->getText("uid").empty())
        takeInviter(inviter);
}

/** Without a reply he keeps the code, to try again. */
void InviteForGiftView::onCodeRefused(RefObject* result)
{
    auto* outcome = dynamic_cast<NetResult*>(result);
    // A result of another type, or null, is passed on as a null dictionary and is meant to end as
    // an empty error, which leaves the typed code in place.
    const std::string error =
        CCCommonUtils::castDict(outcome ? outcome->getData() : nullptr)->getText("errorCode");
    if (error.empty())
        return;
    // The error code is itself the key of the text to show, as with the fixed key in enterCode.
    hint(error);
    clearCode();
}

/** A request of the social network was accepted instead. */
void InviteForGiftView::refreshData(RefObject* reply)
{
    const ValueDict* data = CCCommonUtils::castDict(reply);
    // A refusal shows the same fixed hint as an empty code, whatever the error was, and also ends
    // any waiting.
    if (data->has("errorCode"))
    {
        hint("105077");
        clearCode();
        GameController::getInstance()->removeWaitInterface();
    }
    else if (!data->getText("uid").empty())
        takeInviter(data);
}

void InviteForGiftView::onMailBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Name and uid are filled by takeInviter alone, so without an inviter there is nobody to write
    // to and the click does nothing.
    if (m_hasInviter)
        MailController::getInstance()->openMailDialogViewFirst(m_inviterName, m_inviterUid, "", 0);
}
