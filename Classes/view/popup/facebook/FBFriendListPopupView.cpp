/*
 * Fills one popup in two modes: one lists the network's friends who can be invited, the other
 * lists gifts of energy to collect, followed by game friends to send energy to. Opening it puts up
 * the wait sign and starts observers and a tick. The lists that arrive go into three arrays, and
 * the table asks countRows and rowAt what to draw from them. A row gets one of three kinds of data
 * and its buttons act on that entry, while the popup's own buttons act on a whole array.
 */
#include "view/popup/facebook/FBFriendListPopupView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/Joined.h"
#include "Ext/SocialFriends.h"
#include "Net/command/TitanEnergyCommands.h"
#include "controller/FriendsController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "engine/base/Log.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Sheets.h"

namespace
{
/** The network's dialog asks them to join; how that ends decides on the award for inviting all. */
void inviteToTitans(const ValueArray* ids, bool all)
{
    constexpr const char* titansRequest = "3";
    FBUtilies::postFBSelectedFriendList(ids, localText("111062"), titansRequest);
    // The flag is read in updateInviteAllBtnState, when the network reports back. An invitation to
    // one friend sets it to false, so the latest invitation decides about the award.
    FriendsController::getInstance()->m_invitedAllFBFriends = all;
}

// A friend passes with one of three relations, both ids filled in and the player's own server. A
// star friend on server 7 is left out for a player on server 8.
bool canGetEnergy(const FriendInfo* info)
{
    const bool isFriend = info->relation == FriendInfo::normalFriend ||
                          info->relation == FriendInfo::starFriend || info->relation == FriendInfo::recruited;
    return isFriend && !info->uid.empty() && !info->fbid.empty() && info->serverId == player().serverId;
}
} // namespace

// A row

FBFriendListCell* FBFriendListCell::create(FBFriendInfo* social, FriendInfo* game, FriendEnergyInfo* gift)
{
    return createWith<FBFriendListCell>(&FBFriendListCell::init, social, game, gift);
}

bool FBFriendListCell::init(FBFriendInfo* social, FriendInfo* game, FriendEnergyInfo* gift)
{
    loadLayout(this, "titans/QBTitaninviteCell");
    setData(social, game, gift);
    return true;
}

bool FBFriendListCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_picNode, m_nameNode, m_addNumber, m_btn, m_energyPic, m_getBtn, m_getNode, m_normalNode);
}

ControlHandler FBFriendListCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onBtnClick", &FBFriendListCell::onBtnClick)
        .does("onGetBtnClick", &FBFriendListCell::onGetBtnClick);
}

// Expects one of the three pointers to be set and the others null, as rowAt passes them. A cell
// can be used again for another kind of row, so each call sets the visibility of both button
// groups, not just of the one it needs.
void FBFriendListCell::setData(FBFriendInfo* social, FriendInfo* game, FriendEnergyInfo* gift)
{
    m_social = social;
    m_friend = game;
    m_gift = gift;
    CCCommonUtils::setNodeShow(gift, 2, m_getNode.getObject(), m_getBtn.getObject());
    CCCommonUtils::setNodeShow(!gift, 2, m_normalNode.getObject(), m_btn.getObject());
    CCCommonUtils::setNodeShow(!social, 2, m_energyPic.getObject(), m_addNumber.getObject());
    if (social)
    {
        showName(social->name);
        CCCommonUtils::setButtonTitle(m_btn, localText("10005000"));
    }
    else if (game)
    {
        showName(game->name);
        showPicture(game->pic);
        CCCommonUtils::setButtonTitle(m_btn, localText("105302"));
        m_btn->setEnabled(game->canSend);
        // A friend's row takes its number from the property k1 and puts a plus before it, while a
        // gift shows its own amount: with k1 at 5 a friend's row reads +5, and a gift of 5 reads
        // 5.
        m_addNumber->setString("+" + CCCommonUtils::getPropById("300000", "k1"));
    }
    else if (gift)
    {
        showName(gift->name);
        showPicture(gift->pic);
        m_addNumber->setString(std::to_string(gift->energy));
    }
}

void FBFriendListCell::showName(const std::string& name)
{
    m_nameNode->removeAllChildren();
    SystemLabel* label = SystemLabel::create(plainLine(name), "Helvetica", 22);
    label->setAnchorPoint({0, 0.5f});
    m_nameNode->addChild(label);
}

void FBFriendListCell::showPicture(const std::string& pic)
{
    m_picNode->removeAllChildren();
    // The name comes without its extension: abc becomes abc.png, and an empty one gives g044.png.
    Sprite* picture = CCLoadSprite::createSprite(pic.empty() ? "g044.png" : pic + ".png");
    m_picNode->addChild(CCCommonUtils::setSpriteMaxSize(picture, 100, true));
}

