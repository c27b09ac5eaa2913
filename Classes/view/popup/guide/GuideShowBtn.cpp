/*
 * Shows a guide popup whose button orders one fixed zone to be opened and then closes. The two
 * static questions need no popup, so a caller can ask beforehand whether the zone is still closed
 * and whether an order is already in the network queue.
 */
#include "view/popup/guide/GuideShowBtn.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/NetController.h"
#include "Net/command/CommandBase.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "view/shapes/Sheets.h"

// isLandClosed() asks about the same zone that onClickCostBtn() orders, so both take it from here.
static constexpr int zone = 9985;

GuideShowBtn* GuideShowBtn::create()
{
    return createWith<GuideShowBtn>(&GuideShowBtn::init);
}

bool GuideShowBtn::init()
{
    PopupBaseView::init();
    loadSheets({2000});
    loadLayout(this, "GuideShow/GuideShowButton2");
    m_contentText->setString(localText("7100357"));
    CCCommonUtils::setButtonTitle(m_costBtn, localText("7100211"));
    return true;
}

bool GuideShowBtn::isLandClosed()
{
    const auto& zones = FunBuildController::getInstance()->m_bigTiles;
    const auto found = zones.find(zone);
    // A zone that the map does not know counts as closed, and so does one in state 1; each other
    // state counts as open. find() leaves the map unchanged.
    return found == zones.end() || found->second.state == 1;
}

bool GuideShowBtn::isLandOrdered()
{
    // Asks with the command's name and no parameters, so the zone's number plays no part in the
    // answer.
    return NetController::shared()->checkIsAlreadyInQueue(CheckType::sameKey, "tile.open", nullptr);
}

Node* GuideShowBtn::getGuideNode(const std::string& /*name*/)
{
    return m_costBtn;
}

void GuideShowBtn::onClickCostBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    FunBuildController::getInstance()->startOpenTile(zone, 0, 0);
    closeSelf();
}

bool GuideShowBtn::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_contentText, m_costBtn);
}

ControlHandler GuideShowBtn::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickCostBtn", &GuideShowBtn::onClickCostBtn);
}
