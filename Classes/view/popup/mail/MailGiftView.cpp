/*
 * Lets the player choose an item to give away, paid for with a consumed item. A tap on
 * MailGiftCell opens MailGiftItemView, whose rows show four items each. Tapping one either posts
 * giftChosen with its id or first opens ToolNumSelectView, depending on the consumed item. The
 * cell and the list both observe that notice: the cell takes over the choice and the list closes.
 * An id of -1 stands for an empty place or no choice throughout.
 */
#include "view/popup/mail/MailGiftView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/ValueArray.h"
#include "engine/control/HitTest.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/ItemId.h"
#include "view/popup/store/ToolNumSelectView.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
constexpr int noItem = -1;
constexpr Size rowSize{605, 145};

/** What the player has of it; 0 for what is no item. */
int owned(int itemId)
{
    const auto& items = ToolController::getInstance()->m_toolInfos;
    return items.contains(itemId) ? toolOf(itemId).getCNT() : 0;
}

bool canBeGiven(int itemId)
{
    // The count comes first: it is 0 for an unknown id, so toolOf is asked only about items that
    // exist.
    return owned(itemId) > 0 && toolOf(itemId).isGift;
}

// Tells a choice from a notice without one. A boxed id counts, and so does an array of at least
// two values, such as {1234, 5} for five of item 1234. Null or a shorter array doesn't.
bool isChoice(RefObject* choice)
{
    const auto* values = dynamic_cast<ValueArray*>(choice);
    return dynamic_cast<BoxedInt*>(choice) || (values && values->count() > 1);
}
} // namespace

void MailGiftView::addToolIcon(int itemId, Node* node, CCLabelQJ* nameLabel, CCLabelQJ* descLabel)
{
    if (!node)
        return;
    node->removeAllChildren();
    // A node without a size of its own gets an icon of 100 by 100.
    const Size size = node->getContentSize() == Size() ? Size(100, 100) : node->getContentSize();
    CCCommonUtils::createGoodsIcon(itemId, node, size, nullptr, nameLabel, descLabel);
}

// The chosen gift

MailGiftCell* MailGiftCell::create(const Size& listSize, int consumedItemId, int giftItemId)
{
    // The two ids change places here: init takes the gift before the consumed item. Both are int,
    // so the compiler won't notice a mix-up.
    return createWith<MailGiftCell>(&MailGiftCell::init, listSize, giftItemId, consumedItemId);
}

bool MailGiftCell::init(const Size& listSize, int giftItemId, int consumedItemId)
{
    Layer::init();
    releaseSheetsWith(this, {}, {CCLoadSpriteType::goods});
    // Has to be set before refreshData, which picks the text and counts the cards by it.
    m_consumedItemId = consumedItemId;
    m_listSize = listSize;
    loadLayout(this, "MailGiftCell");
    m_lblTitle->setString(localText("102160"));
    m_lblName->setString(localText("101381"));
    // Boxed so that the first gift takes the same path as a later choice.
    refreshData(BoxedInt::create(giftItemId));

    m_glow = Layer::create();
    m_glow->setContentSize(m_headNode->getContentSize());
    // The glow becomes a sibling of the head node, so the same position puts it in the same place.
    m_glow->setPosition(m_headNode->getPosition());
    if (Node* parent = m_headNode->getParent())
        parent->addChild(m_glow);
    setItemCount(0);
    addEffect();
    touchesOnStage(this, 1, Swallow::no);
    observeOnStage(this, ToolNumSelectView::giftChosen, &MailGiftCell::refreshData, Missed::forget);
    return true;
}

bool MailGiftCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_headNode, m_lblTitle, m_lblDes, m_lblName, m_lblInfo, m_sprChoose, m_nodeCount,
                 m_numLabel);
}

void MailGiftCell::refreshData(RefObject* choice)
{
    const auto* values = dynamic_cast<ValueArray*>(choice);
    const auto* id = dynamic_cast<BoxedInt*>(choice);
    // Whatever is no choice, null included, clears the item to -1.
    m_itemId = id ? id->getValue() : isChoice(choice) ? values->getInt(0) : noItem;
    // Only the array brings a count; a plain id leaves the earlier count as it was.
    if (!id && isChoice(choice))
        setItemCount(values->getInt(1));

    const char* text = m_consumedItemId == ItemId::severalGifts    ? "101012"
                       : m_consumedItemId == ItemId::giftToMembers ? "101013"
                                                                   : "101382";
    // Remembered for countAgain, which compares it with what is owned later.
    m_cards = std::max(owned(m_consumedItemId), 0);
    m_lblDes->setString(localText(text, {std::to_string(m_cards)}));
    // Without a card to spend the list can't be opened.
    m_canChoose = m_cards > 0;
    MailGiftView::addToolIcon(m_itemId, m_headNode, m_lblInfo, nullptr);
}

