/*
 * Shows the gold in the bag, the earlier awards and, to a player logged in to Facebook, an offer
 * to ask friends for help. init fills the texts and starts two friend requests. Their answers come
 * as notifications; takeFriends turns each into a list, and addFriends chooses from both.
 * checkFriend looks every half second whether two answers are in and then shows the check box. The
 * OK button collects the gold and, if the box is still ticked, sends the request.
 */
#include "view/titans/QBTitansAwardUI.h"

#include "BuildSettings.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/TitansCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/RewardController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/files/JsonItem.h"
#include "engine/files/UserDefaults.h"
#include "model/FBFriendInfo.h"
#include "model/FriendChoice.h"
#include "model/GlobalData.h"
#include "scene/cropscene/CameraScene.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"
#include "view/titans/QBTitansModel.h"
#include "view/utils/ui/QBTouchEventUtils.h"

namespace
{
QBTitansModel* model()
{
    return QBTitansModel::shared();
}

CCSafeNotificationCenter* center()
{
    return CCSafeNotificationCenter::sharedNotificationCenter();
}
} // namespace

// An earlier award

QBTitansAwardCell* QBTitansAwardCell::create(int index)
{
    return createWith<QBTitansAwardCell>(&QBTitansAwardCell::init, index);
}

bool QBTitansAwardCell::init(int index)
{
    loadSheets({11});
    setContentSize({Director::shared()->getWinSize().width, 100});
    CCBLoadFile("titans/QBTitanAwardCell", this, this);
    setData(index);
    return true;
}

bool QBTitansAwardCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_nameTxt, m_goldTxt);
}

void QBTitansAwardCell::onEnter()
{
    TableViewCell::onEnter();
    const auto& awards = model()->awardHistory;
    // The index is checked against the history at each entry; outside it the labels stay as they
    // are.
    if (getTag() < 0 || getTag() >= std::ssize(awards))
        return;
    const auto& [time, gold] = awards[getTag()];
    m_nameTxt->setString(CCCommonUtils::timeStampToDate(time));
    m_goldTxt->setString(localText("101313") + " " + CC_ITOA(gold));
}

// The bag

QBTitansAwardUI* QBTitansAwardUI::create()
{
    return createWith<QBTitansAwardUI>(&QBTitansAwardUI::init);
}

// The observers are added before init runs, because init already asks for the friends and an
// answer has to find them in place.
QBTitansAwardUI::QBTitansAwardUI()
{
    center()->addObserver(this, &QBTitansAwardUI::afterGetFriendsInfo, FBUtilies::friendsList);
    center()->addObserver(this, &QBTitansAwardUI::getInviteFriends, FBUtilies::invitableFriends);
}

// Takes off both names that the constructor added; a further observer there needs its line here.
QBTitansAwardUI::~QBTitansAwardUI()
{
    center()->removeObserver(this, FBUtilies::friendsList);
    center()->removeObserver(this, FBUtilies::invitableFriends);
}

bool QBTitansAwardUI::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "titans/TitansView_02", Director::shared()->getWinSize());
    m_pLblAwardTitle->setString(localText("10017000"));
    m_LbRewardText->setString(localText("161014"));
    m_LbRewardText_rest->setString(localText("161015"));
    initFBdata();
    CCCommonUtils::setButtonTitle(m_pBtnOK, localText("161009"));
    m_pLblAward->setString(CC_ITOA(model()->getAwardMoney()));
    updateButton();
    m_friendTxt->setString(localText("111064"));
    m_pLblAwardNo->setString(localText("138130"));
    m_pLblAwardNo->setVisible(false);

    // The cell function goes through m_table, which is set only when ListView::in has returned, so
    // no row may be made before that.
    m_table = ListView::in(
        m_infoList, {350, 60}, [] { return model()->awardHistory.size(); },
        [this](int i) { return m_table->cell<QBTitansAwardCell>(i); });
    m_table->setTouchPriority(1);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool QBTitansAwardUI::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_pLblAwardTitle, m_LbRewardText, m_pLblAward, m_LbRewardText_rest, m_pLblAward_rest,
                 m_pBtnOK, m_pLblAwardNo, m_infoList, m_icon, m_getAwardNode, m_friendNode, m_friendTxt,
                 m_NodeShareCheck, m_selectBtn, m_selectSpr, m_tipTxt3, m_NodeWait, m_TouchNode, m_GoldIcon2,
                 m_NodeBX, m_ImgBaoxiang, m_ImgBaoxiangBG, m_rightUpLine, m_leftUpLine);
}

