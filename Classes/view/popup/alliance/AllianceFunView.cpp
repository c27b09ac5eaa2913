/*
 * Shows the alliance menu: the flag on top and below it a grid of buttons for what the player may
 * do. The view decides which items appear, and each button cell looks up its text and picture and
 * opens the matching popup itself. Leaving takes the longest path: questions to the player, a
 * check with the server, the command, and then a cleanup of chat and popups. The steps of that
 * path are methods of the cell, each started by the answer to the one before.
 */
#include "view/popup/alliance/AllianceFunView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/AllianceAdminCommands.h"
#include "Net/command/AllianceTerritoryCommands.h"
#include "controller/ActivityController.h"
#include "controller/AllianceManager.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceCheckView.h"
#include "view/popup/alliance/AllianceDonateRankView.h"
#include "view/popup/alliance/AllianceFlagPar.h"
#include "view/popup/alliance/CheckAllianceInfoView.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/popup/alliance/UpdateAllianceInfoView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/dragonBattle/DragonManageView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr int buttonsInRow = 3;

struct Look
{
    int item;
    const char* textId;
    const char* picture;
};
// Searched by item, so the order of the rows here does not matter. An item added to the menu needs
// a row here and a case in run.
constexpr Look looks[] = {
    {AllianceFunBtnCell::editInformation, "115250", "changeAllianceName.png"},
    {AllianceFunBtnCell::changeFlag, "115256", "alliance_changeFlag.png"},
    {AllianceFunBtnCell::findAlliances, "115211", "alliance_search.png"},
    {AllianceFunBtnCell::showPage, "115210", "alliance_view.png"},
    {AllianceFunBtnCell::rankDonations, "115823", "alliance_paihang.png"},
    {AllianceFunBtnCell::dragonBattle, "140043", "alliance_view.png"},
    {AllianceFunBtnCell::leave, "115039", "icon_alliance_quit.png"},
};

const Look& lookOf(int item)
{
    for (const Look& look : looks)
        if (look.item == item)
            return look;
    // An unknown item borrows the first look, though run does nothing for it.
    return looks[0];
}

bool isLeader()
{
    return AllianceInfo::own().rank == AllianceInfo::leaderRank;
}

bool isAlone()
{
    return AllianceInfo::own().curMember <= 1;
}

// The callback runs only on a yes; a no ends the path without further work.
void confirm(const char* questionId, VoidCallback* onYes)
{
    YesNoDialog::showVariableTitle(localText(questionId), onYes, localText("confirm"));
}
} // namespace

// A button

AllianceFunBtnCell* AllianceFunBtnCell::create(int item, Node* area)
{
    return createWith<AllianceFunBtnCell>(&AllianceFunBtnCell::init, item, area);
}

bool AllianceFunBtnCell::init(int item, Node* area)
{
    loadLayout(this, "AllianceFunBtnCell");
    setData(item, area);
    touchesOnStage(this, 2, Swallow::no);
    // The answer about the storage comes as a notice that every button hears, so checkIfStorage
    // has to sort out whom it concerns.
    observeOnStage(this, AllianceTerritoryCheckIfStorageCommand::received,
                   &AllianceFunBtnCell::checkIfStorage);
    return true;
}

void AllianceFunBtnCell::setData(int item, Node* area)
{
    m_item = item;
    m_area = area;
    // The cell may be filled again for another item, and the old picture would stay beneath the
    // new one.
    m_btnNode1->removeAllChildren();
    const Look& look = lookOf(item);
    // A leader who is the last member dismisses the alliance instead of leaving it, so his button
    // has another text. It is chosen here and does not follow later changes in membership.
    m_nameText1->setString(localText(item == leave && isLeader() && isAlone() ? "115037" : look.textId));
    if (isHD())
        fitLabelWidth(m_nameText1, 315);
    else
        m_nameText1->setMaxScaleXByWidth(245);
    m_btnNode1->addChild(CCLoadSprite::createSprite(look.picture));
}

bool AllianceFunBtnCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_nodeClick1, m_node1, m_btnNode1, m_nameText1);
}

