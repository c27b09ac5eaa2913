/*
 * Runs the popup of the gold mine: miners gather until it is full, a tap on the box digs, and a
 * waiting time follows. First the account is bound, or confirmed to be the bound one; bindSuccess
 * then asks for the friend lists and starts two checks that run once a second, one for the
 * friends' row and one for the mine. The friends' records and the server's are merged by id into
 * the row. A dig goes from onTapBox through digMineSuccess, the animations and the reward popup to
 * showCD, with the mine's check stopped on the way. The mine's numbers live in SocialController.
 */
#include "view/popup/facebook/BaoZangView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CCShake.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/ParticleFireAni.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/Joined.h"
#include "Ext/SocialAccount.h"
#include "Ext/SocialFriends.h"
#include "Net/command/GoldMineCommands.h"
#include "Net/command/RecordCommands.h"
#include "controller/ActivityController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/SocialController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "model/FBFriendInfo.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/facebook/BaoZangRewardView.h"
#include "view/popup/facebook/FBFriendCell.h"
#include "view/popup/facebook/FBHelpRecordView.h"
#include "view/popup/facebook/FBOpenBoxAni.h"
#include "view/popup/facebook/FacebookInviteView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/popup/offers/VipUtil.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
// The full bar; a share of 0.25 is drawn 102 wide.
constexpr float barWidth = 408;
constexpr int callForHelpRecord = 17; // a type of "stat.log"

SocialController* mine()
{
    return SocialController::getInstance();
}

void showTip(const std::string& text)
{
    openPopup(TipsView::create(text, 0));
}

void shake(const Bound<Node>& node, float duration, float strengthX, float strengthY)
{
    constexpr int shaking = 1;
    // Cut off, a shake would leave the node where it stands: with each quick tap a little further off.
    if (Action* running = node->getActionByTag(shaking))
        running->stop();
    node->stopAllActions();
    auto* action = CCShake::createWithStrength(duration, strengthX, strengthY);
    // By this tag the next call finds the shake that it has to stop.
    action->setTag(shaking);
    node->runAction(action);
}
} // namespace

// True while the help lies over the mine; the box, the level and the call for help then ignore
// taps. Being static, it outlives the popup and has to be reset when one opens or goes.
bool BaoZangView::s_tipFlag = false;

// The constructor and the destructor both walk this table, so a notice added here is also
// unsubscribed.
const BaoZangView::Notice BaoZangView::notices[] = {
    {FBUtilies::friendsList, &BaoZangView::afterGetFriendsInfo},
    {FBUtilies::loginSucess, &BaoZangView::loginSuccess},
    {"UserBindOK", &BaoZangView::bindSuccess},
    {SocialController::helpChange, &BaoZangView::faceHelpChange},
    {FBUtilies::feedDialogResult, &BaoZangView::requestShareHandle},
    {FBUtilies::requestUserId, &BaoZangView::FbRequestUserId},
    {FBUtilies::invitableFriends, &BaoZangView::getInviteFriends},
    {FBFriendCell::openInvitation, &BaoZangView::openInviteFriends},
    {"MFBAskForHelpResult", &BaoZangView::askForHelpHandle},
};

// The mode is set after init, which therefore can't depend on it. A mode of 1 opens the VIP view
// when the popup is destroyed.
BaoZangView* BaoZangView::create(int mode)
{
    auto* view = createWith<BaoZangView>(&BaoZangView::init);
    if (view)
        view->m_mode = mode;
    return view;
}

BaoZangView::BaoZangView()
{
    for (const Notice& notice : notices)
        CCSafeNotificationCenter::sharedNotificationCenter()->addObserver(this, notice.handler, notice.name);
}

BaoZangView::~BaoZangView()
{
    for (const Notice& notice : notices)
        CCSafeNotificationCenter::sharedNotificationCenter()->removeObserver(this, notice.name);
    s_tipFlag = false; // the friends of the other mine listen to it, too
    if (m_mode == 1)
        VipUtil::showVIPActiveView();
}