/** One card less: the gift whose answer was lost has gone, and isn't offered for a second time. */
void MailGiftCell::countAgain()
{
    // Has to be worked out before refreshData overwrites m_cards. With 3 cards remembered and 2
    // owned now, the choice and its count are cleared; with 3 still owned and the gift still in
    // the bag, both stay.
    const bool isStillThere = owned(m_consumedItemId) >= m_cards && owned(m_itemId) > 0;
    if (!isStillThere)
        setItemCount(0);
    refreshData(BoxedInt::create(isStillThere ? m_itemId : noItem));
}

void MailGiftCell::setItemCount(int count)
{
    m_itemCount = count;
    m_nodeCount->setVisible(count >= 1);
    m_numLabel->setString(CC_CMDITOA(count));
}

void MailGiftCell::addEffect()
{
    constexpr struct
    {
        const char* prefix;
        Point offset;
        float scaleX;
        float scaleY;
    } sides[] = {{"UIGlow_LR_", {70, 0}, 0.5f, 0.9f}, {"UIGlow_UD_", {0, 70}, 0.9f, 0.5f}};
    // Keeps a repeated call from piling up particles.
    m_glow->removeAllChildren();
    // Two kinds of side, two particles each and two directions make up to eight. The direction
    // mirrors the offset, so {70, 0} also gives {-70, 0} for the opposite edge.
    for (const auto& side : sides)
        for (const char* number : {"1", "3"})
            for (const float direction : {1.f, -1.f})
            {
                Node* glow = ParticleController::createParticle(side.prefix + std::string(number));
                if (!glow)
                    continue;
                glow->setPosition(side.offset * direction);
                glow->setScaleX(side.scaleX);
                glow->setScaleY(side.scaleY);
                m_glow->addChild(glow);
            }
}

bool MailGiftCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The list opens as the finger goes down, not when it lifts. A touch that isn't taken is left
    // to others.
    const bool isTaken = m_canChoose && isTouchInside(m_sprChoose, touch) && isTouchUnclipped(this, touch);
    if (isTaken)
        onChooseItem();
    return isTaken;
}

void MailGiftCell::onChooseItem()
{
    openPopup(MailGiftItemView::create(m_listSize, m_consumedItemId));
}

// The list

MailGiftItemView* MailGiftItemView::create(const Size& size, int consumedItemId)
{
    return createWith<MailGiftItemView>(&MailGiftItemView::init, size, consumedItemId);
}

bool MailGiftItemView::init(const Size& size, int consumedItemId)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    loadLayout(this, "MailGiftItemView");
    m_consumedItemId = consumedItemId;
    // Centres the list across and sets its lower edge 120 above the bottom: a size 600 wide in a
    // popup 800 high gives (-300, -280).
    const Point corner(-size.width / 2, -getContentSize().height / 2 + 120);
    m_bgSpr->setPreferredSize(size);
    m_bgSpr->setPosition(corner);
    m_touchNode->setContentSize(size);
    m_touchNode->setPosition(corner);
    m_nodeList->setPosition(corner + Point(20, 25));
    // Leaves 25 free above and below the rows, and 20 on the left only.
    m_nodeList->setContentSize({size.width - 20, size.height - 50});

    // The rows have to exist before reloadData asks for their number.
    generateData();
    m_table = ListView::in(
        m_nodeList, rowSize, [this] { return m_rows.size(); },
        [this](int i) { return m_table->cell<MailGiftItemCell>(m_rows[i], m_nodeList, m_consumedItemId); });
    m_table->setTouchPriority(1);
    m_table->reloadData();
    touchesOnStage(this, 1, Swallow::yes);
    observeOnStage(this, ToolNumSelectView::giftChosen, &MailGiftItemView::onChooseBack);
    return true;
}

bool MailGiftItemView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_nodeList, m_touchNode, m_bgSpr);
}

