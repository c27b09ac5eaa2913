/*
 * Shows one attribute's name, description and picture in a panel laid out to the window's size.
 * The texts come from the attribute's record in m_lordDetails, and the static createIcon also
 * serves other views that need the picture.
 */
#include "view/popup/lord/AttInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/GeneralManager.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "view/shapes/Sheets.h"

AttInfoView* AttInfoView::create(int attributeId)
{
    return createWith<AttInfoView>(&AttInfoView::init, attributeId);
}

Sprite* AttInfoView::createIcon(int attributeId, int size)
{
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(attributeId)), true,
                                              CCLoadSpriteType::icon);
    return CCCommonUtils::setSpriteMaxSize(icon, size, true);
}

/** Without the base's `init`: nothing is dimmed behind it. */
bool AttInfoView::init(int attributeId)
{
    // The sheet and the layout come first: the labels, m_picNode and m_touchNode used below are
    // bound while the layout loads.
    useSheets(this, {11});
    loadLayout(this, "AttInfoView", Director::shared()->getWinSize());
    // The id must be in m_lordDetails, as at() doesn't make up a missing entry.
    const AttributeInfo& attribute = GeneralManager::getInstance()->m_lordDetails.at(attributeId);
    m_nameLabel->setString(localText(attribute.name));
    m_infoLabel->setString(localText(attribute.description));
    m_picNode->addChild(createIcon(attributeId, 130));
    closeBeside(this, m_touchNode);
    return true;
}

bool AttInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_touchNode, m_nameLabel, m_infoLabel, m_picNode);
}
