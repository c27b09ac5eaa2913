/*
 * Lists the items that serve one mode, such as moving the city or adding VIP points, and uses or
 * buys them from their rows. The mode's name picks an entry of a table, which gives the purpose,
 * the title and either one item id or a kind of resource item. The view turns that into a list of
 * ids, and its rows share the view's parameters. A purchase comes back through onBought, which
 * goes on to use what was bought. Timers keep the VIP countdown current and close the view once
 * its march can no longer be called back.
 */
#include "view/popup/items/UseToolView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ScalarIn.h"
#include "Net/command/GiveBack.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/action/CallActions.h"
#include "engine/control/Button.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/offers/VipUtil.h"
#include "view/popup/store/StoreBuyConfirmDialog.h"
#include "view/popup/store/ToolNumSelectView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <cmath>

namespace
{
// An entry sets either itemId or type2, and listItems skips the one that is 0. A mode with neither
// lists nothing.
struct Mode
{
    const char* name = "";
    ItemPurpose purpose = ItemPurpose::none;
    int itemId = 0; // its one item, or
    int type2 = 0;  // the resource items of this kind
    const char* title = "104903";
};
constexpr Mode modes[] = {
    {.name = "city.move", .purpose = ItemPurpose::cityMove, .itemId = ItemId::cityMove},
    {.name = "march.cancel", .purpose = ItemPurpose::recall, .itemId = ItemId::recall, .title = "104039"},
    {.name = "march.cancel.rally",
     .purpose = ItemPurpose::recall,
     .itemId = ItemId::rallyRecall,
     .title = "115191"},
    {.name = "change.nickName", .purpose = ItemPurpose::rename, .itemId = ItemId::nameScroll},
    {.name = "change.pic", .purpose = ItemPurpose::portrait, .itemId = ItemId::portraitBrush},
    {.name = "use.mate.box", .purpose = ItemPurpose::materialBox, .itemId = ItemId::materialBox},
    {.name = "use.vip", .purpose = ItemPurpose::vipPoints, .type2 = 11},
    {.name = "use.vip.activity", .purpose = ItemPurpose::vipTime, .type2 = 12},
    {.name = "lottery.buy1", .purpose = ItemPurpose::chips, .type2 = 15},
    {.name = "lottery.buy2", .purpose = ItemPurpose::diamonds, .type2 = 16},
};

// An unknown name gives the defaults: no purpose, no item and the general title, so the view opens
// with an empty list.
Mode modeNamed(const std::string& name)
{
    for (const Mode& mode : modes)
        if (name == mode.name)
            return mode;
    return {};
}

/** Such items are bought and used several at a time. */
bool isAmount(ItemPurpose purpose)
{
    // VIP time is left out although it too is listed by type2: its rows buy and use one item at a
    // time.
    return purpose == ItemPurpose::vipPoints || purpose == ItemPurpose::chips ||
           purpose == ItemPurpose::diamonds;
}

// Negative once the end has passed, so callers test against 0 with an inequality.
int vipTimeLeft()
{
    return player().vipEndTime - worldTime();
}

/** What the player has of that which the items give; "" when there is nothing to tell. */
std::string countLine(ItemPurpose purpose)
{
    const GlobalData* data = GlobalData::shared();
    switch (purpose)
    {
    case ItemPurpose::vipPoints:
        return localText("103010") + CC_CMDITOA(data->playerInfo.vipPoints);
    case ItemPurpose::vipTime:
        return vipTimeLeft() > 0 ? localText("108659") + CC_SECTOA(vipTimeLeft()) : "";
    case ItemPurpose::chips:
        return localText("111101") + ":" + CC_CMDITOA(data->resourceInfo.chip);
    case ItemPurpose::diamonds:
        return localText("111102") + ":" + CC_CMDITOA(data->resourceInfo.diamond);
    default:
        return "";
    }
}
} // namespace

// The view

UseToolView* UseToolView::create(const std::string& mode, ValueDict* params, const std::string& title)
{
    return createWith<UseToolView>(&UseToolView::init, mode, params, title);
}

UseToolView::~UseToolView()
{
    if (m_purpose == ItemPurpose::vipTime && vipTimeLeft() > 0)
        VipUtil::showVIPActiveView(); // it notes the time that runs
}

