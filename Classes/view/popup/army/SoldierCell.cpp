/*
 * Fills a row for one kind of soldier in the march's popup. Its slider and labels come from
 * MarchTroopsRow, which this class supplies with the capacity and the drill's key. setData()
 * stores the march kind and the limit before it shows the count, since getCapacity() works from
 * both. refresh() repeats setData() with the count that MarchChoice holds now.
 */
#include "view/popup/army/SoldierCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"
#include "view/popup/army/MarchChoice.h"
#include "view/popup/buildings/UnlockItemInfoView.h"
#include "view/shapes/Sheets.h"

SoldierCell* SoldierCell::create(const std::string& soldierId, int num, MarchMethodType marchKind,
                                 int limitNum)
{
    return createWith<SoldierCell>(&SoldierCell::init, soldierId, num, marchKind, limitNum);
}

bool SoldierCell::init(const std::string& soldierId, int num, MarchMethodType marchKind, int limitNum)
{
    build({.trackCentre = {126, 31}, .trackSize = {258, 25}, .progressWidth = 248, .thumbMargin = 23});
    setContentSize({580, 130});
    // Kept before setData() can recolour the label, so that a row given another soldier can return
    // to it.
    m_nameColor = m_nameLabel->getColor();
    releaseSheetsWith(this, {204}); // the popup loads it
    setData(soldierId, num, marchKind, limitNum);
    return true;
}

void SoldierCell::setData(const std::string& soldierId, int num, MarchMethodType marchKind, int limitNum)
{
    constexpr int lastRegularId = 107399;
    m_marchKind = marchKind;
    m_limitNum = limitNum;
    showSoldier(soldierId);
    // 107399 still keeps the layout's colour, while 107400 gets the other one.
    m_nameLabel->setColor(integerOf(soldierId) > lastRegularId ? Color3B{153, 39, 3} : m_nameColor);
    showCount(num);
}

void SoldierCell::refresh()
{
    setData(m_soldierId, MarchChoice::getChosen(m_soldierId), m_marchKind, m_limitNum);
}

int SoldierCell::getCapacity() const
{
    return MarchChoice::getCapacity(m_marchKind, m_limitNum);
}

std::string SoldierCell::getDrillUuid() const
{
    return GlobalData::shared()->troopEditKey;
}

void SoldierCell::cellTouchEnded(Touch* touch)
{
    // Only a touch that ends on the head opens the description; elsewhere on the row nothing
    // happens.
    if (!isTouchInside(m_headTouchNode, touch))
        return;
    const std::string description = localText(CCCommonUtils::getPropById(m_soldierId, "description"));
    openPopup(UnlockItemInfoView::create(CCCommonUtils::getNameById(m_soldierId), description, m_iconName));
}
