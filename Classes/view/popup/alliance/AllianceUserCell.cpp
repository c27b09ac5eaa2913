/*
 * Shows one player as a list row and turns a tap into what the Choice asks for: a royal gift, an
 * office, a mail recipient, a gift pack or an invitation. setData fills the row; ccTouchEnded
 * copies m_player to m_asked and branches to an ask method, whose dialog leads to inviteCallBack
 * or sureToDonate. These work on m_asked, because setData may give the row another player while
 * the dialog is open. A successful invitation is posted by uid, and the row with that uid shrinks
 * before it has the list refreshed.
 */
#include "view/popup/alliance/AllianceUserCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ScalarIn.h"
#include "Net/command/AllianceJoinCommands.h"
#include "Net/command/KingdomCommands.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"
#include "model/AllianceInfo.h"
#include "model/AllianceInfoMember.h"
#include "view/popup/alliance/AllianceInfoMembersCell.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/kingdom/ManagerKingdomView.h"
#include "view/popup/mail/ChooseUserView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

AllianceUserCell* AllianceUserCell::create(AllianceInfoMember* player, Node* area,
                                           const AllianceInviteView::Choice& choice)
{
    return createWith<AllianceUserCell>(&AllianceUserCell::init, player, area, choice);
}

bool AllianceUserCell::init(AllianceInfoMember* player, Node* area, const AllianceInviteView::Choice& choice)
{
    // Only the release is arranged here; setData loads the same two sheets at each refill.
    releaseSheetsWith(this, {307, 7});
    m_root = CCBLoadFile("NewAllianceMemberCell", this, this);
    // Ends before setData, which uses m_root without a check.
    if (!m_root)
        return false;
    if (isHD())
        m_root->moveBy(10, 0);
    setContentSize(m_root->getContentSize());
    useCaptionFont(m_powerTxt);
    touchesOnStage(this, 3, Swallow::no);
    observeOnStage(this, playRemoval, &AllianceUserCell::playInviteAni);
    setData(player, area, choice);
    return true;
}

bool AllianceUserCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_headIcon, m_nameTxt, m_offLineTime, m_powerValue, m_powerTxt, m_titleFlag, m_flagBg,
                 m_clickNode1, m_clickNode2, m_onLineBg, m_nodeHide1, m_nodeHide2);
}

void AllianceUserCell::setData(AllianceInfoMember* player, Node* area,
                               const AllianceInviteView::Choice& choice)
{
    m_player = player;
    m_area = area;
    m_choice = choice;
    loadSheets({7, 307});
    // A reused row may still be shrinking, or be left at 3 percent, after playInviteAni. Stopping
    // also cancels the callback at the end of that animation, so the new player is not taken for
    // the removed one.
    m_root->stopAllActions();
    m_root->setScale(1);

    m_headIcon->removeAllChildren();
    Sprite* portrait = CCLoadSprite::createSprite(player->getPic());
    portrait->setScale(byScreen(0.8f, 1));
    m_headIcon->addChild(portrait);
    m_nameTxt->setString(plainLine(player->getName()));
    showPower(player, m_powerTxt, m_powerValue);
    m_titleFlag->setVisible(false);
    m_flagBg->setDisplayFrame(CCLoadSprite::loadResource("Alliance_Flag_01.png"));
    m_onLineBg->setVisible(false);

    // One label serves two ends: it shows the alliance's abbreviation for offices and royal gifts,
    // and the player's language for the rest.
    const bool showsAlliance = choice.office != 0 || choice.purpose == AllianceInviteView::kingsGift;
    m_offLineTime->setString(showsAlliance ? player->getAbbr()
                                           : CCCommonUtils::getLanguageFNByLocalSN(player->getLang()));
    m_offLineTime->setColor({111, 161, 70});
    m_offLineTime->setPositionY(-27);
    // Asked with false, so filling a row does not tell the player anything. The two nodes only
    // mark the row: a barred one still takes taps, and askPack then asks again with true.
    const bool isBarred = choice.purpose == AllianceInviteView::giftPack && !canGivePack(false);
    m_nodeHide1->setVisible(isBarred);
    m_nodeHide2->setVisible(isBarred);
}

bool AllianceUserCell::canGivePack(bool tellWhyNot) const
{
    // The pack is looked up only when a reason is to be told. Otherwise, or if it is not found,
    // the type goes in as 0.
    const GoldExchangeItem* pack = tellWhyNot ? GoldExchangeController::findPack(m_choice.first) : nullptr;
    return LuaController::getInstance()->canSendExchange(
        m_choice.first, m_player->getUid(), m_player->getName(), pack ? wholeOf(pack->type) : 0, tellWhyNot);
}

// A tap

bool AllianceUserCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The start is tested against the row's own nodes, the end against the list's area, so a touch
    // has to pass both.
    return isTouchInside(m_clickNode1, touch) || isTouchInside(m_clickNode2, touch);
}

void AllianceUserCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A vertical move of 40 or more counts as scrolling, 39 still as a tap.
    if (movedY(touch) >= 40 || !isTouchInside(m_area, touch))
        return;
    SoundController::sharedSound()->playEffects("ui_confirm");
    // Fixes the player for the dialog, which may be answered after the row has been refilled.
    m_asked = m_player;
    // The order matters when a Choice holds several things: a royal gift wins over an office, and
    // an office over the other purposes. inviteCallBack tests in the same order, so what is
    // confirmed is what the dialog named.
    if (m_choice.purpose == AllianceInviteView::kingsGift)
        askGift();
    else if (m_choice.office != 0)
        askOffice();
    else if (m_choice.purpose == AllianceInviteView::recipient)
        choose();
    else if (m_choice.purpose == AllianceInviteView::giftPack)
        askPack();
    else
        askInvitation();
}

void AllianceUserCell::askGift()
{
    YesNoDialog::showVariableTitle(textWithNames("110118", {m_player->getName(), localText(m_choice.second)}),
                                   VoidCallback::create(this, &AllianceUserCell::inviteCallBack),
                                   localText("confirm"));
}

void AllianceUserCell::askOffice()
{
    const std::string office = CCCommonUtils::getNameById(std::to_string(m_choice.office));
    YesNoDialog::showVariableTitle(textWithNames("110083", {m_player->getName(), office}),
                                   VoidCallback::create(this, &AllianceUserCell::inviteCallBack),
                                   localText("confirm"));
}

/** The letter below the list learns it once it is back on the screen. */
void AllianceUserCell::choose()
{
    // Copied first, because closing the view may release this row and its player. After that only
    // the local name is used.
    const std::string name = m_player->getName();
    PopupViewController::getInstance()->goBackPopupView();
    post(ChooseUserView::usersChosen, name);
}

void AllianceUserCell::askPack()
{
    const GoldExchangeItem* pack = GoldExchangeController::findPack(m_choice.first);
    // An unknown pack ends the tap without a dialog. If the pack may not be given, the call with
    // true is what tells the player why.
    if (!pack || !canGivePack(true))
        return;
    YesNoDialog::showVariableTitle(
        textWithNames("101002", {localText(pack->name), m_player->getName()}) + "\n" + localText("101003"),
        VoidCallback::create(this, &AllianceUserCell::sureToDonate), localText("confirm"));
}

void AllianceUserCell::askInvitation()
{
    // Only ranks from one below the leader upwards get the dialog; the rest see a floating text
    // and no request is made.
    if (AllianceInfo::own().rank < AllianceInfo::leaderRank - 1)
        return CCCommonUtils::flyText(localText("115272"));
    YesNoDialog::showVariableTitle(localText("115271"),
                                   VoidCallback::create(this, &AllianceUserCell::inviteCallBack),
                                   localText("confirm"));
}

// What was confirmed

void AllianceUserCell::inviteCallBack()
{
    // Shared by the dialogs for gift, office and invitation, so it has to find out again from
    // m_choice which of them was confirmed.
    const std::string uid = m_asked->getUid();
    if (m_choice.purpose == AllianceInviteView::kingsGift)
    {
        request(this,
                new KingsGiftPostCommand(uid, m_choice.first, m_asked->getName(), localText(m_choice.second)))
            .waitOnScreen()
            .send();
    }
    else if (m_choice.office != 0)
    {
        auto* command = new KingdomExecCommand();
        command->putParam("type", KingdomExecCommand::appoint);
        command->putParam("uid", uid);
        command->putParam("posId", std::to_string(m_choice.office));
        request(this, command).waitOnScreen().then(&AllianceUserCell::appointedSuccess);
    }
    else
    {
        // Kept apart from m_asked, which another tap could change before the reply arrives;
        // inviteSuccess must report the player who was really invited.
        m_invitedUid = uid;
        request(this, new InvitesAllianceCommand(uid)).waitOnScreen().then(&AllianceUserCell::inviteSuccess);
    }
}

void AllianceUserCell::appointedSuccess(ValueDict* params)
{
    if (params->has("success"))
        return hint("110094", {""});
    PopupViewController::getInstance()->removeAllPopupView();
    openPanel(ManagerKingdomView::create());
}

void AllianceUserCell::inviteSuccess(RefObject* /*result*/)
{
    hint("115259");
    // A local copy stays valid for both posts, even if a listener to the first one changes or
    // drops this row.
    const std::string uid = m_invitedUid;
    post(playRemoval, uid);
    post(AllianceInviteView::invited, uid);
}

void AllianceUserCell::sureToDonate()
{
    // Closing all popups takes away the list and with it this row, yet m_choice and m_asked are
    // still read afterwards. Without the guard they could be gone by then.
    const KeepAlive keepMe(this);
    PopupViewController::getInstance()->removeAllPopupView();
    LuaController::getInstance()->callPaymentToFriend(m_choice.first, m_asked->getUid(), m_asked->getName());
}

void AllianceUserCell::playInviteAni(RefObject* uid)
{
    // Every row on the stage hears the message, so each compares the uid with the player it shows
    // now. The row that sent the invitation may show somebody else by this time, and the right one
    // may be another row.
    if (textIn(uid) != m_player->getUid())
        return;
    m_root->stopAllActions();
    // Shrinks to 3 percent in 0.4 seconds and only then calls postionMSG, so the list is not
    // rebuilt while the row is still visibly going.
    m_root->runAction(Sequence::create(ScaleTo::create(0.4f, 0.03f),
                                       VoidCallback::create(this, &AllianceUserCell::postionMSG)));
}

void AllianceUserCell::postionMSG()
{
    post(AllianceInviteView::refreshList);
}
