/*
 * Offers two ways of moving the city by alliance: into the territory or near the leader. Each
 * button calls find with its own place, which sends the search for a point and closes the window.
 * The move costs an item, so the search goes out only if the player holds at least one.
 */
#include "view/popup/alliance/AllianceMoveCityConfirmView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/AllianceTerritoryCommands.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "model/ItemId.h"
#include "model/ToolInfo.h"

AllianceMoveCityConfirmView* AllianceMoveCityConfirmView::create()
{
    return createWith<AllianceMoveCityConfirmView>(&AllianceMoveCityConfirmView::init);
}

bool AllianceMoveCityConfirmView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    // Without the layout the members below would not be bound, so init gives up before it uses
    // them.
    if (!loadLayout(this, "AllianceMoveCityView", Director::shared()->getWinSize()))
        return false;
    m_desLabel->setString(localText("115422"));
    CCCommonUtils::setButtonTitle(m_terMoveBtn, localText("115423"));
    CCCommonUtils::setButtonTitle(m_headMoveBtn, localText("115424"));
    // Needs m_touchNode, and so has to come after the layout is loaded.
    closeBeside(this, m_touchNode);
    return true;
}

bool AllianceMoveCityConfirmView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_desLabel, m_terMoveBtn, m_headMoveBtn, m_touchNode);
}

ControlHandler AllianceMoveCityConfirmView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickTerMoveBtn", &AllianceMoveCityConfirmView::onClickTerMoveBtn)
        .does("onClickHeadMoveBtn", &AllianceMoveCityConfirmView::onClickHeadMoveBtn);
}

void AllianceMoveCityConfirmView::find(int place)
{
    // With a count of 0 nothing is sent, but the window still closes. The command gives up its
    // reference as it is sent, so it must not be used or released here afterwards.
    if (toolOf(ItemId::allianceMove).getCNT() > 0)
        (new AlPointFindCommand(place))->sendAndRelease(); // the reply leads to the map
    closeSelf();
}

void AllianceMoveCityConfirmView::onClickTerMoveBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    find(AlPointFindCommand::inTerritory);
}

void AllianceMoveCityConfirmView::onClickHeadMoveBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    find(AlPointFindCommand::nearLeader);
}
