/*
 * Builds the offer for one pack: prices, contents, countdown, buy button and, where the layout has
 * one, a gift button. The pack's popup_image picks the layout, the row style and extras such as
 * petals, while the mode decides how much is listed and what a touch does. Setup reads the pack it
 * is given but keeps only its id; from then on each frame looks the pack up again to renew the
 * countdown. When the pack's time is over, that same step clears away the open popups.
 */
#include "view/popup/offers/GoldExchangeSaleView.h"

#include "Ext/Bindings.h"
#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/GoldExchangeController.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "controller/PayController.h"
#include "controller/PopupViewController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/particle/ParticleSystem.h"
#include "engine/text/BitmapLabel.h"
#include "view/popup/offers/GoldExchangeMoreListView.h"
#include "view/popup/offers/PackOffer.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <map>

namespace
{
constexpr float rowHeight = 60;

/** These two have a layout without old price and sold-out mark. */
bool isPlain(const std::string& popupImage)
{
    // Asked in two places that must agree: when a row picks its layout, and when setup hides the
    // parts a plain offer does without.
    return popupImage == "thanksgiving" || popupImage == "winter";
}

std::string layoutOf(const std::string& popupImage)
{
    static const std::map<std::string, std::string> layouts = {
        {"thanksgiving", "GoldThanksGivingSaleActView"}, {"winter", "GoldWinterSaleActView"},
        {"christmas", "GoldChristmassSaleActView"},      {"silent", "GoldChristmasEveSaleActView"},
        {"newyear", "GoldNewYearSaleActView"},           {"throne", "GoldThroneSaleActView"}};
    // An image that is not in the table gets the general layout. "throne" leads to
    // GoldThroneSaleActView, while "lover" is not listed, so it takes GoldExchangeSaleActView and
    // differs by its petals.
    const auto layout = layouts.find(popupImage);
    return layout == layouts.end() ? "GoldExchangeSaleActView" : layout->second;
}

// Tells how far the text sticks out of its room, in whole units and never below zero. With a room
// of 90, a label 117.6 wide gives 27 and one 70 wide gives 0.
int widthBeyond(CCLabelQJ* label, float room)
{
    return std::max(static_cast<int>(label->getShownSize().width - room), 0);
}
} // namespace

GoldExchangeSaleCell* GoldExchangeSaleCell::create(int id, int count, const std::string& popupImage, int kind)
{
    return createWith<GoldExchangeSaleCell>(
        &GoldExchangeSaleCell::init, isPlain(popupImage) ? "RechargeSaleCell" : "GoldHalloweenSaleCell",
        PackEntry{id, count, kind}, Look{});
}

GoldExchangeSaleView* GoldExchangeSaleView::create(GoldExchangeItem* pack, int mode)
{
    return createWith<GoldExchangeSaleView>(&GoldExchangeSaleView::init, pack, mode);
}

bool GoldExchangeSaleView::init(const GoldExchangeItem* pack, int mode)
{
    // Without a pack there is neither a layout to choose nor an id to keep, so setup stops before
    // it touches anything.
    if (!pack)
        return false;
    m_packId = pack->id;
    m_mode = mode;
    if (CCCommonUtils::isPad())
        setScale(getScale() + CCCommonUtils::adjustPadOffset(-0.1f));
    useSheets(this, {8, 102}, {CCLoadSpriteType::goods});
    loadLayout(this, layoutOf(pack->popup_image), Director::shared()->getWinSize());

    // The title is tested because a layout may come without it; the labels below are expected in
    // every layout.
    if (m_titleLabel)
        m_titleLabel->setString(localText(pack->name));
    m_getLabel->setString(localText("115073", {""}));
    m_getLabel1->setString(localText("101237", {""}));
    m_moreLabel->setString(localText("102162"));
    showPrices(*pack);
    m_percentLabel->setString(pack->percent + "%");
    m_getGoldNumText->setString(CC_CMDITOA(wholeOf(pack->gold_doller)));
    // The way to the full list is offered only where the contents are cut short; a popup lists
    // them all itself.
    m_moreNode->setVisible(m_mode != popup);
    listContents(*pack);

    m_soleOutSpr->setVisible(pack->bought);
    m_costBtn->setEnabled(!pack->bought);
    showTime(*pack);
    // Must follow the line that shows the sold-out mark for a bought pack, or the mark would
    // appear again in a plain layout.
    if (isPlain(pack->popup_image))
        for (Node* part : partsOf(m_moreSpr, m_oldPriceLabel, m_getLabel1, m_soleOutSpr))
            part->setVisible(false);
    addLightOver(m_costBtn);
    if (pack->popup_image == "lover")
        addPetals();

    // The touches are not swallowed, so whatever this view stands in can still react to them, for
    // example by scrolling.
    touchesOnStage(this, 1, Swallow::no);
    tickOnStage(this, &GoldExchangeSaleView::onEnterFrame);
    tellStoreFailures(this);
    return true;
}

