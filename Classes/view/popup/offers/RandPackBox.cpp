/*
 * Makes the icon of the random gift pack, provided that the pack list holds at least one other
 * pack on sale. The list is searched once, at creation, so a later change to it neither brings up
 * nor removes an icon here.
 */
#include "view/popup/offers/RandPackBox.h"

#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "model/GlobalData.h"
#include "model/GoldExchangeItem.h"
#include "view/popup/offers/PackOffer.h"

#include <algorithm>

RandPackBox* RandPackBox::create()
{
    return createWith<RandPackBox>(&RandPackBox::init);
}

bool RandPackBox::init()
{
    const auto isOnSale = [](const auto& entry)
    {
        // Packs of type "7" and those with the image "hide" don't count, even with time left; one
        // single other pack is enough.
        const GoldExchangeItem& pack = entry.second;
        return pack.type != "7" && pack.popup_image != "hide" && secondsUntilEnd(pack) > 0;
    };
    if (std::ranges::none_of(GlobalData::shared()->goldExchangeItems, isOnSale))
        return false;
    CCBLoadFile("Rand_packageIcon", this, this);
    m_mianfeiLabel->setString(localText("10005021"));
    return true;
}

bool RandPackBox::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_mianfeiLabel);
}
