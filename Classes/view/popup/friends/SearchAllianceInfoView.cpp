/*
 * Fits the common alliance page to an alliance from the search: it stretches the introduction to
 * the screen and decides which membership button the player gets. Joining or cancelling is left to
 * AlliancePage, after which the shared join list is marked as out of date.
 */
#include "view/popup/friends/SearchAllianceInfoView.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "controller/AllianceManager.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "model/GlobalData.h"
#include "view/popup/kingdom/KingdomOffices.h"
#include "view/shapes/ListView.h"

SearchAllianceInfoView* SearchAllianceInfoView::create(AllianceInfo* alliance)
{
    return createWith<SearchAllianceInfoView>(&SearchAllianceInfoView::init, alliance);
}

bool SearchAllianceInfoView::init(AllianceInfo* alliance)
{
    if (!AlliancePage::init(alliance))
        return false;
    addWall(this, -500, {0, 1});
    load("SearchAllianceInfoView");
    // Has to follow load(), which binds the nodes that are resized and moved here.
    arrange();
    for (const auto& button : {m_joinAlliance, m_applyBtn})
        addBtnPar(button);
    addIntroduction();
    return true;
}

/** A member has no buttons at the bottom, which leaves more room for the introduction. */
void SearchAllianceInfoView::arrange()
{
    constexpr float bottomBar = 100;
    float extra = stretchBG(m_viewBg);
    // On HD the stretched background's result is replaced: a height of 2732 gives 684 / 2.4 = 285,
    // and a member gets 385.
    if (isHD())
        extra = std::trunc((Director::shared()->getWinSize().height - 2048) / 2.4f);
    if (player().isInAlliance())
        extra += bottomBar;
    m_viewBg->setVisible(false);
    growDownward(m_funList, extra);
    // Moves down by as much as the list grows, so the two do not overlap.
    m_bottomNode->moveBy(0, -extra);
}

// At most one of the three buttons shows: revoke after an application, otherwise join if recruit
// is 1, otherwise apply. Joining also needs isInSelfServer(), so an open alliance may offer none.
void SearchAllianceInfoView::showMembershipButtons()
{
    const bool canApply = !player().isInAlliance() && isOfHomeServer();
    const bool isOpen = m_alliance->recruit == 1;
    const bool isApplied = m_alliance->isApplied;
    m_bottomNode->setVisible(canApply);
    m_rovkeBtn->setVisible(canApply && isApplied);
    m_joinAlliance->setVisible(canApply && !isApplied && isOpen && player().isInSelfServer());
    m_applyBtn->setVisible(canApply && !isApplied && !isOpen);
    m_btnMember->setEnabled(isOfHomeServer());
}

bool SearchAllianceInfoView::isOfHomeServer() const
{
    return m_alliance->serverId == player().serverId;
}

void SearchAllianceInfoView::showIntroduction()
{
    constexpr float height = 60;
    m_announceTxt->setString(m_alliance->intro);
    const Size size = m_funList->getContentSize();
    m_scrollView->setContentSize({size.width, height});
    // Puts the text at the top, as y grows upward: a list 300 high gives an offset of 240.
    m_scrollView->setContentOffset({0, size.height - height});
}

void SearchAllianceInfoView::success(ValueDict* params)
{
    AlliancePage::success(params);
    AllianceManager::getInstance()->joinListDirty = true;
}

void SearchAllianceInfoView::cancelApply(ValueDict* params)
{
    AlliancePage::cancelApply(params);
    AllianceManager::getInstance()->joinListDirty = true;
}
