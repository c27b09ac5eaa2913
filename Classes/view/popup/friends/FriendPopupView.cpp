/*
 * Shows one friend with his picture, note and name beside five actions, and runs the action that
 * is touched. `init` looks the friend up, loads the layout and has `showActions` fill the slots;
 * `ccTouchEnded` later matches a touch with the same slots in the same order. The popup keeps the
 * uid and not the record, and looks the friend up again at the touch, since he may be gone by
 * then. The actions close the popup and hand over to the friends controller or to another popup.
 */
#include "view/popup/friends/FriendPopupView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/FriendsController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "model/FriendInfo.h"
#include "model/ItemId.h"
#include "view/popup/friends/FriendChangeDesView.h"
#include "view/popup/lord/RoleInfoView.h"
#include "view/popup/mail/MailWritePopUpView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Sheets.h"

namespace
{
FriendsController* friends()
{
    return FriendsController::getInstance();
}
} // namespace

FriendPopupView* FriendPopupView::create(const std::string& uid, bool showDetail)
{
    return createWith<FriendPopupView>(&FriendPopupView::init, uid, showDetail);
}

bool FriendPopupView::init(const std::string& uid, bool showDetail)
{
    PopupBaseView::init();
    m_uid = uid;
    m_showDetail = showDetail;
    setIsHDPanel(true);
    loadSheets({6, 307});
    releaseSheetsWith(this, {307});
    const FriendInfo* info = friends()->findFriend(uid);
    // Tested before the layout is loaded, so the code below can use `info` without further checks.
    if (!info || !friends()->isMyFriend(uid))
        return false;
    setContentSize(Director::shared()->getWinSize());
    CCBLoadFile("FriendPopUpView2", this, this);

    m_picNode->removeAllChildren();
    const std::string picture = info->pic.empty() ? "g044" : info->pic;
    m_picNode->addChild(CCLoadSprite::createSprite((picture + "_middle.png").c_str()));
    m_nameLabel[0]->setString(plainLine(info->description));
    // The tag needs both an alliance and its short name. With "ABC", "Bob" and server 7 the line
    // reads "(ABC)Bob#7"; without an alliance it is "Bob#7".
    const std::string tag = info->allianceId.empty() || info->abbr.empty() ? "" : "(" + info->abbr + ")";
    m_nameLabel[1]->setString(plainLine(tag + info->name + "#" + std::to_string(info->serverId)));
    showActions();
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

void FriendPopupView::showActions()
{
    const bool isStar = friends()->isMyStarFriend(m_uid);
    // Entry i describes what slot i does, so the order must stay that of the handler table in
    // `ccTouchEnded`.
    const struct
    {
        const char* icon;
        const char* text;
    } actions[] = {
        {isStar ? "com1001_icon02.png" : "com1001_icon08.png", isStar ? "132108" : "132107"},
        {"com1001_icon06.png", "132109"},
        {m_showDetail ? "FriendsList-bt-detail.png" : "FriendsList-bt-sixin.png",
         m_showDetail ? "108721" : "105048"},
        {"com1001_icon04.png", "101380"},
        {"com1001_icon05.png", "132110"},
    };
    // Runs over the five entries, not the six slots, so the last slot gets no icon or text. The
    // icons are added without emptying the nodes first: a second call would stack them.
    for (size_t i = 0; i < std::size(actions); ++i)
    {
        m_iconNode[i]->addChild(CCLoadSprite::createSprite(actions[i].icon));
        m_label[i]->setString(localText(actions[i].text));
    }
}

bool FriendPopupView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_touchNode, m_picNode)
        .asFamily("m_nameLabel", m_nameLabel)
        .asFamily("m_node", m_node)
        .asFamily("m_iconNode", m_iconNode)
        .asFamily("m_label", m_label)
        .asFamily("m_nodeClick", m_nodeClick)
        .asFamily("m_bg", m_bg);
}

void FriendPopupView::onEnter()
{
    PopupBaseView::onEnter();
    playTimeline("FadeIn");
}

void FriendPopupView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A finger that has moved 10 or more was dragging, which neither starts an action nor closes
    // the popup.
    if (movedDistance(touch) >= 10)
        return;
    constexpr void (FriendPopupView::*actions[])() = {
        &FriendPopupView::changeStar, &FriendPopupView::changeNote, &FriendPopupView::showOrWrite,
        &FriendPopupView::sendGift, &FriendPopupView::remove};
    const KeepAlive keepMe(this); // closing is the first that they do
    // If the friend has been removed while the popup was open, the action slots are passed over.
    // The handlers rely on this test, since two of them use the result of `findFriend` unchecked.
    const bool isStillThere = friends()->findFriend(m_uid);
    for (size_t i = 0; isStillThere && i < std::size(actions); ++i)
    {
        if (isTouchInside(m_nodeClick[i], touch))
            return (this->*actions[i])();
    }
    // Reached when no slot was hit: a touch on the panel itself does nothing, one beside it closes
    // the popup.
    if (isTouchInside(m_touchNode, touch))
        return;
    // `closeSelf` normally runs when the fade has ended. If the timeline cannot be played, nothing
    // would call it, so it is called here.
    if (!playTimeline("FadeOut", &FriendPopupView::closeSelf))
        closeSelf();
}

// Actions

void FriendPopupView::changeStar()
{
    // Star and ordinary friends swap places; a uid that is neither gets a hint instead of a
    // request.
    if (friends()->isMyPutongFriend(m_uid))
        friends()->startUpToStarFriend(m_uid);
    else if (friends()->isMyStarFriend(m_uid))
        friends()->startDownToNormalFriend(m_uid);
    else
        hint("114004");
    closeSelf();
}

void FriendPopupView::changeNote()
{
    closeSelf();
    // `m_uid` is still readable after `closeSelf` because `ccTouchEnded` keeps this object alive
    // until the handler returns.
    openPopup(FriendChangeDesView::create(m_uid));
}

void FriendPopupView::showOrWrite()
{
    closeSelf();
    if (m_showDetail)
        RoleInfoView::createInfoByUid(m_uid);
    else
        MailController::getInstance()->openMailDialogViewFirst(friends()->findFriend(m_uid)->name, m_uid, "",
                                                               0);
}

void FriendPopupView::sendGift()
{
    closeSelf();
    MailWritePopUpView* letter =
        MailWritePopUpView::createWithGift(friends()->findFriend(m_uid)->name, -1, ItemId::gift);
    // The popup is already closed here, so without a letter there is nothing left to undo.
    if (!letter)
        return;
    releaseSheetsWith(letter, {11});
    PopupViewController::getInstance()->addPopupInViewWithAnim(letter);
}

void FriendPopupView::remove()
{
    closeSelf();
    friends()->startDeleteFriend(m_uid);
}
