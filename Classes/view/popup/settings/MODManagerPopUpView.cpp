/*
 * Drives a popup with two tabs: one finds a player by kingdom and name and makes him a moderator,
 * the other shows the moderators of a tapped kingdom. The selected kingdom is kept in
 * ModController, not in the popup. ServerCell::getData sends the request, stores the selection and
 * posts a notice on which cells set their buttons anew; the answer goes to the popup, which builds
 * a MODCell for each moderator. ModeratedPlayer draws a player in both places, in the search
 * result and in those rows.
 */
#include "view/popup/settings/MODManagerPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/ModeratorCommands.h"
#include "controller/LocalController.h"
#include "controller/ModController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/control/EditBox.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"

#include <algorithm>
#include <utility>

namespace
{
// The notice carries no kingdom; cells that hear it read the selection from ModController.
constexpr const char* kingdomChosen = "refreshBtnStates";
} // namespace

// A player

bool ModeratedPlayer::bind(MemberBindings&& bindings)
{
    // The caller supplies the bindings, so the same fields can be filled from the popup's layout
    // or from that of a MODCell.
    return bindings.MEMBERS(m_head, m_searchNameText, m_serverTxt, m_levelTxt, m_expTxt, m_expBar);
}

void ModeratedPlayer::show(const PlayerInfo& player)
{
    const PlayerInfo& own = GlobalData::shared()->playerInfo;
    // For the player himself, the name and kingdom come from the game's own data rather than from
    // the reply. Picture, level and experience are still taken from the argument.
    const PlayerInfo& named = player.uid == own.uid ? own : player;
    m_searchNameText->setString(withoutMarkup(plainLine(named.name)));
    m_serverTxt->setString(localText("108755") + CC_ITOA(named.serverId));

    Sprite* picture = CCLoadSprite::createSprite(player.getPic());
    picture->setPosition(2, -2);
    // Pictures of differing sizes all become 92 wide: one of 184 is scaled by 0.5.
    picture->setScale(92 / picture->getContentSize().width);
    // The search result is shown through the same object again and again, so the former picture
    // has to go.
    m_head->removeAllChildren();
    m_head->addChild(picture);

    m_levelTxt->setString(localText("102203") + " " + CC_ITOA(player.level));
    m_expTxt->setString(CC_CMDITOA(player.exp) + "/" + CC_CMDITOA(player.maxExp));
    // The divisor is at least 1, so a maxExp of 0 causes no division by zero. With 500 of 2000 the
    // share is 0.25 and the bar 108.75 wide; a share above 1 is cut to the full 435.
    const double share = static_cast<double>(player.exp) / std::max<double>(player.maxExp, 1);
    m_expBar->setContentSize({435 * std::min(static_cast<float>(share), 1.f), 23});
}

// The popup

MODManagerPopUpView::MODManagerPopUpView() = default;

MODManagerPopUpView::~MODManagerPopUpView() = default;

MODManagerPopUpView* MODManagerPopUpView::create(int tab)
{
    return createWith<MODManagerPopUpView>(&MODManagerPopUpView::init, tab);
}

bool MODManagerPopUpView::init(int tab)
{
    if (!load("MODMangerPopUpView", OnPads::asOnPhones))
        return false;
    setTitleName(localText("132009"));
    // Forgets the kingdom selected in an earlier popup. This comes before the cells are made,
    // because they disable the button of the selected kingdom.
    ModController::getInstance()->m_selectedServerId = -1;
    m_kingdomText->setString(localText("132021"));
    m_nameText->setString(localText("132022"));
    m_nameHintText->setString(localText("132012"));
    CCCommonUtils::setButtonTitle(m_assignmentBtn, localText("132009"));
    CCCommonUtils::setButtonTitle(m_addBtn, localText("132009"));
    CCCommonUtils::setButtonTitle(m_listBtn, localText("132024"));
    m_tabNode2->moveBy(0, -getGrowth());
    // Stays hidden until searchBack has a player to show.
    m_infoNode->setVisible(false);

    m_nameEditBox = addBox(m_nameInputNode);
    m_kingdomEditBox = addBox(m_kingdomInputNode);
    m_kingdomEditBox->setInputMode(EditBox::modeDigits);
    addKingdoms();
    m_modScrollView = scrollIn(m_modContainer);
    addFires();
    // Comes last, because the list tab reloads m_serverTableView, which addKingdoms creates.
    showTab(tab);
    return true;
}

