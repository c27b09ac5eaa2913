#include "view/dragonView/DragonBuildUpgradeView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCRapidXMLParser.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/DragonBuildingController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/QueueController.h"
#include "controller/SoundController.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "scene/dragon/DragonScene.h"
#include "view/popup/dialogs/ConfirmDialogView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/OnStage.h"

#include <algorithm>

static DragonBuildingController* valley()
{
    return DragonBuildingController::getInstance();
}

DragonBuildUpgradeView* DragonBuildUpgradeView::create(int buildKey, int slot)
{
    return createWith<DragonBuildUpgradeView>(
        static_cast<bool (DragonBuildUpgradeView::*)(int, int)>(&DragonBuildUpgradeView::init), buildKey,
        slot);
}

bool DragonBuildUpgradeView::init(int buildId, int pos)
{
    constexpr int arcType = 3;
    if (!ArcPopupBaseView::init(arcType))
        return false;
    m_buildId = buildId;
    m_pos = pos;
    if (const Node* root = CCBLoadFile("Upgrade", this, this))
        setContentSize(root->getContentSize());
    m_upBtnMsgLabel->setString(localText(isNew() ? "102126" : "102104"));
    m_btnMsgLabel->setString(localText(isNew() ? "102128" : "102127"));
    m_demandLabel->setString(localText("102130"));
    m_scrollView = ScrollView::create(m_infoList->getContentSize());
    m_scrollView->setDirection(ScrollDirection::vertical);
    m_infoList->addChild(m_scrollView);
    if (isNew())
    {
        // Without levels the name stands alone.
        m_nameLabel->setPositionY(m_nameLabel->getPositionY() + 10);
        m_nextParamArrow->setVisible(false);
    }
    else
        for (const Bound<Node>& parameter : m_paraNodes)
            parameter->setVisible(false);
    updateInfo(nullptr);

    std::vector<Node*> colored;
    CCCommonUtils::getRGBAProtocols(m_mainNode, colored);
    for (Node* node : colored)
        node->runAction(FadeIn::create(0.5f));
    observeOnStage(this, QueueController::refreshBuildUpgrade, &DragonBuildUpgradeView::updateInfo);
    return true;
}

// Bindings

bool DragonBuildUpgradeView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .as("m_mainNode", m_mainNode)
        .as("m_upBtn", m_upBtn)
        .as("m_instantBtn", m_instantBtn)
        .as("m_infoList", m_infoList)
        .as("m_btnNode", m_btnNode)
        .as("m_inBtnNode", m_inBtnNode)
        .as("m_demandLabel", m_demandLabel)
        .as("m_timeLabel", m_timeLabel)
        .as("m_btnMsgLabel", m_btnMsgLabel)
        .as("m_inBtnGoldNum", m_inBtnGoldNum)
        .as("m_buildBG", m_buildBG)
        .as("m_lvLabel", m_lvLabel)
        .as("m_nameLabel", m_nameLabel)
        .as("m_nextLabel", m_nextLabel)
        .as("m_nextLvLabel", m_nextLvLabel)
        .as("m_nextMsgLabel", m_nextMsgLabel)
        .as("m_upBtnMsgLabel", m_upBtnMsgLabel)
        .as("m_nextParamArrow", m_nextParamArrow)
        .as("m_para1Node", m_paraNodes[0])
        .as("m_para2Node", m_paraNodes[1])
        .as("m_para3Node", m_paraNodes[2])
        .as("m_para4Node", m_paraNodes[3]);
}

ControlHandler DragonBuildUpgradeView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onCreateOrUpClick", &DragonBuildUpgradeView::onCreateOrUpClick)
        .does("onInstantClick", &DragonBuildUpgradeView::onInstantClick);
}

// On and off the stage

void DragonBuildUpgradeView::onEnter()
{
    ArcPopupBaseView::onEnter();
    UIComponent::getInstance()->showResourceBar(true);
    if (m_openCount++ > 0)
        updateInfo(nullptr);
}

void DragonBuildUpgradeView::onExit()
{
    UIComponent::getInstance()->showResourceBar(false);
    ArcPopupBaseView::onExit();
}

// Data

FunBuildInfo DragonBuildUpgradeView::findBuilding() const
{
    if (isNew())
        return FunBuildInfo(
            LocalController::shared()->DBXMLManager()->getObjectByKey(std::to_string(m_buildId)));
    return valley()->getFunbuildById(m_buildId);
}

void DragonBuildUpgradeView::updateInfo(RefObject* /*object*/)
{
    const FunBuildInfo building = findBuilding();
    m_cost = BuildCost(building, BuildCost::dragonValley);
    m_nameLabel->setString(localText(building.name));
    m_nextMsgLabel->setString(localText(isNew() ? building.description : building.tip));
    updateLevel(building);
    m_timeLabel->setString(CC_SECTOA(m_cost.m_upTime));
    m_inBtnGoldNum->setString(CC_ITOA(m_cost.m_instantGold));
    fitLabelWidth(m_inBtnGoldNum, 150);
    m_upBtn->setEnabled(m_cost.m_canBuild);
    m_instantBtn->setEnabled(m_cost.m_canBuild);
    m_cost.listIn(m_scrollView, m_infoList, m_buildId);
}

