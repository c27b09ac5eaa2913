/*
 * Fills the ladder of tiers, levels and entries with the rows of the standings panel. The panel's
 * init loads the layout and hands one constant form to the base, which calls createTier for each
 * tier; a tier in turn makes its levels through createLevel, and a level its entries through
 * entry. The list's holder is passed down the same way, so that rows can tell whether a tap lies
 * in the visible part. Folding and placing are left to the base classes, and the texts here are
 * fixed ones.
 */
#include "view/popup/dragonBattle/DragonHistoryView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "view/popup/dragonBattle/DragonBattleRewardView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"
#include "view/shapes/TiledGround.h"

#include <cmath>

namespace
{
constexpr const char* unknown = "-"; // the server tells no standings so far

// Rows keep a pointer to this form, so it has to live as long as they do, which a constant at
// namespace scope does. With 320 points to an entry, 640 / 320 gives two columns; 50 entries then
// make 25 lines of 150, so an open level unfolds 3750 points.
constexpr LadderForm standings = {
    .clicked = "HISTORY_CELL_CLICK",
    .tierHeight = 94,
    .topTierArea = 220,
    .firstLevel = 80,
    .levelMargin = 40,
    .mostLevels = 1000,
    .levelHeight = 64,
    .entryWidth = 320,
    .entryHeight = 150,
    .entries = 50,
};
} // namespace

DragonHistoryView* DragonHistoryView::create()
{
    return createWith<DragonHistoryView>(&DragonHistoryView::init);
}

bool DragonHistoryView::init()
{
    constexpr int behindAll = -10;
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {7, 204, 504, 11});
    // Binds the labels and nodes, so everything that touches a member has to come after it.
    loadLayout(this, "DragonHistoryView");
    setTitleName(localText("140034"));
    const TiledGround ground{.bottom = -500, .anchor = {0, 1}, .scaleX = screenZoom()};
    addChild(ground.upTo(std::trunc(Director::shared()->getWinSize().height)), behindAll);
    // stretchList also fits the list to the screen, so the call is needed for more than its
    // result. The lower part moves down by the same growth to keep its place under the list.
    m_buttom->moveBy(0, -stretchList());

    // The empty argument leaves the value out of the caption; the value has a label of its own.
    m_aTitleTxt->setString(localText("140070", {""}));
    m_aRankTxt->setString(localText("140071", {""}));
    m_titleValue->setString(unknown);
    m_rankValue->setString(unknown);
    CCCommonUtils::setButtonTitle(m_rewardBtn, localText("138003"));
    // Comes after stretchList, because the scroll view is built inside m_infoList and should find
    // its final size.
    addTiers(standings);
    return true;
}

bool DragonHistoryView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_viewBg, m_tip, m_aTitleTxt, m_aRankTxt, m_titleValue, m_rankValue, m_timeTxt,
                 m_rewardBtn, m_buttom);
}

ControlHandler DragonHistoryView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onRewardClick", &DragonHistoryView::onRewardClick);
}

LadderTier* DragonHistoryView::createTier(int tier)
{
    return DragonHistoryRecordCell::create(tier, m_infoList);
}

void DragonHistoryView::onRewardClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(DragonBattleRewardView::create());
}

// The rows

DragonHistoryRecordCell* DragonHistoryRecordCell::create(int tier, Node* clipNode)
{
    return createWith<DragonHistoryRecordCell>(&DragonHistoryRecordCell::init, tier, clipNode);
}

bool DragonHistoryRecordCell::init(int tier, Node* clipNode)
{
    // Loads the layout and so binds m_topNode, which showTopNode uses without a check.
    LadderTier::init("DragonHistoryRecordCell", standings, tier, clipNode);
    showTopNode(false);
    // Only the highest tier ever shows its top node, so the others need no texts for it.
    if (tier != 0)
        return true;
    m_allianceNameTxt->setString(localText("ladderFreePlace"));
    m_rankTxt->setString(localText("140023", {"1"}));
    m_powerTxt->setString(unknown);
    m_winTxt->setString(localText("140033", {unknown}));
    m_kingdomTxt->setString(localText("140031", {unknown}));
    return true;
}

bool DragonHistoryRecordCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The base is asked first and takes the names common to all rows; only a name it does not know
    // is looked up here. Without the call to the base, title and arrow would stay unbound.
    return LadderTier::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_topNode, m_flagNode, m_rankTxt, m_powerTxt, m_kingdomTxt, m_winTxt,
                        m_allianceNameTxt);
}

// Called from within LadderTier::init, after the row has stored its tier and clip node, so both
// getters are valid here.
LadderLevel* DragonHistoryRecordCell::createLevel(int level)
{
    return DragonHistoryTowCell::create(level, tier(), clipNode());
}

void DragonHistoryRecordCell::showTopNode(bool visible)
{
    m_topNode->setVisible(visible);
}

DragonHistoryTowCell* DragonHistoryTowCell::create(int level, int tier, Node* clipNode)
{
    return createWith<DragonHistoryTowCell>(&DragonHistoryTowCell::init, level, tier, clipNode);
}

// Mind the order: level comes first here and tier first in the base. Both are int, so the compiler
// would not notice a swap.
bool DragonHistoryTowCell::init(int level, int tier, Node* clipNode)
{
    return LadderLevel::init("DragonHistoryTowCell", standings, tier, level, clipNode);
}

TableViewCell* DragonHistoryTowCell::entry()
{
    return m_list->cell<DragonHistoryMemberCell>();
}

DragonHistoryMemberCell* DragonHistoryMemberCell::create()
{
    return createWith<DragonHistoryMemberCell>(&DragonHistoryMemberCell::init);
}

bool DragonHistoryMemberCell::init()
{
    loadLayout(this, "DragonHistoryMemberCell");
    setData();
    return true;
}

bool DragonHistoryMemberCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_allianceNameTxt, m_rankTxt, m_powerTxt, m_flagNode);
}

void DragonHistoryMemberCell::setData()
{
    m_allianceNameTxt->setString(localText("ladderFreePlace"));
    m_rankTxt->setString(localText("140023", {unknown}));
    m_powerTxt->setString(unknown);
}
