#include "view/popup/offers/PackContents.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/EquipmentController.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/Sprite.h"
#include "view/shapes/ListView.h"

namespace
{
constexpr int lastResource = 9;

Sprite* fitted(const std::string& frame, CCLoadSpriteType type, int size)
{
    return CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(frame, true, type), size, true);
}

Sprite* groundOf(int quality, int size)
{
    return fitted(CCCommonUtils::getToolBgByColor(quality), CCLoadSpriteType::icon, size);
}
} // namespace

std::vector<PackEntry> readPackEntries(const std::string& list, int kind, size_t tail)
{
    const std::vector<std::string> parts = CCCommonUtils::splitString(list, "|");
    std::vector<PackEntry> entries;
    for (size_t i = parts.size() - std::min(tail, parts.size()); i < parts.size(); ++i)
    {
        const std::vector<std::string> pair = CCCommonUtils::splitString(parts[i], ";");
        if (pair.size() == 2)
            entries.push_back({wholeOf(pair[0]), wholeOf(pair[1]), kind});
    }
    return entries;
}

void fillUpwards(ScrollView* list, const std::vector<PackEntry>& entries, float rowHeight,
                 const std::function<Node*(const PackEntry&)>& makeRow, float x)
{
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
    return bindMembers(this, target, name, node)
        .as("m_nameLabel", m_nameLabel)
        .as("m_numLabel", m_numLabel)
        .as("m_iconNode", m_iconNode);
}

bool PackRow::init(const char* layout, const PackEntry& entry, const Look& look)
{
    CCBLoadFile(layout, this, this);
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
    if (entry.kind == PackEntry::goods || look.countsEquipment)
        m_numLabel->setString(CC_ITOA(entry.count));
    return true;
}

void PackRow::showResource(int type, const Look& look)
{
    constexpr int quality = 2;
    if (look.resourceGround != noGround)
        m_iconNode->addChild(groundOf(quality, look.resourceGround));
    m_iconNode->addChild(
        fitted(CCCommonUtils::getResourceIconByType(type), CCLoadSpriteType::icon, look.resourceSize));
    m_nameLabel->setString(CCCommonUtils::getResourceNameByType(type));
}

void PackRow::showEquipment(int id, const Look& look)
{
    const EquipmentInfo& kind = EquipmentController::getInstance()->getKind(id);
    m_iconNode->addChild(groundOf(kind.color, look.equipmentGround));
    m_iconNode->addChild(
        fitted(CCCommonUtils::getIcon(std::to_string(id)), CCLoadSpriteType::equipment, look.equipmentSize));
    std::string name = localText(kind.name);
    if (look.tellsLevel)
        name += "   " + localText("102203") + " " + std::to_string(kind.level);
    m_nameLabel->setString(name);
}