bool BaoZangView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    // The lists of an earlier opening go, in memory and in the stored defaults; otherwise
    // checkFriendsData would take the old text for a fresh answer.
    GlobalData::shared()->friendsInfo.clear();
    GlobalData::shared()->invitedFriends.clear();
    UserDefaults::shared()->setText(SocialFriends::installedKey, "");
    UserDefaults::shared()->setText("inviteFriendsInfo", "");
    UserDefaults::shared()->flush();
    useSheets(this, {207});
    loadLayout(this, "BaozangView");
    setTitleName(localText("107050"));
    const int added = static_cast<int>(stretchBG(m_viewBg));
    const float zoom = screenZoom(); // the help has a telephone's lengths
    m_introNode->setScale(zoom);
    // Divided by the zoom, the scaled node covers the background again: at a zoom of 2, a
    // background 1280 wide gives 640, which is also the width of the help's cover.
    m_introNode->setContentSize(
        {m_viewBg->getContentSize().width / zoom, m_viewBg->getContentSize().height / zoom});

    // The list asks m_displayList for its number and entries through these callbacks, so whoever
    // changes that array has to reload the list afterwards.
    m_tabView = ListView::in(
        m_friendNode, byScreen(Size(110, 155), Size(264, 279)), [this] { return m_displayList->count(); },
        [this](int i)
        {
            return m_tabView->cell<FBFriendCell>(static_cast<FBFriendInfo*>(m_displayList->get(i)),
                                                 m_friendNode.getObject());
        });
    m_tabView->setDirection(ScrollDirection::horizontal);
    m_tabView->setTouchPriority(1);
    touchesOnStage(this, 1, Swallow::no);

    arrange(added);
    setTexts();
    m_fireNode1->addChild(ParticleFireAni::create());
    m_fireNode2->addChild(ParticleFireAni::create());
    s_tipFlag = false;
    showBound();
    playTimeline("FadeIn", &BaoZangView::showFriendNode);
    scheduleOnce(&BaoZangView::delayShow, 0.1f);
    return true;
}

// Fits the parts to the stretched background. On a telephone the lower parts go down by the whole
// added height and the middle ones by half: 101 moves them by 101 and 50, since the half is a
// whole number.
void BaoZangView::arrange(int added)
{
    m_friendNode->moveBy(0, isHD() ? 10 : -20);
    if (isHD())
        return;
    for (const Bound<Node>& node : {m_buttomNode, m_helpNode, m_fbLoginNode})
        node->moveBy(0, -static_cast<float>(added));
    for (const Bound<Node>& node : {m_bgNode, m_lockNode})
        node->moveBy(0, -static_cast<float>(added / 2));
}

void BaoZangView::setTexts()
{
    CCCommonUtils::setButtonTitle(m_btnCallHelp, localText("107057"));
    CCCommonUtils::setButtonTitle(m_btnRecord, localText("107065"));
    m_loginDesc->setString(localText("107051"));
    // Tells how many miners are missing: with 3 of 8 places taken it says 5.
    m_helpDesc->setString(localText("107056", {std::to_string(mine()->xml_miner - mine()->miner)}));
    m_cdTxt->setString(localText("107063"));
    m_titleTxt->setString(localText("107050"));
    showProgress(mine()->getMinerShare());
    m_lvTxt->setString(std::to_string(mine()->miner) + "/" + std::to_string(mine()->xml_miner));
    CCCommonUtils::setButtonTitle(m_btnLv, localText("107005", {std::to_string(mine()->getShownLevel())}));
}

/** The popup as it opens, with a bound account or without. */
void BaoZangView::showBound()
{
    // A bound id still has to be compared with the account that is logged in. Until that is done
    // m_checkBoundId stays true, and logins are checked instead of bound.
    m_boundFbId = SocialAccount::boundId();
    m_checkBoundId = !m_boundFbId.empty();
    m_loginBtnTxt->setString(localText(m_checkBoundId ? "107001" : "105287"));
    CCCommonUtils::setNodeShow(false, 7, m_helpNode.getObject(), m_helpTipNode.getObject(),
                               m_btnCallHelp.getObject(), m_boxOpen.getObject(), m_btnRecord.getObject(),
                               m_lockNode.getObject(), m_fbLoginNode.getObject());
    CCCommonUtils::setNodeShow(true, 2, m_boxClose.getObject(), m_buttomNode.getObject());
    // With a session already open, the account's own id is requested, and FbRequestUserId carries
    // on from there. The login part stays hidden meanwhile.
    if (m_checkBoundId && FBUtilies::fbIsLogin())
    {
        GameController::getInstance()->showWaitInterface();
        FBUtilies::requestForMeInfo();
        return;
    }
    m_fbLoginNode->setVisible(true);
}

