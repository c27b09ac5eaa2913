/*
 * Searches for players or alliances by name and shows the finds in two tabs, each with its own
 * Results: key, finds, totals and list. A search sends the key with page 1, the answer fills the
 * Results of its kind, and pulling the list past its end asks for the next page. The last cell is
 * no find but a status line, worked out from the counts. While an answer is awaited both lists are
 * locked and the cells refuse taps. m_kind names the shown tab, and current() follows it.
 */
#include "view/popup/friends/SearchView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/SearchCommands.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "engine/control/Button.h"
#include "engine/control/EditBox.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/AllianceInfo.h"
#include "model/NameAndPortrait.h"
#include "model/PlayerSearchInfo.h"
#include "view/popup/alliance/AllianceFlagPar.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/friends/SearchAllianceInfoView.h"
#include "view/popup/friends/SearchPlayerInfoBtnView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <cmath>

namespace
{
// Compared with std::string::size(), so in UTF-8 one Chinese character is already long enough
// while two Latin letters are not.
constexpr size_t shortestKey = 3; // in bytes
// Used at two depths: for the portrait or flag within a cell, and for the picture within the flag.
// tint() relies on both.
constexpr int pictureTag = AllianceFlagPar::pictureTag;
} // namespace

// What was found

SearchCell* SearchCell::create(SearchView* view, RefObject* found, int status, int kind)
{
    return createWith<SearchCell>(&SearchCell::init, view, found, status, kind);
}

bool SearchCell::init(SearchView* view, RefObject* found, int status, int kind)
{
    CCBLoadFile("SearchCell", this, this);
    // Matches the doubled cell size that addList() uses on large screens.
    if (isHD())
        setScale(2);
    useSheets(this, {7, 205, 307});
    setData(view, found, status, kind);
    touchesOnStage(this, 3, Swallow::no);
    return true;
}

bool SearchCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_tipLabel, m_playerNode, m_clickNode1, m_clickNode2, m_playerIconNode, m_flagBg,
                 m_myAlliLabel, m_myAlliNameLabel, m_kingdomLabel, m_playerNameLabel, m_allianceNode,
                 m_alliNameLabel, m_leaderLabel, m_numLabel, m_forceLabel, m_alliLanLabel, m_allianceIconNode,
                 m_clickNode, m_bg);
}

// Only the texts for a reached limit, no finds and a short key differ by kind. Cells with a find
// pass unknown and so get an empty tip.
std::string SearchCell::getStatusText(int status, int kind)
{
    const bool isPlayer = kind == player;
    switch (status)
    {
    case more:
        return localText("115189");
    case limitReached:
        return localText(isPlayer ? "113911" : "113999");
    case complete:
        return localText("113912");
    case nothingFound:
        return localText(isPlayer ? "113910" : "113998");
    case keyTooShort:
        return localText(isPlayer ? "113909" : "113997", {std::to_string(shortestKey)});
    default:
        return "";
    }
}

// Fills new and reused cells alike, so it sets both halves each time. The casts pick the half: a
// find matches one type, and null, as given for the status line, matches neither and hides both.
void SearchCell::setData(SearchView* view, RefObject* found, int status, int kind)
{
    m_view = view;
    m_player = dynamic_cast<PlayerSearchInfo*>(found);
    m_alliance = dynamic_cast<AllianceInfo*>(found);
    m_playerNode->setVisible(m_player);
    m_allianceNode->setVisible(m_alliance);
    // Without this a refilled cell would pile a new picture on the old one.
    m_playerIconNode->removeAllChildren();
    m_allianceIconNode->removeAllChildren();
    m_tipLabel->setString(getStatusText(status, kind));
    if (m_player)
        showPlayer();
    if (m_alliance)
        showAlliance();
}

void SearchCell::showPlayer()
{
    Sprite* picture = CCLoadSprite::createSprite(portraitOrDefault(m_player->pic) + "_middle.png");
    picture->setScale(0.8f);
    m_playerIconNode->addChild(picture, 0, pictureTag);
    m_playerNameLabel->setString(withoutMarkup(m_player->name));
    m_myAlliLabel->setString(localText("108102"));
    m_myAlliNameLabel->setString(m_player->abbr.empty() ? localText("108714")
                                                        : withoutMarkup(m_player->abbr));
    m_flagBg->setDisplayFrame(CCLoadSprite::loadResource("Alliance_Flag_01.png"));
    // A negative serverId leaves the label without a number.
    m_kingdomLabel->setString(localText("108755") +
                              (m_player->serverId >= 0 ? CC_ITOA(m_player->serverId) : ""));
}