void FBFriendListCell::onBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // rowAt sets at most one of social and game, so a tap takes one of the two branches. Without a
    // login to the network a tap on an invitation does nothing; unlike the button for all, it
    // starts no login.
    if (m_social && FBUtilies::fbIsLogin())
    {
        ValueArray* ids = ValueArray::create();
        ids->add(m_social->fbId);
        inviteToTitans(ids, false);
    }
    if (m_friend && !m_friend->uid.empty())
        (new KillTitanSendEnergyCmd(m_friend->uid))->sendAndRelease();
}

void FBFriendListCell::onGetBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_gift && !m_gift->uuid.empty())
        (new KillTitangetEnergyCmd(m_gift->uuid))->sendAndRelease();
}

// The view

FBFriendListPopupView* FBFriendListPopupView::create(int mode)
{
    return createWith<FBFriendListPopupView>(&FBFriendListPopupView::init, mode);
}

bool FBFriendListPopupView::init(int mode)
{
    PopupBaseView::init();
    m_mode = mode;
    setIsHDPanel(true);
    useSheets(this, {305});
    loadLayout(this, "titans/TitansView_03");
    m_mainNode->setPosition(Director::shared()->getWinCentre());
    GameController::getInstance()->showWaitInterface();
    // Takes the wait sign down if the popup leaves before an answer has come. Entering needs no
    // action, as the sign is already up.
    whileOnStage([] {}, [] { GameController::getInstance()->removeWaitInterface(); });
    arrange();
    // The callbacks read the arrays at the time of the call, so an answer that replaces or refills
    // them needs just a reload.
    m_table = ListView::in(
        m_infoList, {500, 90}, [this] { return countRows(); }, [this](int i) { return rowAt(i); });
    m_table->setTouchPriority(1);

    observeOnStage(this, FBUtilies::invitableFriends, &FBFriendListPopupView::afterGetFriendsInfo);
    observeOnStage(this, FriendsController::getFriendDataSuc, &FBFriendListPopupView::afterGetGameFriendInfo);
    observeOnStage(this, FBUtilies::requestResult, &FBFriendListPopupView::updateInviteAllBtnState);
    observeOnStage(this, energyPresents, &FBFriendListPopupView::afterGetEnergyList, Missed::forget);
    tickOnStage(this, &FBFriendListPopupView::checkFriendData);
    return true;
}

void FBFriendListPopupView::arrange()
{
    const bool isEnergy = m_mode == energy;
    m_infoList->growBy(0, isEnergy ? 110 : 70);
    if (isEnergy)
        m_infoList->moveBy(0, -40);
    m_title->setString(localText(isEnergy ? "10005001" : "10005000"));
    m_tips->setString(localText("10005018"));
    CCCommonUtils::setButtonTitle(m_inviteAllBtn, localText("10005007"));
    CCCommonUtils::setButtonTitle(m_getAllBtn, localText("10005016"));
    CCCommonUtils::setButtonTitle(m_sendAllBtn, localText("10005008"));
    m_inviteAllBtn->setEnabled(false);
    CCCommonUtils::setNodeShow(isEnergy, 2, m_getAllBtn.getObject(), m_sendAllBtn.getObject());
    CCCommonUtils::setNodeShow(!isEnergy, 2, m_inviteAllBtn.getObject(), m_tips.getObject());
}

bool FBFriendListPopupView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_subNode, m_title, m_tip, m_inviteAllBtn, m_nodeWait, m_getAllBtn, m_sendAllBtn,
                 m_tips, m_mainNode);
}

ControlHandler FBFriendListPopupView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onInviteAllBtnClick", &FBFriendListPopupView::onInviteAllBtnClick)
        .does("onCloseClick", &FBFriendListPopupView::onCloseClick)
        .does("onGetAllBtnClick", &FBFriendListPopupView::onGetAllBtnClick)
        .does("onSendAllBtnClick", &FBFriendListPopupView::onSendAllBtnClick);
}

// A mode that is neither of the two has no rows, so rowAt can take whatever isn't invite as
// energy.
size_t FBFriendListPopupView::countRows() const
{
    return m_mode == invite   ? m_socialFriends->count()
           : m_mode == energy ? m_gifts->count() + m_gameFriends->count()
                              : 0;
}

// Gifts come first and the game's friends follow, as countRows adds them up. With 2 gifts and 3
// friends, indexes 0 and 1 are gifts, and index 3 is friend 3 - 2 = 1, the second one.
TableViewCell* FBFriendListPopupView::rowAt(int index)
{
    FBFriendInfo* social = nullptr;
    FriendInfo* game = nullptr;
    FriendEnergyInfo* gift = nullptr;
    if (m_mode == invite)
        social = static_cast<FBFriendInfo*>(m_socialFriends->get(index));
    else if (index < m_gifts->count())
        gift = static_cast<FriendEnergyInfo*>(m_gifts->get(index));
    else
        game = static_cast<FriendInfo*>(m_gameFriends->get(index - m_gifts->count()));
    return m_table->cell<FBFriendListCell>(social, game, gift);
}

// Who can be invited

