#include "view/popup/achievement/RewardShowInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "engine/action/CallActions.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "view/popup/DailyActive/BoxInfoCell.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

RewardShowInfoView* RewardShowInfoView::create(ValueArray* rewards)
{
    return createWith<RewardShowInfoView>(&RewardShowInfoView::init, rewards);
}

bool RewardShowInfoView::init(ValueArray* rewards)
{
    if (!PopupBaseView::init())
        return false;
    setIsHDPanel(true);
    useSheets(this, {502});
    CCBLoadFile("DailyActiveBoxInfoView", this, this);
    setContentSize(Director::shared()->getWinSize());
    m_congratureNode->setVisible(false);
    if (!CCCommonUtils::isIosAndroidPad())
        m_mainNode->setPositionY(m_mainNode->getPositionY() +
                                 static_cast<float>(static_cast<int>(getExtendHeight()) / 2));
    m_titleTTF->setString(localText("102139"));
    m_congratuTTF->setString(localText("102139"));

    m_rewardArr = rewards ? rewards : ValueArray::create();
    m_tabView = ListView::in(
        m_listNode, {480, 85}, [this] { return m_rewardArr->count(); },
        [this](int i)
        { return m_tabView->cell<BoxInfoCell>(CCCommonUtils::castDict(m_rewardArr->get(i)), i); });
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool RewardShowInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .as("m_mainNode", m_mainNode)
        .as("m_listNode", m_listNode)
        .as("m_touchNode", m_touchNode)
        .as("m_congratureNode", m_congratureNode)
        .as("m_particleNode1", m_particleNode1)
        .as("m_particleNode2", m_particleNode2)
        .as("m_titleTTF", m_titleTTF)
        .as("m_congratuTTF", m_congratuTTF)
        .as("m_okBtn", m_okBtn);
}

ControlHandler RewardShowInfoView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name).does("onOkClick", &RewardShowInfoView::onOkClick);
}

void RewardShowInfoView::onEnter()
{
    PopupBaseView::onEnter();
    m_tabView->reloadData();
}

void RewardShowInfoView::setCallback(RefObject* target, Handler<> function, const std::string& title)
{
    CCCommonUtils::setButtonTitle(m_okBtn, title);
    m_callback = target ? VoidCallback::create(target, function) : nullptr;
}

void RewardShowInfoView::showTitle()
{
    m_congratureNode->setVisible(true);
    m_titleTTF->setVisible(false);
}

bool RewardShowInfoView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

void RewardShowInfoView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float dragDistance = 20;
    if (!isTouchInside(m_touchNode, touch) && movedDistance(touch) < dragDistance)
        closeSelf();
}

void RewardShowInfoView::onOkClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_callback)
        m_callback->execute();
    closeSelf();
}
