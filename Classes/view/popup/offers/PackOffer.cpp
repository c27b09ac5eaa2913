/*
 * Holds the rules for offering and buying packs: which one to show, how long it runs, and whether
 * a tap may start a payment. bestPack() picks from the global pack list with isOfKind(), and both
 * forms of buyPack() end in the same checks before PayController is called. The times of the last
 * tap and of the banner's last turn live in GoldExchangeController, so all entrances share them.
 */
#include "view/popup/offers/PackOffer.h"

#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "controller/GoldExchangeController.h"
#include "controller/LuaController.h"
#include "controller/PayController.h"
#include "engine/base/Clock.h"
#include "engine/control/Button.h"
#include "model/GlobalData.h"
#include "view/guiExt/ButtonLightEffect.h"
#include "view/shapes/OnStage.h"

#include <utility>

namespace
{
// An empty node that listens for failed payments as long as its parent keeps it;
// tellStoreFailures() hangs it in.
class StoreFailures : public Node
{
public:
    static StoreFailures* create() { return createWith<StoreFailures>(&StoreFailures::init); }
    bool init() override
    {
        observeOnStage(this, PayController::payFailed, &StoreFailures::errorPayment, Missed::forget);
        return Node::init();
    }

private:
    /** The store's own screen leaves first. */
    void errorPayment(RefObject* /*object*/) { scheduleOnce(&StoreFailures::onShowError, 0.3f); }
    void onShowError(float /*seconds*/) { PayController::getInstance()->showErrorDialog(); }
};

bool isOfKind(const GoldExchangeItem& pack, PackKind kind)
{
    const bool isGoldKind = kind == PackKind::gold || kind == PackKind::goldWithPanel;
    if (pack.popup == 0 || pack.bought || pack.type != (isGoldKind ? "1" : "3"))
        return false;
    // An end of 0 makes this false, so sales and gold packs need a real end. Rapid growth asks
    // hasEnded() instead and accepts a pack without one.
    const bool runs = secondsUntilEnd(pack) > 0;
    const std::string& look = pack.popup_image;
    switch (kind)
    {
    case PackKind::rapidGrowth:
        return look == "rapid_growth" && !hasEnded(pack);
    case PackKind::sale:
        return look != "close" && runs;
    default:
        return look != "hide" && !look.empty() && runs &&
               (kind == PackKind::gold || LuaController::getInstance()->showNoramlIcon(look));
    }
}

/** Several stores take a second order while their screen is still opening. */
bool isSecondTap()
{
    constexpr double doubleTap = 1;
    const double now = Clock::running();
    // The time is stored even when the tap is refused, so taps at 10.0, 10.8 and 11.6 let only the
    // first through. A stored 0 means that there was no tap before.
    const double last = std::exchange(GoldExchangeController::getInstance()->m_lastTap, now);
    return last > 0 && now - last < doubleTap;
}

/** The gold store's banner has just turned by itself: the tap may be meant for the pack before. */
bool hasJustCome(const GoldExchangeItem& pack)
{
    constexpr double reaction = 1;
    const bool isOnBanner = pack.type == "3" && pack.popup_image != "close";
    return isOnBanner && Clock::running() - GoldExchangeController::getInstance()->m_bannerTurned < reaction;
}
} // namespace

// Negative once the end has passed, and of no use for an end of 0; hasEnded() tests for that
// first.
int secondsUntilEnd(const GoldExchangeItem& pack)
{
    return pack.end - worldTime();
}

bool hasEnded(const GoldExchangeItem& pack)
{
    return pack.end != 0 && secondsUntilEnd(pack) <= 0;
}

std::string countdownOf(const GoldExchangeItem& pack)
{
    if (pack.end == 0)
        return "";
    const int left = secondsUntilEnd(pack);
    // With a period in hours the countdown starts over in each one: 100000 seconds left and a time
    // of 24 show 100000 % 86400 = 13600 seconds.
    return CC_SECTOA(pack.time > 0 ? static_cast<int>(left % (pack.time * 3600L)) : left);
}

// The highest `popup` wins, and among equals the first one met stays. Null when no pack fits.
GoldExchangeItem* bestPack(PackKind kind)
{
    GoldExchangeItem* best = nullptr;
    for (auto& [id, pack] : GlobalData::shared()->goldExchangeItems)
        if (isOfKind(pack, kind) && (!best || pack.popup > best->popup))
            best = &pack;
    return best;
}

void buyPack(const std::string& packId, const std::string& entrance)
{
    // The store's own pack is not searched for; a blank item with just its id goes to the payment.
    // Any other unknown id buys nothing.
    GoldExchangeItem storesOwn;
    storesOwn.id = packId;
    GoldExchangeItem* pack = packId == storesOwnPack ? &storesOwn : GoldExchangeController::findPack(packId);
    if (pack)
        buyPack(*pack, entrance);
}

void buyPack(GoldExchangeItem& pack, const std::string& entrance)
{
    // isSecondTap() stands last because it records the time: a tap refused by the other two checks
    // does not block the next one.
    if ((pack.type == "3" && pack.saleBought) || hasJustCome(pack) || isSecondTap())
        return;
    PayController::getInstance()->callPayment(&pack, entrance);
}

void tellStoreFailures(Node* node)
{
    node->addChild(StoreFailures::create());
}

// The light becomes a sibling of the button, at the same position. The returned node is never
// null, but without a button or its parent it is empty and attached to nothing.
Node* addLightOver(Button* button)
{
    Node* place = Node::create();
    if (!button || !button->getParent())
        return place;
    place->setPosition(button->getPosition());
    place->addChild(ButtonLightEffect::create(button->getContentSize()));
    button->getParent()->addChild(place);
    return place;
}
