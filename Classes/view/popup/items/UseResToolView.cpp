/*
 * Lists the items that give one resource, or stamina, and lets the player use or buy them, with
 * the stock of each resource on its tab. m_type decides what is shown: listItems turns it into
 * m_itemIds, from which the table makes its rows by index, so a change of the ids has to be
 * followed by a reload. Changing the tab reloads the table from the start, while a notice about
 * new tool data keeps the scroll position. The rows handle their own touches, and a purchase leads
 * on to the use of what was bought.
 */
#include "view/popup/items/UseResToolView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/ResourcePicture.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/popup/dialogs/TipsView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/items/StaminaItems.h"
#include "view/popup/store/ToolNumSelectView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <cmath>

namespace
{
/** By type. */
constexpr struct
{
    // updateResInfo indexes this table with a Type, so the entries must stand in the order of its
    // values. Stamina has no entry and must not be used as an index.
    int ResourceInfo::*amount;
    int ResourceInfo::*safe;
} resources[] = {
    {&ResourceInfo::wood, &ResourceInfo::safeWood},
    {&ResourceInfo::stone, &ResourceInfo::safeStone},
    {&ResourceInfo::iron, &ResourceInfo::safeIron},
    {&ResourceInfo::food, &ResourceInfo::safeFood},
};

/** Tells the player so. */
bool wouldBeWasted(int itemId)
{
    // Items other than stamina pass, and so do stamina items as long as some is missing. The hint
    // appears just when the answer is true, so callers need not tell the player themselves.
    if (!isStaminaItem(itemId) || missingStamina() > 0)
        return false;
    hint("103746");
    return true;
}
} // namespace

// The view

UseResToolView* UseResToolView::create(int resourceType, const std::string& /*ownerInfo*/,
                                       const std::string& /*from*/)
{
    return createWith<UseResToolView>(&UseResToolView::init, resourceType);
}

bool UseResToolView::init(int resourceType)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    // Needed before arrangeTabs and updateInfo, which both go by the type.
    m_type = resourceType;
    loadSheets({1000});
    releaseSheetsWith(this, {}, {CCLoadSpriteType::goods});
    // Gives the list node its final size before the table is put into it.
    fitToWindow(CCBLoadFile("UseResToolView", this, this));

    // Both functions read m_itemIds afresh at each call. It is still empty here, so there is no
    // row to make before m_table, which the second function uses, has been set.
    m_table = ListView::in(
        m_infoList, byScreen(Size(610, 150), Size(1476, 290)), [this] { return m_itemIds.size(); },
        [this](int i) { return m_table->cell<UseResToolCell>(m_itemIds[i], m_infoList); });
    m_table->setTouchPriority(2);
    arrangeTabs();
    setTitleName(localText("104904"));
    updateInfo();

    // A change of the stock touches the numbers alone; the rows are listed anew just for new tool
    // data.
    observeOnStage(this, ResourceInfo::resourcesUpdate, &UseResToolView::updateResInfo);
    observeOnStage(this, ToolController::refreshToolData, &UseResToolView::refreashData);
    return true;
}

void UseResToolView::fitToWindow(const Node* root)
{
    // Leaves early on tablets, so neither the background nor the list is stretched there.
    if (isHD())
        return setContentSize(Director::shared()->getWinSize());
    if (root)
        setContentSize(root->getContentSize());
    growDownward(m_infoList, stretchBG(m_buildBG));
}

/** The tabs that are open share the width. */
void UseResToolView::arrangeTabs()
{
    auto* city = FunBuildController::getInstance();
    // The order of this list is the order of the tabs from left to right. Wood is in it for
    // stamina too, which borrows the wood tab and gives it another icon.
    std::vector<Type> open = {wood};
    if (m_type == stamina)
    {
        if (SpriteFrame* frame = CCLoadSprite::loadResource("Ui_tili.png"))
            m_itemIcon->setDisplayFrame(frame);
        m_itemIcon->setScale(byScreen(0.65f, 1.35f));
    }
    else
    {
        open.push_back(food);
        // Iron and stone each have their own city level, so either can be open without the other.
        if (city->getMainCityLv() >= city->m_ironOpenLv)
            open.push_back(iron);
        if (city->getMainCityLv() >= city->m_stoneOpenLv)
            open.push_back(stone);
    }
    // With all the tabs open the places and sizes from the layout stay as they are.
    if (open.size() == std::size(m_tabs))
        return;

    for (Tab& tab : m_tabs)
        tab.node->setVisible(false);
    const auto count = static_cast<float>(open.size());
    const Size size(std::trunc(byScreen(640.f, 1536.f) / count), byScreen(54, 108));
    // The middle of the first tab, with the row centred on 0. Three tabs on a phone are 213 wide
    // each and lie at -213, 0 and 213; a single one is 640 wide and lies at 0.
    float x = -size.width * (count - 1) / 2;
    for (const Type type : open)
    {
        m_tabs[type].node->setVisible(true);
        m_tabs[type].node->setPositionX(x);
        m_tabs[type].button->setPreferredSize(size);
        x += size.width;
    }
}

