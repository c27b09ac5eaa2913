/*
 * Fits an alliance's page to the screen and decides what a visitor may do there: join, apply, or
 * take back an application. The base page does the sending and calls the overrides here, which
 * first check whether the player may act and whether he meets the alliance's demands. isRestricted
 * is the common test for the demands, used for the notice, the button effects and the refusal to
 * apply. Answers pass through the base page and then settle joinListDirty, which the finder reads
 * when it comes back on stage.
 */
#include "view/popup/alliance/CheckAllianceInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "controller/AllianceManager.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceApplyInfoView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/ListView.h"

namespace
{
constexpr int openToAll = 1; // "recruit"
} // namespace

CheckAllianceInfoView* CheckAllianceInfoView::create(AllianceInfo* alliance)
{
    return createWith<CheckAllianceInfoView>(&CheckAllianceInfoView::init, alliance);
}

bool CheckAllianceInfoView::init(AllianceInfo* alliance)
{
    // The base page takes the alliance first, because isRestricted and the introduction read
    // m_alliance.
    if (!AlliancePage::init(alliance))
        return false;
    load("CheckNewAllianceInfoView");
    arrange();
    addIntroduction();
    CCCommonUtils::setButtonTitle(m_RestrictApply, localText("115019"));
    if (!isRestricted())
    {
        addBtnPar(m_joinAlliance);
        addBtnPar(m_applyBtn);
    }
    return true;
}

bool CheckAllianceInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The base page is offered each name first; the members here are tried only for a name that it
    // doesn't take.
    return AlliancePage::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_container, m_middleNode, m_zhandouNode, m_renshuNode, m_RestrictApply);
}

// What it is made of

/** A member has no buttons at the bottom, which leaves more room for the introduction. */
void CheckAllianceInfoView::arrange()
{
    const Size window = Director::shared()->getWinSize();
    const bool isMember = player().isInAlliance();
    m_container->setPositionY(window.height);
    m_bottomNode->setPositionY(0);
    setContentSize(window);
    // Read before the background is resized, as the growth of the list is measured against the old
    // height.
    const float before = std::trunc(m_viewBg->getContentSize().height);
    m_viewBg->setContentSize(window);
    m_viewBg->setPositionY(window.height);
    if (isHD())
        return growDownward(m_funList, std::trunc(window.height - 2048) + (isMember ? 240 : 0));

    // With a background of 852, a window of 1136 and a member looking, the list grows by 1136 -
    // 852 + 100 = 384.
    const float extra = std::trunc(window.height) - before + (isMember ? 100 : 0);
    growDownward(m_funList, extra);
    // Below 200 there is no room to spread the middle part. From 200 on it moves down by 30, and
    // the list gives up the same 30 so that it doesn't run under it.
    if (extra < 200)
        return;
    m_middleNode->moveBy(0, -30);
    for (Node* part : partsOf(m_zhandouNode, m_renshuNode))
        part->moveBy(0, -15);
    m_funList->growBy(0, -30);
}

void CheckAllianceInfoView::showMembershipButtons()
{
    // At most one of the three buttons for revoking, joining and applying shows: an application
    // hides the other two, and otherwise recruit picks between joining and applying. The
    // restriction notice is independent of them and can stand beside the revoke or the apply
    // button.
    const bool canJoin = !player().isInAlliance() && isOfHomeServer();
    const bool isOpen = m_alliance->recruit == openToAll;
    const bool isApplied = m_alliance->isApplied;
    m_bottomNode->setVisible(canJoin);
    m_rovkeBtn->setVisible(canJoin && isApplied);
    m_joinAlliance->setVisible(canJoin && !isApplied && isOpen && player().isInSelfServer());
    m_applyBtn->setVisible(canJoin && !isApplied && !isOpen);
    m_RestrictApply->setVisible(canJoin && isRestricted());
    m_btnMember->setEnabled(isOfHomeServer());
    m_btnMail->setEnabled(player().uid != m_alliance->leaderUid);
}

bool CheckAllianceInfoView::isOfHomeServer() const
{
    // A serverId of -1 counts as the player's own server.
    return m_alliance->serverId == -1 || m_alliance->serverId == player().serverId;
}

bool CheckAllianceInfoView::isRestricted() const
{
    // Falling short of either demand is enough. With a castle demand of 10 and no power demand,
    // level 9 is restricted and level 10 is not.
    return m_alliance->recruit == 0 &&
           (FunBuildController::getInstance()->getMainCityLv() < m_alliance->castleRestriction ||
            player().getTotalPower() < m_alliance->powerRestriction);
}

void CheckAllianceInfoView::showIntroduction()
{
    std::string text = m_alliance->intro;
    const int castle = m_alliance->castleRestriction;
    const int power = m_alliance->powerRestriction;
    // Both demands are listed as soon as one of them is set, so the other may read 0.
    if (m_alliance->recruit == 0 && (castle != 0 || power != 0))
        text += "\n" + localText("115518") + "\n" + localText("115509") + std::to_string(castle) + "\n" +
                localText("115510") + std::to_string(power) + "\n";
    m_announceTxt->setAnchorPoint({0, 0});
    m_announceTxt->setPosition(0, 0);
    m_announceTxt->setHorizontalAlignment(HorizontalAlignment::left);
    m_announceTxt->setString(text);
    const Size size = m_announceTxt->getContentSize();
    const float height = size.height * m_announceTxt->getOriginScaleY();
    m_scrollView->setContentSize({size.width * m_announceTxt->getOriginScaleX(), height});
    // Shows the top of the text: with a text 500 high in a list of 300 the offset is -200, and
    // with a text of 100 it is +200, which keeps a short text at the upper edge.
    m_scrollView->setContentOffset({0, -std::trunc(height - m_funList->getContentSize().height)});
}

// Applying

bool CheckAllianceInfoView::refusesToAct()
{
    return YesNoDialog::refuseAbroad();
}

void CheckAllianceInfoView::joinAlliacne(RefObject* sender, unsigned event)
{
    if (refusesToAct())
        return;
    removeBtnPar(m_joinAlliance);
    AlliancePage::joinAlliacne(sender, event);
}

void CheckAllianceInfoView::applyAlliacne(RefObject* sender, unsigned event)
{
    if (refusesToAct())
        return;
    // A restricted player gets a dialog that names the alliance, and no application is sent.
    if (isRestricted())
    {
        YesNoDialog::show(localText("115511", {m_alliance->name}));
        return;
    }
    removeBtnPar(m_applyBtn);
    AlliancePage::applyAlliacne(sender, event);
}

void CheckAllianceInfoView::success(ValueDict* params)
{
    AlliancePage::success(params);
    // JoinAllianceView::onEnter loads its first page again while this is set. Clearing it after
    // the base call leaves the finder's list as the player left it.
    AllianceManager::getInstance()->joinListDirty = false;
    openPopup(AllianceApplyInfoView::create(m_alliance->uid));
}

void CheckAllianceInfoView::cancelApply(ValueDict* params)
{
    AlliancePage::cancelApply(params);
    AllianceManager::getInstance()->joinListDirty = false;
}
