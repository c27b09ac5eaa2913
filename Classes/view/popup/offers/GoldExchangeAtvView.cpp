/*
 * Fills a panel for one pack from its layout and keeps a countdown on it. The panel holds the
 * pack's id, not the pack, so each tick and each purchase starts from that id. When the countdown
 * runs out, the tick itself begins the pack's next day, both in the pack that findPack returns and
 * on the button. Touches serve only the area that opens the list of contents, while buying goes
 * through the layout's button.
 */
#include "view/popup/offers/GoldExchangeAtvView.h"

#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/PayController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/Sprite.h"
#include "engine/text/BitmapLabel.h"
#include "view/popup/offers/GoldExchangeMoreListView.h"
#include "view/popup/offers/PackOffer.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

RechargeCell* RechargeCell::create(int configId, int count, int kind)
{
    return createWith<RechargeCell>(&RechargeCell::init, "RechargeSaleCell", PackEntry{configId, count, kind},
                                    Look{.countsEquipment = false});
}

GoldExchangeAtvView* GoldExchangeAtvView::create(GoldExchangeItem* pack, int index)
{
    return createWith<GoldExchangeAtvView>(&GoldExchangeAtvView::init, pack, index);
}

bool GoldExchangeAtvView::init(const GoldExchangeItem* pack, int index)
{
    if (!pack)
        return false;
    m_packId = pack->id;
    m_index = index;
    useSheets(this, {8, 102}, {CCLoadSpriteType::goods});
    // Loading binds the labels and nodes through onAssignCCBMemberVariable, so it has to come
    // before their first use below.
    loadLayout(this, "GoldRechargeCommActView", {640, 635});

    m_titleLabel->setString(localText("101224"));
    m_getLabel->setString(localText("115073", {""}));
    m_timeLabel->setString("23:59:59"); // until the first tick
    m_moreLabel->setString(localText("102162"));
    m_newPriceLabel->setString(PayController::getInstance()->getDollarText(pack->dollar, pack->product_id));
    m_percentLabel->setString(pack->percent + "%");
    m_getGoldNumText->setString(pack->gold_doller);
    listContents(*pack);
    setBought(pack->bought);
    addLightOver(m_costBtn);
    // Replaces the placeholder time at once instead of waiting for the scheduled tick. It runs
    // after setBought, so a pack whose time is already out ends up with its button enabled.
    onEnterFrame(0);

    touchesOnStage(this, 1, Swallow::no);
    tickOnStage(this, &GoldExchangeAtvView::onEnterFrame);
    return true;
}

void GoldExchangeAtvView::listContents(const GoldExchangeItem& pack)
{
    constexpr size_t room = 3; // of each kind
    ScrollView* list = scrollIn(m_listNode, 1);
    list->setTouchEnabled(false);
    // Goods come first and equipment after them: five goods and one piece of equipment give 3 + 1
    // = 4 rows.
    std::vector<PackEntry> entries = readPackEntries(pack.item, PackEntry::goods, room);
    for (const PackEntry& piece : readPackEntries(pack.equipment, PackEntry::equipment, room))
        entries.push_back(piece);
    fillUpwards(list, entries, 60,
                [](const PackEntry& entry)
                { return RechargeCell::create(entry.id, entry.count, entry.kind); });
}

void GoldExchangeAtvView::setBought(bool bought)
{
    m_soleOutSpr->setVisible(bought);
    m_costBtn->setEnabled(!bought);
}

void GoldExchangeAtvView::onEnterFrame(float /*seconds*/)
{
    constexpr int day = 86400;
    GoldExchangeItem* pack = GoldExchangeController::findPack(m_packId);
    if (!pack)
        return;
    const int left = secondsUntilEnd(*pack);
    m_timeLabel->setString(CC_SECTOA(left));
    if (left > 0)
        return;
    // The end moves on by one day per call. A pack 216000 seconds past its end takes three calls,
    // the third leaving 43200 seconds. The label shows the new time from the next call on.
    pack->end += day;
    // setBought changes only the view, so the flags are cleared in the pack too; a panel created
    // later reads them from there.
    pack->bought = pack->saleBought = false;
    setBought(false);
}

bool GoldExchangeAtvView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_touchMoreNode, touch);
}

void GoldExchangeAtvView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The touch must also end on the area and count as a tap, so a drag across it opens nothing.
    if (isTouchInside(m_touchMoreNode, touch) && isTap(touch, 20))
        onMoreBtnClick(nullptr, 0);
}

void GoldExchangeAtvView::onClickCostBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    buyPack(m_packId, "GoldExchangeView");
}

void GoldExchangeAtvView::onMoreBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPopup(GoldExchangeMoreListView::create(wholeOf(m_packId)));
}

bool GoldExchangeAtvView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleLabel, m_percentLabel, m_getGoldNumText, m_timeLabel, m_oldPriceLabel,
                 m_newPriceLabel, m_getLabel, m_moreLabel, m_listNode, m_touchMoreNode, m_costBtn,
                 m_soleOutSpr);
}

ControlHandler GoldExchangeAtvView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickCostBtn", &GoldExchangeAtvView::onClickCostBtn);
}
