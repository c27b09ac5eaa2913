/*
 * Makes a pack's banner from the common layout and leaves only the price on its buy button.
 */
#include "view/popup/offers/GoldExchangeAdvertisingCommCell.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/control/Button.h"

GoldExchangeAdvertisingCommCell* GoldExchangeAdvertisingCommCell::create(GoldExchangeItem* pack)
{
    return createWith<GoldExchangeAdvertisingCommCell>(&GoldExchangeAdvertisingCommCell::init, pack);
}

bool GoldExchangeAdvertisingCommCell::init(const GoldExchangeItem* pack)
{
    CCLoadSprite::doResourceByCommonIndex(8, true);
    if (!PackBanner::init(pack, "GoldAdvertisingCommonCell", {620, 242}))
        return false;
    m_getLabel->setVisible(false);
    // With m_getLabel hidden, the price takes the button's own x position.
    m_newPriceLabel->setPositionX(m_costBtn->getPositionX());
    return true;
}