bool BaoZangView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_viewBg, m_titleTxt, m_lvTxt, m_progress, m_btnLv, m_FBInfoBtn, m_btnCallHelp, m_btnRecord,
                 m_helpBtn, m_friendNode, m_moveNode, m_buttomNode, m_bgNode, m_boxNode, m_boxOpen,
                 m_boxClose, m_boxEffectNode, m_clickRewardArea, m_helpNode, m_helpDesc, m_helpTipNode,
                 m_loginTipNode, m_fbLoginNode, m_loginDesc, m_loginBtnTxt, m_lockNode, m_cdTxt, m_timeTxt,
                 m_fireNode1, m_fireNode2, m_introNode);
}

ControlHandler BaoZangView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onFBInfoBtnClick", &BaoZangView::onFBInfoBtnClick)
        .does("onCallHelpClick", &BaoZangView::onCallHelpClick)
        .does("onRecordClick", &BaoZangView::onRecordClick)
        .does("onLoginClick", &BaoZangView::onLoginClick)
        .does("onHelpClick", &BaoZangView::onHelpClick);
}

void BaoZangView::onEnter()
{
    PopupBaseView::onEnter();
    UIComponent::getInstance()->showPopupView(HudModes::ownTitle, true);
}

void BaoZangView::onExit()
{
    // The popup can be closed while it still waits for the account's id, and the wait must not
    // stay on screen without it.
    GameController::getInstance()->removeWaitInterface();
    PopupBaseView::onExit();
}

// Runs shortly after opening. An account that is bound but not yet confirmed doesn't ask for lists
// here; confirmAccount leads to that later.
void BaoZangView::delayShow(float /*seconds*/)
{
    if (GlobalData::shared()->friendsInfo.empty() && !SocialAccount::boundId().empty() && !m_checkBoundId)
        askForLists();
    schedule(&BaoZangView::checkFriendsData, 1);
    checkFriendsData(0);
    // The row stays hidden until the opening timeline calls showFriendNode.
    m_friendNode->setVisible(false);
    // The check just made may have filled the row already; otherwise placeholders stand in for
    // friends.
    if (m_displayList->count() > 0)
        return;
    SocialFriends::addPlaceholders(m_displayList);
    m_tabView->reloadData();
}

void BaoZangView::showFriendNode()
{
    m_friendNode->setVisible(true);
}

// The account

void BaoZangView::onLoginClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // A session that is still open is ended first, so the login starts afresh.
    if (FBUtilies::fbIsLogin())
        FBUtilies::fbLogout();
    if (!SocialAccount::logIn())
        hint("107080");
}

void BaoZangView::loginSuccess(RefObject* /*object*/)
{
    scheduleOnce(&BaoZangView::delayUseData, 0.2f);
}

// Decides what a login means. Without a bound id to check, the account is bound now, and
// "UserBindOK" leads to bindSuccess. With one, the ids must agree: bound to 12, a login as 12 is
// confirmed and one as 34 is refused.
void BaoZangView::delayUseData(float /*seconds*/)
{
    const std::string id = SocialAccount::loggedInId();
    if (id.empty())
        return;
    if (!m_checkBoundId)
        SocialAccount::bind(this);
    else if (id == m_boundFbId)
        confirmAccount();
    else
        refuseAccount();
}

void BaoZangView::FbRequestUserId(RefObject* /*object*/)
{
    scheduleOnce(&BaoZangView::delayCheck, 0.4f);
}

// The id is read from the defaults, under the same key as the notice's name, and compared with the
// bound one. The wait ends whichever way that goes.
void BaoZangView::delayCheck(float /*seconds*/)
{
    GameController::getInstance()->removeWaitInterface();
    if (UserDefaults::shared()->getText(FBUtilies::requestUserId) == m_boundFbId)
        confirmAccount();
    else
        refuseAccount();
}

// Goes on as if the account had just been bound. The emptied text makes bindSuccess ask for the
// lists, unless this popup has done so before.
void BaoZangView::confirmAccount()
{
    GlobalData::shared()->friendsInfo.clear();
    m_checkBoundId = false;
    bindSuccess(nullptr);
}

/** Another account than the bound one, which stays. */
void BaoZangView::refuseAccount()
{
    // Stays set, so the next login is compared with the bound id again and not bound in its place.
    m_checkBoundId = true;
    hint("107078");
    FBUtilies::fbLogout();
}

