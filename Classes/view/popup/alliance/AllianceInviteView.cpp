/*
 * Fills a two-column list with players to pick from and loads further pages when its end is
 * pulled. init stores the choice, builds the table and the search box and sends the first request.
 * A later search or pull goes through search, whose reply reaches beginList or updateData. These
 * hand the entries to add, which drops repeated uids, and end in refresh, which redraws the table
 * from m_players. m_choice decides whether players to invite or those of the whole kingdom are
 * searched. m_found drives the paging, so it counts what the server sent, not what is shown.
 */
#include "view/popup/alliance/AllianceInviteView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/OuterPage.h"
#include "Ext/ScalarIn.h"
#include "Net/command/AllianceJoinCommands.h"
#include "Net/command/AllianceListCommands.h"
#include "Net/command/WorldSearchUserCommand.h"
#include "controller/ChatController.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "engine/control/EditBox.h"
#include "engine/director/Director.h"
#include "model/AllianceInfoMember.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceUserCell.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <tuple>
#include <utility>

namespace
{
constexpr int pullLimit = 40;
// Has to match the number of players that the server puts on a page, because callMore works out
// the next page from it.
constexpr int pageSize = 8;

/** By the id of its name; "en" for one that no table has. */
std::string languageCode(const std::string& nameId)
{
    // Rows with an empty mark are passed over, and an empty nameId matches no row.
    for (const ValueDict* row : rowsOf("language"))
    {
        if (!row->getText("mark").empty() && !nameId.empty() && row->getText("lang_id") == nameId)
            return row->getText("lang_ma");
    }
    return "en";
}
} // namespace

AllianceInviteView* AllianceInviteView::create(int office, int purpose, const std::string& first,
                                               const std::string& second)
{
    return createWith<AllianceInviteView>(&AllianceInviteView::init, office, purpose, first, second);
}

bool AllianceInviteView::init(int office, int purpose, const std::string& first, const std::string& second)
{
    // Comes first: the title, the cells and the choice of the first request all read m_choice.
    m_choice = {office, purpose, first, second};
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {307, 7});
    CCBLoadFile("AllianceInviteView", this, this);
    const Size window = Director::shared()->getWinSize();
    setContentSize(window);
    changeNewBGHeight(m_viewBg);
    // In a window 960 high the list area becomes 780. This is set before addTable puts the table
    // into it.
    m_infoList->setContentSize({m_infoList->getContentSize().width, window.height - 180});
    addTable();
    addSearchBox();
    CCCommonUtils::setButtonTitle(m_searchBtn, localText("115269"));
    CCCommonUtils::setButtonTitle(m_inviteBtn, localText("115270"));
    m_goldTxt->setString(CC_ITOA(GlobalData::shared()->inviteCost));
    readAlliance();
    setTitleName(purpose == kingsGift ? localText("110130", {localText(second)}) : localText("115178"));
    showTitle();
    // The touch is not swallowed, so the table can still scroll with the same drag that
    // ccTouchEnded measures as a pull.
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, invited, &AllianceInviteView::removeOneData);
    observeOnStage(this, refreshList, &AllianceInviteView::refresh);
    // Comes last, since callMore works on m_table.
    askFirst();
    return true;
}

void AllianceInviteView::addTable()
{
    // Both callbacks read m_players at the moment the table asks, so a change to the list needs a
    // reload to be seen.
    m_table = ListView::in(
        m_infoList, byScreen(Size{320, 220}, Size{706, 480}), [this] { return m_players.size(); },
        [this](int i) {
            return m_table->cell<AllianceUserCell>(m_players[i].getObject(), m_infoList.getObject(),
                                                   m_choice);
        });
    m_table->setColumns(2);
    m_table->setSpareRows(1);
    m_table->setTouchPriority(1);
}

void AllianceInviteView::addSearchBox()
{
    m_editBox = EditBox::create(isHD() ? m_searchNode->getContentSize() : Size{420, 44},
                                CCLoadSprite::createScale9Sprite("world_title_3.png"));
    m_editBox->setMaxLength(20);
    m_editBox->setFontSize(byScreen(24, 52));
    if (isHD())
        m_editBox->setAnchorPoint({0, 0});
    m_editBox->setFontColor({0, 0, 0});
    m_editBox->setReturnType(EditBox::returnDone);
    m_editBox->setInputFlag(EditBox::flagSentenceCapitals);
    m_searchNode->addChild(m_editBox);
}

void AllianceInviteView::readAlliance()
{
    constexpr const char* anyLanguage = "115601";
    if (player().isInAlliance())
        m_allianceId = player().allianceInfo.uid;
    m_searchLanguage = languageCode(player().isInAlliance() ? player().allianceInfo.language : anyLanguage);
}