/** Long prices widen the buy button, and the gift button makes room. */
void GoldExchangeSaleView::showPrices(const GoldExchangeItem& pack)
{
    // Each price has 90 units before the button must grow. If the old price is 100 wide and the
    // new one 120, the excess is 10 + 30 = 40: the buy button becomes 40 wider and the gift button
    // moves 20 to the right.
    constexpr float room = 90;
    auto* payments = PayController::getInstance();
    m_newPriceLabel->setString(payments->getDollarText(pack.dollar, pack.product_id));
    m_oldPriceLabel->setString(payments->getDollarText(pack.price, ""));
    const auto extra = static_cast<float>((m_oldPriceLabel ? widthBeyond(m_oldPriceLabel, room) : 0) +
                                          (m_newPriceLabel ? widthBeyond(m_newPriceLabel, room) : 0));
    if (extra > 0)
    {
        const Size button = m_costBtn->getPreferredSize();
        m_costBtn->setPreferredSize({button.width + extra, button.height});
    }
    // A layout may lack the gift button or the node round the buy button. The two are arranged
    // against each other, so both are left alone unless both exist.
    if (!m_btnGivePackage || !m_nodeBuy)
        return;
    m_btnGivePackage->moveBy(extra * 0.5f, 0);
    CCCommonUtils::setButtonTitle(m_btnGivePackage, localText("104366"));
    m_btnGivePackage->setVisible(pack.canSendMail);
    // With the gift button in sight the buy button steps 35 to the left; otherwise it stands at 0.
    m_nodeBuy->setPositionX(pack.canSendMail ? -35 : 0);
}

void GoldExchangeSaleView::listContents(const GoldExchangeItem& pack)
{
    ScrollView* list = scrollIn(m_listNode, 1);
    // Only the popup's list scrolls by itself. When embedded, a drag is meant for the surroundings
    // and a tap for opening the full list.
    list->setTouchEnabled(m_mode == popup);

    // The number of rows that an embedded offer has space for. Outside that mode the limit is
    // SIZE_MAX, which in practice means no limit.
    const size_t room = pack.popup_image == "thanksgiving" ? 5 : 4;
    std::vector<PackEntry> entries =
        readPackEntries(pack.item, PackEntry::goods, m_mode == embedded ? room : SIZE_MAX);
    // Equipment is left out of an embedded offer, even if the goods do not use up its rows; the
    // full list shows it.
    if (m_mode != embedded)
        for (const PackEntry& piece : readPackEntries(pack.equipment, PackEntry::equipment))
            entries.push_back(piece);
    fillUpwards(list, entries, rowHeight,
                [&](const PackEntry& entry) {
                    return GoldExchangeSaleCell::create(entry.id, entry.count, pack.popup_image, entry.kind);
                });
}