// The second test is for buttons scrolled partly out of the list: a touch beyond the list's area
// does not count.
bool AllianceFunBtnCell::isOnButton(Touch* touch) const
{
    return isTouchInside(m_nodeClick1, touch) && isTouchInside(m_area, touch);
}

bool AllianceFunBtnCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    if (isOnButton(touch))
        m_btnNode1->setScale(1.05f);
    // Accepted even beside the button, so that the end of the touch arrives as well.
    return true;
}

void AllianceFunBtnCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr float dragDistance = 30;
    // Done before the early return, or a button from which the finger slid away would stay
    // enlarged.
    m_btnNode1->setScale(1);
    // More than 30 of vertical movement is a scroll of the list: 30 still presses the button, 31
    // does not.
    if (!isOnButton(touch) || movedY(touch) > dragDistance)
        return;
    SoundController::sharedSound()->playEffects("ui_confirm");
    run();
}

void AllianceFunBtnCell::run()
{
    PopupViewController* popups = PopupViewController::getInstance();
    constexpr int anyMark = 11; // of the finder
    switch (m_item)
    {
    case editInformation:
        popups->addPopupInView(UpdateAllianceInfoView::create(UpdateAllianceInfoView::noRow));
        break;
    case changeFlag:
        popups->addPopupView(AllianceCheckView::create(), true);
        break;
    case findAlliances:
        popups->addPopupInView(JoinAllianceView::create(anyMark));
        break;
    case showPage:
        popups->addPopupInView(CheckAllianceInfoView::create(&AllianceInfo::own()));
        break;
    case rankDonations:
        popups->addPopupInView(AllianceDonateRankView::create(0));
        break;
    case dragonBattle:
        popups->addPopupInView(DragonManageView::create());
        break;
    case leave:
        leaveOrDismiss();
        break;
    default:
        break;
    }
}

// The way out

void AllianceFunBtnCell::leaveOrDismiss()
{
    // A refusal ends the path before a question is asked.
    if (YesNoDialog::refuseAbroad())
        return;
    // With 3 members a leader gets only a hint, with 1 he is asked whether to dismiss the
    // alliance. Everyone else is asked whether to leave, and a yes goes on to the storage check.
    if (isLeader() && !isAlone())
        hint("115249");
    else if (isLeader())
        confirm("115040", VoidCallback::create(this, &AllianceFunBtnCell::jieXianAlliance));
    else
        confirm("115042", VoidCallback::create(this, &AllianceFunBtnCell::secondConfirm));
}

void AllianceFunBtnCell::jieXianAlliance()
{
    request(this, new DismissAllianceCommand()).then(&AllianceFunBtnCell::leavelSuccess);
}

void AllianceFunBtnCell::secondConfirm()
{
    // Set before sending, since checkIfStorage passes over an answer that this button has not
    // asked for.
    m_asksStorage = true;
    (new AllianceTerritoryCheckIfStorageCommand(player().uid))->sendAndRelease();
}

/** Only who goes is asked, and only for the question of this menu. */
void AllianceFunBtnCell::checkIfStorage(RefObject* notice)
{
    const int answer = AllianceTerritoryCheckIfStorageCommand::answerFor(player().uid, notice);
    // The flag is tested last, so a notice meant for others does not use it up. A fitting answer
    // clears it, and a second such notice then does nothing.
    if (m_item != leave || answer < 0 || !std::exchange(m_asksStorage, false))
        return;
    // Answer 1 puts one more question before leaving, answer 0 leaves at once.
    if (answer == 1)
        confirm("115461", VoidCallback::create(this, &AllianceFunBtnCell::sendChatFirst));
    else if (answer == 0)
        sendChatFirst();
}

void AllianceFunBtnCell::sendChatFirst()
{
    exitAlliance();
}

void AllianceFunBtnCell::exitAlliance()
{
    constexpr int allianceNotice = 2; // the kind of line in the chat
    // The farewell joins two texts, the second in brackets, and goes along with the command as a
    // line for the chat.
    const std::string farewell = localText("115186") + "  (" + localText("115181") + ")";
    request(this, new LeaveAllianceCommand(farewell, allianceNotice, "", "115186", nullptr))
        .waitOnScreen()
        .then(&AllianceFunBtnCell::leavelSuccess);
}