// Without a holder the box gets an empty size and no parent, but is still returned, so the callers
// can set it up and read its text without a test.
EditBox* MODManagerPopUpView::addBox(Node* holder)
{
    const Size size = holder ? holder->getContentSize() : Size();
    EditBox* box = EditBox::create(size, CCLoadSprite::createScale9Sprite("world_title_3.png"));
    box->setFontColor({62, 37, 0});
    box->setMaxLength(25);
    box->setReturnType(EditBox::returnDone);
    box->setPosition(size.width / 2, size.height / 2);
    if (holder)
        holder->addChild(box);
    return box;
}

void MODManagerPopUpView::addKingdoms()
{
    m_listContainer->growBy(0, getGrowth());
    m_serverTableView = ListView::in(
        m_listContainer, {210, 60}, [] { return WorldController::getInstance()->serverList.size(); },
        [this](int i)
        {
            auto* cell = m_serverTableView->cell<ServerCell>(WorldController::getInstance()->serverList[i]);
            // The flag is cleared the first time cell 0 is built, so its moderators are asked for
            // by themselves only once. Later builds of that cell send nothing. The index is tested
            // first, so other cells leave the flag alone.
            if (i == 0 && std::exchange(m_autoLoadFirst, false))
                cell->getData(this);
            return cell;
        });
    m_serverTableView->setColumns(3);
    m_serverTableView->setTouchPriority(1);
    m_serverTableView->onTap(
        [this](int i)
        {
            // A null from shownCell stays null through the cast and is caught below. The tab is
            // tested too, so a tap counts only while the list tab is chosen.
            auto* cell = dynamic_cast<ServerCell*>(m_serverTableView->shownCell(i));
            if (cell && m_tabIndex == 1)
                cell->getData(this);
        });
}

bool MODManagerPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // Names are offered to the popup's own fields, then to those of m_found, then to
    // ModeratorPanel; the first that knows the name ends the search.
    return bindMembers(this, target, name, node)
               .MEMBERS(m_listContainer, m_modContainer, m_kingdomText, m_nameText, m_nameHintText,
                        m_kingdomInputNode, m_nameInputNode, m_infoNode, m_assignmentBtn, m_addBtn, m_listBtn,
                        m_tabNode1, m_tabNode2) ||
           m_found.bind(bindMembers(this, target, name, node)) ||
           ModeratorPanel::onAssignCCBMemberVariable(target, name, node);
}

ControlHandler MODManagerPopUpView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickAssignment", &MODManagerPopUpView::onClickAssignment)
        .does("onClickSearch", &MODManagerPopUpView::onClickSearch)
        .does("onAddClick", &MODManagerPopUpView::onAddClick)
        .does("onListClick", &MODManagerPopUpView::onListClick);
}

void MODManagerPopUpView::showTab(int tab)
{
    // m_tabIndex starts at -1, so the call from init gets past this test for either tab.
    if (tab == m_tabIndex)
        return;
    m_tabIndex = tab;
    const bool isList = tab != 0;
    m_tabNode1->setVisible(!isList);
    m_tabNode2->setVisible(isList);
    // The button of the open tab is the disabled one, which marks the tab and keeps it from being
    // tapped again.
    m_addBtn->setEnabled(isList);
    m_listBtn->setEnabled(!isList);
    m_modContainer->setVisible(isList);
    m_listContainer->setVisible(isList);
    if (isList)
        m_serverTableView->reloadData();
}

void MODManagerPopUpView::onAddClick(RefObject* /*sender*/, unsigned /*event*/)
{
    showTab(0);
}

void MODManagerPopUpView::onListClick(RefObject* /*sender*/, unsigned /*event*/)
{
    showTab(1);
}

// To name a moderator

int MODManagerPopUpView::typedKingdom() const
{
    return wholeOf(m_kingdomEditBox->getText());
}

bool MODManagerPopUpView::checkServerAndName() const
{
    // The name is checked first, so with both boxes unfilled only the hint about the name appears.
    if (m_nameEditBox->getText().empty())
    {
        hint("132014");
        return false;
    }
    // A kingdom of 0 counts as not given.
    if (typedKingdom() == 0)
    {
        hint("132013");
        return false;
    }
    return true;
}

void MODManagerPopUpView::onClickSearch(RefObject* /*sender*/, unsigned /*event*/)
{
    if (checkServerAndName())
        request(this, new MODGetUserInfoCommand(typedKingdom(), m_nameEditBox->getText()))
            .then(&MODManagerPopUpView::searchBack);
}

