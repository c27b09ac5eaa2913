/*
 * Explains one task of the day: what to do, how far it has come and how many points that makes.
 * All texts are filled once in init from the controller's entry for the id; nothing here observes
 * later changes. The button closes all popups and has the controller lead to the task's target,
 * while a tap outside the content merely closes this popup.
 */
#include "view/popup/DailyActive/DailyActiveItemInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/DailyActiveController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "view/shapes/OnStage.h"

static constexpr const char* taskWithoutPlace = "5000004";

DailyActiveItemInfoView* DailyActiveItemInfoView::create(const std::string& itemId)
{
    return createWith<DailyActiveItemInfoView>(&DailyActiveItemInfoView::init, itemId);
}

bool DailyActiveItemInfoView::init(const std::string& itemId)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "DailyActiveItemInfoView", Director::shared()->getWinSize());
    // The cast drops fractions twice, so the content moves by whole units: an extra height of
    // 101.7 gives 50.
    m_mainNode->moveBy(0, static_cast<float>(static_cast<int>(getExtendHeight()) / 2));
    m_itemId = itemId;

    const auto& tasks = DailyActiveController::shared()->m_itemInfos;
    const auto found = tasks.find(itemId);
    // An unknown id shows a default-built task instead of failing.
    const DailyActiveItemInfo task = found == tasks.end() ? DailyActiveItemInfo() : found->second;
    const auto text = [](int number) { return std::to_string(number); };
    m_titleTTF->setString(task.name);
    m_descripTTF->setString(localText(task.desc));
    m_infoTTF1->setString(targetOf(task));
    m_infoTTF11->setString(localText("133252", {text(task.times), text(task.totalTimes)}));
    // The same progress counted in points: 5 points a time, done 2 of 4 times, gives 10 and 20.
    m_jinduTTF->setString(
        localText("133253", {text(task.point * task.times), text(task.point * task.totalTimes)}));
    CCCommonUtils::setButtonTitle(m_goBtn, localText("108531"));
    m_goBtn->setVisible(itemId != taskWithoutPlace);
    m_infoImg->setDisplayFrame(CCLoadSprite::loadResource(task.pic));
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

std::string DailyActiveItemInfoView::targetOf(const DailyActiveItemInfo& task)
{
    const std::string each = std::to_string(task.totalNum);
    // desc2 chooses which numbers the target text receives. With totalNum 10 and totalTimes 3,
    // case 1 passes 30 and 10, case 2 passes 10, and the default passes 3.
    switch (task.desc2)
    {
    case 1:
        return localText(task.target, {std::to_string(task.totalNum * task.totalTimes), each});
    case 2:
        return localText(task.target, {each});
    default:
        return localText(task.target, {std::to_string(task.totalTimes)});
    }
}

bool DailyActiveItemInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_mainNode, m_touchNode, m_titleTTF, m_descripTTF, m_infoTTF1, m_infoTTF11, m_jinduTTF,
                 m_goBtn, m_infoImg);
}

ControlHandler DailyActiveItemInfoView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onGoClick", &DailyActiveItemInfoView::onGoClick);
}

void DailyActiveItemInfoView::onGoClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const std::string id = m_itemId; // the popup may end here
    PopupViewController::getInstance()->removeAllPopupView();
    DailyActiveController::shared()->goActTarget(id);
}

bool DailyActiveItemInfoView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Takes every touch, because only the release can tell whether it was a tap outside.
    return true;
}

void DailyActiveItemInfoView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float dragDistance = 20;
    // Both conditions are needed: a tap on the content and a drag of 20 or more leave the popup
    // open.
    if (!isTouchInside(m_touchNode, touch) && movedDistance(touch) < dragDistance)
        closeSelf();
}