void SearchCell::showAlliance()
{
    m_alliNameLabel->setString(withoutMarkup("(" + m_alliance->abbr + ") " + m_alliance->name));
    m_leaderLabel->setString(textWithNames("115015", {withoutMarkup(m_alliance->leaderName)}));
    m_numLabel->setString(std::to_string(m_alliance->curMember) + "/" +
                          std::to_string(m_alliance->maxMember));
    m_forceLabel->setString(CC_CMDITOAL(m_alliance->fightpower));
    m_allianceIconNode->addChild(AllianceFlagPar::create(m_alliance->getAllianceIcon()), 0, pictureTag);
    m_alliLanLabel->setString(localText(m_alliance->language));
}

// Each kind of cell has its own touch areas, and a status line has none. The view must agree too,
// which rules out the part of a cell that has scrolled out of the list area and any tap during
// loading.
bool SearchCell::isHit(Touch* touch) const
{
    const bool isInside = m_player ? isTouchInside(m_clickNode1, touch) || isTouchInside(m_clickNode2, touch)
                          : m_alliance ? isTouchInside(m_clickNode, touch)
                                       : false;
    return isInside && m_view->takesTap(touch);
}

void SearchCell::tint(const Color3B& color)
{
    if (m_player)
    {
        m_flagBg->setColor(color);
        // The cast also copes with a missing child, since a null pointer stays null.
        if (auto* picture = dynamic_cast<Sprite*>(m_playerIconNode->getChildByTag(pictureTag)))
            picture->setColor(color);
        return;
    }
    m_bg->setColor(color);
    // An alliance's picture sits one level deeper than a player's, inside the flag.
    const Node* flag = m_allianceIconNode->getChildByTag(pictureTag);
    if (auto* picture = dynamic_cast<Sprite*>(flag ? flag->getChildByTag(pictureTag) : nullptr))
        picture->setColor(color);
}

bool SearchCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    const bool isMine = isHit(touch);
    if (isMine)
        tint({128, 128, 128});
    // Unclaimed touches bring no later calls, so only a darkened cell has to be restored.
    return isMine;
}

void SearchCell::ccTouchCancelled(Touch* /*touch*/, TouchEvent* /*event*/)
{
    tint({255, 255, 255});
}

void SearchCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Restored before the checks, because a touch that turns into a scroll must not leave the cell
    // dark.
    tint({255, 255, 255});
    // The hit is tested again, as the finger may have left the cell or loading may have begun
    // since the touch started.
    if (!isHit(touch) || !isTap(touch, 10))
        return;
    SoundController::sharedSound()->playEffects("ui_confirm");
    PopupViewController* popups = PopupViewController::getInstance();
    if (m_player)
        popups->addPopupView(SearchPlayerInfoBtnView::create(m_player));
    else
        popups->addPopupInView(SearchAllianceInfoView::create(m_alliance));
}

// A tab

SearchView::Results::Results(int cellKind, size_t cellsInRow) : kind(cellKind), columns(cellsInRow) {}

// Tells whether another page is worth asking for. With 20 finds of 45, a page size of 20 and a
// maximum of 100 it is; at 45 or at 100 finds it stops. The test of pageSize also protects the
// division in askMore().
bool SearchView::Results::hasMore() const
{
    const size_t count = found.size();
    return count > 0 && count < total && pageSize != 0 && count < maximum;
}

// With a maximum of 100, 20 finds of 45 give more, 45 of 45 give complete, and 100 of 300 give
// limitReached. If total and maximum are equal, complete wins. Counts that fit none of these give
// unknown, whose text is empty.
int SearchView::Results::getStatus() const
{
    const size_t count = found.size();
    // Nothing found and nothing searched look the same by count, so the length of the stored key
    // tells them apart.
    if (count == 0)
        return key.size() < shortestKey ? SearchCell::keyTooShort : SearchCell::nothingFound;
    if (count < total && count < maximum)
        return SearchCell::more;
    return count == total     ? SearchCell::complete
           : count == maximum ? SearchCell::limitReached
                              : SearchCell::unknown;
}

// The view

SearchView* SearchView::create()
{
    return createWith<SearchView>(&SearchView::init);
}

bool SearchView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {7, 205, 307});
    loadLayout(this, "SearchView");
    setTitleName(localText("113907"));
    // The height beyond the design: on a small screen 1136 leaves 1136 - 852 = 284.
    const float extra = std::trunc(Director::shared()->getWinSize().height - byScreen(852, 2048));
    // The list node gets its final size before addList() builds the lists in it.
    growDownward(m_listNode, extra);
    m_bgNode->moveBy(0, -extra);
    addSearchField();
    addList(m_players);
    addList(m_alliances);
    CCCommonUtils::setButtonTitle(m_playerBtn, localText("108101"));
    CCCommonUtils::setButtonTitle(m_allianceBtn, localText("108102"));
    CCCommonUtils::setButtonTitle(m_searchBtn, localText("115013"));
    return true;
}

