/*
 * Fills the event popup: a scrolling list of rows with the banner strip above it. On opening it
 * copies the controller's sorted events, builds the rows from that copy and asks the server for
 * the score event's details. When the answer arrives, the name is stored in the controller and a
 * notification tells the rows to read it again.
 */
#include "view/popup/events/ActivityListView.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Net/command/EventCommands.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "engine/director/Director.h"
#include "view/popup/events/ActivityListAdView.h"
#include "view/popup/events/ActivityListCell.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

ActivityListView* ActivityListView::create()
{
    return createWith<ActivityListView>(&ActivityListView::init);
}

Size ActivityListView::sizeOfRow()
{
    return byScreen(Size(640, 170), Size(1536, 370));
}

bool ActivityListView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {500, 502, 506, 7, 8}, {CCLoadSpriteType::goods});
    loadLayout(this, "ActivityListView");
    setTitleName(localText("133000"));
    const float stretched = stretchBG(m_viewBg);
    // On HD the list grows by what the window has beyond 2048: 684 for a height of 2732.
    growDownward(m_infoList, isHD() ? std::trunc(Director::shared()->getWinSize().height - 2048) : stretched);

    auto* controller = ActivityController::getInstance();
    // Sorting has to come before the copy, which isn't sorted again.
    controller->sortActivityArr();
    m_events = ValueArray::create();
    m_events->addAll(controller->m_eventList);
    m_list = ListView::in(
        m_infoList, sizeOfRow(), [this] { return m_events->count(); },
        [this](int i)
        {
            auto* row = m_list->cell<ActivityListNewCell>(eventAt(i), m_infoList);
            // With five events the first row gets 5 and the last gets 1.
            row->setZOrder(m_events->count() - i); // over those below it
            return row;
        });
    m_list->setTouchPriority(1);
    m_list->reloadData();

    Node* banners = ActivityListAdView::create();
    banners->setPosition(isHD() ? Point(768, -m_adNode->getPositionY()) : Point(-2, -408));
    m_adNode->addChild(banners);
    request(this, new GetActivityDetailCommand()).then(&ActivityListView::getServerData);
    return true;
}

bool ActivityListView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_infoList, m_adNode, m_viewBg);
}

ActivityEventObj* ActivityListView::eventAt(int index) const
{
    return static_cast<ActivityEventObj*>(m_events->get(index));
}

void ActivityListView::getServerData(ValueDict* params)
{
    const std::string textId = params->getText("name");
    // An empty id is kept as an empty name, which the score event's row takes as the sign to show
    // its default text.
    ActivityController::getInstance()->m_currentEvent.name = textId.empty() ? "" : localText(textId);
    post(cellRefresh);
}
