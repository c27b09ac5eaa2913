/*
 * Shows a list of goods and an amount of gold in a popup with a confirm button. The contents come
 * either from a pack of the store, found by its number, or from a list of reward records. Both
 * ways first run initView, turn their source into PackEntry values and hand these to showGoods,
 * which makes one row for each entry.
 */
#include "view/popup/offers/FreeListView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/text/BitmapLabel.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

// Only the layout name and the sizes are chosen here; the inherited init builds the row from the
// entry.
RechargeLargeCell* RechargeLargeCell::create(int id, int count, int kind)
{
    const Look look = {.goodsSize = 60,
                       .resourceGround = noGround,
                       .resourceSize = 60,
                       .equipmentGround = 60,
                       .equipmentSize = 55,
                       .tellsLevel = true};
    return createWith<RechargeLargeCell>(&RechargeLargeCell::init, "RechargeLargeCell",
                                         PackEntry{id, count, kind}, look);
}

FreeListView* FreeListView::create(int packId)
{
    return createWith<FreeListView>(&FreeListView::initWithPack, packId);
}

// The rewards may be null, in which case the popup opens without rows.
FreeListView* FreeListView::create(ValueArray* rewards, const std::string& gold)
{
    return createWith<FreeListView>(&FreeListView::initWithRewards, rewards, gold);
}

// Common to both ways of opening. The layout has to be loaded before the button and the list node
// are used, as loading it binds them.
bool FreeListView::initView()
{
    PopupBaseView::init();
    useSheets(this, {8}, {CCLoadSpriteType::goods});
    loadLayout(this, "FreeListView");
    CCCommonUtils::setButtonTitle(m_okBtn, localText("confirm"));
    m_scrollView = scrollIn(m_infoList);
    return true;
}

bool FreeListView::initWithPack(int packId)
{
    if (!initView())
        return false;
    // The store looks packs up by text, so the number 30 becomes "30".
    const GoldExchangeItem* pack = GoldExchangeController::findPack(std::to_string(packId));
    // An unknown pack still gives a popup that can be closed; its rows and gold are simply not
    // filled in.
    if (!pack)
        return true;
    // Goods come first, then the equipment, each read with its own kind so that the row knows what
    // it shows.
    std::vector<PackEntry> entries = readPackEntries(pack->item, PackEntry::goods);
    for (const PackEntry& piece : readPackEntries(pack->equipment, PackEntry::equipment))
        entries.push_back(piece);
    showGoods(pack->gold_doller, entries);
    return true;
}

bool FreeListView::initWithRewards(ValueArray* rewards, const std::string& gold)
{
    if (!initView())
        return false;
    if (!rewards)
        return true;
    std::vector<PackEntry> entries;
    for (const ValueDict* reward : recordsOf(rewards))
    {
        // A record without "value" is passed over, and the others still get their rows.
        if (!reward->has("value"))
            continue;
        const ValueDict* value = reward->dict("value");
        // An itemId of 200 with a rewardAdd of 3 becomes entry 200 with count 3. The kind is not
        // given, so PackEntry's own default applies.
        entries.push_back({value->getInt("itemId"), value->getInt("rewardAdd")});
    }
    showGoods(gold, entries);
    return true;
}

// Needs the nodes bound by initView. The gold is shown as the text it arrives as, without any
// conversion.
void FreeListView::showGoods(const std::string& gold, const std::vector<PackEntry>& entries)
{
    constexpr float rowHeight = 80;
    m_goldNumText->setString(gold);
    m_goldTitleText->setString(localText("107502"));
    fillUpwards(m_scrollView, entries, rowHeight,
                [](const PackEntry& entry)
                { return RechargeLargeCell::create(entry.id, entry.count, entry.kind); });
}

bool FreeListView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_okBtn, m_infoList, m_goldNumText, m_goldTitleText);
}

// The name must match the one in the layout, or the button would do nothing.
ControlHandler FreeListView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickCollectBtn", &FreeListView::onClickCollectBtn);
}

// Only closes the popup; nothing is requested or credited here.
void FreeListView::onClickCollectBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}
