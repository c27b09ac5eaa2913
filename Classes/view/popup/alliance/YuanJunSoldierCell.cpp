/*
 * Builds one list cell from a dictionary that holds an army id and a count. init loads the layout
 * before anything else, because that binds the labels and the icon node it then fills, and
 * showIcon puts the picture and the level numeral into that node. The cell keeps neither the id
 * nor the count.
 */
#include "view/popup/alliance/YuanJunSoldierCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/Sprite.h"

YuanJunSoldierCell* YuanJunSoldierCell::create(ValueDict* soldiers)
{
    return createWith<YuanJunSoldierCell>(&YuanJunSoldierCell::init, soldiers);
}

bool YuanJunSoldierCell::init(ValueDict* soldiers)
{
    loadLayout(this, "YuanJunSoldierCell");
    const std::string armyId = soldiers->getText("armyId");
    m_nameTxt->setString(CCCommonUtils::getNameById(armyId));
    m_numTxt->setString(CC_CMDITOA(soldiers->getInt("count")));
    showIcon(armyId);
    return true;
}

void YuanJunSoldierCell::showIcon(const std::string& armyId)
{
    m_icon->removeAllChildren();
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getPropById(armyId, "icon") + "_small.png");
    icon->setScale(byScreen(0.5f, 1.4f));
    m_icon->addChild(icon);
    // With fewer than two characters, size() - 2 would wrap around and substr would throw.
    if (armyId.size() < 2)
        return;
    // An id that ends in "07" gets the numeral for 8.
    Sprite* level =
        CCCommonUtils::getRomanSprite(wholeOf(std::string_view(armyId).substr(armyId.size() - 2)) + 1);
    level->setPositionY(-20);
    m_icon->addChild(level);
}

bool YuanJunSoldierCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_icon, m_nameTxt, m_numTxt);
}
