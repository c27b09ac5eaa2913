/*
 * Fills one row of the bag's list and opens the popup that fits a tapped entry. setData stores the
 * row, pads it to the slot count and hands each entry to showEntry, which tells its kind from the
 * page and the text and draws it through showMaterial or showPieces. A tap on a filled slot goes
 * to refreshItemData, which records the entry and passes it to openMaterial or openEquipment. The
 * recorded entry is static and so shared by all rows; setData looks for it again whenever a row is
 * filled.
 */
#include "view/popup/equipment/EquipmentBagCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/NumberLists.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/ToolInfo.h"
#include "view/popup/equipment/EquipInfoView.h"
#include "view/popup/equipment/MateCreateView.h"
#include "view/popup/equipment/MaterialInfoView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/QualityGround.h"
#include "view/shapes/Sheets.h"

#include <span>

namespace
{
constexpr int bestColour = 5;

Size rowSize()
{
    return byScreen(Size(606, 180), Size(1480, 310));
}

// The underscore alone tells counted pieces, "1000130_2_1", from a single piece given by its uuid,
// so a uuid must not contain one.
bool isGroup(const std::string& entry)
{
    return entry.find('_') != std::string::npos;
}
} // namespace

std::string EquipmentBagCell::s_selectedEntry;

// m_slots has room for the larger count. On a phone its last slot is not in use, so loops that
// touch the slots' nodes run to slotCount() and not to the size of the array.
int EquipmentBagCell::slotCount()
{
    return byScreen(4, mostSlots);
}

EquipmentBagCell* EquipmentBagCell::create(const Row& row, Page page, Node* listNode)
{
    return createWith<EquipmentBagCell>(&EquipmentBagCell::init, row, page, listNode);
}

bool EquipmentBagCell::init(const Row& row, Page page, Node* listNode)
{
    useSheets(this, {11, 306});
    CCBLoadFile("EquipmentBagCell", this, this);
    CCCommonUtils::setButtonTitle(m_crtBtn, localText("102137"));
    setData(row, page, listNode);
    touchesOnStage(this, 2, Swallow::no);
    return true;
}

bool EquipmentBagCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The span keeps these families to the slots in use. Only mateNode is bound over the whole
    // array, which is why refreshItemData tests it before use.
    const std::span slots(m_slots.data(), slotCount());
    return bindMembers(this, target, name, node)
        .asFamily("m_itemNode", slots, &Slot::itemNode)
        .asFamily("m_picNode", slots, &Slot::picNode)
        .asFamily("m_numLabel", slots, &Slot::numLabel)
        .asFamily("m_picBG", slots, &Slot::picBG)
        .asFamily("m_barBG", slots, &Slot::barBG)
        .asFamily("m_wor", slots, &Slot::combineMark)
        .asFamily("m_yes1Spr", slots, &Slot::wornMark)
        .asFamily("m_mateNode", m_slots, &Slot::mateNode)
        .MEMBERS(m_itemsNode, m_selectSpr, m_desNode, m_itemBg, m_arrowSpr, m_equipNode, m_nameLabel,
                 m_desLabel, m_mateNode, m_nameMateLabel, m_crtBtn);
}

ControlHandler EquipmentBagCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickCrtBtn", &EquipmentBagCell::onClickCrtBtn);
}

// What it shows

void EquipmentBagCell::setData(const Row& row, Page page, Node* listNode)
{
    m_listNode = listNode;
    m_listType = page;
    m_items = row;
    // A short row is filled up with empty strings, so that m_items can be read at every index
    // below slotCount(). A longer one would be cut off.
    m_items.resize(slotCount());
    // The test for an empty selection is needed because of the padding. With two entries in a row
    // of four, a search for "" would find index 2 and take an empty slot for the selected one.
    const auto selected =
        s_selectedEntry.empty() ? m_items.end() : std::ranges::find(m_items, s_selectedEntry);
    m_selectedIndex = selected == m_items.end() ? noSlot : static_cast<int>(selected - m_items.begin());
    setContentSize(rowSize());
    for (int i = 0; i < slotCount(); ++i)
        showEntry(m_slots[i], m_items[i]);
    m_desNode->setVisible(false);
    if (m_selectedIndex != noSlot)
        return;
    m_selectSpr->setVisible(false);
    if (!isHD())
        m_itemsNode->setPositionY(20);
}

