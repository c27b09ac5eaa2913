/*
 * Lists the players matched for stealing or supporting and lets the user pick one. The rows are
 * read from the controller's vectors by action type, and a wait sign covers the time until the
 * updateMatchedUsers notice makes refreshTableView reload the list. A row's button sends
 * DragonActionSelect with the dragon, the target and the type. Leaving without a choice passes
 * through staysToAsk, which puts a question first; giveUp then closes the popup and reports the
 * uuid that init left in the controller.
 */
#include "view/popup/TrainDragon/DragonActionView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ResourcePicture.h"
#include "Net/command/DragonTurntableCommands.h"
#include "controller/DragonTurntableController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/NameAndPortrait.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

namespace
{
using Wheel = DragonTurntableController;

// Returns a reference to the controller's own vector, so each call sees its present content
// without a copy. The empty vector is static because a reference to it must stay valid after the
// return, for types that are neither steal nor support.
const Wheel::MatchedUsers& usersFor(int type)
{
    static const Wheel::MatchedUsers nobody;
    const Wheel* wheel = Wheel::getInstance();
    return type == Wheel::steal     ? wheel->m_stealUsers
           : type == Wheel::support ? wheel->m_supportUsers
                                    : nobody;
}
} // namespace

// Defined here and not in the header, where ListView is merely declared: the smart pointer members
// are built and destroyed with the full types in view.
DragonActionView::DragonActionView() = default;
DragonActionView::~DragonActionView() = default;

DragonActionView* DragonActionView::create(int type, const std::string& dragonUuid)
{
    // The cast picks the overload with two arguments, since the class also keeps the inherited
    // init visible.
    return createWith<DragonActionView>(
        static_cast<bool (DragonActionView::*)(int, const std::string&)>(&DragonActionView::init), type,
        dragonUuid);
}

bool DragonActionView::init(int type, const std::string& dragonUuid)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadSheets({507, 305, 1});
    // Sheet 1 is loaded above but is not in this list, so its release is not tied to the popup.
    releaseSheetsWith(this, {507, 305});
    loadLayout(this, "DragonActionView");
    m_mainNode->setPositionY(Director::shared()->getWinSize().height / 2);
    m_actionType = type;
    // Kept in the controller as well as here, because giveUp reads it from there after the popup
    // has closed.
    m_dragonUuid = Wheel::getInstance()->m_giveUpUuid = dragonUuid; // whichever way the player leaves
    if (type == Wheel::steal || type == Wheel::support)
    {
        m_titleLabel->setString(localText(type == Wheel::steal ? "180043" : "180045"));
        m_tips->setString(localText(type == Wheel::steal ? "180091" : "180093"));
    }
    // The text is ready but hidden: an empty list means nothing until the server has answered.
    // refreshTableView shows it if there is still nobody.
    m_tips->setVisible(false);
    // Both callbacks look the users up when they run, not when the list is made, so a plain
    // reloadData is enough after the controller's vectors change.
    m_list = ListView::in(
        m_listNode, {570, 130}, [type] { return usersFor(type).size(); },
        [this](int i)
        { return m_list->cell<DragonActionCell>(usersFor(m_actionType)[i], m_actionType, m_dragonUuid); });
    m_list->setTouchPriority(1);
    m_list->reloadData();
    observeOnStage(this, Wheel::updateMatchedUsers, &DragonActionView::refreshTableView);
    GameController::getInstance()->showWaitInterface();
    // Takes the wait sign away when the popup leaves the stage, so it does not linger if the
    // player leaves before the notice comes.
    whileOnStage([] {}, [] { GameController::getInstance()->removeWaitInterface(); });
    return true;
}

bool DragonActionView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_mainNode, m_listNode, m_titleLabel, m_tips);
}

ControlHandler DragonActionView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCloseClick", &DragonActionView::onBtnClose);
}

void DragonActionView::refreshTableView(RefObject* /*object*/)
{
    if (usersFor(m_actionType).empty())
        m_tips->setVisible(true);
    m_list->reloadData();
    GameController::getInstance()->removeWaitInterface();
}