ControlHandler QBTitansAwardUI::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("keyPressedBtnOK", &QBTitansAwardUI::onBtnkOKClick)
        .does("onSelectClick", &QBTitansAwardUI::onSelectClick);
}

void QBTitansAwardUI::onEnter()
{
    PopupBaseView::onEnter();
    // Refreshed together with the rows at each entry, so the text for an empty list and the list
    // itself agree.
    m_pLblAwardNo->setVisible(model()->awardHistory.empty());
    m_table->reloadData();
}

// Asking for "reward" has an effect: it starts the tutorial state, which enables the OK button
// even with no gold. Other names give null and change nothing.
Node* QBTitansAwardUI::getGuideNode(const std::string& name)
{
    if (name != "reward")
        return nullptr;
    m_inTutorial = true;
    updateButton();
    return m_getAwardNode;
}

void QBTitansAwardUI::updateButton()
{
    m_pBtnOK->setEnabled(model()->getAwardMoney() >= 1 || m_inTutorial);
}

// A touch beside all these parts closes the popup as soon as the finger goes down. A new part that
// should take touches must join the list, or touching it closes the popup.
bool QBTitansAwardUI::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    bool isInside = QBTouchEventUtils::hitTest(m_pBtnOK, touch);
    for (Node* part : partsOf(m_friendNode, m_selectBtn, m_TouchNode, m_infoList, m_getAwardNode))
        isInside = isInside || isTouchInside(part, touch);
    if (!isInside)
        closeSelf();
    return true;
}

void QBTitansAwardUI::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!m_inTutorial || !isTouchInside(m_getAwardNode, touch))
        return;
    // Cleared first, so the step is told once. The button is not updated here and keeps its state
    // for the click.
    m_inTutorial = false;
    tellGuide("TITAN_reward");
}

void QBTitansAwardUI::onBtnkOKClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // closeSelf may drop the last reference from outside, and fbshare still reads members after
    // it.
    const KeepAlive keepAlive(this);
    // In the tutorial the button also works with 0 gold. Then no command is sent, but the icons
    // fly and the popup closes all the same.
    if (model()->getAwardMoney() > 0)
        (new QBTitansAwardCommand)->sendAndRelease();
    // Before closeSelf, since the flight starts from where the icon stands on the screen.
    flyIcon();
    closeSelf();
    fbshare(); // last: the way out forgets that the player is on another page
}

void QBTitansAwardUI::flyIcon()
{
    const Node* parent = m_icon->getParent();
    if (!parent)
        return;
    // The icon's position is relative to its parent, so it is the parent that converts it.
    const Point start = CameraScene::fromTop(parent->convertToWorldSpace(m_icon->getPosition()));
    const float stretch = screenZoom();
    // The goal is scaled like the screen: a zoom of 2 makes it (1180, -80).
    CameraScene::sendIcons(start, Point(590, -40) * stretch, RewardController::gold, "Gold", 5, 10);
}

// Friends

void QBTitansAwardUI::initFBdata()
{
    m_installFriends = ValueArray::create();
    m_inviteFriends = ValueArray::create();
    m_chosenFriends = ValueArray::create();
    m_tipTxt3->setString("");
    m_friendReplies = 0;
    m_NodeShareCheck->setVisible(false);
    m_selectSpr->setVisible(false);
    m_selectBtn->setEnabled(false);
    // Without a login or a stored user id the friends' part is hidden, and neither the requests
    // nor the timer start.
    if (!FBUtilies::fbIsLogin() || UserDefaults::shared()->getText("facebookUserID").empty())
    {
        m_friendNode->setVisible(false);
        return;
    }
    if (m_NodeWait)
        m_wait.showOn(m_NodeWait, 64);
    unschedule(&QBTitansAwardUI::checkFriend);
    schedule(&QBTitansAwardUI::checkFriend, 0.5f);
    FBUtilies::getFBFriendList();
    FBUtilies::inviteFriends();
}

void QBTitansAwardUI::afterGetFriendsInfo(RefObject* /*object*/)
{
    takeFriends("installFriendsInfo", GlobalData::shared()->friendsInfo, m_installFriends);
}

void QBTitansAwardUI::getInviteFriends(RefObject* /*object*/)
{
    takeFriends("inviteFriends", GlobalData::shared()->invitedFriends, m_inviteFriends);
}

