/*
 * Lets the player fill a slot: changeData lists what fits it, gridTouched hands a tap to the cell,
 * afterRefreshData takes the picked id, and refreshData enters it and sends its icon flying to the
 * slot, where flyEnd puts it down. The slot's data change when the flight starts, the icon in the
 * slot only at its end. m_selSlot and the two fly frames belong to the flight under way, so land()
 * has to finish that flight before any of them changes.
 */
#include "view/popup/equipment/EquipmentCreateView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ScalarIn.h"
#include "controller/EquipmentController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "engine/action/CallActions.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/equipment/EquipmentSelCell.h"
#include "view/shapes/ListView.h"

#include <algorithm>

// The panel over a slot, where the player chooses what lies in it.

static EquipmentController* equipment()
{
    return EquipmentController::getInstance();
}

void EquipmentCreateView::changeData(int slot)
{
    // While a job is in the queue the panel stays as it is; a slot can be chosen only when there
    // is none.
    if (m_qid != QueueController::noQueue)
        return;
    // Must come before m_selSlot changes: flyEnd reads it to find the holder, and a flight still
    // in the air would otherwise put its icon into the new slot.
    land();
    m_getMoreBtn->setVisible(false);
    m_noMateLabel->setString("");
    m_selTitleLabel->setString("");
    m_selBottomLabel->setString("");
    m_gridItems.clear();

    if (slot == equipmentSlot)
    {
        m_selKind = EquipmentSelCell::piece;
        m_selTitleLabel->setString(
            localText("119072", {std::to_string(kind().son_equipment), std::to_string(kind().level)}));
        listPieces();
        // listPieces leaves out the piece in the slot, so an empty list has two meanings: no piece
        // fits, or none besides the one already chosen.
        if (m_gridItems.empty())
            m_noMateLabel->setString(m_equipUuid.empty() ? localText("119024")
                                                         : localText("119067", {localText("119027")}));
    }
    else
    {
        m_selKind = EquipmentSelCell::material;
        listMaterials(slot);
        showMaterialHints(slot);
    }
    m_gridView->reloadData();
    addArrow(slot);
    m_selSlot = slot;
    m_selNode->setVisible(true);
}

// Gives the text before the first ';' of the slot's entry, or the whole entry if it has none. Slot
// 1 reads entry 0, so the slot must be at least 1. A slot past the last entry gives an empty
// string, which the callers take as no material.
std::string EquipmentCreateView::materialFor(int slot) const
{
    const std::vector<std::string>& materials = kind().materials;
    return slot > static_cast<int>(materials.size())
               ? ""
               : materials[slot - 1].substr(0, materials[slot - 1].find(';'));
}

// There are three cases once the title is set. If some variant is left, nothing more is said. If
// none is left but the slot is filled, the list stays, with a note below. If the slot is empty
// too, a message and the button for more replace the list. It needs the result of listMaterials
// and must run before the grid reloads, since it may clear the items.
void EquipmentCreateView::showMaterialHints(int slot)
{
    const std::string base = materialFor(slot);
    if (base.empty())
        return;
    const std::string name = equipment()->GetMateNameById(wholeOf(base));
    m_selTitleLabel->setString(localText("119038", {name}));
    const auto isLeft = [this](const std::string& id)
    {
        const auto count = m_mateCounts.find(wholeOf(id));
        return count != m_mateCounts.end() && count->second > 0;
    };
    if (std::ranges::any_of(m_gridItems, isLeft))
        return;
    if (m_slots[slot - 1].material != 0)
    {
        m_selBottomLabel->setString(localText("119067", {name}));
        return;
    }
    m_gridItems.clear();
    m_noMateLabel->setString(localText("119025"));
    m_getMoreBtn->setVisible(true);
}

/** All variants that there are, also those that the player lacks. */
void EquipmentCreateView::listMaterials(int slot)
{
    m_gridItems.clear();
    const std::string base = materialFor(slot);
    if (base.empty())
        return;
    constexpr int variants = 10;
    // The variants have consecutive ids: a base of 500 tries 500 to 509 and keeps those that
    // m_toolInfos knows.
    for (int id = wholeOf(base), end = id + variants; id < end; ++id)
        if (ToolController::getInstance()->m_toolInfos.contains(id))
            m_gridItems.push_back(std::to_string(id));
}

void EquipmentCreateView::listPieces()
{
    m_gridItems.clear();
    // A candidate may have left the bag since the candidates were gathered, so this is checked
    // before getPiece is asked for its site.
    for (const std::string& uuid : m_equipCandidates)
        if (uuid != m_equipUuid && equipment()->m_bagEquips.contains(uuid) &&
            equipment()->getPiece(uuid).site != EquipmentInfo::crystalSite)
            m_gridItems.push_back(uuid);
}

void EquipmentCreateView::addArrow(int slot)
{
    // One x for each slot from 0 to 4; a slot beyond that would read past the arrays.
    static constexpr float onPad[] = {183, 463, 723, 983, 1243};
    static constexpr float onPhone[] = {83, 200, 308, 416, 520};
    m_arrowSpr->setPosition(isHD() ? Point(onPad[slot], 449) : Point(onPhone[slot], 190));
}

