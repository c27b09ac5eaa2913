/*
 * Fills a building panel and keeps it current while it is open. initPanel does the one-time work
 * on the loaded layout and subscribes to notices. updateInfo works out the cost anew and writes
 * the levels, time, gold and condition rows from it. The building is looked up by m_buildId on
 * each pass, so followBuilding renews that key when the building has moved. Both buttons only pass
 * on to start or startInstantly.
 */
#include "view/popup/buildings/UpgradePanelView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/LogInData.h"
#include "controller/BuildingController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "view/popup/buildings/BuildingTitle.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"

void UpgradePanelView::initPanel(float nameShift)
{
    // Centres the content in what the top bar leaves free: a window 852 high with a bar of 80 puts
    // it at y 386.
    const Size window = Director::shared()->getWinSize();
    m_mainNode->setPosition(window.width / 2, (window.height - getTopBarHei()) / 2);
    m_upBtnMsgLabel->setString(localText(isNew() ? "102126" : "102104"));
    m_btnMsgLabel->setString(localText(isNew() ? "102128" : "102127"));
    m_demandLabel->setString(localText("102130"));
    m_scrollView = scrollIn(m_infoList);
    if (isNew())
    {
        m_nameLabel->moveBy(0, nameShift);
        m_nextParamArrow->setVisible(false);
    }
    // Needs m_scrollView, which listIn fills, so it comes after scrollIn.
    updateInfo(nullptr);
    const FunBuildInfo building = findBuilding();
    // The uuid stays the same when the building moves to another key; followBuilding searches by
    // it.
    m_uuid = building.uuid;
    m_nextMsgLabel->setString(localText(isNew() ? building.description : building.tip));

    std::vector<Node*> colored;
    // Collected only after updateInfo, so that nodes it has added under m_mainNode fade in as
    // well.
    CCCommonUtils::getRGBAProtocols(m_mainNode, colored);
    for (Node* node : colored)
        node->runAction(FadeIn::create(0.5f));
    observeOnStage(this, QueueController::refreshBuildUpgrade, &UpgradePanelView::updateInfo);
    for (const char* notice : {BuildingController::finishMoveBuild, LogInData::renewed})
        observeOnStage(this, notice, &UpgradePanelView::followBuilding);
}

bool UpgradePanelView::adjustPadScreen()
{
    // When the base class makes no adjustment, neither does this one; the offsets below are added
    // to the scale and position already in place.
    if (!PopupBaseView::adjustPadScreen())
        return false;
    m_mainNode->setScale(m_mainNode->getScale() + CCCommonUtils::adjustPadOffset(-0.15f));
    m_mainNode->moveBy(0, CCCommonUtils::adjustPadOffset(35));
    return true;
}

MemberBindings UpgradePanelView::bindPanel(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_mainNode, m_upBtn, m_instantBtn, m_infoList, m_btnNode, m_inBtnNode, m_demandLabel,
                 m_timeLabel, m_btnMsgLabel, m_inBtnGoldNum, m_upBtnMsgLabel, m_buildBG, m_nameLabel,
                 m_lvLabel, m_nextLabel, m_nextLvLabel, m_nextMsgLabel, m_nextParamArrow);
}

ControlHandler UpgradePanelView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCreateOrUpClick", &UpgradePanelView::onCreateOrUpClick)
        .does("onInstantClick", &UpgradePanelView::onInstantClick);
}

void UpgradePanelView::onEnter()
{
    BuildStartView::onEnter();
    // The first entry skips this because initPanel has just filled the panel. On a later entry the
    // figures may be out of date.
    if (m_openCount++ > 0)
        updateInfo(nullptr);
}

/** The key says where a building stands, and it may have moved. What it has left is cleared later. */
void UpgradePanelView::followBuilding(RefObject* /*object*/)
{
    // Only the key is renewed here; the texts wait for the next updateInfo. An entry in state
    // constructionUnknown is passed over even when its uuid matches, and a new building, with an
    // empty uuid, matches nothing.
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
        if (!m_uuid.empty() && building.uuid == m_uuid && building.state != FunBuildInfo::constructionUnknown)
            m_buildId = key;
}

void UpgradePanelView::updateInfo(RefObject* /*object*/)
{
    const FunBuildInfo building = findBuilding();
    // Comes first, as the labels, buttons and rows below all read m_cost.
    m_cost = BuildCost(building, place());
    m_nameLabel->setString(localText(building.name));
    showLevels(markedLevel(building), building.level + 1);
    m_timeLabel->setString(CC_SECTOA(m_cost.m_upTime));
    m_inBtnGoldNum->setString(CC_ITOA(m_cost.m_instantGold));
    m_upBtn->setEnabled(m_cost.m_canBuild);
    m_instantBtn->setEnabled(m_cost.m_canBuild);
    m_cost.listIn(m_scrollView, m_infoList, m_buildId);
}

Node* UpgradePanelView::getGuideNode(const std::string& id)
{
    return getGuideNode(wholeOf(id));
}

Node* UpgradePanelView::getGuideNode(int id)
{
    // The whole-number division turns a key into its type: key 403001 answers to 403 as well as to
    // 403001.
    const bool isMine = id == m_buildId || id == m_buildId / 1000;
    return isMine && m_upBtn->isEnabled() ? m_upBtn.getObject() : nullptr;
}

void UpgradePanelView::onCreateOrUpClick(RefObject* /*sender*/, unsigned /*event*/)
{
    start();
}

void UpgradePanelView::onInstantClick(RefObject* /*sender*/, unsigned /*event*/)
{
    showWarningInstantUp();
}

void UpgradePanelView::showWarningInstantUp()
{
    // The question is passed on with the button's present caption, so it differs between a new
    // building and an upgrade as initPanel set it.
    startInstantly("102498", m_btnMsgLabel->getString());
}