void AllianceInviteView::showTitle()
{
    std::string title = localText("115178");
    // The purpose is looked at after the office, so a gift or a mail replaces the office's title.
    if (m_choice.office != 0)
        title = localText("110064") + ":" + CCCommonUtils::getNameById(std::to_string(m_choice.office));
    if (m_choice.purpose == kingsGift)
        title = localText("110130", {localText(m_choice.second)});
    else if (m_choice.purpose == recipient)
        title = localText("101380");
    else if (m_choice.purpose == giftPack)
        title = localText("101000");
    if (m_choice.office != 0 || m_choice.purpose >= kingsGift)
    {
        m_inviteNode->setVisible(false);
        m_titleTxt->setPositionX(320);
    }
    m_titleTxt->setString(title);
    m_titleTxt->setMaxScaleXByWidth(byScreen(300, 700));
}

/** Whom the player may invite, else the members of his alliance. */
void AllianceInviteView::askFirst()
{
    if (!searchesKingdom())
        return callMore();
    // Without an alliance there are no members to show, and the list stays empty until the player
    // searches or pulls.
    if (m_allianceId.empty())
        return;
    auto* command = new GetAllianceMembersCommand();
    command->putParam("allianceId", m_allianceId);
    request(this, command).then(&AllianceInviteView::getAllianceMemberData);
}

bool AllianceInviteView::searchesKingdom() const
{
    // The purpose appoint with an office of 0 therefore counts as an invitation.
    return m_choice.office != 0 || m_choice.purpose >= kingsGift;
}

bool AllianceInviteView::skipsSelf() const
{
    return m_choice.purpose == recipient || m_choice.purpose == giftPack;
}

bool AllianceInviteView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_viewBg, m_infoList)
        .as("onInviteBtn", m_inviteBtn)
        .MEMBERS(m_searchBtn, m_searchNode, m_inviteNode, m_goldTxt, m_titleTxt, m_moreTxt, m_tipTxt,
                 m_waitNode, m_container);
}

ControlHandler AllianceInviteView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onSearchClick", &AllianceInviteView::onSearchClick)
        .does("onInviteClick", &AllianceInviteView::onInviteClick);
}

void AllianceInviteView::onEnter()
{
    PopupBaseView::onEnter();
    UIComponent::getInstance()->showPopupView(HudModes::ownTitle, true);
}

void AllianceInviteView::onEnterTransitionDidFinish()
{
    PopupBaseView::onEnterTransitionDidFinish();
    m_container->setPositionY(Director::shared()->getWinSize().height);
}

void AllianceInviteView::onExit()
{
    PopupBaseView::onExit();
    if (m_backTo > 0 && !OuterPage::isClosingPopups())
        LuaController::getInstance()->backToExchange(m_backTo);
}

// Searching

void AllianceInviteView::search(int page, void (AllianceInviteView::*take)(ValueDict*))
{
    CommandBase* command = nullptr;
    if (searchesKingdom())
        command = new WorldSearchUserCommand(m_searchKey, page);
    else
        command = new SearchUserAllianceCommand(m_searchKey, m_searchLanguage, page);
    // m_isAsking is set while the request is under way, which keeps ccTouchEnded from asking for
    // the same page twice.
    request(this, command)
        .waitOn(m_waitNode)
        .sets(m_isAsking)
        .orElse(&AllianceInviteView::searchFailed)
        .then(take);
}

void AllianceInviteView::onSearchClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const std::string key = m_editBox->getText();
    // The count survives only if both the former and the new name are empty. beginList then
    // carries it over, so that repeating a search without a name does not set the paging back.
    if (!key.empty() || !m_searchKey.empty())
        m_found = 0;
    m_searchKey = key;
    search(1, &AllianceInviteView::beginList);
}

void AllianceInviteView::callMore()
{
    m_table->setBounceable(true);
    // A total of 0 means that none is known yet, so the first call goes through. With 20 of 20
    // found, nothing more is asked.
    const bool isWhole = m_searchKey.empty() && m_total != 0 && m_found >= m_total;
    // The page number is the count in whole pages, rounded up, plus one: 0 found asks for page 1,
    // 8 for page 2 (15 / 8 + 1) and 13 for page 3 (20 / 8 + 1).
    if (!searchesKingdom() && isWhole)
        searchFailed(nullptr);
    else
        search((m_found + pageSize - 1) / pageSize + 1, &AllianceInviteView::updateData);
}

/** There is no other page: the list comes back to its end. */
void AllianceInviteView::searchFailed(RefObject* /*result*/)
{
    // ccTouchEnded has switched the touches off, and without this the table would stay dead after
    // a failed request.
    m_table->setTouchEnabled(true);
    m_table->reloadInPlace();
}