// Reached by the notice of a new binding and directly from confirmAccount. It shows the parts for
// a bound account, or the login part if there is no bound id after all.
void BaoZangView::bindSuccess(RefObject* /*object*/)
{
    GameController::getInstance()->removeWaitInterface();
    const bool isBound = !SocialAccount::boundId().empty();
    m_lockNode->setVisible(false);
    CCCommonUtils::setNodeShow(isBound, 4, m_helpNode.getObject(), m_helpTipNode.getObject(),
                               m_buttomNode.getObject(), m_btnRecord.getObject());
    m_fbLoginNode->setVisible(!isBound);
    if (GlobalData::shared()->friendsInfo.empty())
        askForLists();
    // Both checks run every second from here on; the direct calls below spare the player the first
    // second of waiting.
    schedule(&BaoZangView::checkFriendsData, 1);
    schedule(&BaoZangView::checkBaoZang, 1);
    checkFriendsData(0);
    checkBaoZang(0);
}

// The friends' row

void BaoZangView::askForLists()
{
    // Both lists are requested once for each popup, although delayShow and bindSuccess can both
    // get here.
    if (m_friendsRequested)
        return;
    m_friendsRequested = true;
    FBUtilies::getFBFriendList();
    FBUtilies::inviteFriends();
}

/** The shell posts its notice without the list, which is looked for until it has come. */
void BaoZangView::checkFriendsData(float /*seconds*/)
{
    std::string& text = GlobalData::shared()->friendsInfo;
    text = UserDefaults::shared()->getText(SocialFriends::installedKey);
    // A list taken earlier ends the polling, but this last run still goes on and reads the text
    // once more.
    if (m_friendList->count() > 0)
        unschedule(&BaoZangView::checkFriendsData);
    ValueArray* friends = SocialFriends::installed(text, false);
    // While there are no friends yet, an empty list counts as no answer and the next second tries
    // again.
    const bool hadNone = m_friendList->count() == 0;
    if (!friends || (hadNone && friends->count() == 0))
        return;
    takeInstalled(friends);
    askForMines();
    refreshHelpData();
}

// Takes the list when the notice itself carries it. Without one it returns, and checkFriendsData
// goes on looking for the stored text.
void BaoZangView::afterGetFriendsInfo(RefObject* friends)
{
    GameController::getInstance()->removeWaitInterface();
    const auto* list = dynamic_cast<ValueArray*>(friends);
    if (!list)
        return;
    ValueArray* records = ValueArray::create();
    for (ValueDict* record : recordsOf(list))
    {
        // The flag is written into the record itself, not into a copy.
        record->set("flag", "1");
        records->add(record);
    }
    takeInstalled(records);
    askForMines();
    refreshHelpData();
    LOG_INFO("friends count=%d", list->count());
}

// Keeps the friends in two forms that must change together: the raw records for invitations and
// the mine request, and the infos that the row shows.
void BaoZangView::takeInstalled(ValueArray* friends)
{
    m_installData = friends;
    m_friendList = SocialFriends::infosOf(friends);
}

void BaoZangView::askForMines()
{
    std::vector<std::string> ids;
    for (const ValueDict* record : recordsOf(m_installData))
        ids.push_back(record->getText("id"));
    // The server is asked only while ActivityController holds no mine friends. They are kept there
    // and not in the popup, so a later opening can use them without a request.
    if (!ids.empty() && ActivityController::getInstance()->m_mineFriends->count() == 0)
        request(this, new FBMineFriendsCommand(joined(ids, ","))).then(&BaoZangView::updateServerData);
}

void BaoZangView::updateServerData(ValueDict* params)
{
    ActivityController::getInstance()->m_mineFriends->addAll(params->getArray("friendList"));
    refreshHelpData();
}

// Merges the server's records into the friends, matched by id. It runs after either side has
// arrived, so the order of the two answers doesn't matter.
void BaoZangView::refreshHelpData()
{
    for (const ValueDict* record : recordsOf(ActivityController::getInstance()->m_mineFriends))
    {
        const int help = record->getInt("help");
        for (RefObject* entry : *m_friendList)
        {
            auto* info = static_cast<FBFriendInfo*>(entry);
            // A record can't take back a call for help: after faceHelpChange has set 1, one that
            // says 0 is passed over for this friend, with its server and uid.
            if (info->fbId != record->getText("fId") || info->callHelp > help)
                continue;
            info->serverId = record->getInt("server");
            info->callHelp = help;
            info->gameUid = record->getText("gUid");
            break;
        }
    }
    showRow();
}

