/*
 * Shows a popup for one event and takes the player to the event hall on request. init() looks the
 * event up by id, loads the layout, which binds labels and buttons by name, and then fills in the
 * texts. Each time the popup enters the stage it reports this twice, by a call and by a command.
 * Both button handlers close it, and the jump button then moves the city.
 */
#include "view/popup/events/ActivityPopupView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/EventCommands.h"
#include "controller/ActivityController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "model/GlobalData.h"
#include "scene/cropscene/ImperialScene.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/cropscene/SpeBuild.h"
#include "view/popup/events/EventParts.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/Sheets.h"

ActivityPopupView* ActivityPopupView::create(const std::string& eventId)
{
    return createWith<ActivityPopupView>(&ActivityPopupView::init, eventId);
}

bool ActivityPopupView::init(const std::string& eventId)
{
    const ActivityEventObj* event = ActivityController::getInstance()->getActObj(eventId);
    // An unknown id fails before the popup has set up anything, and create() then gives null.
    if (!event)
        return false;
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {7, 500});
    Node* root = CCBLoadFile("ActivityHistoryView02", this, this);
    if (root && isHD())
        root->setScale(1.8f);
    setContentSize(Director::shared()->getWinSize());
    CCCommonUtils::setButtonTitle(m_jumpBtn, localText("115018"));
    m_titleLabel->setString(localText("137516"));
    m_nameLabel->setString(event->name);
    // An event without a story shows its description instead.
    m_storyLabel->setString(localText(event->story.empty() ? event->desc_info : event->story));
    putTextInBox(m_listNode, m_labelNode, m_storyLabel);
    closeBeside(this, m_touchNode);
    return true;
}

bool ActivityPopupView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleLabel, m_nameLabel, m_storyLabel, m_listNode, m_touchNode, m_labelNode, m_jumpBtn);
}

ControlHandler ActivityPopupView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    // The names must match those in the layout, or the buttons find no handler.
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickJumpBtn", &ActivityPopupView::onClickJumpBtn)
        .does("onCloseBtnClick", &ActivityPopupView::onCloseBtnClick);
}

void ActivityPopupView::onEnter()
{
    PopupBaseView::onEnter();
    GameController::callQMApi("action=activity_popup");
    (new ActPopTimesCommand(GlobalData::shared()->activityPopupTimes))->sendAndRelease();
}

void ActivityPopupView::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

void ActivityPopupView::onClickJumpBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
    GameController::callQMApi("action=activity_popup_click");
    ImperialScene* city = shownCity();
    // Without a city on show the popup has still closed and reported the click, but nothing moves.
    if (!city)
        return;
    city->onMoveToSpeBuildAndPlay(SpeBuild::eventHall, false);
    UIComponent::getInstance()->hideQuestRect();
}
