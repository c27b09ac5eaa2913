/*
 * Fills a row of item slots from a text of ids and opens it to a description when one of them is
 * the item that ToolController holds as current. A tap does not reshape the row: it stores the
 * chosen id there and posts a notice with the row's text and the slot. The new shape comes with
 * the next setData, which must therefore work on a used cell and resets slots, selection and wait
 * cover. Lengths for telephones and pads come from one table, and unseen items get a small mark
 * node.
 */
#include "view/popup/store/StoreBagViewCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Ext/NumberLists.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "controller/SoundController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "view/popup/dialogs/WaitInterface.h"
#include "view/popup/store/ToolNumSelectView.h"
#include "view/shapes/OnStage.h"

#include <algorithm>

// The slots rise by what an opened row gains in height, so they keep their distance from its top
// edge: on telephones 366 - 160 = 206, which is also openSlotsY - closedSlotsY. Change these four
// values together.
const BagMeasures& BagMeasures::get()
{
    static constexpr BagMeasures telephone{.slots = 4,
                                           .layoutWindowHeight = 1136 + 8,
                                           .rowWidth = 606,
                                           .closedHeight = 160,
                                           .openHeight = 366,
                                           .roomBelow = 200,
                                           .closedSlotsY = 0,
                                           .openSlotsY = 206,
                                           .iconSize = 127,
                                           .frameStep = 145,
                                           .arrowStep = 148,
                                           .description = {500, 120},
                                           .descriptionBesideButton = {400, 120}};
    // The count of slots may not exceed the size of m_slots, which is five, because setData and
    // ccTouchEnded index that array up to this count.
    static constexpr BagMeasures pad{.slots = 5,
                                     .layoutWindowHeight = 2048 - 20,
                                     .rowWidth = 1450,
                                     .closedHeight = 270,
                                     .openHeight = 575,
                                     .roomBelow = 325,
                                     .closedSlotsY = 55,
                                     .openSlotsY = 360.1f,
                                     .iconSize = 203.2f,
                                     .frameStep = 283,
                                     .arrowStep = 285,
                                     .description = {1350, 160},
                                     .descriptionBesideButton = {1100, 160}};
    return isHD() ? pad : telephone;
}

StoreBagCell* StoreBagCell::create(const std::string& row, Node* list)
{
    return createWith<StoreBagCell>(&StoreBagCell::init, row, list);
}

StoreBagCell::~StoreBagCell() = default;

// The layout must load first, since it binds the buttons and slots that the following lines use.
// The row's touches come after the button's with a higher number, 3 against 2, and neither
// swallows, so one press can reach both.
bool StoreBagCell::init(const std::string& row, Node* list)
{
    CCBLoadFile("StoreBagCell", this, this);
    m_list = list;
    m_useAllBtn->setVisible(false);
    m_useBtn->setTouchPriority(2);
    m_useBtn->setSwallowsTouches(false); // the row notes where the press began
    setData(row);
    touchesOnStage(this, 3, Swallow::no);
    observeOnStage(this, ToolNumSelectView::addWaitInterface, &StoreBagCell::waitForPicked, Missed::forget);
    return true;
}

// Bindings

bool StoreBagCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_itemNode", m_slots, &Slot::item)
        .asFamily("m_picNode", m_slots, &Slot::picture)
        .asFamily("m_numLabel", m_slots, &Slot::count)
        .asFamily("m_picBG", m_slots, &Slot::ground)
        .asFamily("m_newNode", m_slots, &Slot::newMark)
        .MEMBERS(m_itemsNode, m_desNode, m_itemBg, m_selectSpr, m_arrowSpr, m_nameLabel, m_desLabel, m_useBtn,
                 m_useAllBtn);
}

ControlHandler StoreBagCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickUseBtnClick", &StoreBagCell::onClickUseBtnClick);
}

// Data

void StoreBagCell::setData(const std::string& row)
{
    const BagMeasures& measures = BagMeasures::get();
    // Also reached when a use has just been answered, so the cover from the last use goes before
    // the slots change their items.
    removeWait();
    m_row = row;
    m_selectedSlot = noSlot;
    // The list is brought to exactly one id per slot. On a telephone "11:12:" gives 11, 12, -1,
    // -1, and the two slots with noItem are hidden.
    std::vector<int> ids = numbersOf(row, ":");
    ids.resize(measures.slots, noItem);
    for (int i = 0; i < measures.slots; ++i)
    {
        m_slots[i].itemId = ids[i];
        fillSlot(m_slots[i]);
        // Closing a description stores 0 as the current id, which differs from noItem, so padded
        // slots are not taken for the selected one. Should an id stand twice in the row, the later
        // slot wins.
        if (m_slots[i].itemId == ToolController::getInstance()->m_currentUseItemId)
            m_selectedSlot = i;
    }

    const bool isOpen = m_selectedSlot != noSlot;
    setContentSize({measures.rowWidth, isOpen ? measures.openHeight : measures.closedHeight});
    m_itemsNode->setPositionY(isOpen ? measures.openSlotsY : measures.closedSlotsY);
    m_desNode->setVisible(isOpen);
    m_selectSpr->setVisible(isOpen);
    if (isOpen)
        describeSelected();
}