void MODManagerPopUpView::searchBack(ValueDict* reply)
{
    m_infoNode->setVisible(true);
    m_assignmentBtn->setVisible(true);
    m_searchInfo = new PlayerInfo;
    // A new object starts with one reference and m_searchInfo adds its own. Giving up the first
    // leaves the member as sole owner, so the next search frees this player.
    m_searchInfo->release();
    m_searchInfo->updateInfo(reply);
    m_found.show(*m_searchInfo);
}

/** It is the player found who is named, whatever was typed since. */
void MODManagerPopUpView::onClickAssignment(RefObject* /*sender*/, unsigned /*event*/)
{
    // Until a search has been answered there is no player to name, and the tap does nothing.
    if (m_searchInfo && checkServerAndName())
        (new MODSetCommand(m_searchInfo->serverId, m_searchInfo->uid))->sendAndRelease();
}

// The moderators of a kingdom

/** The one that was read last stands on top. */
void MODManagerPopUpView::getDataBack(ValueDict* reply)
{
    constexpr float rowHeight = 145;
    // Removes the rows of the kingdom shown before.
    m_modScrollView->removeAllChildren();
    float height = 0;
    for (ValueDict* moderator : reply->records("result"))
    {
        PlayerInfo player;
        // This player lasts for one turn of the loop. That is enough, because MODCell draws from
        // it during create and keeps no reference to it.
        player.updateInfo(moderator);
        MODCell* cell = MODCell::create(player);
        // Rows are stacked upwards from 0: three moderators stand at 0, 145 and 290, and the
        // height ends at 435.
        cell->setPosition(0, height);
        m_modScrollView->addChild(cell);
        height += rowHeight;
    }
    const Size view = m_modContainer->getContentSize();
    m_modScrollView->setContentSize({view.width, height});
    // Brings the upper end of the content to the upper end of the view. For a view of 600, a
    // content of 1000 gets the offset -400 and one of 435 gets 165.
    m_modScrollView->setContentOffset({0, view.height - height});
}

ServerCell* ServerCell::create(const ServerListInfo& kingdom)
{
    return createWith<ServerCell>(&ServerCell::init, kingdom);
}

bool ServerCell::init(const ServerListInfo& kingdom)
{
    m_serverBtn = Button::create(CCLoadSprite::createScale9Sprite("btn_04grey.png"));
    // Disabled is the look of the selected kingdom here, so it has a picture of its own.
    m_serverBtn->setBackgroundSpriteForState(CCLoadSprite::createScale9Sprite("btn_04.png"),
                                             ControlState::disabled);
    m_serverBtn->setPreferredSize({200, 60});
    m_serverBtn->setPosition(110, 30);
    m_serverBtn->setTouchEnabled(false); // the list hears of the tap
    addChild(m_serverBtn);
    setContentSize({200, 60});
    setData(kingdom);
    observeOnStage(this, kingdomChosen, &ServerCell::resetBtnState);
    return true;
}

void ServerCell::setData(const ServerListInfo& kingdom)
{
    m_id = kingdom.id;
    CCCommonUtils::setButtonTitle(m_serverBtn, kingdom.name);
    // Called directly, because a cell filled after a selection was made has missed the notice
    // about it.
    resetBtnState(nullptr);
}

void ServerCell::resetBtnState(RefObject* /*unused*/)
{
    m_serverBtn->setEnabled(m_id != ModController::getInstance()->m_selectedServerId);
}

void ServerCell::getData(MODManagerPopUpView* popup)
{
    // The popup is the one that waits for the answer, since it shows the moderators; the cell only
    // supplies the kingdom.
    request(popup, new MODGetServerModInfoCommand(m_id)).then(&MODManagerPopUpView::getDataBack);
    // Must be set before the notice is posted, because resetBtnState compares against it.
    ModController::getInstance()->m_selectedServerId = m_id;
    post(kingdomChosen);
    resetBtnState(nullptr); // it may not have entered yet
}

MODCell* MODCell::create(const PlayerInfo& player)
{
    return createWith<MODCell>(&MODCell::init, player);
}

bool MODCell::init(const PlayerInfo& player)
{
    CCBLoadFile("MODCellCCB", this, this);
    // The fields are bound while the layout loads, so the player can be shown only after that.
    m_player.show(player);
    return true;
}

bool MODCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return m_player.bind(bindMembers(this, target, name, node));
}
