/*
 * Lays out one area of attributes as a title over a grid of four columns, and opens the details of
 * a tapped attribute. setData takes the area's ids, stretches the layout for the rows beyond the
 * first and creates an AttributeCell for each id after the title's. The values are read from the
 * player at that moment and the player isn't kept, so a later change needs another setData.
 */
#include "view/popup/lord/AttSiteCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/GeneralManager.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "model/PlayerInfo.h"
#include "view/popup/lord/AttInfoView.h"
#include "view/shapes/OnStage.h"

namespace
{
constexpr int columns = 4;
constexpr float columnStep = 130;
constexpr float rowStep = 110;

/** Its title and then its attributes. */
std::vector<int> idsOf(int area)
{
    // An unknown area gives an empty list, which rowsOf and setData both allow for.
    const auto& areas = GeneralManager::getInstance()->m_detailAreas;
    const auto found = areas.find(area);
    return found == areas.end() ? std::vector<int>() : found->second;
}
} // namespace

AttSiteCell* AttSiteCell::create(int area, PlayerInfo* player)
{
    return createWith<AttSiteCell>(&AttSiteCell::init, area, player);
}

bool AttSiteCell::init(int area, PlayerInfo* player)
{
    CCBLoadFile("AttSiteCell", this, this);
    // Read before setData stretches the nodes, as the sizes for one row couldn't be got back from
    // them afterwards.
    m_mainPlace = m_mainNode->getPosition();
    m_groundSize = m_itemBg->getContentSize();
    m_touchSize = m_touchNode->getContentSize();
    touchesOnStage(this, 1, Swallow::no);
    setData(area, player);
    return true;
}

int AttSiteCell::rowsOf(int area)
{
    // The first id is the title and takes no place in the grid. The cast before the subtraction
    // lets an empty list give -1 and so 0 rows. Nine attributes give (9 + 3) / 4 = 3 rows.
    const int attributes = static_cast<int>(idsOf(area).size()) - 1;
    return attributes > 0 ? (attributes + columns - 1) / columns : 0;
}

void AttSiteCell::setData(int area, PlayerInfo* player)
{
    m_iconNode->removeAllChildren();
    m_touchNode->removeAllChildren();
    const std::vector<int> ids = idsOf(area);
    if (ids.empty())
        return;
    m_nameLabel->setString(localText(GeneralManager::getInstance()->m_lordDetails.at(ids[0]).name));
    m_iconNode->addChild(AttInfoView::createIcon(ids[0], 50));

    // The grid is built from the top down, with its last row at 0. Three rows make below 220 and
    // the touch area 600 by 340; the attribute at i = 5 goes to column 1, row 1, at (130, 110). A
    // single row restores the layout's own sizes, in case a taller area was shown before.
    const int rows = rowsOf(area);
    const float below = rows > 1 ? static_cast<float>(rows - 1) * rowStep : 0;
    m_touchNode->setContentSize(rows > 1 ? Size(600, below + 120) : m_touchSize);
    m_itemBg->setPreferredSize(rows > 1 ? Size(604, below + 180) : m_groundSize);
    m_mainNode->setPosition(rows > 1 ? Point(0, below) : m_mainPlace);
    for (int i = 0; i < std::ssize(ids) - 1; ++i)
    {
        AttributeCell* cell = AttributeCell::create(ids[i + 1], player);
        cell->setPosition(static_cast<float>(i % columns) * columnStep,
                          below - static_cast<float>(i / columns) * rowStep);
        m_touchNode->addChild(cell);
    }
}

bool AttSiteCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_mainNode, m_itemBg, m_nameLabel, m_iconNode, m_touchNode);
}

bool AttSiteCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_touchNode, touch);
}

void AttSiteCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // A touch that has moved further than a tap may is left to scrolling.
    if (!isTap(touch, 10))
        return;
    const std::vector<Node*> cells = m_touchNode->getChildren();
    for (Node* child : cells)
    {
        const auto* cell = dynamic_cast<AttributeCell*>(child);
        if (cell && isTouchInside(child, touch))
            openPopup(AttInfoView::create(cell->getAttributeId()));
    }
}

// An attribute

AttributeCell* AttributeCell::create(int attributeId, PlayerInfo* player)
{
    return createWith<AttributeCell>(&AttributeCell::init, attributeId, player);
}

bool AttributeCell::init(int attributeId, PlayerInfo* player)
{
    m_attributeId = attributeId;
    loadLayout(this, "AttributeCell");
    m_iconNode->addChild(AttInfoView::createIcon(attributeId, 60));
    const AttributeInfo& attribute = GeneralManager::getInstance()->m_lordDetails.at(attributeId);
    int value = player->getAttributeByKey(attribute.effect);
    // Here -1 means that the player has no value under this key, and the effect is looked up by
    // its number instead, cut to a whole number. With show at 0, 15 becomes "15%".
    if (value == -1)
        value = static_cast<int>(CCCommonUtils::getEffectValueByNum(wholeOf(attribute.effect)));
    m_valueLabel->setString(std::to_string(value) + (attribute.show == 0 ? "%" : ""));
    return true;
}

bool AttributeCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_iconNode, m_nameLabel, m_valueLabel);
}
