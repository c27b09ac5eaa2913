/*
 * Stacks the items of one reward in a single cell. The outer cell makes a container, adds one
 * detail node for each valid item and then sets its own size from their number, which getHG
 * reports. Each detail node loads its own layout and fills in an icon, a name and a count.
 */
#include "view/popup/friends/InviteForGiftViewRewardShowCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"

InviteForGiftViewRewardShowCell*
InviteForGiftViewRewardShowCell::create(const std::map<std::string, int>& items)
{
    return createWith<InviteForGiftViewRewardShowCell>(&InviteForGiftViewRewardShowCell::init, items);
}

bool InviteForGiftViewRewardShowCell::init(const std::map<std::string, int>& items)
{
    m_rows = Node::create();
    addChild(m_rows);
    setData(items);
    return true;
}

void InviteForGiftViewRewardShowCell::setData(const std::map<std::string, int>& items)
{
    // Leaves before any size is set, so the cell keeps the size it had.
    if (items.empty())
        return;
    // Counts just the rows that are added, so a skipped entry leaves no gap.
    int count = 0;
    for (const auto& [id, number] : items)
    {
        if (id.empty() || number <= 0)
            continue;
        auto* row = InviteForGiftViewRewardShowCellDetail::create(id, number);
        row->setPositionY(-row->getHG() * static_cast<float>(count++));
        m_rows->addChild(row);
    }
    const float rowHeight = byScreen(135, 276);
    // The rows were laid downward from 0, so the container is lifted to bring them into the cell.
    // With three rows of 135 it rises by 270 in a cell 405 high; with three of 276 it rises by the
    // full 828.
    m_rows->setPositionY(static_cast<float>(byScreen(count - 1, count)) * rowHeight);
    setContentSize({byScreen(614.f, 1470.f), static_cast<float>(count) * rowHeight});
}

InviteForGiftViewRewardShowCellDetail*
InviteForGiftViewRewardShowCellDetail::create(const std::string& itemId, int count)
{
    return createWith<InviteForGiftViewRewardShowCellDetail>(&InviteForGiftViewRewardShowCellDetail::init,
                                                             itemId, count);
}

bool InviteForGiftViewRewardShowCellDetail::init(const std::string& itemId, int count)
{
    loadLayout(this, "InviteForGiftViewRewardShowCell");
    // Needs the layout loaded first, because setData measures the bound m_leftPicBG.
    setData(itemId, count);
    return true;
}

bool InviteForGiftViewRewardShowCellDetail::onAssignCCBMemberVariable(RefObject* target, const char* name,
                                                                      Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_leftPicNode, m_leftPicBG, m_leftText, m_rightText);
}

void InviteForGiftViewRewardShowCellDetail::setData(const std::string& itemId, int count)
{
    // The icon is kept 20 smaller than its frame both ways: a frame of 100 by 100 gives 80 by 80.
    const Size frame = m_leftPicBG->getContentSize();
    CCCommonUtils::createGoodsIcon(wholeOf(itemId), m_leftPicNode, {frame.width - 20, frame.height - 20},
                                   nullptr, m_leftText);
    m_rightText->setString("X" + std::to_string(count));
}
