/*
 * Shows the players who have applied to the alliance, each in a row with one button to accept and
 * one to refuse. The view asks the server for the applicants, but its rows are filled from
 * AllianceManager's applicantMap, not from the reply it is handed. updateApplyList copies that map
 * into m_applicants and reloads the table, which fetches its rows by index from the same vector.
 * It runs when the reply arrives, when a refusal is announced and, unless the view was opened from
 * the member list, on entering the stage. The rows send their commands themselves and don't call
 * the view.
 */
#include "view/popup/alliance/AllianceApplyView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/AllianceJoinCommands.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/AllianceInfoMember.h"
#include "model/GlobalData.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"

// An applicant

AllianceApplyCell* AllianceApplyCell::create(AllianceInfoMember* applicant)
{
    return createWith<AllianceApplyCell>(&AllianceApplyCell::init, applicant);
}

bool AllianceApplyCell::init(AllianceInfoMember* applicant)
{
    // The layout must be loaded first, because it binds the nodes that setData writes to.
    loadLayout(this, "AllianceInfoMembersCell");
    setData(applicant);
    return true;
}

bool AllianceApplyCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_iconPlaceHolder, m_nameLabel, m_powerLabel, m_manageBtn, m_mail, m_rankNode, m_infoNode);
}

ControlHandler AllianceApplyCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onManageBtnClick", &AllianceApplyCell::onManageBtnClick)
        .does("onMailClick", &AllianceApplyCell::onMailClick);
}

// Visibility, enabled state and titles are all set again here, not just the name and the power, so
// a cell that is given another applicant keeps nothing of the former one, such as a button
// disabled by a click.
void AllianceApplyCell::setData(AllianceInfoMember* applicant)
{
    m_applicant = applicant;
    m_rankNode->setVisible(false);
    m_infoNode->setVisible(true);
    m_iconPlaceHolder->removeAllChildren();
    m_iconPlaceHolder->addChild(
        CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(applicant->getPic()), 92, false));
    m_nameLabel->setString(plainLine(applicant->getName()));
    m_powerLabel->setString(localText("115029", {std::to_string(applicant->getPower())}));
    m_manageBtn->setVisible(true);
    m_manageBtn->setEnabled(true);
    // The player's own application gets no refuse button.
    m_mail->setVisible(applicant->getUid() != player().uid);
    m_mail->setEnabled(true);
    CCCommonUtils::setButtonTitle(m_manageBtn, localText("115044"));
    CCCommonUtils::setButtonTitle(m_mail, localText("115045"));
    CCCommonUtils::setButtonTitleColor(m_mail, {255, 0, 0});
}

void AllianceApplyCell::onManageBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // updateApplyList sets this flag to true on every applicant it makes, so rows filled by this
    // view pass. An applicant from elsewhere without the flag would make both buttons do nothing.
    if (!m_applicant->getIsManager())
        return;
    (new AcceptAllianceApplyCommand(m_applicant->getUid(), ""))->sendAndRelease();
    // One click sends one command; the button stays off until setData runs again.
    m_manageBtn->setEnabled(false);
}

void AllianceApplyCell::onMailClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!m_applicant->getIsManager())
        return;
    (new RefuseAllianceApplyCommand(m_applicant->getUid(), ""))->sendAndRelease();
    m_mail->setEnabled(false);
}

// All of them

AllianceApplyView* AllianceApplyView::create(const std::string& allianceId, bool fromMemberList)
{
    return createWith<AllianceApplyView>(&AllianceApplyView::init, allianceId, fromMemberList);
}

bool AllianceApplyView::init(const std::string& allianceId, bool fromMemberList)
{
    m_allianceId = allianceId;
    m_fromMemberList = fromMemberList;
    // The base is set up before the layout is loaded, and the nodes used further down are bound
    // only by loadLayout.
    PopupBaseView::init();
    loadLayout(this, "AllianceInfoMembersView");
    setTitleName(localText(fromMemberList ? "115043" : "115027"));
    const float growth = stretchBG(m_background);
    // The background moves down by what it gained in height, and the list gets that gain and 90
    // more: a growth of 100 gives the list 190.
    m_background->moveBy(0, -growth);
    growDownward(m_listContainer, growth + 90);
    m_applyNode->setVisible(false);
    m_btnNode->setVisible(false);
    m_table = ListView::in(
        m_listContainer, {640, 148}, [this] { return m_applicants.size(); },
        [this](int i) { return m_table->cell<AllianceApplyCell>(m_applicants[i].getObject()); });
    m_table->setTouchPriority(3);
    m_tip->setString(localText("115172"));
    observeOnStage(this, RefuseAllianceApplyCommand::refused, &AllianceApplyView::updateApplyList);
    request(this, new AllianceApplylistCommand(1)).then(&AllianceApplyView::getUseApplyList);
    return true;
}

bool AllianceApplyView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_background, m_listContainer, m_tip, m_applyNode, m_btnNode, m_showUserBtn);
}

void AllianceApplyView::onEnter()
{
    PopupBaseView::onEnter();
    // Here the rows are filled at once from what the map already holds. From the member list they
    // wait for the reply to the request made in init.
    if (!m_fromMemberList)
        getUseApplyList(nullptr);
}

void AllianceApplyView::getUseApplyList(RefObject* /*result*/)
{
    updateApplyList(nullptr);
    m_tip->setVisible(m_applicants.empty());
    m_applyNode->setVisible(false);
}

void AllianceApplyView::updateApplyList(RefObject* /*object*/)
{
    m_applicants.clear();
    // The list is rebuilt from nothing each time, so an applicant who has left the map also leaves
    // the rows.
    for (const auto& [uid, player] : AllianceManager::getInstance()->applicantMap)
    {
        AllianceInfoMember* applicant = AllianceInfoMember::create();
        applicant->setRank(player->rank);
        applicant->setName(player->name);
        applicant->setPic(player->getPic());
        applicant->setUid(player->uid);
        applicant->setPower(static_cast<long long>(player->power));
        applicant->setIsManager(true);
        m_applicants.push_back(applicant);
    }
    // The table reads its count and its rows from m_applicants, so it may be reloaded only once
    // the vector is complete.
    m_table->reloadData();
}