void SearchView::addSearchField()
{
    m_editBox = EditBox::create(byScreen(Size(420, 44), Size(924, 96.8f)),
                                CCLoadSprite::createScale9Sprite("world_title_3.png"));
    m_editBox->setMaxLength(100);
    m_editBox->setFontSize(24);
    m_editBox->setFontColor({255, 255, 255});
    m_editBox->setReturnType(EditBox::returnDone);
    m_editBox->setInputFlag(EditBox::flagSentenceCapitals);
    m_editNode->addChild(m_editBox);
}

/** A tab that is not shown has its list off stage. */
void SearchView::addList(Results& results)
{
    const float scale = byScreen(1, 2);
    // The columns share a width of 640: two of them make cells of 320 by 220, or 640 by 440 on a
    // large screen.
    const Size cellSize(640 / static_cast<float>(results.columns) * scale, 220 * scale);
    // The callbacks hold a reference to results, which is a member of this view, and read it at
    // each reload. The count includes the status line.
    results.list = ListView::in(
        m_listNode, cellSize, [&results] { return results.getStatusIndex() + 1; },
        [this, &results](int i) -> TableViewCell*
        {
            const bool isFound = static_cast<size_t>(i) < results.found.size();
            // An index past the finds that is not the status line stays an empty place.
            if (!isFound && i != results.getStatusIndex())
                return nullptr;
            return results.list->cell<SearchCell>(this, isFound ? results.found[i].getObject() : nullptr,
                                                  isFound ? SearchCell::unknown : results.getStatus(),
                                                  results.kind);
        });
    results.list->setColumns(static_cast<int>(results.columns));
    results.list->setTouchPriority(1);
    // askMore() works on the shown tab, which is the only one that can be pulled.
    results.list->onPullPastEnd(30, [this] { askMore(); });
    // Taken off without cleanup, as the list is used again: showTab() puts it back when its tab is
    // chosen.
    results.list->removeFromParent(false);
}

bool SearchView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_playerBtn, m_allianceBtn, m_searchBtn, m_editNode, m_listNode, m_bgNode);
}

ControlHandler SearchView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickPlayerBtn", &SearchView::onClickPlayerBtn)
        .does("onClickAllianceBtn", &SearchView::onClickAllianceBtn)
        .does("onClickSearchBtn", &SearchView::onClickSearchBtn);
}

void SearchView::onEnter()
{
    PopupBaseView::onEnter();
    // Returns to the tab that was last chosen, with its finds still in place.
    showTab(m_kind);
    current().list->reloadInPlace();
}

void SearchView::onExit()
{
    // The view may leave while an answer is pending, and the lists must not stay locked for its
    // next entry.
    removeLoadingAni();
    PopupBaseView::onExit();
}

bool SearchView::takesTap(Touch* touch) const
{
    return !m_loading.isShown() && isTouchInside(m_listNode, touch);
}

void SearchView::showTab(int kind)
{
    // Set first, because current() below depends on it.
    m_kind = kind;
    // The button of the shown tab is disabled, which marks it and prevents a pointless switch.
    m_playerBtn->setEnabled(kind != SearchCell::player);
    m_allianceBtn->setEnabled(kind != SearchCell::alliance);
    for (Results* results : {&m_players, &m_alliances})
        if (results != &current())
            results->list->removeFromParent(false);
    ListView* list = current().list;
    // The list may already be on stage, as on a second entry, and a node must not be added twice.
    if (!list->getParent())
        m_listNode->addChild(list);
}

void SearchView::onClickPlayerBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    showTab(SearchCell::player);
    current().list->reloadData();
}

void SearchView::onClickAllianceBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    showTab(SearchCell::alliance);
    current().list->reloadData();
}

// Searching

void SearchView::onClickSearchBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // Takes one of three ways: a short key is answered here without the server, an unchanged key
    // shows the finds already held, and any other key starts a new search from page 1.
    Results& results = current();
    const std::string key = m_editBox->getText();
    if (key.size() < shortestKey)
    {
        clear(results);
        // Stored although it was not sent, so that getStatus() reports a short key. It also makes
        // the former key count as new when it is searched again.
        results.key = key;
        results.list->reloadData();
        YesNoDialog::showYesDialog(SearchCell::getStatusText(SearchCell::keyTooShort, m_kind));
    }
    else if (key == results.key && !results.isLost)
    {
        results.list->reloadData();
    }
    else
    {
        clear(results);
        // Must follow clear(), which resets it. The finds are gone but results.key is still the
        // old one until the answer: if "abc" was shown and "xyz" fails, searching either must ask
        // again, and this flag makes "abc" do so.
        results.isLost = true; // until the answer
        ask(key, 1);
    }
}

