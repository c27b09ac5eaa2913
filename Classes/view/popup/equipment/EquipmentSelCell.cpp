/*
 * Fills one square of a grid with a picture on a ground of its quality and a caption, and reports
 * a tap on it. setData serves the new cell as well as a later refill, so it clears the picture
 * node before it adds the next picture. A tap either posts the stored id under picked or, for a
 * material of which nothing is left, opens a dialog that names it.
 */
#include "view/popup/equipment/EquipmentSelCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "model/ToolInfo.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/QualityGround.h"
#include "view/shapes/Sheets.h"

EquipmentSelCell* EquipmentSelCell::create(const std::string& id, int kind, int count)
{
    return createWith<EquipmentSelCell>(&EquipmentSelCell::init, id, kind, count);
}

Size EquipmentSelCell::gridSize()
{
    return byScreen(Size(90, 85), Size(216, 204));
}

bool EquipmentSelCell::init(const std::string& id, int kind, int count)
{
    loadSheets({306, 305});
    loadLayout(this, "EquipmentSelCell", gridSize());
    // Comes after loadLayout, which binds the label and the node that setData writes to.
    setData(id, kind, count);
    return true;
}

bool EquipmentSelCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_numLabel, m_picNode);
}

void EquipmentSelCell::setData(const std::string& id, int kind, int count)
{
    m_cellId = id;
    m_cellKind = kind;
    m_count = count;
    m_picNode->removeAllChildren();

    std::string itemId = id;
    int colour = 0;
    auto type = CCLoadSpriteType::goods;
    if (kind == material)
    {
        colour = toolOf(wholeOf(id)).color;
        m_numLabel->setString(std::to_string(count));
    }
    else
    {
        // A piece arrives as its uuid, but the icon is found by the item id, so that has to be
        // read from the piece first.
        const EquipmentInfo& info = EquipmentController::getInstance()->getPiece(id);
        itemId = std::to_string(info.id);
        colour = info.color;
        type = CCLoadSpriteType::equipment;
        m_numLabel->setString("Lv." + std::to_string(info.level));
    }
    constexpr int side = 75;
    addOnGround(m_picNode, colour, side,
                CCLoadSprite::createSprite(CCCommonUtils::getIcon(itemId), true, type));
}

void EquipmentSelCell::cellTouchEnded(Touch* /*touch*/)
{
    // A piece passes whatever its count is; a material is turned away when its count is 0.
    if (m_count != 0 || m_cellKind == piece)
    {
        post(picked, m_cellId);
        return;
    }
    const int colour = toolOf(wholeOf(m_cellId)).color;
    YesNoDialog::show(localText(colour != 0 ? "119073" : "119074", {CCCommonUtils::getNameById(m_cellId)}));
}
