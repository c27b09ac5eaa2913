/*
 * Draws one place in the row of friends and answers a tap on it: a placeholder asks for the
 * invitation view, a friend who calls gets help, and another friend brings just a hint. The call
 * for help is held twice, in the friend's info that the cell draws and in the mine's records at
 * the activity controller, and both change together. Help shows as given as soon as the request is
 * sent; a refusal puts the call back and has the cells on stage draw their marks again.
 */
#include "view/popup/facebook/FBFriendCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/FBUtilies.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/SocialAccount.h"
#include "Net/command/GoldMineCommands.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "engine/draw/NineSprite.h"
#include "model/NameAndPortrait.h"
#include "view/popup/facebook/BaoZangView.h"
#include "view/popup/facebook/FriendParts.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"

namespace
{
constexpr Color3B pressed{128, 128, 128};
constexpr Color3B released{255, 255, 255};

/** In the server's records, from which rows are filled again. */
void setCall(const FBFriendInfo* caller, const char* help)
{
    // The match is by network id, and the loop goes on after a hit, so each record of that friend
    // gets the new value.
    for (ValueDict* entry : recordsOf(ActivityController::getInstance()->m_mineFriends))
        if (entry->getText("fId") == caller->fbId)
            entry->set("help", help);
}

/** How the help for a friend ends, whomever his cell shows by then. */
class Help : public RefObject
{
public:
    explicit Help(FBFriendInfo* helped) : m_friend(helped) {}

    void succeeded(ValueDict* /*params*/)
    {
        CCCommonUtils::flyHint("", "", textWithNames("107074", {m_friend->name}));
    }

    /** He still calls. After a time-out nobody knows whether he has got the help. */
    void failed(RefObject* told)
    {
        auto* result = dynamic_cast<NetResult*>(told);
        // On a time-out, or with an object that is no NetResult, the mark stays off, as help()
        // left it.
        if (!result || result->getErrorCode() == NetResult::noReply)
            return;
        // The info goes back to 1 before the notice, since the cells read it when they hear the
        // notice.
        m_friend->callHelp = 1;
        setCall(m_friend, "1");
        post(FBFriendCell::refreshMarks);
    }

private:
    CCSafeObject<FBFriendInfo> m_friend;
};
} // namespace

FBFriendCell* FBFriendCell::create(FBFriendInfo* info, Node* touchNode)
{
    return createWith<FBFriendCell>(&FBFriendCell::init, info, touchNode);
}

bool FBFriendCell::init(FBFriendInfo* info, Node* touchNode)
{
    loadLayout(this, "FBFriendCell");
    m_eventNode->setVisible(false);
    m_helpTxt->setString("!");
    touchesOnStage(this, 2, Swallow::no);
    observeOnStage(this, refreshMarks, &FBFriendCell::refreshHelpData);
    setData(info, touchNode);
    return true;
}

bool FBFriendCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_icon, m_eventNode, m_defIcon, m_clickNode, m_nameTxt, m_eventTxt, m_txt1, m_txt2,
                 m_helpNode, m_helpTxt);
}

void FBFriendCell::setData(FBFriendInfo* info, Node* touchNode)
{
    m_info = info;
    m_touchNode = touchNode;
    // The cell can be filled again for another friend, so the old picture has to go before a new
    // one is added.
    m_icon->removeAllChildren();
    m_defIcon->setVisible(!info->isPlaceholder);
    m_clickNode->setColor(released);
    refreshHelpData(nullptr);
    m_nameTxt->setString(info->isPlaceholder ? "" : cutName(info->name, 8, 1));
    m_txt1->setString(info->isPlaceholder ? localText("107034") : "");
    m_txt2->setString(info->isPlaceholder ? localText("107035") : "");
    if (info->isPlaceholder)
    {
        m_icon->addChild(CCLoadSprite::createSprite("icon_facebook_invite.png"));
        return;
    }
    addWebPicture(m_icon, info->pictureUrl, 1.5f);
}

void FBFriendCell::refreshHelpData(RefObject* /*object*/)
{
    m_helpNode->setVisible(m_info && m_info->callHelp == 1);
}

bool FBFriendCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_clickNode, touch))
        return false;
    m_clickNode->setColor(pressed);
    return true;
}

void FBFriendCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (BaoZangView::getTipFlag())
        return;
    m_clickNode->setColor(released);
    if (!m_info || !isTouchInside(m_clickNode, touch))
        return;
    if (SocialAccount::boundId().empty() || !FBUtilies::fbIsLogin())
    {
        hint("107072");
        return;
    }
    // A drag of the row is no tap: a movedX of 29 still counts, 30 does not. The list's node is
    // tested as well, since a cell can be scrolled partly out of it.
    if (!isTouchInside(m_touchNode, touch) || movedX(touch) >= 30)
        return;
    if (m_info->isPlaceholder)
        post(openInvitation);
    else if (m_info->callHelp == 1)
        help();
    else
        CCCommonUtils::flyHint("", "", textWithNames("107079", {m_info->name}));
}

void FBFriendCell::help()
{
    auto* helped = new Help(m_info);
    request(helped, new FBMineHelpCommand(m_info->serverId, m_info->gameUid, SocialAccount::boundName()))
        .orElse(&Help::failed)
        .then(&Help::succeeded);
    helped->release();
    // Cleared before the reply, so that a second tap meets the hint and sends no second request.
    // Help::failed sets it to 1 again if the server refuses.
    m_info->callHelp = 0;
    refreshHelpData(nullptr);
    setCall(m_info, "0");
}
