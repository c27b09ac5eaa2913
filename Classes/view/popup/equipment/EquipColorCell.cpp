/*
 * Shows a chance as a diamond cut off at the matching height, with the percentage in a fitting
 * text colour. init puts the full diamond into a clip node, and setData later changes only the
 * height of that node and the label.
 */
#include "view/popup/equipment/EquipColorCell.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCClipNode.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "engine/draw/Sprite.h"

// Indexed by colour, so the order of the entries counts and a colour must lie between 0 and 5.
static constexpr struct
{
    const char* frame;
    Color3B text;
} looks[] = {
    {"diamond_white.png", {255, 255, 255}}, {"diamond_green.png", {0, 255, 0}},
    {"diamond_blue.png", {25, 175, 197}},   {"diamond_purple.png", {255, 0, 255}},
    {"diamond_red.png", {255, 127, 0}},     {"diamond_yellow.png", {255, 255, 0}},
};

EquipColorCell* EquipColorCell::create(int color)
{
    return createWith<EquipColorCell>(&EquipColorCell::init, color);
}

bool EquipColorCell::init(int color)
{
    m_colorIndex = color;
    loadLayout(this, "EquipColorCell", byScreen(Size(90, 90), Size(216, 216)));

    Sprite* diamond = CCLoadSprite::createSprite(looks[color].frame);
    diamond->setAnchorPoint({0, 0});
    // Kept apart because the clip node's own size shrinks with the percentage.
    m_diamondSize = diamond->getContentSize();
    m_clipNode = CCClipNode::create(m_diamondSize);
    m_clipNode->setAnchorPoint({0, 0});
    m_clipNode->addChild(diamond);
    m_barNode->addChild(m_clipNode);
    m_numLabel->setColor(looks[color].text);
    setData(color, 0);
    return true;
}

bool EquipColorCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_numLabel, m_barNode, m_touchNode);
}

void EquipColorCell::setData(int color, float probability)
{
    if (color != m_colorIndex)
        return;
    m_numLabel->setString(std::string(CC_ITOA_MONEY(probability)) + "%");
    // A diamond 80 high at 25 percent is shown up to 20, and at 0 nothing of it is visible.
    m_clipNode->setContentSize({m_diamondSize.width, m_diamondSize.height * probability / 100});
}

bool EquipColorCell::isTouchIn(Touch* touch) const
{
    return isTouchInside(m_touchNode, touch);
}
