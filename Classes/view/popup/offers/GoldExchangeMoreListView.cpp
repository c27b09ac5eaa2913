/*
 * Fills a popup with the complete contents of one pack, goods first and equipment after them,
 * together with both prices and a buy button. The view holds on to the pack's id, not to the pack:
 * setup looks the pack up once, copies what it shows into the labels, and the buy button later
 * hands only the id to the purchase. Because of this the sold-out state and the prices stay as
 * they were when the popup opened.
 */
#include "view/popup/offers/GoldExchangeMoreListView.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/PayController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/text/BitmapLabel.h"
#include "view/popup/offers/GoldExchangeAdvertisingView.h"
#include "view/popup/offers/PackOffer.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

GoldExchangeMoreListCell* GoldExchangeMoreListCell::create(int id, int count, int kind)
{
    const Look look = {.goodsSize = 65, .resourceGround = 65, .resourceSize = 60};
    return createWith<GoldExchangeMoreListCell>(&GoldExchangeMoreListCell::init, "RechargeLargeCell",
                                                PackEntry{id, count, kind}, look);
}

GoldExchangeMoreListView* GoldExchangeMoreListView::create(int packId)
{
    return createWith<GoldExchangeMoreListView>(&GoldExchangeMoreListView::init, packId);
}

bool GoldExchangeMoreListView::init(int packId)
{
    // Callers pass a number, while the store finds its packs by text, so 12 becomes "12" here.
    m_packId = std::to_string(packId);
    const GoldExchangeItem* pack = GoldExchangeController::findPack(m_packId);
    // Fails before the layout is loaded, so the code below may use the pack and the bound members
    // without further tests.
    if (!pack)
        return false;
    PopupBaseView::init();
    setIsHDPanel(true);
    releaseSheetsWith(this, {}, {CCLoadSpriteType::goods});
    setModelLayerTouchCallback([this](Touch* touch) { closeBeside(touch); });
    loadLayout(this, "GoldExchangeMoreListView");

    auto* payments = PayController::getInstance();
    m_getLabel->setString(localText("115073", {""}));
    m_oldPriceLabel->setString(payments->getDollarText(pack->price, ""));
    m_newPriceLabel->setString(payments->getDollarText(pack->dollar, pack->product_id));
    m_goldNumText->setString(pack->gold_doller);
    m_soleOutSpr->setVisible(pack->bought);
    m_costBtn->setEnabled(!pack->bought);
    addLightOver(m_costBtn);

    ScrollView* list = scrollIn(m_infoList);
    std::vector<PackEntry> entries = readPackEntries(pack->item, PackEntry::goods);
    // Equipment is appended to the goods, so a single list holds both. Each entry carries its
    // kind, which the row needs to tell an equipment id from a goods id.
    for (const PackEntry& piece : readPackEntries(pack->equipment, PackEntry::equipment))
        entries.push_back(piece);
    fillUpwards(
        list, entries, 80,
        [](const PackEntry& entry)
        { return GoldExchangeMoreListCell::create(entry.id, entry.count, entry.kind); },
        8);
    // Comes after the labels have been filled, and only changes where they stand and which of them
    // show.
    if (pack->type == "2")
        arrangePlainOffer();
    return true;
}

/** Without the old price. */
void GoldExchangeMoreListView::arrangePlainOffer()
{
    // One height for both the caption and the new price, which puts them on the same line.
    constexpr float line = -202;
    m_soleOutSpr1->setVisible(false);
    m_oldPriceLabel->setVisible(false);
    m_getLabel->setPosition(-93, line);
    m_arrowSpr->moveBy(0, 8);
    m_newPriceLabel->setPositionY(line);
}

void GoldExchangeMoreListView::onExit()
{
    // Sent from here and not from closeBeside, so that it goes out whichever way the popup leaves
    // the stage.
    post(GoldExchangeAdvertisingView::goOnScrolling);
    PopupBaseView::onExit();
}

void GoldExchangeMoreListView::closeBeside(Touch* touch)
{
    // Only a touch outside the background closes the popup; one on the list or the button leaves
    // it open.
    if (!isTouchInside(m_buildBG, touch))
        closeSelf();
}

void GoldExchangeMoreListView::onClickCostBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    buyPack(m_packId, "GoldExchangeView");
}

// Bindings

bool GoldExchangeMoreListView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_goldNumText, m_oldPriceLabel, m_newPriceLabel, m_getLabel, m_costBtn,
                 m_buildBG, m_soleOutSpr, m_soleOutSpr1, m_arrowSpr);
}

ControlHandler GoldExchangeMoreListView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickCostBtn", &GoldExchangeMoreListView::onClickCostBtn);
}