// The common end of leaving and dismissing: what belonged to the alliance is cleared from the
// chat, and the popups are closed because they may still show it.
void AllianceFunBtnCell::leavelSuccess(RefObject* /*result*/)
{
    UIComponent::getInstance()->changeChatChannel(ChatInfo::kingdomChat);
    // This takes away the menu with this button in it, so the lines below use shared objects only
    // and no members.
    PopupViewController::getInstance()->removeAllPopupView();
    ChatController* chat = ChatController::getInstance();
    chat->m_allianceList.clear();
    chat->m_lastAllianceMsg.seqId = 0;
    UserDefaults::shared()->setText("alliance_member_btn_status", "");
}

// The menu

AllianceFunView* AllianceFunView::create()
{
    return createWith<AllianceFunView>(&AllianceFunView::init);
}

AllianceFunView::~AllianceFunView() = default;

bool AllianceFunView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadSheets({7, 205});
    CCBLoadFile("AlliancefunView", this, this);
    setTitleName(localText("115258"));
    const Size window = Director::shared()->getWinSize();
    setContentSize(window);
    placeContent();
    changeBGHeight(m_viewBg);
    m_viewBg->setContentSize(window);

    constexpr float margin = 20;
    // The list gets what the window leaves over. With a window of 1136, a top bar of 86, a bottom
    // of 100 and a flag of 300 that is 1136 - 86 - 100 - 300 - 20 = 630.
    const float height = window.height - getTopBarHei() - m_downBack->getContentSize().height -
                         m_allianceFlag->getContentSize().height - margin;
    m_funList->setContentSize({m_funList->getContentSize().width, height});
    refreshFlag(nullptr);
    // Has to come before reloadData below, which reads m_items for the number of cells.
    listItems();

    const Size size = byScreen(Size{190, 150}, Size{452, 306});
    // The list's own node is handed to each button as the area in which it may be pressed.
    m_list = ListView::in(
        m_funList, size, [this] { return m_items.size(); },
        [this](int i) { return m_list->cell<AllianceFunBtnCell>(m_items[i], m_funList); });
    m_list->setColumns(buttonsInRow);
    m_list->setTouchPriority(3);
    m_list->reloadData();

    touchesOnStage(this, 2, Swallow::no);
    observeOnStage(this, AllianceManager::iconChange, &AllianceFunView::refreshFlag);
    return true;
}

void AllianceFunView::placeContent()
{
    m_totalContainer->setPositionY(Director::shared()->getWinSize().height);
}

// Meant to run once, as it adds to m_items without emptying it. The menu has five to seven
// entries: five fill a row of three and one of two, seven need a third row.
void AllianceFunView::listItems()
{
    using Cell = AllianceFunBtnCell;
    const int rank = AllianceInfo::own().rank;
    // Editing hangs on the right to change the language, not on being the leader.
    if (AllianceManager::getInstance()->checkRight(RankType::changeLanguage, rank))
        m_items.push_back(Cell::editInformation);
    m_items.insert(m_items.end(),
                   {Cell::changeFlag, Cell::findAlliances, Cell::showPage, Cell::rankDonations});
    // The battle needs both a leader and an activity that is open when the menu is built.
    if (isLeader() && ActivityController::getInstance()->checkOpenDragonBattle())
        m_items.push_back(Cell::dragonBattle);
    m_items.push_back(Cell::leave);
}

void AllianceFunView::refreshFlag(RefObject* /*object*/)
{
    m_icon->removeAllChildren();
    // A new node each time, because AllianceFlagPar fixes its picture and effects when it is
    // created.
    m_icon->addChild(AllianceFlagPar::create(AllianceInfo::own().getAllianceIcon()));
}

bool AllianceFunView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_viewBg, m_icon, m_modifySpr, m_bottomNode, m_fireNode1, m_fireNode2, m_funList,
                 m_totalContainer, m_downBack, m_allianceFlag);
}

void AllianceFunView::onEnterTransitionDidFinish()
{
    PopupBaseView::onEnterTransitionDidFinish();
    // Set again after the base class has finished its part, so this height is the one that stays.
    placeContent();
}

bool AllianceFunView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Accepted wherever it falls, so that the rest of the touch is reported here too.
    return true;
}