void DragonBuildUpgradeView::updateLevel(const FunBuildInfo& building)
{
    std::string level = localText("102272", {std::to_string(building.level)});
    if (building.level >= GlobalData::shared()->maxBuildingLevel)
        level += localText("102183");
    m_lvLabel->setString(isNew() ? "" : level);
    m_nextLabel->setString(isNew() ? "" : localText("102176"));
    m_nextLvLabel->setString(isNew() ? "" : std::to_string(building.level + 1));
}

Node* DragonBuildUpgradeView::getGuideNode(const std::string& id)
{
    return getGuideNode(static_cast<int>(integerOf(id)));
}

Node* DragonBuildUpgradeView::getGuideNode(int id)
{
    const bool isMine = id == m_buildId || id == m_buildId / 1000;
    return isMine && m_upBtn->isEnabled() ? m_upBtn.getObject() : nullptr;
}

// The start that takes its time

void DragonBuildUpgradeView::onCreateOrUpClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (QueueController::getInstance()->canMakeItemByType(QueueInfo::valleyBuilding, m_cost.m_upTime) !=
        QueueController::noQueue)
        return askShield(&DragonBuildUpgradeView::onOkUp);
    if (offerRent())
        return;
    CCCommonUtils::flyHint("icon_time.png", "", localText("102120"));
    post(UpgradeCell::rowsChanged);
}

void DragonBuildUpgradeView::askShield(Handler<> goOn)
{
    const FunBuildInfo building = findBuilding();
    const int next = building.level + 1;
    VoidCallback* callback = VoidCallback::create(this, goOn);
    if (!isNew() && building.type == DragonBuildingController::hatchery &&
        next == GlobalData::shared()->beginnerShieldLevel)
        YesNoDialog::show(localText("108588", {std::to_string(next)}), callback);
    else
        callback->execute();
}

bool DragonBuildUpgradeView::offerRent()
{
    constexpr int day = 86400;
    const QueueInfo* queue = QueueController::getQueue(m_cost.m_qid);
    // A builder costs as much as in the city.
    const auto* city = FunBuildController::getInstance();
    const int unitDays = city->m_rentTime / day;
    if (!queue || queue->endTime == 0 || unitDays < 1)
        return false;
    const int left = std::max(static_cast<int>(queue->endTime - GlobalData::shared()->getWorldTime()), 0);
    if (m_cost.m_upTime <= left)
        return false;
    const int days = (m_cost.m_upTime - left + day - 1) / day;
    const int units = (days + unitDays - 1) / unitDays;
    m_rentTime = units * city->m_rentTime;
    const FunBuildInfo building = findBuilding();
    YesNoDialog::showQueueConfirm(
        localText("102297", {std::to_string(units * unitDays)}),
        VoidCallback::create(this, &DragonBuildUpgradeView::onYesRent), localText("102501"),
        localText(building.level < 1 ? "102503" : "102502", {localText(building.name)}), left,
        m_cost.m_upTime, localText("102174"), units * city->m_rentGold);
    return true;
}

void DragonBuildUpgradeView::onYesRent()
{
    QueueController::getInstance()->rentQueue(m_cost.m_qid, m_rentTime, false);
}

void DragonBuildUpgradeView::onOkUp()
{
    if (m_cost.m_lackGold <= 0)
        return onLastUp();
    PopupViewController::getInstance()->addPopupView(
        ConfirmDialogView::create(m_cost.m_lackFood, m_cost.m_lackWood, m_cost.m_lackIron, m_cost.m_lackStone,
                                  0, m_cost.m_lackGold, this, &DragonBuildUpgradeView::onLastUp,
                                  localText(isNew() ? "102313" : "102312"),
                                  localText(isNew() ? "102126" : "102104")),
        false, true);
}

void DragonBuildUpgradeView::onLastUp()
{
    const KeepAlive self(this);
    if (!send(m_cost.m_lackGold, m_cost.m_lackGold > 0) || isNew())
        return;
    if (DragonScene* scene = DragonScene::instance())
        scene->showBuildBtns(m_buildId);
}

// The start for gold

void DragonBuildUpgradeView::onInstantClick(RefObject* /*sender*/, unsigned /*event*/)
{
    askShield(&DragonBuildUpgradeView::showWarningInstantUp);
}

void DragonBuildUpgradeView::showWarningInstantUp()
{
    YesNoDialog::showButtonAndGold(localText("102498", {localText(findBuilding().name)}),
                                   VoidCallback::create(this, &DragonBuildUpgradeView::onOkInstantUp),
                                   m_btnMsgLabel->getString(), m_cost.m_instantGold, "");
}

void DragonBuildUpgradeView::onOkInstantUp()
{
    const KeepAlive self(this);
    if (send(m_cost.m_instantGold, false))
        post(PopupViewController::allClosed);
}

/** The controller tells the player why it refuses. */
bool DragonBuildUpgradeView::send(int gold, bool buysMaterials)
{
    SoundController::sharedSound()->playEffects("city_build");
    if (!isNew())
    {
        if (valley()->getFunbuildById(m_buildId).state != FunBuildInfo::idle ||
            !valley()->startUpFunBuild(m_buildId, gold, buysMaterials))
            return false;
    }
    else
    {
        if (!valley()->startOpenFunBuild(m_buildId, m_pos, gold, buysMaterials))
            return false;
        if (DragonScene* scene = DragonScene::instance())
            scene->hideTmpBuild(m_pos);
    }
    PopupViewController::getInstance()->removeAllPopupView();
    return true;
}