void EquipmentBagCell::showEntry(const Slot& slot, const std::string& entry)
{
    // A slot may still show its former entry, so everything is reset before the empty entry
    // returns. On the materials page the bar is shown from the start; on the equipment page
    // showCount turns it on only for counted pieces.
    slot.picNode->removeAllChildren();
    slot.numLabel->setString("");
    slot.itemNode->setVisible(!entry.empty());
    slot.combineMark->setVisible(false);
    slot.wornMark->setVisible(false);
    slot.barBG->setVisible(m_listType == materials);
    if (entry.empty())
        return;
    if (m_listType == materials)
        showMaterial(slot, wholeOf(entry));
    else if (isGroup(entry))
    {
        // "1000130_2_1" becomes 1000130, 2 and 1: the slot shows the kind 1000130 with the number
        // 2. The third number is not drawn; openEquipment passes it on. A text with fewer than two
        // numbers leaves the slot without a picture.
        const std::vector<int> group = numbersOf(entry, "_");
        if (group.size() >= 2)
            showPieces(slot, group[0], group[1]);
    }
    else
    {
        // A single piece is looked up by its uuid to get the id of its kind. Its count is passed
        // as 0, so that it gets neither a number nor a bar.
        const auto* pieces = EquipmentController::getInstance();
        slot.wornMark->setVisible(pieces->m_wornEquips.contains(entry));
        showPieces(slot, pieces->getPiece(entry).id, 0);
    }
}

void EquipmentBagCell::showMaterial(const Slot& slot, int itemId)
{
    ToolInfo& item = toolOf(itemId);
    addPicture(slot, item.color,
               CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(itemId)), true,
                                          CCLoadSpriteType::goods));
    slot.numLabel->setString(CC_CMDITOA(item.getCNT()));
    showCount(slot, item.getCNT(), item.color);
}

void EquipmentBagCell::showPieces(const Slot& slot, int itemId, int count)
{
    const EquipmentInfo& kind = EquipmentController::getInstance()->getKind(itemId);
    addPicture(slot, kind.color,
               CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(kind.id)), true,
                                          CCLoadSpriteType::equipment));
    if (count > 0)
        slot.numLabel->setString(CC_CMDITOA(count));
    showCount(slot, count, kind.color);
}

void EquipmentBagCell::addPicture(const Slot& slot, int quality, Sprite* icon)
{
    addOnGround(slot.picNode, quality, byScreen(127, 190), icon, byScreen(120, 180));
}

void EquipmentBagCell::showCount(const Slot& slot, int count, int colour)
{
    // Marks what there is enough of to combine. The best quality never gets the mark, however many
    // there are, just as openMaterial does not offer to combine it.
    slot.combineMark->setVisible(count >= MateCreateView::needed && colour != bestColour);
    if (count > 0)
        slot.barBG->setVisible(true);
}

// Touches

bool EquipmentBagCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The test against the list node is needed as well, since a row can reach beyond the visible
    // part of the list and must not react there.
    return isTouchInside(m_listNode.get(), touch) && isTouchInside(this, touch);
}

void EquipmentBagCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A touch that moved too far was meant to scroll the list and opens nothing.
    if (!isTap(touch, 10))
        return;
    for (int i = 0; i < slotCount(); ++i)
        if (isTouchInside(m_slots[i].picBG, touch))
        {
            if (!m_items[i].empty())
                showDesByIndex(i);
            return;
        }
}

void EquipmentBagCell::refreshItemData(int index)
{
    // This is a copy, so the text stays valid for the calls below even if the row is filled again
    // meanwhile.
    const std::string entry = m_items[index];
    m_selectedIndex = index;
    s_selectedEntry = entry;
    for (const Slot& slot : m_slots)
        if (slot.mateNode)
            slot.mateNode->removeAllChildren();
    if (m_listType == materials)
        openMaterial(wholeOf(entry));
    else
        openEquipment(entry);
}

void EquipmentBagCell::openMaterial(int itemId)
{
    auto* popups = PopupViewController::getInstance();
    // Below the best quality there is a next one to make, so the view for combining opens. For the
    // best only a hint and the information remain.
    if (toolOf(itemId).color != bestColour)
    {
        popups->addPopupInView(MateCreateView::create(itemId, 0, 0, 0));
        return;
    }
    hint("121987");
    popups->addPopupView(MaterialInfoView::create(itemId));
}

void EquipmentBagCell::openEquipment(const std::string& entry)
{
    auto* popups = PopupViewController::getInstance();
    // The same test as in showEntry decides how the text is read. Here all three numbers are
    // needed, so a group with fewer opens nothing, even though two are enough to draw it.
    if (!isGroup(entry))
        popups->addPopupView(EquipInfoView::create(entry));
    else if (const std::vector<int> group = numbersOf(entry, "_"); group.size() >= 3)
        popups->addPopupView(EquipInfoView::createWithBrokenEquip(group[0], group[1], group[2]));
}

/** Its panel stays hidden: everything is done in the popups. */
void EquipmentBagCell::onClickCrtBtn(RefObject* /*sender*/, unsigned /*event*/) {}