/** The bag in the order of use, then the materials, and at least one empty place. */
void MailGiftItemView::generateData()
{
    ToolController* tools = ToolController::getInstance();
    std::vector<int> ids;
    // The plain gift item is left out of what can be given.
    for (const int id : tools->m_bagTools)
        if (canBeGiven(id) && id != ItemId::gift)
            ids.push_back(id);
    // Sorted before the materials are added, so those stay behind the bag in their own order.
    // Items with an equal orderNum keep their order in the bag.
    std::ranges::stable_sort(ids, {}, [tools](int id) { return tools->getToolInfoById(id).orderNum; });
    for (const int id : tools->m_typeTools[ToolInfo::material])
        if (canBeGiven(id) && std::ranges::find(ids, id) == ids.end()) // some lie in the bag, too
            ids.push_back(id);

    const size_t columns = Row().size();
    // Rounds up to whole rows and always leaves a free place: 5 ids become 8 places, 4 also become
    // 8, and none become 4. The loop below relies on a multiple of four, as it copies a full row
    // each time.
    ids.resize((ids.size() / columns + 1) * columns, noItem);
    m_rows.clear();
    for (auto first = ids.begin(); first != ids.end(); first += columns)
        std::copy_n(first, columns, m_rows.emplace_back().begin());
}

bool MailGiftItemView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Left to the table and its cells.
    if (isTouchInside(m_nodeList, touch))
        return false;
    if (!isTouchInside(m_touchNode, touch))
        closeSelf();
    // Swallowed even when it closes the popup, so the tap doesn't reach what lies beneath.
    return true;
}

void MailGiftItemView::onChooseBack(RefObject* choice)
{
    // A notice without a choice leaves the list open.
    if (isChoice(choice))
        closeSelf();
}

// Its rows

MailGiftItemCell* MailGiftItemCell::create(const MailGiftItemView::Row& row, Node* bounds, int consumedItemId)
{
    return createWith<MailGiftItemCell>(&MailGiftItemCell::init, row, bounds, consumedItemId);
}

bool MailGiftItemCell::init(const MailGiftItemView::Row& row, Node* bounds, int consumedItemId)
{
    loadLayout(this, "MailGiftItemCell");
    setData(row, bounds, consumedItemId);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool MailGiftItemCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_picBG", m_picBG)
        .asFamily("m_picNode", m_picNode)
        .asFamily("m_itemNode", m_itemNode)
        .asFamily("m_numLabel", m_numLabel)
        .MEMBERS(m_selectSpr);
}

void MailGiftItemCell::setData(const MailGiftItemView::Row& row, Node* bounds, int consumedItemId)
{
    m_items = row;
    m_bounds = bounds;
    m_consumedItemId = consumedItemId;
    for (size_t i = 0; i < row.size(); ++i)
    {
        // A cell may be filled again with another row, so the old icon has to go even where the
        // new place is empty.
        m_picNode[i]->removeAllChildren();
        m_itemNode[i]->setVisible(row[i] != noItem);
        if (row[i] == noItem)
            continue;
        m_numLabel[i]->setString(CC_CMDITOA(owned(row[i])));
        MailGiftView::addToolIcon(row[i], m_picNode[i], nullptr, nullptr);
    }
}

bool MailGiftItemCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // A row that is partly scrolled out reaches beyond the list, so the touch has to be inside
    // both.
    return isTouchInside(m_bounds, touch) && isTouchInside(this, touch);
}

void MailGiftItemCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A finger that has moved further was scrolling, not choosing.
    if (!isTap(touch, 10))
        return;
    for (size_t i = 0; i < m_items.size(); ++i)
        if (m_items[i] != noItem && isTouchInside(m_picBG[i], touch))
            return choose(m_items[i]);
}

void MailGiftItemCell::choose(int itemId)
{
    // Several gifts need a number first, so the choice isn't posted from here. The other two kinds
    // post the id at once, without a count. Any other consumed item makes the tap do nothing.
    if (m_consumedItemId == ItemId::severalGifts)
        openPopup(ToolNumSelectView::create(itemId, ToolNumSelectView::gift));
    else if (m_consumedItemId == ItemId::gift || m_consumedItemId == ItemId::giftToMembers)
        post(ToolNumSelectView::giftChosen, itemId);
}
