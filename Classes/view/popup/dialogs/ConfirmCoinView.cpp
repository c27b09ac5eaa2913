/*
 * Builds the popup for a player who is short of gold and leads on to the gold store or the titans
 * game. init loads the layout, which fills the bound members, sets the texts and buttons, and then
 * picks one offer from the shared GlobalData. advertise puts that offer's banner into m_nodeAdv,
 * either from a script or from a banner class, and lights the buy button if the banner reports
 * one. After that the view waits: a touch outside closes it, and each of its two buttons closes it
 * and opens its own target.
 */
#include "view/popup/dialogs/ConfirmCoinView.h"

#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/TitansCommands.h"
#include "controller/FunctionOpenController.h"
#include "controller/LocalController.h"
#include "controller/LuaController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/files/CCFileUtils.h"
#include "model/GlobalData.h"
#include "model/GoldExchangeItem.h"
#include "view/guiExt/ButtonLightEffect.h"
#include "view/popup/offers/GoldExchangeAdvertisingCommCell.h"
#include "view/popup/offers/GoldExchangeHallweenCell.h"
#include "view/popup/offers/GoldExchangeView.h"
#include "view/popup/offers/PackOffer.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"
#include "view/titans/QBTitansModel.h"
#include "view/titans/QBTitansPopupView.h"

#include <algorithm>

namespace
{
constexpr const char* goldOffer = "1";
constexpr const char* packOffer = "3";
constexpr const char* goldBanner[] = {"/ccbi/GoldExchangeAdvnormal_giftLuaCell.ccbi",
                                      "/resources/normal_giftadv.pvr.ccz", "/resources/normal_giftadv.plist"};
/** The titans game is no way to gold beyond this level. */
constexpr int lastFreeLevel = 100;

/** The running offer of a type with the highest priority, or null. */
GoldExchangeItem* bestOffer(const std::string& type)
{
    // On a tie the first one met stays: with popup values 3, 5 and 5 the first 5 wins. The pointer
    // leads into GlobalData's own collection, so it holds only as long as that entry does.
    GoldExchangeItem* best = nullptr;
    for (auto& [id, offer] : GlobalData::shared()->goldExchangeItems)
    {
        const std::string& banner = offer.popup_image;
        // A pack is hidden only by "close", so one with an empty banner name still counts, while a
        // gold offer without a name does not.
        const bool isHidden = type == packOffer ? banner == "close" : banner.empty() || banner == "hide";
        if (offer.type == type && !isHidden && !offer.bought && offer.end > worldTime() &&
            (!best || offer.popup > best->popup))
            best = &offer;
    }
    return best;
}

/** What is missing of a pack's banner is fetched; all gold offers have the same one, or none. */
bool isScripted(const GoldExchangeItem& offer)
{
    LuaController* scripts = LuaController::getInstance();
    if (offer.type == packOffer)
        return scripts->checkLuaValid(offer.popup_image, offer.md5, offer.type);
    // One absent file is enough to make a gold offer unscripted, and advertise then adds no banner
    // for it.
    return std::ranges::all_of(goldBanner, [scripts](const char* file)
                               { return CCFileUtils::shared()->isFileExist(scripts->getLuaPath() + file); });
}

/** Adds the offer's banner, and tells where its buy button lies. */
template <class Banner>
Rect addBanner(Node* parent, GoldExchangeItem& offer)
{
    // A banner that cannot be created yields an empty rectangle, which advertise takes as "no
    // button to light".
    Banner* banner = Banner::create(&offer);
    if (!banner)
        return {};
    parent->addChild(banner);
    return banner->getCostBtnRect();
}
} // namespace

ConfirmCoinView::ConfirmCoinView() = default;
ConfirmCoinView::~ConfirmCoinView() = default;

ConfirmCoinView* ConfirmCoinView::create()
{
    return createWith<ConfirmCoinView>(&ConfirmCoinView::init);
}

