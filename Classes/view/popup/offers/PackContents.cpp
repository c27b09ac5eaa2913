/*
 * Turns a pack's content list into entries and shows each as a row with icon, name and count.
 * readPackEntries() parses the text, fillUpwards() places the rows that its caller's makeRow
 * builds, and PackRow::init() chooses the drawing by the entry's kind and id.
 */
#include "view/popup/offers/PackContents.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/NumberLists.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/Sprite.h"
#include "view/shapes/ListView.h"
#include "view/shapes/QualityGround.h"

namespace
{
// A goods entry with id 9 is still drawn as a resource, one with id 10 as an item.
constexpr int lastResource = 9;
} // namespace

std::vector<PackEntry> readPackEntries(const std::string& list, int kind, size_t tail)
{
    const std::vector<std::string> parts = CCCommonUtils::splitString(list, "|");
    std::vector<PackEntry> entries;
    // The tail is capped at the number of parts, because the unsigned subtraction would otherwise
    // wrap around. For "200201;10|7|5;100" and a tail of 2 it starts at "7", which is no pair, so
    // one entry comes out.
    for (size_t i = parts.size() - std::min(tail, parts.size()); i < parts.size(); ++i)
    {
        const std::vector<int> pair = numbersOf(parts[i]);
        if (pair.size() == 2)
            entries.push_back({pair[0], pair[1], kind});
    }
    return entries;
}

void fillUpwards(ScrollView* list, const std::vector<PackEntry>& entries, float rowHeight,
                 const std::function<Node*(const PackEntry&)>& makeRow, float x)
{
    // The first entry lies at the bottom and the last on top. Three rows of 60 stand at 0, 60 and
    // 120, and the list is told a height of 180. makeRow must return a node for every entry.
    float y = 0;
    for (const PackEntry& entry : entries)
    {
        Node* row = makeRow(entry);
        row->setPosition(x, y);
        list->addChild(row);
        y += rowHeight;
    }
    showFromTop(list, y);
}

PackRow::PackRow() = default;
PackRow::~PackRow() = default;

bool PackRow::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_nameLabel, m_numLabel, m_iconNode);
}

bool PackRow::init(const char* layout, const PackEntry& entry, const Look& look)
{
    CCBLoadFile(layout, this, this);
    // The layout is loaded by now, so the labels and the icon node are bound. An entry of an
    // unknown kind keeps the bare layout and still counts as success. createGoodsIcon() is handed
    // the name label, since this branch writes no name itself.
    if (entry.kind == PackEntry::equipment)
        showEquipment(entry.id, look);
    else if (entry.kind != PackEntry::goods)
        return true;
    else if (entry.id > lastResource)
        CCCommonUtils::createGoodsIcon(
            entry.id, m_iconNode, {static_cast<float>(look.goodsSize), static_cast<float>(look.goodsSize)},
            nullptr, m_nameLabel);
    else
        showResource(entry.id, look);
    // When equipment is not counted, the label keeps what the layout put there.
    if (entry.kind == PackEntry::goods || look.countsEquipment)
        m_numLabel->setString(CC_ITOA(entry.count));
    return true;
}

void PackRow::showResource(int type, const Look& look)
{
    constexpr int quality = 2;
    Sprite* picture = CCLoadSprite::createSprite(CCCommonUtils::getResourceIconByType(type), true);
    // Without a ground the picture goes straight into the icon node, scaled to the same size
    // limit.
    if (look.resourceGround != noGround)
        addOnGround(m_iconNode, quality, look.resourceGround, picture, look.resourceSize);
    else
        m_iconNode->addChild(CCCommonUtils::setSpriteMaxSize(picture, look.resourceSize, true));
    m_nameLabel->setString(CCCommonUtils::getResourceNameByType(type));
}

// The frame's colour comes from the equipment's kind, and the level follows the name only where
// the look asks for it.
void PackRow::showEquipment(int id, const Look& look)
{
    const EquipmentInfo& kind = EquipmentController::getInstance()->getKind(id);
    addOnGround(m_iconNode, kind.color, look.equipmentGround,
                CCLoadSprite::createSprite(CCCommonUtils::getIcon(std::to_string(id)), true,
                                           CCLoadSpriteType::equipment),
                look.equipmentSize);
    std::string name = localText(kind.name);
    if (look.tellsLevel)
        name += "   " + localText("102203") + " " + std::to_string(kind.level);
    m_nameLabel->setString(name);
}