// Leaves key, pageSize and maximum alone. An old page size does no harm, since hasMore() is false
// with no finds.
void SearchView::clear(Results& results)
{
    results.found.clear();
    results.total = 0;
    results.isLost = false;
}

void SearchView::ask(const std::string& key, int page)
{
    addLoadingAni();
    // The command and its receiver are chosen together, so an answer reaches the right Results
    // even if the player changes tabs while waiting.
    const bool isPlayer = m_kind == SearchCell::player;
    CommandBase* command = isPlayer ? static_cast<CommandBase*>(new SearchPlayerCommand(key, page))
                                    : new SearchAllianceCommand(key, page);
    request(this, command)
        .waitOn(m_searchBtn)
        .orElse(&SearchView::onFailure)
        .then(isPlayer ? &SearchView::getPlayerData : &SearchView::getAllianceData);
}

void SearchView::askMore()
{
    const Results& results = current();
    // Division rounds down: 40 finds at 20 a page ask for page 3. hasMore() guarantees that
    // pageSize is not zero.
    if (results.hasMore())
        ask(results.key, static_cast<int>(results.found.size() / results.pageSize) + 1);
}

void SearchView::getPlayerData(ValueDict* params)
{
    take(m_players, params);
}

void SearchView::getAllianceData(ValueDict* params)
{
    take(m_alliances, params);
}

void SearchView::take(Results& results, const ValueDict* params)
{
    removeLoadingAni();
    // The page in the answer decides: the first replaces the finds and starts the list over, a
    // later one is appended.
    if (params->getInt("page") == 1)
    {
        takeFirst(results, params);
        results.list->reloadData();
    }
    else
    {
        add(results, params);
        results.list->reloadInPlace();
    }
}

// Runs only when an answer has come, so clear() here also ends the isLost state set by the search.
void SearchView::takeFirst(Results& results, const ValueDict* params)
{
    clear(results);
    // Taken from the answer, as the text in the edit box may have changed meanwhile.
    results.key = params->getText("key");
    results.total = static_cast<unsigned>(params->getInt("total"));
    if (results.total == 0)
        return;
    add(results, params);
    // The server does not state its page size, so it is learned from an incomplete first page: 20
    // finds of 45 make it 20. If everything has come, no page size is needed.
    if (results.found.size() < results.total)
        results.pageSize = static_cast<unsigned>(results.found.size());
    // An answer without "max" keeps the present limit.
    results.maximum = static_cast<unsigned>(params->getInt("max", static_cast<int>(results.maximum)));
}

void SearchView::add(Results& results, const ValueDict* params)
{
    for (ValueDict* entry : params->records("list"))
    {
        if (results.kind == SearchCell::player)
        {
            results.found.emplace_back(new PlayerSearchInfo(entry));
        }
        else
        {
            auto* alliance = new AllianceInfo;
            alliance->updateAllianceInfo(entry);
            results.found.emplace_back(alliance);
        }
        // A new object starts with one reference and the vector's entry adds its own. Giving up
        // the first leaves the entry as sole owner, so clearing the vector frees the object;
        // releasing before storing would destroy it too soon.
        results.found.back()->release();
    }
}

/** Refused, or not answered at all. */
void SearchView::onFailure(RefObject* result)
{
    removeLoadingAni();
    // The result need not be a NetResult, and then there is no data to read.
    auto* answer = dynamic_cast<NetResult*>(result);
    const ValueDict* params = CCCommonUtils::castDict(answer ? answer->getData() : nullptr);
    // Only a refusal that carries an error code gives a hint; other failures just end the loading.
    if (params->has("errorCode"))
        hint(params->getText("errorCode"));
    // Finds from earlier pages are kept, so a failed page can be asked for again by pulling once
    // more.
    current().list->reloadInPlace();
}

void SearchView::addLoadingAni()
{
    m_loading.spinIn(m_listNode);
    // Both lists are locked, not just the shown one, because the tab can be changed while the
    // answer is awaited.
    for (const Results* results : {&m_players, &m_alliances})
        results->list->setTouchEnabled(false);
}

// Undoes addLoadingAni() after an answer or a failure, and on exit, when there may be nothing to
// undo.
void SearchView::removeLoadingAni()
{
    m_loading.remove();
    for (const Results* results : {&m_players, &m_alliances})
        results->list->setTouchEnabled(true);
}