// A friend's state has changed: the first entry with that id is marked as calling, and the row is
// sorted anew. An unknown id changes nothing.
void BaoZangView::faceHelpChange(RefObject* caller)
{
    const std::string fbId = CCCommonUtils::castDict(caller)->getText("fId");
    for (RefObject* entry : *m_friendList)
    {
        auto* info = static_cast<FBFriendInfo*>(entry);
        if (info->fbId != fbId)
            continue;
        info->callHelp = 1;
        showRow();
        return;
    }
}

/** Who calls for help comes first. */
void BaoZangView::showRow()
{
    const auto helpOf = [this](int i) { return static_cast<FBFriendInfo*>(m_displayList->get(i))->callHelp; };
    // Taken before the array is emptied, to see below whether the length of the row has changed.
    const int shown = m_displayList->count();
    m_displayList->clear();
    m_displayList->addAll(m_friendList);
    // Each caller changes places with the first entry before it that doesn't call: 0, 1, 0, 1
    // becomes 1, 0, 0, 1 and then 1, 1, 0, 0. The others may lose their order by this.
    for (int k = 0; k < m_displayList->count(); ++k)
    {
        if (helpOf(k) != 1)
            continue;
        for (int m = 0; m < k; ++m)
        {
            if (helpOf(m) != 0)
                continue;
            m_displayList->exchange(k, m);
            break;
        }
    }
    SocialFriends::addPlaceholders(m_displayList);
    // A row of the same length can be refreshed in place; another length needs the full reload.
    if (m_displayList->count() == shown)
        m_tabView->reloadInPlace();
    else
        m_tabView->reloadData();
}

// Emptied first, so a repeated notice doesn't double the friends. If the notice brings no list,
// the stored text is read a little later.
void BaoZangView::getInviteFriends(RefObject* friends)
{
    m_inviteData->clear();
    if (const auto* list = dynamic_cast<ValueArray*>(friends))
        m_inviteData->addAll(list);
    else
        scheduleOnce(&BaoZangView::delayParseInvite, 0.2f);
}

void BaoZangView::delayParseInvite(float /*seconds*/)
{
    std::string& text = GlobalData::shared()->invitedFriends;
    text = UserDefaults::shared()->getText(SocialFriends::invitableKey);
    if (const ValueArray* friends = SocialFriends::invitable(text))
        m_inviteData->addAll(friends);
}

void BaoZangView::onCallHelpClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!s_tipFlag)
        openInviteFriends(nullptr);
}

// Serves the button, and the notice from a friend's cell as well. The two lists are joined in a
// new array, so neither source is changed.
void BaoZangView::openInviteFriends(RefObject* /*object*/)
{
    ValueArray* friends = ValueArray::create();
    friends->addAll(m_inviteData);
    friends->addAll(m_installData);
    // With nobody to choose from, the request goes out with an empty list instead of opening the
    // selection.
    if (friends->count() == 0)
        FBUtilies::postFBSelectedFriendList(friends, localText("107077"), "0");
    else if (auto* view = FacebookInviteView::create(friends, "2"))
        openPanel(view);
    mine()->call = 1;
    if (!m_callHelpSent)
        callForHelp();
}

/** Once while the popup is open, also when no friend has the game. */
void BaoZangView::callForHelp()
{
    std::vector<std::string> uids, servers;
    for (RefObject* entry : *m_friendList)
    {
        const auto* info = static_cast<FBFriendInfo*>(entry);
        // The uid comes from the server's record. Without it the friend is left out of both lists,
        // because they belong together by position: uids "a|b" go with servers "3|7".
        if (info->gameUid.empty())
            continue;
        uids.push_back(info->gameUid);
        servers.push_back(std::to_string(info->serverId));
    }
    (new FBMineCallHelpCommand(joined(uids, "|"), joined(servers, "|"), SocialAccount::boundName()))
        ->sendAndRelease();
    m_callHelpSent = true;
}

void BaoZangView::requestShareHandle(RefObject* /*object*/)
{
    scheduleOnce(&BaoZangView::showTipHandle, 0.1f);
}

