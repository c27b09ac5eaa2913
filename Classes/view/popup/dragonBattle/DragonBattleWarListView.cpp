/*
 * Lists the times at which a dragon battle can be fought and lets the player apply for one. The
 * view starts with blank records, asks for the real ones and swaps them in when getData() gets the
 * reply. A tap on a row leads through a yes/no dialog to confirmFun(), which sends the
 * application, and successCallBack() then updates ActivityController and posts battleChanged for
 * other screens. Rows can be given another record at any time, so a row remembers which one it
 * asked about.
 */
#include "view/popup/dragonBattle/DragonBattleWarListView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/DragonBattleCommands.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "engine/base/ValueArray.h"
#include "engine/control/Button.h"
#include "engine/control/HitTest.h"
#include "engine/draw/Sprite.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/dragonBattle/DragonBattleScreens.h"
#include "view/popup/dragonBattle/DragonHistoryView.h"
#include "view/popup/dragonBattle/DragonManageView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

DragonBattleWarListView* DragonBattleWarListView::create()
{
    return createWith<DragonBattleWarListView>(&DragonBattleWarListView::init);
}

bool DragonBattleWarListView::init()
{
    constexpr int blankRows = 4; // until the reply comes
    PopupBaseView::init();
    useSheets(this, {502, 504, 306});
    loadLayout(this, "DragonBattleWarListView");
    setTitleName(localText("140001"));
    const float growth = stretchBG(m_viewBg);
    growDownward(m_infoList, growth);
    m_bottomNode->moveBy(0, -growth);
    showBattleDragon(m_dragonBg);
    m_tipTxt->setString(localText("140015"));

    // The blank records give the list four rows to draw at once. Their cells go through the same
    // setData() as real ones, with nothing filled in.
    for (int i = 0; i < blankRows; ++i)
        m_rooms.emplace_back(ValueDict::create());
    // The list counts and reads m_rooms each time it asks, so new data needs no more than a change
    // to m_rooms and a reloadData(). The cell function uses m_list itself, so the first
    // reloadData() must come after this assignment.
    m_list = ListView::in(
        m_infoList, {640, 130}, [this] { return m_rooms.size(); },
        [this](int i) { return m_list->cell<DragonWarCell>(m_rooms[i].getObject()); });
    m_list->setTouchPriority(1);
    m_list->reloadData();
    CCCommonUtils::setButtonTitle(m_helpBtn, localText("140006"));
    CCCommonUtils::setButtonTitle(m_historyBtn, localText("140007"));
    CCCommonUtils::setButtonTitle(m_manageBtn, localText("140043"));
    request(this, new DragonBattleApplyInfoCommand).then(&DragonBattleWarListView::getData);
    return true;
}

bool DragonBattleWarListView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_viewBg, m_infoList, m_tipTxt, m_bottomNode, m_historyBtn, m_helpBtn, m_manageBtn,
                 m_dragonBg);
}

ControlHandler DragonBattleWarListView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onManageClick", &DragonBattleWarListView::onManageClick)
        .does("onWarRankClick", &DragonBattleWarListView::onWarRankClick)
        .does("onClickHelp", &DragonBattleWarListView::onClickHelp);
}

void DragonBattleWarListView::getData(ValueDict* params)
{
    const ValueArray* rooms = params->getArray("rooms");
    // A reply without rooms leaves the blank rows standing. An empty array, in contrast, clears
    // the list.
    if (!rooms)
        return;
    m_rooms.clear();
    for (ValueDict* room : recordsOf(rooms))
        m_rooms.emplace_back(room);
    m_list->reloadData();
}

void DragonBattleWarListView::onManageClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(DragonManageView::create());
}

void DragonBattleWarListView::onWarRankClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(DragonHistoryView::create());
}

void DragonBattleWarListView::onClickHelp(RefObject* /*sender*/, unsigned /*event*/)
{
    CCCommonUtils::showHelpShiftSingleFAQ("45209");
}

// A time

DragonWarCell* DragonWarCell::create(ValueDict* room)
{
    return createWith<DragonWarCell>(&DragonWarCell::init, room);
}

bool DragonWarCell::init(ValueDict* room)
{
    loadLayout(this, "DragonWarCell");
    setData(room);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool DragonWarCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_txt1, m_txt2, m_signTxt, m_icon, m_signNode, m_clickNode);
}

// Shows another record in this row. m_room changes even when the record is null, but the texts
// then stay as they were.
void DragonWarCell::setData(ValueDict* room)
{
    m_room = room;
    if (!room)
        return;
    // The day is today by the server's clock and doesn't come from the record, which gives just
    // the hours. The keys "beginTime" and "endtime" differ in their capitals and must stay as the
    // server spells them.
    const std::string date = CCCommonUtils::timeStampToYMD(serverTime());
    const std::string hours = localText("138037", {room->getText("beginTime"), room->getText("endtime")});
    m_txt1->setString(localText("140016") + ":     " + date + "      " + hours);
    m_txt2->setString(localText("140017", {std::to_string(room->getInt("num"))}));
    // The mark is hidden for each new record, so that a row doesn't carry it over from the one it
    // showed before.
    m_signNode->setVisible(false);
    m_signTxt->setString(localText("140018"));
}

bool DragonWarCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The second test refuses touches on the part of a row that the list has clipped away, where
    // the row can't be seen.
    return isTouchInside(m_clickNode, touch) && isTouchUnclipped(this, touch);
}

void DragonWarCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A touch that moved more than 30 was scrolling the list, and one that ended off the click
    // area was called off. Neither asks anything.
    if (movedDistance(touch) > 30 || !isTouchInside(m_clickNode, touch))
        return;
    YesNoDialog::show(localText("140019", {"2", "3"}),
                      VoidCallback::create(this, &DragonWarCell::confirmFun));
}

void DragonWarCell::confirmFun()
{
    // Notes the record that the request is about. By the time the reply comes, the row may show a
    // different one.
    m_asked = m_room;
    request(this, new DragonBattleApplyCommand(m_room->getInt("index")))
        .then(&DragonWarCell::successCallBack);
}

void DragonWarCell::successCallBack(ValueDict* params)
{
    // Success is a "state" that is present and 0. A missing one is tested for separately, so that
    // it can't pass for 0.
    if (!params->has("state") || params->getInt("state") != 0)
        return;
    LOG_INFO("success");
    ActivityController* battle = ActivityController::getInstance();
    // Both values are set before the notice goes out, so a listener that reads the controller
    // finds the new state and not the old one.
    battle->m_teamApplyState = 1;
    battle->m_dragonBattleState = DragonBattleState::applied;
    post(battleChanged);
    // The application holds for the alliance whatever this row shows now, so the lines above have
    // already run. The mark, though, belongs to the record asked about and is left off if the row
    // has moved on to another.
    if (m_asked != m_room)
        return;
    m_signNode->setVisible(true);
    m_signTxt->setString(localText("140018"));
}