bool ConfirmCoinView::init()
{
    PopupBaseView::init();
    loadSheets({1001, 7, 8});
    releaseSheetsWith(this, {7, 8}, {CCLoadSpriteType::goods});
    setIsHDPanel(true);
    loadLayout(this, "ConfirmCoinView", Director::shared()->getWinSize());
    setTitleName("");

    const bool sellsGold = GlobalData::shared()->publishChannel != "common";
    m_descriptionText->setString(localText(sellsGold ? "104912" : "E100001"));
    setButtonTitle(m_confirmBtn, localText(sellsGold ? "101221" : "confirm").c_str(), 0.9f, 0.75f, false);
    setButtonTitle(m_confirmBtnFree, localText("7100172").c_str(), 0.9f, 0.75f, false);
    // Level 100 still leaves the button enabled, level 101 disables it.
    m_confirmBtnFree->setEnabled(QBTitansModel::shared()->getCurrentLv() <= lastFreeLevel);
    // While the titans are closed to the player, the OK button stands alone and moves to x 0.
    if (!FunctionOpenController::share()->isOpenFunction("kill_titan"))
    {
        m_confirmBtn->setPositionX(0);
        m_confirmBtnFree->setVisible(false);
    }

    // A pack goes first whatever the priorities: one with popup 1 beats a gold offer with popup 9,
    // because popup is compared only within a type.
    GoldExchangeItem* offer = bestOffer(packOffer);
    if (!offer)
        offer = bestOffer(goldOffer);
    m_titleLabel->setString(offer ? localText(offer->name) : "");
    if (offer)
        advertise(*offer);
    touchesOnStage(this, 1, Swallow::yes);
    return true;
}

void ConfirmCoinView::advertise(GoldExchangeItem& offer)
{
    const Size area = m_nodeAdv->getContentSize();
    CCClipNode* place = CCClipNode::create(static_cast<int>(area.width), static_cast<int>(area.height));
    // Clearing comes before adding, so that the new clip node is not removed with the old content.
    m_nodeAdv->removeAllChildren();
    m_nodeAdv->addChild(place);
    tellStoreFailures(m_nodeAdv);

    // Stays empty for the "throne" pack, whose rectangle is not taken over, and for a gold offer
    // that is not scripted. Neither gets a light.
    Rect buyButton;
    if (offer.type == packOffer && offer.popup_image == "throne")
        addBanner<GoldExchangeHallweenCell>(place, offer);
    else if (isScripted(offer))
    {
        buyButton = LuaController::getInstance()->createExchangeAdvCell(place, offer.toString());
        for (Node* child : place->getChildren())
            child->setPositionY(0);
    }
    else if (offer.type == packOffer)
        buyButton = addBanner<GoldExchangeAdvertisingCommCell>(place, offer);
    if (buyButton == Rect())
        return;

    // The light hangs on m_nodeAdv beside the clip node, so the banner's clipping does not cut off
    // its glow.
    ButtonLightEffect* light = ButtonLightEffect::create(buyButton.size);
    light->setPosition(buyButton.origin); // the button's middle
    m_nodeAdv->addChild(light);
}

// Bindings

bool ConfirmCoinView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_titleLabel, m_descriptionText, m_nodeAdv, m_confirmBtn, m_confirmBtnFree, m_touchNode);
}

ControlHandler ConfirmCoinView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("keyPressedBtnOk", &ConfirmCoinView::keyPressedBtnOk)
        .does("keyPressedBtnOkFree", &ConfirmCoinView::keyPressedBtnOkFree);
}

// Handlers

bool ConfirmCoinView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Returning false leaves the touch unclaimed, so it can still reach the buttons.
    if (isTouchInside(m_touchNode, touch))
        return false;
    closeSelf();
    return true;
}

void ConfirmCoinView::keyPressedBtnOk(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
    openPopup(GoldExchangeView::create());
}

void ConfirmCoinView::keyPressedBtnOkFree(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
    (new QBTitansOpenCommand)->sendAndRelease();
    // The popups are cleared before the titans panel opens, so that the clearing cannot take the
    // new panel with it.
    PopupViewController::getInstance()->removeAllPopupView();
    openPanel(QBTitansPopupView::create());
}