void BaoZangView::askForHelpHandle(RefObject* /*object*/)
{
    showTipHandle(0);
}

// Both notices of a sent request end here, one after a short delay and one at once: the player
// gets a hint and the call for help is recorded.
void BaoZangView::showTipHandle(float /*seconds*/)
{
    hint("107081");
    (new DataRecordCommand(callForHelpRecord, ValueArray::create(), ValueArray::create()))->sendAndRelease();
}

// The mine

void BaoZangView::showProgress(float share)
{
    m_progress->setContentSize({barWidth * share, 22});
}

// The mine's tick. It first serves the waiting time, then stops for anyone not linked, and
// otherwise shows the miners and opens the box when the mine is full.
void BaoZangView::checkBaoZang(float /*seconds*/)
{
    // Counts the box's lock down by one for each run. It may go below 0; taps are allowed from 0
    // on.
    --m_touchLock;
    const double left = mine()->mineTime - worldTime();
    const bool isLinked = !SocialAccount::boundId().empty() && FBUtilies::fbIsLogin();
    // Who isn't logged in sees it only after a dig.
    m_lockNode->setVisible(left > 0 && (isLinked || m_lockNode->isVisible()));
    if (left > 0)
        m_timeTxt->setString(CC_SECTOA(static_cast<int>(left)));
    if (!isLinked)
        return;
    if (left > 0)
    {
        // Nobody can help during the waiting time, so the texts about missing miners are hidden.
        CCCommonUtils::setNodeShow(false, 2, m_helpNode.getObject(), m_helpTipNode.getObject());
        return;
    }
    if (m_fbLoginNode->isVisible())
        return;
    const int places = mine()->xml_miner;
    const int missing = places - mine()->miner;
    showProgress(mine()->getMinerShare());
    // More miners than places are shown as a full mine: 9 of 8 reads 8/8.
    m_lvTxt->setString(std::to_string(std::min(mine()->miner, places)) + "/" + std::to_string(places));
    CCCommonUtils::setNodeShow(true, 3, m_buttomNode.getObject(), m_helpNode.getObject(),
                               m_helpTipNode.getObject());
    if (mine()->isFull())
    {
        m_boxOpen->setVisible(true);
        m_boxClose->setVisible(false);
        m_helpDesc->setString(localText("107058"));
    }
    else
    {
        m_helpDesc->setString(localText("107056", {std::to_string(missing)}));
    }
    // A full mine needs no more callers, so the button goes.
    m_btnCallHelp->setVisible(missing > 0);
}

void BaoZangView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (s_tipFlag)
        return;
    if (isTouchInside(m_btnLv, touch))
        showLevel();
    // The lock holds for the box alone; the level can be tapped meanwhile.
    if (m_touchLock <= 0 && isTouchInside(m_clickRewardArea, touch))
        onTapBox();
}

void BaoZangView::showLevel()
{
    showTip(localText("107055") + "\n" +
            localText("107006", {std::to_string(mine()->exp), std::to_string(mine()->xml_exp)}));
}

void BaoZangView::onTapBox()
{
    if (!mine()->isFull())
    {
        shake(m_loginTipNode, 0.7f, 8, 2);
        shake(m_helpTipNode, 0.7f, 8, 2);
        shake(m_boxNode, 0.7f, 8, 8);
        // A mine that isn't full just shakes; the next tick, at most about a second away, allows
        // another tap.
        m_touchLock = 1;
        return;
    }
    request(this, new FBMineDigCommand())
        .waitOnScreen()
        .orElse(&BaoZangView::digFail)
        .then(&BaoZangView::digMineSuccess);
    // The miners are remembered and taken at once, so another tap doesn't find them still there
    // while the reply is awaited; digFail needs the number to put them back.
    m_sentMiners = mine()->miner;
    mine()->miner = 0;
    // Holds the box for four ticks, unless the successful reply releases it earlier.
    m_touchLock = 4;
    shake(m_boxNode, 0.4f, 8, 8);
}

/** After a refusal the miners are still there; after a time-out only the server knows. */
void BaoZangView::digFail(RefObject* told)
{
    auto* result = dynamic_cast<NetResult*>(told);
    // The old number returns only while the count is still 0, so miners that have been set since
    // are not overwritten.
    if (result && result->getErrorCode() != NetResult::noReply && mine()->miner == 0)
        mine()->miner = m_sentMiners;
}