// The notification's object is not used: the answer lies in the user defaults under key, as a JSON
// array of people. The raw text also goes to copy, which is a field of GlobalData.
void QBTitansAwardUI::takeFriends(const char* key, std::string& copy, ValueArray* list)
{
    if (const std::string text = UserDefaults::shared()->getText(key); !text.empty())
    {
        copy = text;
        const JsonRoot people = JsonItem::parse(text);
        // Text that is no array ends the loop before its first round.
        for (int i = 0; JsonItem::isArray(people) && i < JsonItem::getSize(people); ++i)
        {
            const JsonItem* person = JsonItem::getItem(people, i);
            const std::string id = JsonItem::getText(person, "id");
            // The id is needed for the picture's address and for the request, so a person without
            // one is left out.
            if (id.empty())
                continue;
            FBFriendInfo* made = FBFriendInfo::create();
            made->fbId = id;
            made->name = JsonItem::getText(person, "name");
            made->pictureUrl = std::string(BuildSettings::socialUrl) + "/" + id + "/picture?type=square";
            // Chosen from the start; fbshare passes over whoever is not selected.
            made->selected = true;
            list->add(made);
        }
    }
    // Runs after each answer, so the first choice may see one list still empty and the second can
    // draw on both.
    addFriends();
    // An empty answer counts too, or checkFriend would go on waiting for it.
    ++m_friendReplies;
}

void QBTitansAwardUI::addFriends()
{
    constexpr FriendChoice rule{
        .mostInstalled = 12, .mostInvitable = 6, .drawsOfInstalled = 50, .drawsOfInvitable = 50};
    rule.choose(m_installFriends, m_inviteFriends, m_chosenFriends);
}

/** Until both lists have come. */
void QBTitansAwardUI::checkFriend(float /*seconds*/)
{
    if (m_friendReplies < 2)
        return;
    // Stopped before the checks below, which may return early; the work is done once.
    unschedule(&QBTitansAwardUI::checkFriend);
    // The sign must have stood until now. If there was no m_NodeWait to show it on, or it has gone
    // since, the check box stays hidden.
    if (!m_wait.isShown())
        return;
    m_wait.remove();
    // With nobody to ask, the box stays hidden and disabled.
    if (m_chosenFriends->count() == 0)
        return;
    m_NodeShareCheck->setVisible(true);
    m_selectSpr->setVisible(true);
    m_selectBtn->setEnabled(true);
}

void QBTitansAwardUI::onSelectClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Ticking works at once. Taking the tick away asks first, and only yesFuns does it.
    if (!m_selectSpr->isVisible())
    {
        m_selectSpr->setVisible(true);
        return;
    }
    YesNoDialog* question = YesNoDialog::showVariableTitle(
        localText("161117"), VoidCallback::create(this, &QBTitansAwardUI::yesFuns), localText("111066"));
    // With no dialog there is no question, and the tick stays.
    if (!question)
        return;
    question->setNoButtonTitle(localText("111065"));
    question->showCancelButton();
}

void QBTitansAwardUI::yesFuns()
{
    m_selectSpr->setVisible(false);
}

/** Asks the chosen friends for their help, when the player wants it. */
void QBTitansAwardUI::fbshare()
{
    // The tick's visibility is itself the player's answer. initFBdata hides it, so closing before
    // the friends have come sends nothing.
    if (m_chosenFriends->count() == 0 || !m_selectSpr->isVisible())
        return;
    // Asked again, because the login may have ended since initFBdata looked.
    if (!FBUtilies::fbIsLogin() || UserDefaults::shared()->getText("facebookUserID").empty())
        return;
    const char* textId = "111062";
    std::string message = localText(textId);
    // textId changes along with the message, so the log below names the text that was really sent.
    if (message.empty())
        message = localText(textId = "107077");
    ValueArray* ids = ValueArray::create();
    // The cast rests on takeFriends, which puts only FBFriendInfo objects into the lists that the
    // choice is made from.
    for (RefObject* element : *m_chosenFriends)
        if (const auto* person = static_cast<FBFriendInfo*>(element); person->selected)
            ids->add(person->fbId);
    FBUtilies::postFBSelectedFriendList(ids, message, "1");
    FBUtilies::appEventShareLog(std::to_string(player().serverId), player().level,
                                FunBuildController::getInstance()->getMainCityLv(), textId);
}
