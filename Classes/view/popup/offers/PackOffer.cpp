#include "view/popup/offers/PackOffer.h"

#include "Ext/CC_ITOA.h"
#include "controller/GoldExchangeController.h"
#include "controller/PayController.h"
#include "engine/base/Clock.h"
#include "engine/control/Button.h"
#include "model/GlobalData.h"
#include "view/guiExt/ButtonLightEffect.h"
#include "view/shapes/OnStage.h"

#include <utility>

namespace
{
class StoreFailures : public Node
{
public:
    static StoreFailures* create() { return createWith<StoreFailures>(&StoreFailures::init); }
    bool init() override
    {
        observeOnStage(this, PayController::payFailed, &StoreFailures::errorPayment);
        return Node::init();
    }

private:
    /** The store's own screen leaves first. */
    void errorPayment(RefObject* /*object*/) { scheduleOnce(&StoreFailures::onShowError, 0.3f); }
    void onShowError(float /*seconds*/) { PayController::getInstance()->showErrorDialog(); }
};

/** Several stores take a second order while their screen is still opening. */
bool isSecondTap()
{
    constexpr double doubleTap = 1;
    const double now = Clock::running();
    const double last = std::exchange(GoldExchangeController::getInstance()->m_lastTap, now);
    return last > 0 && now - last < doubleTap;
}
} // namespace

int secondsUntilEnd(const GoldExchangeItem& pack)
{
    return pack.end - GlobalData::shared()->getWorldTime();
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
    return CC_SECTOA(pack.time > 0 ? static_cast<int>(left % (pack.time * 3600L)) : left);
}

void buyPack(const std::string& packId, const std::string& entrance)
{
    GoldExchangeItem storesOwn;
    storesOwn.id = packId;
    GoldExchangeItem* pack = packId == storesOwnPack ? &storesOwn : GoldExchangeController::findPack(packId);
    if (!pack || (pack->type == "3" && pack->saleBought) || isSecondTap())
        return;
    PayController::getInstance()->callPayment(pack, entrance);
}

void tellStoreFailures(Node* node)
{
    node->addChild(StoreFailures::create());
}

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