// Takes over the mine's new state and starts the show: the box jumps and opens, then comes the
// badge if there is a multiple, then the reward popup, and at last showCD.
void BaoZangView::digMineSuccess(ValueDict* params)
{
    m_touchLock = 0;
    // Kept for the reward popup, which opens only after the animations.
    m_digReply = params;
    mine()->parse(params->getDict("userMine"));
    const ValueDict* gold = params->getDict("gold");
    // Without gold the multiple is 0, which playRewardAni treats like 1: no badge.
    m_multiple = gold ? gold->getInt("multiple") : 0;

    // The tick would change the lock, the box and the texts in the middle of the animation; showCD
    // starts it again.
    unschedule(&BaoZangView::checkBaoZang);
    m_boxOpen->setVisible(true);
    CCCommonUtils::setNodeShow(false, 3, m_boxClose.getObject(), m_helpNode.getObject(),
                               m_helpTipNode.getObject());
    m_boxNode->stopAllActions();
    m_boxNode->runAction(Sequence::create(ScaleTo::create(0.07f, 1, 1.5f), ScaleTo::create(0.08f, 1, 0.8f),
                                          ScaleTo::create(0.05f, 1, 1), DelayTime::create(0.15f)));
    addChild(FBOpenBoxAni::create(m_multiple));
    scheduleOnce(&BaoZangView::playRewardAni, 0.2f);
}

// Without a multiple the reward follows after 1.2 seconds. Otherwise a badge drops from 15 times
// its size, and playParAni takes over when it lands.
void BaoZangView::playRewardAni(float /*seconds*/)
{
    if (m_multiple < 2)
    {
        scheduleOnce(&BaoZangView::openRewardView, 1.2f);
        return;
    }
    Sprite* badge =
        CCLoadSprite::createSprite(("scrifice_hint_" + std::to_string(m_multiple) + ".png").c_str());
    badge->setScale(15);
    m_boxEffectNode->addChild(badge);
    // From the landing the badge needs 0.07 + 0.06 + 0.15 + 0.15 + 0.5 + 0.5 = 1.43 seconds to
    // bounce, rest and fade, so it is gone just before the reward opens at 1.5. Whoever changes
    // one time has to check the other.
    badge->runAction(Sequence::create(
        ScaleTo::create(0.7f, 1, 1.4f), VoidCallback::create(this, &BaoZangView::playParAni),
        ScaleTo::create(0.07f, 1, 0.8f), ScaleTo::create(0.06f, 1, 1.3f), ScaleTo::create(0.15f, 1, 0.7f),
        ScaleTo::create(0.15f, 1, 1), DelayTime::create(0.5f), FadeOut::create(0.5f)));
}

void BaoZangView::playParAni()
{
    addParticles(m_boxEffectNode, "ScienceOut_", 8);
    // The tenfold reward gets further effects on top.
    if (m_multiple == 10)
    {
        addParticles(m_boxEffectNode, {"LevelUp_1", "LevelUp_3"});
    }
    scheduleOnce(&BaoZangView::openRewardView, 1.5f);
}

void BaoZangView::openRewardView(float /*seconds*/)
{
    openPopup(BaoZangRewardView::create(m_digReply));
    // Stopped again, because a bindSuccess during the animation would have restarted the tick.
    unschedule(&BaoZangView::checkBaoZang);
    scheduleOnce(&BaoZangView::showCD, 2.4f);
}

// Turns the mine to its waiting time behind the reward popup. The bar and its label now tell of
// experience and level, until the tick shows the miners again.
void BaoZangView::showCD(float /*seconds*/)
{
    showProgress(mine()->getExpShare());
    m_lvTxt->setString(localText("107005", {std::to_string(mine()->getShownLevel())}));
    // The lock has to be visible before checkBaoZang runs: for a player who isn't logged in, the
    // tick keeps a lock that is shown but doesn't show one itself.
    CCCommonUtils::setNodeShow(true, 2, m_lockNode.getObject(), m_boxClose.getObject());
    m_boxOpen->setVisible(false);
    schedule(&BaoZangView::checkBaoZang, 1);
    checkBaoZang(0);
}

void BaoZangView::onFBInfoBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    showTip(localText("107014"));
}

void BaoZangView::onRecordClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(FBHelpRecordView::create());
}