bool UseToolView::init(const std::string& mode, ValueDict* params, const std::string& title)
{
    constexpr float countLineHeight = 20;
    PopupBaseView::init();
    setIsHDPanel(true);
    loadSheets({1000});
    releaseSheetsWith(this, {}, {CCLoadSpriteType::goods});
    m_mode = mode;
    m_purpose = modeNamed(mode).purpose;
    m_params = params;
    loadLayout(this, "UseToolView");

    showCountLine();
    const Size size = m_infoList->getContentSize();
    // A hidden count line leaves its 20 units to the list: a height of 600.7 becomes 620 without
    // the line and 600 with it. This needs showCountLine to have run, and it comes before the list
    // is set up in this node.
    m_infoList->setContentSize(
        {std::trunc(size.width), std::trunc(size.height) + (m_numTTF->isVisible() ? 0 : countLineHeight)});
    setTitleName(localText(title.empty() ? modeNamed(mode).title : title));

    // Both callbacks read m_itemIds at the moment the list asks, so the ids must be filled again
    // before each reload, as updateInfo and refreashData do.
    m_table = ListView::in(
        m_infoList, byScreen(Size(600, 160), Size(1476, 285)), [this] { return m_itemIds.size(); },
        [this](int i) { return m_table->cell<OneToolCell>(m_itemIds[i], m_purpose, m_params, m_infoList); });
    m_table->setTouchPriority(3);
    // Only these two purposes change with time alone: VIP time runs out, and a march moves on
    // while the player hesitates.
    if (m_purpose == ItemPurpose::vipTime)
        tickOnStage(this, &UseToolView::onTimer);
    else if (m_purpose == ItemPurpose::recall)
        tickOnStage(this, &UseToolView::followMarch);
    observeOnStage(this, ToolController::refreshToolData, &UseToolView::refreashData);
    return true;
}

bool UseToolView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_infoList, m_numTTF);
}

// The rows first appear here, since init leaves m_itemIds empty. Each later entry builds them
// anew.
void UseToolView::onEnter()
{
    PopupBaseView::onEnter();
    updateInfo();
}

void UseToolView::updateInfo()
{
    listItems();
    m_table->reloadData();
}

void UseToolView::listItems()
{
    auto* tools = ToolController::getInstance();
    const Mode mode = modeNamed(m_mode);
    m_itemIds.clear();
    // The beginners' move goes ahead of the ordinary one, and only while the player holds some.
    // The mode's own item below is listed even at a count of 0, because its row can also buy it.
    if (m_purpose == ItemPurpose::cityMove && tools->getToolInfoById(ItemId::beginnersMove).getCNT() > 0)
        m_itemIds.push_back(ItemId::beginnersMove);
    if (mode.itemId != 0)
        m_itemIds.push_back(mode.itemId);
    if (mode.type2 == 0)
        return;
    for (const int id : tools->m_typeTools[ToolInfo::resource])
    {
        ToolInfo& tool = tools->getToolInfoById(id);
        // An item that is neither held nor priced could be neither used nor bought, so it stays
        // out. One with a count of 0 and a price of 50 is listed, and so is one with a count of 2
        // and no price.
        if (tool.type2 == mode.type2 && (tool.getCNT() >= 1 || tool.price > 0))
            m_itemIds.push_back(id);
    }
}

/** A single item's row follows its own use; renewed log-in data name none. */
void UseToolView::refreashData(RefObject* usedItem)
{
    if (usedItem && modeNamed(m_mode).type2 == 0)
        return;
    showCountLine();
    if (m_purpose == ItemPurpose::vipTime)
    {
        // onTimer takes itself off when the time is over, so an item that adds time must start it
        // again. Taking it off first makes the restart the same whether or not it was still
        // running.
        unschedule(&UseToolView::onTimer);
        if (vipTimeLeft() > 0)
            schedule(&UseToolView::onTimer, 1);
    }
    listItems();
    m_table->reloadInPlace();
}

void UseToolView::showCountLine()
{
    const std::string line = countLine(m_purpose);
    m_numTTF->setString(line);
    m_numTTF->setVisible(!line.empty());
}

void UseToolView::onTimer(float /*seconds*/)
{
    // The line is renewed before the check, so the last tick also hides it: with no time left,
    // countLine gives "".
    showCountLine();
    if (vipTimeLeft() <= 0)
        unschedule(&UseToolView::onTimer);
}

/** Troops that have arrived, or turned round, take no item any more. */
void UseToolView::followMarch(float /*seconds*/)
{
    auto* world = WorldController::getInstance();
    const MarchInfo* march = world->findMarch(m_params->getText("marchId"));
    // A march that cannot be found counts as over too. One on its way out with an endTime of 500
    // closes the view from world time 500 on.
    if (!march || march->stateType != MarchState::outbound || march->endTime <= world->getTime())
        closeSelf();
}

// A row

OneToolCell* OneToolCell::create(int itemId, ItemPurpose purpose, ValueDict* params, Node* list)
{
    return createWith<OneToolCell>(&OneToolCell::init, itemId, purpose, params, list);
}

bool OneToolCell::init(int itemId, ItemPurpose purpose, ValueDict* params, Node* list)
{
    loadLayout("UseToolCell");
    setData(itemId, purpose, params, list);
    return true;
}

ControlHandler OneToolCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickUseBtn", &OneToolCell::onClickUseBtn)
        .does("onClickBuyBtn", &OneToolCell::onClickBuyBtn);
}

