/*
 * Lists the alliance members to whom the player can send resources and opens the trade window for
 * the one picked. For a player in an alliance, init sends a request, and the reply leads to
 * updateInfo, which fills m_data from the map in AllianceManager and reloads the table. The table
 * reads m_data through its two lambdas and shows one cell per record. A player without an alliance
 * sees a hint and a button that leads to the join window instead.
 */
#include "view/popup/alliance/AllianceMarketView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/AllianceListCommands.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceResourceTradeView.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"

#include <algorithm>

AllianceMarketView* AllianceMarketView::create()
{
    return createWith<AllianceMarketView>(&AllianceMarketView::init);
}

bool AllianceMarketView::init()
{
    PopupBaseView::init();
    // Loading the layout binds the members through onAssignCCBMemberVariable, so the lines that
    // use them have to stay below it.
    loadLayout(this, "AllianceMarket");
    setTitleName(localText("115066"));
    growDownward(m_infoList, stretchBG(m_viewBg));
    m_infoTxt->setString("");

    const bool isMember = player().isInAlliance();
    m_noAllianeNode->setVisible(!isMember);
    m_noAllianceTip->setString(localText("115067"));
    CCCommonUtils::setButtonTitle(m_btnJoin, localText("115068"));
    // m_data is still empty here, so there is no row to build yet. That matters because the second
    // lambda goes through m_tabView, which is set only once ListView::in has returned.
    m_tabView = ListView::in(
        m_infoList, {604, 145}, [this] { return m_data.size(); },
        [this](int i) { return m_tabView->cell<AllianceMarketCell>(m_data[i].getObject()); });
    m_tabView->setTouchPriority(1);
    if (isMember)
        request(this, new GetAllianceRankCommand(AllianceInfo::own().uid))
            .spinIn(m_infoList)
            .then(&AllianceMarketView::updateInfo);
    return true;
}

bool AllianceMarketView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_viewBg, m_infoTxt, m_noAllianeNode, m_noAllianceTip, m_btnJoin);
}

ControlHandler AllianceMarketView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("openJoinAlliance", &AllianceMarketView::openJoinAlliance);
}

/** The leader comes last. */
void AllianceMarketView::updateInfo(ValueDict* /*params*/)
{
    // The reply's params are not read: the rows come from rankMemberMap, which must be up to date
    // by the time this runs. Clearing first keeps a second call from doubling the rows.
    m_data.clear();
    for (const auto& [uid, member] : AllianceManager::getInstance()->rankMemberMap)
        if (member->rank >= 1 && member->rank <= AllianceInfo::leaderRank && uid != player().uid)
            m_data.push_back(member);
    // Members of equal rank keep the order in which the map gave them. With ranks 2, 1, 2 the rows
    // come out as 1, 2, 2, and the two of rank 2 do not swap.
    std::ranges::stable_sort(m_data, {}, [](const auto& member) { return member->rank; });
    m_tabView->reloadData();
    // The player's own record is left out above, so a sole member gets this text and no rows.
    // Otherwise it is emptied, in case an earlier call had set it.
    m_infoTxt->setString(m_data.empty() ? localText("115085") : "");
}

void AllianceMarketView::openJoinAlliance(RefObject* /*sender*/, unsigned /*event*/)
{
    PopupViewController* popups = PopupViewController::getInstance();
    // This view can go with the other popups, so nothing after this call may touch its members.
    popups->removeAllPopupView();
    popups->addPopupInView(JoinAllianceView::create(11));
}

// A member

AllianceMarketCell* AllianceMarketCell::create(PlayerInfo* member)
{
    return createWith<AllianceMarketCell>(&AllianceMarketCell::init, member);
}

bool AllianceMarketCell::init(PlayerInfo* member)
{
    CCBLoadFile("AllianceMarketCell", this, this);
    setData(member);
    return true;
}

bool AllianceMarketCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_head, m_nameTxt, m_powerTxt, m_btnHelp);
}

ControlHandler AllianceMarketCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onBtnHelpClick", &AllianceMarketCell::onBtnHelpClick);
}

void AllianceMarketCell::setData(PlayerInfo* member)
{
    m_info = member;
    // Filling a cell again would otherwise stack the new portrait on the old one.
    m_head->removeAllChildren();
    Sprite* head = CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(member->getPic()), 85);
    head->setPosition(2, 0);
    m_head->addChild(head);
    m_powerTxt->setString(localText("115029", {CC_CMDITOAL(static_cast<long>(member->power))}));
    m_nameTxt->setString(plainLine(member->name));
    CCCommonUtils::setButtonTitle(m_btnHelp, localText("108729"));
}

void AllianceMarketCell::onBtnHelpClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(AllianceResourceTradeView::create(m_info));
}