bool UseResToolView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_buildBG)
        .as("m_woodBtn", m_tabs[wood].button)
        .as("m_stoneBtn", m_tabs[stone].button)
        .as("m_foodBtn", m_tabs[food].button)
        .as("m_ironBtn", m_tabs[iron].button)
        .as("m_woodLabel", m_tabs[wood].amount)
        .as("m_stoneLabel", m_tabs[stone].amount)
        .as("m_foodLabel", m_tabs[food].amount)
        .as("m_ironLabel", m_tabs[iron].amount)
        .as("m_woodNode", m_tabs[wood].node)
        .as("m_stoneNode", m_tabs[stone].node)
        .as("m_foodNode", m_tabs[food].node)
        .as("m_ironNode", m_tabs[iron].node)
        .MEMBERS(m_pLabelSafeRes, m_pLabelUnSafeRes, m_itemIcon, m_safeResItemIcon);
}

ControlHandler UseResToolView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickWoodBtn", &UseResToolView::onClickTab<wood>)
        .does("onClickStoneBtn", &UseResToolView::onClickTab<stone>)
        .does("onClickFoodBtn", &UseResToolView::onClickTab<food>)
        .does("onClickIronBtn", &UseResToolView::onClickTab<iron>)
        .does("onClickInfoBtn", &UseResToolView::onClickInfoBtn);
}

void UseResToolView::updateInfo()
{
    // The chosen tab is the one that cannot be clicked. For stamina that is the borrowed wood tab.
    for (const Type type : {wood, stone, iron, food})
        m_tabs[type].button->setEnabled(type != (m_type == stamina ? wood : m_type));
    listItems();
    m_table->reloadData();
    updateResInfo(nullptr);
}

void UseResToolView::refreashData(RefObject* /*object*/)
{
    listItems();
    // An item that was used up may have dropped out of the list, yet the player should not lose
    // his place in it.
    m_table->reloadAtSameOffset();
    updateResInfo(nullptr);
}

void UseResToolView::listItems()
{
    auto* tools = ToolController::getInstance();
    const int level = FunBuildController::getInstance()->getMainCityLv();
    m_itemIds.clear();
    for (const int id : tools->m_typeTools[ToolInfo::resource])
    {
        ToolInfo& tool = tools->getToolInfoById(id);
        // An item with a price depends on the city level, one without a price on being held. So a
        // priced item of level 5 is left out at city level 4 even if the player has some, and an
        // unpriced one goes when the last is used.
        if (tool.type2 == m_type && (tool.price > 0 ? level >= tool.lv : tool.getCNT() > 0))
            m_itemIds.push_back(id);
    }
}

void UseResToolView::updateResInfo(RefObject* /*object*/)
{
    const ResourceInfo& stock = GlobalData::shared()->resourceInfo;
    // Stays 0 for stamina, which matches none of the four types below.
    long safe = 0;
    for (const Type type : {wood, stone, iron, food})
    {
        m_tabs[type].amount->setString(CC_ITOA_K(long{stock.*resources[type].amount}));
        if (type != m_type)
            continue;
        safe = stock.*resources[type].safe;
        if (SpriteFrame* frame = CCLoadSprite::loadResource(resourcePicture(type)))
            m_safeResItemIcon->setDisplayFrame(frame);
    }
    // The caption goes into m_pLabelSafeRes and the safe amount into m_pLabelUnSafeRes.
    m_pLabelSafeRes->setString(localText("7100169"));
    m_pLabelUnSafeRes->setString(CC_ITOA_K(safe));
    // Must come after the loop, which has just written the stock of wood into this label. Stamina
    // is shown with its maximum, such as 35/100.
    if (m_type == stamina)
        m_tabs[wood].amount->setString(CCCommonUtils::format("%d/%d",
                                                             WorldController::getInstance()->currentStamina,
                                                             GlobalData::shared()->worldConfig.staminaMax));
}