void OneToolCell::setData(int itemId, ItemPurpose purpose, ValueDict* params, Node* list)
{
    reset(itemId);
    m_purpose = purpose;
    m_params = params;
    m_list = list;
    showItem(80);
    m_numLabel->setString(CC_CMDITOA(heldOf(itemId)));
}

void OneToolCell::onClickUseBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // While the wait sign is up a request is still open, and a second press must not start another
    // use.
    if (!m_waitInterface.isShown())
        onUseTool(m_itemId);
}

// Reached from the use button and, for items that are not amounts, from onBought. The purpose
// decides whether the item goes along with a world map command, a rename or portrait command, or
// is simply used.
void OneToolCell::onUseTool(int itemId)
{
    // m_list is only there while the row is on stage, so a row without a parent must stop here.
    if (!getParent())
        return;
    // Closing the popup below can take the row off its list and drop the last other reference.
    // This one keeps the members usable until the method returns.
    const CCSafeObject<OneToolCell> alive = this;
    auto* tools = ToolController::getInstance();
    auto* popups = PopupViewController::getInstance();
    m_waitInterface.remove();
    // The rows share this dictionary with the view, so the id is written at each use and not when
    // a row is made; otherwise the last row made would decide which item is spent.
    m_params->set("goodsId", toolOf(itemId).uuid);
    switch (m_purpose)
    {
    case ItemPurpose::cityMove:
    case ItemPurpose::recall:
        if (m_purpose == ItemPurpose::cityMove)
            WorldMapView::afterCityMove(m_params);
        else
        {
            m_params->set(takenItem, itemId);
            WorldMapView::afterMarchCancel(m_params);
        }
        tools->useTool(itemId, 1, false, false, false); // the server takes it with that command
        popups->goBackPopupView();
        break;
    case ItemPurpose::rename:
        // Unlike the move, the recall and the portrait, this branch does not close the popup
        // itself.
        tools->useItemChnageName(itemId, m_params->getText("nickName"));
        break;
    case ItemPurpose::portrait:
        tools->useItemChnagePic(itemId, m_params->getText("pic"));
        popups->goBackPopupView();
        break;
    case ItemPurpose::none:
        break;
    default:
        // With 5 chips items held the player first picks a number. With exactly 1 there is nothing
        // to pick and it is used at once, as are material boxes and VIP time.
        if (isAmount(m_purpose) && heldOf(itemId) != 1)
            popups->addPopupView(ToolNumSelectView::create(itemId, ToolNumSelectView::use));
        else
            useAndWait(itemId, 1, m_list);
    }
}

void OneToolCell::onClickBuyBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_waitInterface.isShown())
        return;
    choose();
    // Amounts get a dialog with a slider. VIP time, and a recall item of which none is held, ask a
    // plain question first. The others, such as a rename, are bought without one.
    if (isAmount(m_purpose))
        offerSeveral();
    else if (m_purpose == ItemPurpose::vipTime || (m_purpose == ItemPurpose::recall && heldOf(m_itemId) < 1))
        askToBuy(VoidCallback::create(this, &OneToolCell::onYes));
    else
        onYes();
}

void OneToolCell::offerSeveral()
{
    ToolInfo& tool = toolOf(m_itemId);
    auto* dialog = StoreBuyConfirmDialog::show(
        CCCommonUtils::getIcon(std::to_string(m_itemId)), tool.getName(), localText(tool.des), getPrice(),
        tool.color, ObjectCallback::create(this, &OneToolCell::onYes1),
        m_picNode->convertToWorldSpace({-55, -55}), StoreBuyConfirmDialog::gold, 0);
    if (!dialog)
        return;
    const double gold = player().gold;
    // The slider ends at what the gold can buy, but at no less than 1: with a price of 300, 1000
    // gold gives 3 and 200 gold gives 1. A price of 0 also gives 1, which avoids the division.
    dialog->showSliderBar(m_price > 0 ? std::max(static_cast<int>(gold / m_price), 1) : 1);
}

void OneToolCell::onYes()
{
    // The wait sign goes up before the purchase is sent, so that both buttons refuse presses until
    // onBought has taken it away.
    waitOver(m_list);
    buyToUse(1, "UseToolView");
}

void OneToolCell::onYes1(RefObject* count)
{
    waitOver(m_list);
    buyToUse(numberIn(count, 1), "UseToolView");
    post(StoreBuyConfirmDialog::boughtQuietly);
}

void OneToolCell::onBought(int itemId, int count)
{
    // Who left before the answer keeps the item, and a list that he has opened since must not sell it again.
    if (!getParent())
        return post(ToolController::refreshToolData);
    // A single item takes the same path as the use button, which removes the wait sign itself.
    // Amounts must not, since onUseTool could ask for a number again although the player has just
    // chosen one.
    if (!isAmount(m_purpose))
        return onUseTool(itemId);
    m_waitInterface.remove();
    // A count of 0 or less ends here, with the wait sign gone and the buttons free again.
    if (count > 0)
        useAndWait(itemId, count, m_list);
}