// Clears what an earlier item left behind before anything is added, as the same nodes serve row
// after row. The picture is made visible again because playUseEffect may have hidden it.
void StoreBagCell::fillSlot(Slot& slot)
{
    slot.picture->removeAllChildren();
    slot.picture->setVisible(true);
    slot.newMark->removeAllChildren();
    slot.item->setVisible(slot.itemId != noItem);
    if (slot.itemId == noItem)
        return;
    const float size = BagMeasures::get().iconSize;
    CCCommonUtils::createGoodsIcon(slot.itemId, slot.picture, {size, size}, slot.count);
    const auto& unseen = ToolController::getInstance()->m_newTools;
    if (std::ranges::find(unseen, slot.itemId) != unseen.end())
        slot.newMark->addChild(StoreBagEffect::create());
}

// Needs a real slot index: setData calls it only when the row is open, as noSlot would point
// outside m_slots.
void StoreBagCell::describeSelected()
{
    const BagMeasures& measures = BagMeasures::get();
    // Arrow and frame have steps of their own. For slot 2 on a telephone the arrow stands at 2 *
    // 148 + 93.2 = 389.2 and the frame at 2 * 145 + 85 = 375.
    m_arrowSpr->setPositionX(static_cast<float>(m_selectedSlot) * measures.arrowStep + 93.2f);
    m_selectSpr->setPositionX(static_cast<float>(m_selectedSlot) * measures.frameStep + 85);
    // Must come before tool(), which looks the item up by this id.
    m_itemId = m_slots[m_selectedSlot].itemId;

    ToolInfo& item = tool();
    const std::string event = item.getActId();
    const bool isToken = !event.empty() && item.type == tokenType;
    const bool isExchanged = isToken && ActivityController::getInstance()->isHasAct(event);
    // A token can be used only while its event runs, whatever its use flags say. Other items need
    // one of the two flags or the id of an event; a token type without an event id falls under
    // this second rule.
    const bool isUsable = isToken ? isExchanged : item.use == 1 || item.useall == 1 || !event.empty();
    const char* title = isExchanged ? "133076" : item.type == partType ? "119028" : "102137";
    CCCommonUtils::setButtonTitle(m_useBtn, localText(title));
    m_useBtn->setVisible(isUsable);
    m_nameLabel->setString(item.getName());
    // With the button shown the text wraps earlier, on telephones at 400 instead of 500, so that
    // it does not run under it.
    m_desLabel->setDimensions(isUsable ? measures.descriptionBesideButton : measures.description);
    m_desLabel->setString(localText(item.des));
}

ToolInfo& StoreBagCell::tool() const
{
    return toolOf(m_itemId);
}

Node* StoreBagCell::getCurPicNode() const
{
    return m_selectedSlot == noSlot ? nullptr : m_slots[m_selectedSlot].picture.getObject();
}

Node* StoreBagCell::getFirstSlot() const
{
    return m_slots[0].ground;
}

Node* StoreBagCell::getUseButton() const
{
    return m_useBtn;
}

// Leaves place untouched when no slot is selected, so the caller has to give it a sensible value
// beforehand. The icon stays hidden until fillSlot runs for this slot again.
void StoreBagCell::playUseEffect(Point& place)
{
    Node* picture = getCurPicNode();
    if (!picture)
        return;
    place = picture->convertToWorldSpace({});
    picture->setVisible(false);
}

// Choosing

bool StoreBagCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The result for the list is kept even when the touch misses this row, because the use
    // button's handler and sureToUseTool read it later.
    m_isTouchInList = isTouchInside(m_list, touch);
    return m_isTouchInList && isTouchInside(this, touch);
}

void StoreBagCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A tap on the open description is ignored, so reading it does not close it. The ground's area
    // counts only while the description is visible.
    if (!isTap(touch, tapLimit) || (m_desNode->isVisible() && isTouchInside(m_itemBg, touch)))
        return;
    // The first filled slot under the finger ends the search. Tapping the selected slot passes -1
    // and so closes it.
    for (int i = 0; i < BagMeasures::get().slots; ++i)
        if (m_slots[i].itemId != noItem && isTouchInside(m_slots[i].ground, touch))
            return showDesByIndex(i == m_selectedSlot ? -1 : i);
}

void StoreBagCell::showDesByIndex(int slot)
{
    SoundController::sharedSound()->playEffects("ui_confirm");
    // Closing passes -1 while an unselected row holds -99, so a call with -1 on a closed row still
    // clears the current id and posts the notice.
    if (slot == m_selectedSlot)
        return;
    // Must be stored before the notice goes out, since setData finds the open slot by this id.
    // After the post only the parameter is read, as the cell may have been filled anew.
    ToolController::getInstance()->m_currentUseItemId = slot < 0 ? 0 : m_slots[slot].itemId;
    ValueArray* choice = ValueArray::create();
    choice->add(m_row);
    choice->add(BoxedInt::create(slot));
    post(showDescription, choice); // the page lays all rows out anew
    if (slot >= 0)
        for (const char* action : {"GD_first", "GD_dragon", "GD_freebuff"})
            tellGuide(action);
}

// The mark

StoreBagEffect* StoreBagEffect::create()
{
    return createWith<StoreBagEffect>(&StoreBagEffect::init);
}

bool StoreBagEffect::init()
{
    loadLayout(this, "StoreBagEffect");
    const bool isChinese = LocalController::shared()->getLanguageFileName() == "zh_CN";
    // Without the frame the pictures of the layout stay as they are.
    if (SpriteFrame* frame = CCLoadSprite::getSF(isChinese ? "cn_newicon.png" : "NewProp_2.png"))
    {
        m_sprNewIcon->setDisplayFrame(frame);
        m_sprNewIcon1->setDisplayFrame(frame);
    }
    return true;
}

bool StoreBagEffect::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_sprNewIcon, m_sprNewIcon1);
}