void AllianceInviteView::beginList(ValueDict* params)
{
    m_isFirstLoad = true;
    // At zero, updateData takes the reply for a first page, so a name that nobody has leaves an
    // empty list and not the former one. If 16 were found before and page 1 brings 8, the 16 is
    // put back and the next pull asks for page 3.
    const int before = std::exchange(m_found, 0);
    updateData(params);
    m_found = std::max(m_found, before); // the first page of all players may come again
}

/** Each page of a search by name replaces the list; without a name they go on with it. */
void AllianceInviteView::updateData(ValueDict* params)
{
    const bool isFurther = m_found > 0;
    // Copied because the list is cleared before it is known whether the reply holds anybody.
    const auto former = std::tuple(m_players, m_taken);
    if (!m_searchKey.empty())
    {
        m_players.clear();
        m_taken.clear();
    }
    else
        m_total = params->getInt("total");
    for (const ValueDict* entry : params->records("list"))
    {
        // Counted before add may drop the entry: the next page depends on what was sent, including
        // repeated players and the player himself.
        ++m_found;
        add(entry);
    }
    if (isFurther && m_players.empty())
        std::tie(m_players, m_taken) = former; // past the end, or the player himself alone
    refresh(nullptr);
}

void AllianceInviteView::getAllianceMemberData(ValueDict* params)
{
    // m_found is left alone here, so the first pull asks for page 1 of the kingdom, and m_taken
    // keeps these members from being listed twice.
    m_players.clear();
    m_taken.clear();
    for (const ValueDict* entry : params->records("list"))
        add(entry);
    for (AllianceInfoMember* member : m_players)
        member->setAbbr(AllianceInfo::own().abbr);
    refresh(nullptr);
}

void AllianceInviteView::add(const ValueDict* entry)
{
    const std::string uid = entry->getText("uid");
    // insert also tells whether the uid was new, so a player who comes on two pages is listed
    // once.
    if (!m_taken.insert(uid).second || (skipsSelf() && uid == GlobalData::shared()->playerInfo.uid))
        return;
    AllianceInfoMember* player = AllianceInfoMember::create();
    player->parse(entry);
    m_players.push_back(player);
}

void AllianceInviteView::refresh(RefObject* /*object*/)
{
    m_table->setTouchEnabled(true);
    if (m_isFirstLoad)
        m_table->reloadData();
    else
        m_table->reloadInPlace();
    m_isFirstLoad = false;
    // With an office chosen, an empty list leaves the hint as it was.
    if (!m_players.empty())
        m_tipTxt->setString("");
    else if (m_choice.office == 0)
        m_tipTxt->setString(localText(m_searchKey.empty() ? "115273" : "115204"));
}

/** His cell is still shrinking; it asks for the refresh. */
void AllianceInviteView::removeOneData(RefObject* uid)
{
    const auto found = std::ranges::find(m_players, textIn(uid),
                                         [](const AllianceInfoMember* player) { return player->getUid(); });
    // His uid stays in m_taken, so a later page without a name does not bring him back.
    if (found != m_players.end())
        m_players.erase(found);
}

// Pulling for the next page

bool AllianceInviteView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    m_moreTxt->setString("");
    return isTouchInside(m_infoList, touch);
}

void AllianceInviteView::ccTouchMoved(Touch* /*touch*/, TouchEvent* /*event*/)
{
    if (m_table->getContentOffset().y > pullLimit)
        m_table->setBounceable(false);
}

void AllianceInviteView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    m_moreTxt->setString("");
    // With the offset at 0 or above, a drag of 41 asks for the next page and one of 40 does not.
    if (m_isAsking || m_table->getContentOffset().y < 0 || movedY(touch) <= pullLimit)
        return;
    m_table->setBounceable(false);
    m_table->setTouchEnabled(false);
    callMore();
}

// A call to join, in the kingdom's chat

void AllianceInviteView::onInviteClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The leader and the rank next below him may go on; lower ranks just get a text.
    if (AllianceInfo::own().rank < AllianceInfo::leaderRank - 1)
        return CCCommonUtils::flyText(localText("115272"));
    YesNoDialog::showButtonAndGold(localText("115263"),
                                   VoidCallback::create(this, &AllianceInviteView::inviteFun),
                                   localText("105302"), GlobalData::shared()->inviteCost, "");
}

void AllianceInviteView::inviteFun()
{
    if (!hasGold(GlobalData::shared()->inviteCost))
        return;
    const std::string& name = AllianceInfo::own().name;
    // The chat gets the finished line and, beside it, the text id with the words that fill it.
    ValueArray* words = ValueArray::create();
    words->add(name);
    ChatController::getInstance()->sendCountryChat(textWithNames("115261", {name}).c_str(), 0, 3, "",
                                                   "115261", words);
}
