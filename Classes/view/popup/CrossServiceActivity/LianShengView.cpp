/*
 * Shows a popup with a list of winning streaks and lets the player jump to the place of each
 * winner. The view builds an empty list, asks the server, and fills the list when the reply
 * arrives; each row turns its record into one line of coloured text. View and rows both listen for
 * touches without swallowing them, so one touch reaches both, and each decides at its end whether
 * it was a tap meant for it.
 */
#include "view/popup/CrossServiceActivity/LianShengView.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCRichLabel/CCRichLabelTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/CrossServerCommands.h"
#include "controller/LocalController.h"
#include "engine/director/Director.h"
#include "model/NameAndPortrait.h"
#include "view/popup/alliance/WarPlaces.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"

// The farthest a finger may travel and still count as tapping, for the view and its rows alike. A
// drag of 36 is taken as scrolling.
static constexpr float tapDistance = 35;

LianShengView* LianShengView::create()
{
    return createWith<LianShengView>(&LianShengView::init);
}

// The order matters: the layout supplies m_infoList, the list is built inside it, and the request
// goes last because its reply reloads that list.
bool LianShengView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "LianShengView", Director::shared()->getWinSize());
    setModelLayerOpacity(70);
    // Both lambdas read m_data whenever the list asks, so new data needs only a reload. Until the
    // reply comes the size is 0 and no row is built.
    m_tabView = ListView::in(
        m_infoList, {640, 60}, [this] { return m_data.size(); },
        [this](int i) { return m_tabView->cell<LianShengCell>(m_data[i].getObject(), m_infoList); });
    m_tabView->setTouchPriority(1);
    touchesOnStage(this, 1, Swallow::no);
    request(this, new CKFStreakListCommand()).then(&LianShengView::getServerData);
    return true;
}

bool LianShengView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_infoList, m_viewBg, m_tip);
}

// Records are appended and nothing is cleared, which fits the single request that init sends. The
// tip is filled only if the list stays empty.
void LianShengView::getServerData(ValueDict* reply)
{
    for (ValueDict* record : reply->records("list"))
        m_data.emplace_back(record);
    m_tabView->reloadData();
    m_tip->setString(m_data.empty() ? localText("138130") : "");
}

// Claims the touch, since ccTouchEnded comes only for a touch that was accepted here.
bool LianShengView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

// Both tests are needed: the distance keeps a scroll that ends beside the panel from closing the
// view, and the area keeps taps on the panel from doing so.
void LianShengView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (movedDistance(touch) <= tapDistance && !isTouchInside(m_viewBg, touch))
        closeSelf();
}

// A row

LianShengCell* LianShengCell::create(ValueDict* record, Node* listNode)
{
    return createWith<LianShengCell>(&LianShengCell::init, record, listNode);
}

bool LianShengCell::init(ValueDict* record, Node* listNode)
{
    loadLayout(this, "LianShengCell");
    m_richLabel = CCRichLabelTTF::create("", "Helvetica", 22, {500, 0}, HorizontalAlignment::center,
                                         VerticalAlignment::center);
    // 250 is half the label's width of 500, and 30 is half the row height of 60 that the view
    // gives its list.
    m_richLabel->setPosition(250, 30);
    m_clickNode->addChild(m_richLabel);
    touchesOnStage(this, 1, Swallow::no);
    // Has to come after the label is made, because setData writes into it.
    setData(record, listNode);
    return true;
}

bool LianShengCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_txt, m_clickNode);
}

void LianShengCell::setData(ValueDict* record, Node* listNode)
{
    // Stored before the null check, so a cell without a record has a null m_info and ignores taps.
    m_info = record;
    m_listNode = listNode;
    if (!record)
        return;
    const std::string name = nameWithAlliance(record->getText("abbr"), record->getText("name")) + "#" +
                             record->getText("serverId");
    const std::string place = "(" + WarPlaces::coordinatesOf(record->getInt("pointId")) + ")";
    // The three arguments fill the localized text in this order: name, length of the streak,
    // place. The place is underlined and marked as a link.
    const std::string text =
        localText("138127", {"[color=ff7491BC]" + name + "[/color]",
                             "[color=ffE37C45]" + std::to_string(record->getInt("streakNum")) + "[/color]",
                             "[u][color=ff80A26E][link bg=00000000 bg_click=ff80A26E]" + place +
                                 "[/link][/color][/u]"});
    m_richLabel->setString(text);
}

bool LianShengCell::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

// The whole m_clickNode reacts, not just the linked place. The test against m_listNode is there
// because a row scrolled partly out of the list still gets touches outside the visible area.
// m_info is tested before it is asked for its point.
void LianShengCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (movedDistance(touch) <= tapDistance && m_info && isTouchInside(m_clickNode, touch) &&
        isTouchInside(m_listNode, touch) && m_info->has("pointId"))
        WarPlaces::showTile(m_info->getInt("pointId"));
}