void DragonActionView::onBtnClose(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

// True keeps the popup open while the question is on screen. Once giveUp has set m_isGivenUp the
// answer is false, so the player is not asked a second time.
bool DragonActionView::staysToAsk()
{
    if (m_isGivenUp)
        return false;
    YesNoDialog* question =
        YesNoDialog::show(localText("180089"), VoidCallback::create(this, &DragonActionView::giveUp));
    if (question)
    {
        question->setYesButtonTitle(localText("110031"));
        question->setNoButtonTitle(localText("115021"));
        question->showCancelButton();
    }
    return true;
}

// The flag is set before closeSelf so that staysToAsk lets the popup go. After closeSelf no member
// of the popup is used: the uuid comes from the controller, which outlasts it.
void DragonActionView::giveUp()
{
    m_isGivenUp = true;
    closeSelf();
    Wheel* wheel = Wheel::getInstance();
    (new DragonActionGivenUp(wheel->m_giveUpUuid))->sendAndRelease();
    wheel->m_hasLastAward = false;
}

// A row

DragonActionCell* DragonActionCell::create(MatchedUserInfo* user, int type, const std::string& dragonUuid)
{
    return createWith<DragonActionCell>(
        static_cast<bool (DragonActionCell::*)(MatchedUserInfo*, int, const std::string&)>(
            &DragonActionCell::init),
        user, type, dragonUuid);
}

bool DragonActionCell::init(MatchedUserInfo* user, int type, const std::string& dragonUuid)
{
    useSheets(this, {507, 305});
    loadLayout(this, "DragonActionCell02");
    setData(user, type, dragonUuid);
    return true;
}

bool DragonActionCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_allianceName, m_distance, m_lvLabel, m_iconNode, m_btn, m_rewardNode1, m_rewardNode2,
                 m_arrowSpr, m_node2);
}

ControlHandler DragonActionCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name).does("onBtnClick", &DragonActionCell::onBtnClick);
}

// Without a user the row is left as it was. In a new row m_targetUid is then still empty, and
// onBtnClick sends nothing.
void DragonActionCell::setData(MatchedUserInfo* user, int type, const std::string& dragonUuid)
{
    if (!user)
        return;
    m_actionType = type;
    m_dragonUuid = dragonUuid;
    m_targetUid = user->uid;
    m_targetPointId = user->pointId;

    // Old children are removed first, here and in the reward holder, so that filling a row again
    // does not stack pictures.
    m_iconNode->removeAllChildren();
    // The user's picture is named without its extension: "abc" loads "abc.png". An empty name
    // falls back to the guide's portrait.
    Sprite* portrait =
        CCLoadSprite::createSprite(user->pic.empty() ? "guidePlayerIcon.png" : user->pic + ".png");
    if (user->pic.empty())
        portrait->setScale(0.7f);
    m_iconNode->addChild(CCCommonUtils::setSpriteMaxSize(portrait, 100));
    if (type == Wheel::steal)
    {
        // The type is fixed for the whole popup, so rows for stealing hide these for good and
        // nothing shows them again.
        m_node2->setVisible(false);
        m_arrowSpr->setVisible(false);
    }
    m_allianceName->setString(nameWithAlliance(user->abbr, user->name));
    // The point id is turned into map coordinates first, because the distance is measured from a
    // point.
    const Point place = WorldController::getPointByIndex(user->pointId);
    m_distance->setString(
        std::string(CC_ITOA(WorldController::getInstance()->getDistance(place, true, true))) + "km");
    m_lvLabel->setString(std::to_string(user->level));

    // Each type has its own holder. Stealing shows just the resource's picture in the first; every
    // other type uses the second and adds the amount 30 units below the holder's origin.
    Node* holder = type == Wheel::steal ? m_rewardNode1.operator->() : m_rewardNode2.operator->();
    holder->removeAllChildren();
    holder->addChild(CCLoadSprite::createSprite(resourcePicture(user->rType)));
    if (type != Wheel::steal)
    {
        CCLabelQJ* amount = CCLabelQJ::create(user->num, 21);
        amount->setColor({0, 255, 18});
        amount->setAnchorPoint({0.5f, 0.5f});
        amount->setPositionY(-30);
        holder->addChild(amount);
    }
    CCCommonUtils::setButtonTitle(m_btn, localText(type == Wheel::steal ? "180044" : "180046"));
}

void DragonActionCell::onBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // An empty uid means that setData never got a user, so there is no target to send.
    if (!m_targetUid.empty())
        (new DragonActionSelect(m_dragonUuid, m_targetUid, m_targetPointId, m_actionType))->sendAndRelease();
}
