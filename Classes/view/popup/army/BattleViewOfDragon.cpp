/*
 * Shows the dragons that are at home and alive as a horizontal strip and lets the player choose
 * one for the march. The strip works on copies, while the selection itself stands in the
 * controller's map. A tap in a cell tells the controller and posts reloadTableView; the strip
 * observes that notice, copies the free dragons again and puts the selected one at the front.
 * Because of the copies, a changed record shows only after such a notice.
 */
#include "view/popup/army/BattleViewOfDragon.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/TrainDragonController.h"
#include "engine/base/ValueDict.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"

#include <algorithm>

namespace
{
constexpr Size stripSize = {630, 148};

// Returned by reference, so that a change made through it reaches the controller's own records.
std::map<std::string, TrainDragonInfo>& allDragons()
{
    return TrainDragonController::getInstance()->m_dragonMap;
}

bool isFree(const TrainDragonInfo& dragon)
{
    return !dragon.marching && !dragon.dead;
}

// Energy equal to the cost is enough: at a cost of 20, a dragon with 20 may go and one with 19 may
// not.
bool isTooTired(const TrainDragonInfo& dragon)
{
    return dragon.energy < rowOf("energy_consume")->getInt("num");
}

// The bar is scaled by the share, so 30 of 120 gives 0.25. A maximum of zero gives an empty bar
// instead of a division by zero.
void showShare(const Bound<CCLabelQJ>& label, const Bound<NineSprite>& bar, int value, int most)
{
    label->setString(std::to_string(value) + "/" + std::to_string(most));
    bar->setScaleX(most == 0 ? 0 : static_cast<float>(value) / static_cast<float>(most));
}
} // namespace

// A dragon

DragonCell* DragonCell::create(const TrainDragonInfo& info, int index)
{
    return createWith<DragonCell>(&DragonCell::init, info, index);
}

bool DragonCell::init(const TrainDragonInfo& info, int index)
{
    // The layout has to be loaded first, since it binds the labels and bars that updateCell()
    // fills.
    CCBLoadFile("March2dragon", this, this);
    updateCell(info, index);
    m_tipLabel->setString(localText("180032"));
    // The touch is not swallowed, so the list beneath can still scroll when a drag starts on a
    // cell.
    touchesOnStage(this, 2, Swallow::no);
    return true;
}

bool DragonCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameLabel, m_hpText, m_energyText, m_levelText, m_tipLabel, m_picNode, m_selectTouchNode,
                 m_hpBar, m_energyBar, m_leftSp, m_rightSp, m_battleSpr, m_restSpr, m_selectSpr);
}

void DragonCell::updateCell(const TrainDragonInfo& info, int index)
{
    m_dragonInfo = info;
    showShare(m_hpText, m_hpBar, info.forces, info.limit_forces);
    showShare(m_energyText, m_energyBar, info.energy, info.limit_energy);
    m_levelText->setString(std::to_string(info.level));
    showSelection();
    // The arrows tell whether there is a neighbour. With three free dragons, index 0 shows the
    // right one, index 1 both and index 2 the left one.
    m_leftSp->setVisible(index > 0);
    m_rightSp->setVisible(index < BattleViewOfDragon::countFreeDragons() - 1);
    showPortrait();
}

void DragonCell::showSelection()
{
    // A dragon that has grown too tired loses its selection in the controller's record too, not
    // just on screen. The record is looked up with find(), as it may be gone while this cell still
    // holds its copy.
    const auto record = allDragons().find(m_dragonInfo.uuid);
    if (record != allDragons().end() && isTooTired(record->second))
        record->second.selected = false;
    m_isSelected = m_dragonInfo.selected && !isTooTired(m_dragonInfo);
    m_selectSpr->setVisible(m_isSelected);
    m_battleSpr->setVisible(m_isSelected);
    m_restSpr->setVisible(!m_isSelected);
}