void FBFriendListPopupView::checkFriendData(float /*seconds*/)
{
    // Looks at what an earlier tick or notice has left. The first tick with an empty list goes on
    // to read, and the next one, if that found friends, stops the ticking. Until then each tick
    // reads the saved text again, so a text that is written while the popup is open gets noticed.
    if (m_socialFriends->count() > 0)
    {
        unschedule(&FBFriendListPopupView::checkFriendData);
        GameController::getInstance()->removeWaitInterface();
    }
    readInvitable();
    showInvitable();
}

void FBFriendListPopupView::afterGetFriendsInfo(RefObject* friends)
{
    // With null or an object that is no array, the saved text is read instead.
    if (const auto* list = dynamic_cast<ValueArray*>(friends))
        takeInvitable(list);
    else
        readInvitable();
    GameController::getInstance()->removeWaitInterface();
    showInvitable();
}

void FBFriendListPopupView::readInvitable()
{
    const std::string text = UserDefaults::shared()->getText(SocialFriends::invitableKey);
    // An empty text leaves the copy in GlobalData as it was, so a list known before isn't wiped.
    if (!text.empty())
        GlobalData::shared()->invitedFriends = text;
    takeInvitable(SocialFriends::invitable(text));
}

void FBFriendListPopupView::takeInvitable(const ValueArray* friends)
{
    // A new array takes the old one's place, and null becomes an empty one, so the other methods
    // can count and loop without a test.
    m_socialFriends = friends ? SocialFriends::infosOf(friends) : ValueArray::create();
    for (RefObject* entry : *m_socialFriends)
    {
        auto* info = static_cast<FBFriendInfo*>(entry);
        info->pictureUrl = SocialFriends::pictureOf(info->fbId);
        info->selected = true;
    }
}

void FBFriendListPopupView::showInvitable()
{
    m_inviteAllBtn->setEnabled(m_socialFriends->count() > 0);
    if (m_mode == invite)
        m_table->reloadData();
}

void FBFriendListPopupView::onInviteAllBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_mode != invite)
        return;
    // Without a login the tap only starts one; the player has to tap again to invite.
    if (!FBUtilies::fbIsLogin())
    {
        FBUtilies::fbLogin();
        return;
    }
    ValueArray* ids = ValueArray::create();
    for (RefObject* entry : *m_socialFriends)
        ids->add(static_cast<FBFriendInfo*>(entry)->fbId);
    inviteToTitans(ids, true);
}

void FBFriendListPopupView::updateInviteAllBtnState(RefObject* /*object*/)
{
    // Both must hold: the latest invitation went to all, and SocialFriends confirms the request.
    // Inviting friends one by one, even the whole list, asks for no award.
    if (FriendsController::getInstance()->m_invitedAllFBFriends && SocialFriends::gotRequest())
        (new KillTitanInviteFBFriendAward())->sendAndRelease();
}

// Energy

void FBFriendListPopupView::afterGetGameFriendInfo(RefObject* /*object*/)
{
    m_gameFriends->clear();
    // The cast gives null for an entry of another type. That has to be tested before canGetEnergy,
    // which reads the info straight away.
    for (const auto& entry : *FriendsController::getInstance()->m_friendDict)
        if (auto* info = dynamic_cast<FriendInfo*>(entry.value); info && canGetEnergy(info))
            m_gameFriends->add(info);
    GameController::getInstance()->removeWaitInterface();
    m_table->reloadData();
}

void FBFriendListPopupView::afterGetEnergyList(RefObject* gifts)
{
    m_gifts->clear();
    for (ValueDict* entry : recordsOf(dynamic_cast<ValueArray*>(gifts)))
        m_gifts->add(FriendEnergyInfo::create(entry));
    m_getAllBtn->setEnabled(m_gifts->count() > 0);
    GameController::getInstance()->removeWaitInterface();
    m_table->reloadData();
}

void FBFriendListPopupView::onSendAllBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    std::vector<std::string> uids;
    // One command carries all the uids. Of friends 11, 12 and 13, where 12 has canSend off, the
    // text is 11,13; if none is left, nothing is sent.
    for (RefObject* entry : *m_gameFriends)
        if (const auto* info = static_cast<FriendInfo*>(entry); info->canSend)
            uids.push_back(info->uid);
    if (m_mode == energy && !uids.empty())
        (new KillTitanSendEnergyCmd(joined(uids, ",")))->sendAndRelease();
}

void FBFriendListPopupView::onGetAllBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    std::vector<std::string> uuids;
    // Gifts have no test like canSend: the uuid of each one goes in, joined with commas into one
    // command.
    for (RefObject* entry : *m_gifts)
        uuids.push_back(static_cast<FriendEnergyInfo*>(entry)->uuid);
    if (m_mode == energy && !uuids.empty())
        (new KillTitangetEnergyCmd(joined(uuids, ",")))->sendAndRelease();
}

void FBFriendListPopupView::onCloseClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}