template <UseResToolView::Type type>
void UseResToolView::onClickTab(RefObject* /*sender*/, unsigned /*event*/)
{
    // With stamina shown, wood would pass this check and switch the view to wood; updateInfo
    // prevents that by disabling the button.
    if (m_type == type)
        return;
    m_type = type;
    updateInfo();
}

void UseResToolView::onClickInfoBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(TipsView::create(localText("7100171"), static_cast<int>(HorizontalAlignment::left)));
}

// A row

UseResToolCell* UseResToolCell::create(int itemId, Node* list)
{
    return createWith<UseResToolCell>(&UseResToolCell::init, itemId, list);
}

bool UseResToolCell::init(int itemId, Node* list)
{
    loadLayout("UseToolCell");
    setData(itemId, list);
    // The touch is not swallowed and goes on to the table, which can scroll by it. ccTouchEnded
    // therefore has to tell a tap from a drag.
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, ToolNumSelectView::addWaitInterface, &UseResToolCell::addWaitInterface,
                   Missed::forget);
    return true;
}

void UseResToolCell::setData(int itemId, Node* list)
{
    // Touches are checked against this node and the waiting sign is laid over it, so it has to be
    // the list that holds the row.
    m_list = list;
    reset(itemId);
    showItem(100);
}

void UseResToolCell::addWaitInterface(RefObject* /*object*/)
{
    waitOver(m_list);
}

bool UseResToolCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Parts of a row that are scrolled out of the list's area must not react, though their buttons
    // still have a place there.
    return isTouchInside(m_list, touch);
}

void UseResToolCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A finger that moved 50 or more was scrolling, even if it came up on a button.
    if (movedDistance(touch) >= 50)
        return;
    // The buttons are tested by hand here, so a disabled one has to be ruled out explicitly.
    if (m_buyBtn->isEnabled() && isTouchInside(m_buyBtn, touch))
        onClickBuyBtn();
    else if (m_useBtn->isEnabled() && isTouchInside(m_useBtn, touch))
        onUseTool(m_itemId);
}

void UseResToolCell::onClickBuyBtn()
{
    // While the sign is up an earlier request is still open, and a second click must not start
    // another purchase.
    if (m_waitInterface.isShown())
        return;
    choose();
    YesNoDialog::showButtonAndGold(localText("102371"), VoidCallback::create(this, &UseResToolCell::onYes),
                                   m_btnMsgLabel->getString(), getPrice(), "");
}

void UseResToolCell::onYes()
{
    // Shown before the request goes out, so that onClickBuyBtn refuses further purchases from this
    // row; onUseTool takes it away.
    waitOver(m_list);
    buyToUse(1, "UseResToolView");
}

void UseResToolCell::onBought(int itemId, int /*count*/)
{
    // Who left before the answer keeps the item, and a list that he has opened since must not sell it again.
    if (!getParent())
        return post(ToolController::refreshToolData);
    // Uses the id from the answer, because setData may have given this row another item in the
    // meantime.
    onUseTool(itemId);
}

void UseResToolCell::onUseTool(int itemId)
{
    if (!getParent())
        return;
    // The calls below may lead to the row being dropped from the list; this reference keeps it
    // alive until the method ends.
    const CCSafeObject<UseResToolCell> alive = this;
    // Comes before the check for waste, whose early return would otherwise leave the sign over the
    // list.
    m_waitInterface.remove();
    if (wouldBeWasted(itemId))
        return;
    // A single item is used at once. With five held, or when wastesStamina objects,
    // ToolNumSelectView opens instead and nothing is used yet.
    if (heldOf(itemId) == 1 && !wastesStamina(itemId)) // else it is asked about
        useAndWait(itemId, 1, m_list);
    else
        openPopup(ToolNumSelectView::create(itemId, ToolNumSelectView::use));
    offerWhenUsedUp();
}
