/*
 * Builds the reward list as a ladder that opens step by step: the view makes tiers, a tier makes
 * its levels, and a level makes its entries. The general work is in LadderView, LadderTier and
 * LadderLevel, and the classes here supply the layouts, the sizes and the next step down. The list
 * node is handed from the view through the tiers to the levels as their clip node. The entries
 * show a fixed text and picture and take no data.
 */
#include "view/popup/dragonBattle/DragonBattleRewardView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/Sprite.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

namespace
{
// One form shared by the view, the tiers and the levels, so that they reckon with the same sizes.
// Changing a number here changes it for the three of them together.
constexpr LadderForm rewardList = {
    .clicked = "DRAGON_BATTLE_REWARD_CLICK",
    .tierHeight = 90,
    .topTierArea = 50,
    .firstLevel = 60,
    .levelMargin = 60,
    .mostLevels = 3,
    .levelHeight = 54,
    .entryWidth = 640,
    .entryHeight = 134,
    .entries = 2,
};
} // namespace

DragonBattleRewardView* DragonBattleRewardView::create()
{
    return createWith<DragonBattleRewardView>(&DragonBattleRewardView::init);
}

bool DragonBattleRewardView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {502});
    loadLayout(this, "DragonBattleRewardView");
    setTitleName(localText("140001"));
    // The list gets its final size before addTiers() puts anything into it.
    stretchList();
    m_titleTxt->setString(localText("140041"));
    addTiers(rewardList);
    return true;
}

bool DragonBattleRewardView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_infoList, m_viewBg, m_titleTxt, m_infoBtn);
}

ControlHandler DragonBattleRewardView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onHelpClick", &DragonBattleRewardView::onHelpClick);
}

// The list node goes along as the clip node, so it must have been bound by the layout before the
// tiers are made.
LadderTier* DragonBattleRewardView::createTier(int tier)
{
    return DragonRewardTitleCell::create(tier, m_infoList);
}

void DragonBattleRewardView::onHelpClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(TipsView::create(localText("140181"), 0));
}

// The rows

DragonRewardTitleCell* DragonRewardTitleCell::create(int tier, Node* clipNode)
{
    return createWith<DragonRewardTitleCell>(&DragonRewardTitleCell::init, tier, clipNode);
}

bool DragonRewardTitleCell::init(int tier, Node* clipNode)
{
    // The base class gets the layout's name and has to run first: the two members used below are
    // null until the layout is bound.
    LadderTier::init("DragonRewardTitleCell", rewardList, tier, clipNode);
    showTopNode(false);
    m_topTxt->setString(localText("107518"));
    return true;
}

// The base class tries the name first, and its own members stay with it. Just the names it doesn't
// know are matched against the two added here.
bool DragonRewardTitleCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return LadderTier::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node).MEMBERS(m_topNode, m_topTxt);
}

void DragonRewardTitleCell::showTopNode(bool visible)
{
    m_topNode->setVisible(visible);
}

// Passes on the tier's own number and clip node, as a level can't be told apart by its level
// number alone.
LadderLevel* DragonRewardTitleCell::createLevel(int level)
{
    return DragonRewardSubTitleCell::create(level, tier(), clipNode());
}

DragonRewardSubTitleCell* DragonRewardSubTitleCell::create(int level, int tier, Node* clipNode)
{
    return createWith<DragonRewardSubTitleCell>(&DragonRewardSubTitleCell::init, level, tier, clipNode);
}

bool DragonRewardSubTitleCell::init(int level, int tier, Node* clipNode)
{
    // The base class takes the tier before the level, the reverse of the order used here. Both are
    // plain ints, so the compiler wouldn't notice a swap.
    return LadderLevel::init("DragonRewardSubTitleCell", rewardList, tier, level, clipNode);
}

// The entry is asked for without an index, since its content is the same in each place.
TableViewCell* DragonRewardSubTitleCell::entry()
{
    return m_list->cell<DragonRewardCell>();
}

DragonRewardCell* DragonRewardCell::create()
{
    return createWith<DragonRewardCell>(&DragonRewardCell::init);
}

bool DragonRewardCell::init()
{
    loadLayout(this, "DragonRewardCell");
    setData();
    return true;
}

bool DragonRewardCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_nameTxt, m_numTxt, m_icon);
}

// Can be called again on the same cell: the old picture is removed before the new one is added, so
// pictures don't pile up. The number is left blank.
void DragonRewardCell::setData()
{
    m_nameTxt->setString(localText("107518"));
    m_numTxt->setString("");
    m_icon->removeAllChildren();
    m_icon->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite("ui_gold.png"), 84, false));
}
