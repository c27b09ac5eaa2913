/*
 * Shows an exchange event's banner and story, with a button at the bottom when the event has an
 * exchange. init loads the layout, fits it to the window and then fills it; the event's exchange
 * value decides whether the bottom part is shown and what the button opens.
 */
#include "view/popup/events/ActivityView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "view/popup/events/ActivityExcNewView.h"
#include "view/popup/events/EventParts.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

ActivityView* ActivityView::create(ActivityEventObj* event)
{
    return createWith<ActivityView>(&ActivityView::init, event);
}

bool ActivityView::init(ActivityEventObj* event)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    // createWith runs this, and false here is how create comes to give null for other types.
    if (event->type != ActivityEventObj::exchangeEvent)
        return false;
    m_event = event;
    loadSheets({500, 502, 506});
    setContentSize(byScreen(Size(640, 852), Size(1536, 2048)));
    CCBLoadFile("ActivityView", this, this);
    const bool hasExchange = event->exchange == "1" || event->exchange == "2";
    // Has to come before putTextInBox, which places the story in m_listNode and so needs its final
    // height.
    fitHeight(hasExchange);

    setTitleName(event->name);
    m_titleLabel->setString(event->name);
    // The story is a text id to look up, whereas the name is shown as it is.
    m_infoLabel->setString(localText(event->story));
    putTextInBox(m_listNode, m_labelNode, m_infoLabel);
    CCCommonUtils::setButtonTitle(m_rwdBtn, localText("133076"));
    m_picNode->addChild(createEventBanner(event, event->desc));
    if (isHD())
        addCurtains(m_picNode, EventBanner::padWidth, 190);

    auto* controller = ActivityController::getInstance();
    // beginExchangeDay is called here just when the controller already has levels for this event;
    // otherwise startGetAct6Data is called in its place.
    if (hasExchange && !controller->m_exchangeLevels.contains(event->id))
        controller->startGetAct6Data();
    else if (hasExchange)
        beginExchangeDay(event->id);
    return true;
}

void ActivityView::fitHeight(bool hasExchange)
{
    // The layout is made for a height of 852, or 2048 on HD. In a window 960 high, extra is 108:
    // the bottom part moves down by 108 and the list grows by as much. Without an exchange the
    // list also takes the 92 of the hidden bottom part, 200 in all.
    const float extra = Director::shared()->getWinSize().height - byScreen(852, 2048);
    m_bottomNode->moveBy(0, -extra);
    growDownward(m_listNode, extra);
    m_bottomNode->setVisible(hasExchange);
    if (!hasExchange)
        growDownward(m_listNode, byScreen(92, 178));
}

bool ActivityView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_listNode, m_picNode, m_titleLabel, m_labelNode, m_infoLabel, m_bottomNode, m_rwdBtn);
}

ControlHandler ActivityView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickRwdBtn", &ActivityView::onClickRwdBtn);
}

void ActivityView::onClickRwdBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // The button is visible for "1" as well, but the popup belongs to "2".
    if (m_event->exchange == "2")
        openPopup(ActivityExcNewView::create(m_event));
}