void GoldExchangeSaleView::addPetals()
{
    const Size window = Director::shared()->getWinSize();
    // Negative orders draw the petals behind the children added at order 0. The order rises even
    // when a file fails to load, so the second effect has -1 in either case.
    int z = -2;
    for (const char* file : {"particleImg/Petal_1.plist", "particleImg/Petal_2.plist"})
    {
        if (ParticleSystem* petals = ParticleSystem::create(file))
        {
            // The petals start from the middle of the window's upper edge.
            petals->setPosition(window.width * 0.5f, window.height);
            addChild(petals, z);
        }
        ++z;
    }
}

// On the stage

void GoldExchangeSaleView::onEnterFrame(float /*seconds*/)
{
    // The pack is fetched by id each time, since the store's data may have been replaced since the
    // last frame. If the pack is gone, the countdown keeps its last text.
    if (const GoldExchangeItem* pack = GoldExchangeController::findPack(m_packId))
        showTime(*pack);
}

void GoldExchangeSaleView::showTime(const GoldExchangeItem& pack)
{
    m_timeLabel->setString(countdownOf(pack));
    // While the pack is still running, only the countdown text changes.
    if (!hasEnded(pack))
        return;
    m_soleOutSpr->setVisible(false);
    m_costBtn->setEnabled(true);
    // Removes every popup and not just the last one, as the full list of contents may be open on
    // top of the offer.
    PopupViewController::getInstance()->removeAllPopupView();
}

bool GoldExchangeSaleView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A popup claims touches anywhere, including those beside it, because ccTouchEnded needs them
    // to close it. An embedded offer claims only those in its area for more, and leaves the others
    // alone.
    return m_mode == popup || isTouchInside(m_touchMoreNode, touch);
}

void GoldExchangeSaleView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    auto* popups = PopupViewController::getInstance();
    // A popup closes on a touch that ends outside m_touchNode. An embedded offer opens the full
    // list, but only if the finger is still in the area and has moved less than 20 vertically: 5
    // counts as a tap, 25 as a drag of the list around it. The id passes through a number on the
    // way, so it has to be a plain whole number.
    if (m_mode == popup)
    {
        if (!isTouchInside(m_touchNode, touch))
            popups->removeLastPopupView();
    }
    else if (isTouchInside(m_touchMoreNode, touch) && movedY(touch) < 20)
        popups->addPopupView(GoldExchangeMoreListView::create(wholeOf(m_packId)));
}

// Buttons

void GoldExchangeSaleView::onClickCostBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    buyPack(m_packId, "GoldExchangePopupView");
}

/** The touch area round the button does it. */
void GoldExchangeSaleView::onMoreBtnClick(RefObject* /*sender*/, unsigned /*event*/) {}

void GoldExchangeSaleView::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // An embedded offer is not a popup itself, so removing the last popup from here would close
    // someone else's.
    if (m_mode == popup)
        PopupViewController::getInstance()->removeLastPopupView();
}

void GoldExchangeSaleView::onClickGivePackageBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    constexpr int backToOffer = 1;
    LuaController::getInstance()->toSelectUser(m_packId, true, backToOffer);
}

// Bindings

bool GoldExchangeSaleView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The fields are matched with the layout's nodes by name, so renaming one here means renaming
    // it in all the seasonal layouts too.
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleLabel, m_percentLabel, m_getGoldNumText, m_timeLabel, m_oldPriceLabel,
                 m_newPriceLabel, m_getLabel, m_getLabel1, m_moreLabel, m_listNode, m_touchNode,
                 m_touchMoreNode, m_moreNode, m_costBtn, m_moreBtn, m_soleOutSpr, m_moreSpr, m_nodeBuy,
                 m_btnGivePackage);
}

ControlHandler GoldExchangeSaleView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickCostBtn", &GoldExchangeSaleView::onClickCostBtn)
        .does("onMoreBtnClick", &GoldExchangeSaleView::onMoreBtnClick)
        .does("onCloseBtnClick", &GoldExchangeSaleView::onCloseBtnClick)
        .does("onClickGivePackageBtn", &GoldExchangeSaleView::onClickGivePackageBtn);
}