void EquipmentCreateView::gridTouched(int index)
{
    auto* cell = dynamic_cast<EquipmentSelCell*>(m_gridView->shownCell(index));
    Touch* touch = m_gridView->tappingTouch();
    if (!cell || !touch || !m_selNode->isVisible())
        return;
    // Kept before the cell gets the touch, because refreshData starts the flight of a picked item
    // from this point.
    m_touchPoint = m_selNode->convertTouchToNodeSpace(touch);
    cell->cellTouchEnded(touch);
}

// A pick

void EquipmentCreateView::afterRefreshData(RefObject* object)
{
    // refreshData reads m_pickedId when it runs, so another pick within the 0.1 seconds replaces
    // this one.
    m_pickedId = textIn(object);
    if (!m_pickedId.empty())
        scheduleOnce(&EquipmentCreateView::refreshData, 0.1f);
}

void EquipmentCreateView::refreshData(float /*seconds*/)
{
    // An earlier flight is put down first, as the frames that it still needs are overwritten
    // below.
    land();
    const bool isPiece = m_selSlot == equipmentSlot;
    if (isPiece)
    {
        const EquipmentInfo& info = equipment()->getPiece(m_pickedId);
        if (info.id == 0) // it has left the bag
            return;
        m_flyBgFrame = CCCommonUtils::getToolBgByColor(info.color);
        m_flyIconFrame = CCCommonUtils::getIcon(std::to_string(info.id));
        // Set before the list is rebuilt, so that the new piece leaves it and the old one returns:
        // with A in the slot and B picked, the list shows A instead of B.
        m_equipUuid = m_pickedId;
        refreshEquipData();
    }
    else
    {
        const int id = wholeOf(m_pickedId);
        int& inSlot = m_slots[m_selSlot - 1].material;
        // Two quick taps may take more than there is.
        if (inSlot != id && m_mateCounts[id] <= 0)
            return;
        m_flyBgFrame = CCCommonUtils::getToolBgByColor(toolOf(id).color);
        m_flyIconFrame = CCCommonUtils::getIcon(m_pickedId);
        // The old material goes back before the new one is taken. So the id already in the slot
        // can be picked again with none left: its count goes from 0 to 1 and back to 0.
        if (inSlot != 0)
            ++m_mateCounts[inSlot];
        inSlot = id;
        --m_mateCounts[id];
        refreshMateData();
    }
    scheduleOnce(&EquipmentCreateView::playPutOnSound, 0.15f);

    const auto type = isPiece ? CCLoadSpriteType::equipment : CCLoadSpriteType::goods;
    m_flyNode->setPosition(m_touchPoint);
    m_flyNode->setScale(screenZoom());
    m_flyNode->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(m_flyBgFrame), 80));
    m_flyNode->addChild(
        CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(m_flyIconFrame, true, type), 80));
    // Scaling and moving run side by side for 0.3 seconds, and the sound scheduled above falls in
    // the middle of them.
    m_flyNode->runAction(ScaleTo::create(0.3f, byScreen(0.75f, 1.8f)));
    m_flyNode->runAction(Sequence::create(MoveTo::create(0.3f, m_arrowSpr->getPosition() + Point(0, 30)),
                                          VoidCallback::create(this, &EquipmentCreateView::flyEnd)));
}

void EquipmentCreateView::flyEnd()
{
    constexpr int iconTag = 1;
    m_flyNode->removeAllChildren();
    m_flyNode->setScale(screenZoom());
    const bool isPiece = m_selSlot == equipmentSlot;
    const Bound<Node>& holder = isPiece ? m_resEIconNode : m_slots[m_selSlot - 1].content;
    const int size = isPiece ? 70 : 60;
    const auto type = isPiece ? CCLoadSpriteType::equipment : CCLoadSpriteType::goods;
    holder->removeAllChildren();
    holder->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(m_flyBgFrame), size));
    holder->addChild(
        CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(m_flyIconFrame, true, type), size), 0,
        iconTag);
    onMakeCrtPro(true);
}

// A flight is under way as long as m_flyNode has children. Stopping its actions also drops the
// callback at the end of the sequence, so flyEnd runs once for a flight, either from there or from
// here.
void EquipmentCreateView::land()
{
    if (m_flyNode->getChildrenCount() == 0)
        return;
    m_flyNode->stopAllActions();
    flyEnd();
}

// Runs after the counts have changed, so the cells are rebuilt against the new ones. The hint
// labels stay as changeData left them.
void EquipmentCreateView::refreshMateData()
{
    m_selKind = EquipmentSelCell::material;
    listMaterials(m_selSlot);
    m_gridView->reloadInPlace();
}

void EquipmentCreateView::refreshEquipData()
{
    m_selKind = EquipmentSelCell::piece;
    listPieces();
    m_noMateLabel->setString(
        m_gridItems.empty() && !m_equipUuid.empty() ? localText("119067", {localText("119027")}) : "");
    m_gridView->reloadInPlace();
}

// More materials

/** To the workshop, or to a place for one. */
void EquipmentCreateView::onYesGoToBuild()
{
    goInCity(FunBuildController::workshop);
}