void DragonCell::showPortrait()
{
    const ValueDict* kind = rowOf("dragon_" + std::to_string(m_dragonInfo.itemid));
    m_nameLabel->setString(localText(kind->getText("name")));

    // Shapes count from 1: with portraits "a|b|c", shape 2 picks "b". The range is tested before
    // the access, so a shape outside it never reads past the list.
    const int shape = rowOf("exp_" + std::to_string(m_dragonInfo.level))->getInt("shape");
    const auto portraits = CCCommonUtils::splitString(kind->getText("portrait"), "|");
    const std::string portrait = shape >= 1 && shape <= std::ssize(portraits) ? portraits[shape - 1] : "";
    // Cells are reused, so the portrait of the previous dragon has to go first.
    m_picNode->removeAllChildren();
    m_picNode->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(portrait + ".png"), 100));
}

bool DragonCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_selectTouchNode, touch);
}

void DragonCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The finger must lift inside the box without having travelled, so scrolling the strip selects
    // nothing.
    if (!isTap(touch, 10) || !isTouchInside(m_selectTouchNode, touch))
        return;
    // Tiredness only stops a dragon from being chosen; one that is already selected can still be
    // put back.
    if (!m_isSelected && isTooTired(m_dragonInfo))
        return hint("180033");
    m_isSelected = !m_isSelected;
    // An empty id means that no dragon goes. The notice is posted last, because it makes the strip
    // refill its cells, perhaps this one too.
    TrainDragonController::getInstance()->select(m_isSelected ? m_dragonInfo.uuid : "");
    post(TrainDragonController::reloadTableView);
}

// The strip

BattleViewOfDragon* BattleViewOfDragon::create()
{
    return createWith<BattleViewOfDragon>(&BattleViewOfDragon::init);
}

// Uses the same test as setSelectPosition(), so the count agrees with the strip's length and the
// arrows end at the right cell.
int BattleViewOfDragon::countFreeDragons()
{
    return static_cast<int>(
        std::ranges::count_if(allDragons(), [](const auto& entry) { return isFree(entry.second); }));
}

bool BattleViewOfDragon::init()
{
    setContentSize(stripSize);
    m_tableView = ListView::in(
        this, stripSize, [this] { return m_dragons.size(); }, [this](int i) { return tableCellAtIndex(i); });
    m_tableView->setDirection(ScrollDirection::horizontal);
    m_tableView->setTouchPriority(1);
    // The first filling is called by hand, after the list exists; the observer answers only later
    // notices.
    updateInfo(nullptr);
    observeOnStage(this, TrainDragonController::reloadTableView, &BattleViewOfDragon::updateInfo);
    return true;
}

TableViewCell* BattleViewOfDragon::tableCellAtIndex(int index)
{
    // An empty queue gives null, and a new cell is made; otherwise the old one takes over the new
    // dragon and index.
    auto* reused = dynamic_cast<DragonCell*>(m_tableView->dequeueCell());
    if (!reused)
        return DragonCell::create(m_dragons[index], index);
    reused->updateCell(m_dragons[index], index);
    return reused;
}

void BattleViewOfDragon::updateInfo(RefObject* /*sender*/)
{
    // Copied before setSelectPosition() empties the vector, to find out afterwards whether the
    // front has changed.
    const std::string first = m_dragons.empty() ? "" : m_dragons.front().uuid;
    setSelectPosition();
    // The chosen one shows at the front; other news leave the strip where the player has drawn it.
    if (!m_dragons.empty() && m_dragons.front().uuid == first)
        m_tableView->reloadAtSameOffset();
    else
        m_tableView->reloadData();
}

void BattleViewOfDragon::setSelectPosition()
{
    m_dragons.clear();
    for (const auto& [uuid, dragon] : allDragons())
    {
        if (!isFree(dragon))
            continue;
        LOG_INFO("uuid = %s", uuid.c_str());
        m_dragons.push_back(dragon);
    }
    // Swaps rather than shifts: from A, B, C with C selected the strip becomes C, B, A. Without a
    // selection the map's order stays.
    const auto selected = std::ranges::find(m_dragons, true, &TrainDragonInfo::selected);
    if (selected != m_dragons.end())
        std::iter_swap(m_dragons.begin(), selected);
}
