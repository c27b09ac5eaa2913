// What fills a march at one touch: the quick choice, the drill grounds and the saved formations.
#include "Ext/Everyday.h"
#include "view/popup/army/BattleView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/TroopsController.h"
#include "controller/WorldController.h"
#include "controller/WorldTaskController.h"
#include "engine/base/BoxedValue.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "model/SavedFormation.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/army/MarchChoice.h"
#include "view/popup/army/SoldierCell.h"
#include "view/shapes/ListView.h"

#include <algorithm>
#include <cmath>

namespace
{
// Both ends belong to the range, so it covers five positions.
constexpr int firstDrillPosition = 21;
constexpr int lastDrillPosition = 25;

void warn(const char* textId)
{
    CCCommonUtils::flyText(localText(textId), {255, 0, 0}, 0.5f);
}

// Entries follow the order of buildingMap and leave no gap: if position 22 is locked, it is simply
// missing, and the later grounds move up. An index into this vector is therefore not an offset
// from position 21.
std::vector<int> getOpenDrillPositions()
{
    std::vector<int> positions;
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
        if (building.pos >= firstDrillPosition && building.pos <= lastDrillPosition && building.isUnlocked)
            positions.push_back(building.pos);
    return positions;
}
} // namespace

// The quick choice

void BattleView::onClickQuickBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // Works as a toggle on the carried load: any load clears the choice, none fills it. A caller
    // that wants a fresh filling must call unselectAll() first.
    if (m_soldierIds.empty())
        return;
    TroopsController* troops = TroopsController::getInstance();
    if (integerOf(troops->totalLoad) != 0)
        unselectAll();
    else
        selectAll();
    // The arrival time and the rows are updated after the choice, as both depend on it.
    troops->changeArrTime();
    refreshRows();
}

void BattleView::unselectAll()
{
    for (const std::string& id : m_soldierIds)
        MarchChoice::choose(id, 0, m_drillUuid);
}

/** The best soldiers first, and no more than empty the field or dig the treasure. */
void BattleView::selectAll()
{
    TroopsController* troops = TroopsController::getInstance();
    const int capacity = MarchChoice::getCapacity(m_marchKind, m_limitNum);
    // The loop below counts from zero and measures totalLoad as it goes, so an earlier choice has
    // to be gone before it starts.
    unselectAll();
    const std::optional<int> units = getUnitsToFetch();
    std::optional<int> minimum;
    if (isTreasureTarget())
        minimum =
            WorldTaskController::getInstance()->getMarchMinNumByCityIndex(static_cast<int>(m_targetIndex));

    int chosen = 0;
    for (const std::string& id : m_soldierIds)
    {
        // Takes the whole kind or whatever room is left. With a capacity of 1000, and 700 and 500
        // soldiers free, the first kind gives 700, the second min(500, 300) = 300, and the loop
        // ends.
        int count = std::min(troops->freeAtStart[id], capacity - chosen);
        if (units)
            count = limitToField(id, count, *units);
        // A treasure gets no more than its minimum: for 100 soldiers, with 60 and 80 free, the
        // kinds give 60 and 40.
        if (minimum && chosen < *minimum)
            count = std::min(count, *minimum - chosen);
        MarchChoice::choose(id, count, m_drillUuid);
        chosen += count;
        // Read after choose(), so that the load includes this kind. The factor 1LL makes the
        // product a long long, which large fields could otherwise overflow.
        const bool emptiesField = units && integerOf(troops->totalLoad) > 1LL * *units * getUnitLoad();
        if (chosen >= capacity || (minimum && chosen >= *minimum) || emptiesField)
            break;
    }
    tellGuide("ED_quick");
}

/** None for what is no field, and for one that may have to be fought for. */
std::optional<int> BattleView::getUnitsToFetch() const
{
    constexpr int spareUnits = 3;
    if (!isTarget(WorldCityType::resource))
        return std::nullopt;
    // Any march that ends at the field, in whatever state, lifts the limit, and selectAll() then
    // fills up to the capacity.
    for (const auto& [uuid, other] : WorldController::getInstance()->marchInfo)
        if (other.endPointIndex == static_cast<int>(m_targetIndex))
            return std::nullopt;
    // A field with 1000 units left asks for soldiers to carry 1003.
    return findTarget()->resourceAmount + spareUnits;
}

/** Of that many more soldiers, those whom the march needs to carry the units. */
int BattleView::limitToField(const std::string& soldierId, int count, int units) const
{
    // A kind without a record has no known load, so its count is returned unchanged.
    ArmyInfo* soldiers = ArmyController::findSoldiers(soldierId);
    if (!soldiers)
        return count;
    const TroopsController* troops = TroopsController::getInstance();
    const double each = ArmyController::getInstance()->getLoad(soldiers, !troops->generalsToSend.empty(), 1);
    // A load of zero or less leaves here, which also keeps the division below from dividing by
    // zero. So does a kind that fits as a whole.
    if (each <= 0 || integerOf(troops->totalLoad + count * each) / getUnitLoad() <= units)
        return count;
    // If a unit weighs 10, 100 units are wanted, the load is 400 and each soldier carries 7, then
    // 600 is missing. 600 / 7 is 85.7, and rounding up gives 86 soldiers; 85 would leave a little
    // behind.
    const double missing = static_cast<double>(units) * getUnitLoad() - troops->totalLoad;
    return static_cast<int>(std::min<double>(count, std::ceil(missing / each)));
}

void BattleView::refreshRows()
{
    // Rows that have no cell on show give null and are passed over.
    for (int i = 0; i < static_cast<int>(m_soldierIds.size()); ++i)
        if (auto* row = dynamic_cast<SoldierCell*>(m_tableView->shownCell(i)))
            row->refresh();
}

// The drill grounds

void BattleView::updateCruMarchTroops(RefObject* /*object*/)
{
    // Answers news about the drill grounds while the popup is open. It must not disturb an order
    // under way or a choice that the player has made, yet has to move to another ground when his
    // own has gone out.
    m_drills = FunBuildController::getInstance()->getCurMarchDrillsInfo();
    // Cut to the number of slots, so that an index into m_drills is also valid for m_slots.
    m_drills.resize(std::min(m_drills.size(), m_slots.size()));
    // This hides every selection mark; the early return or chooseDrill() shows one again.
    showDrills();
    // Those go whom the player has ordered, from the ground that he chose; the first news bring him one.
    if (isBeingConfirmed() && !m_drillUuid.empty())
        return m_slots[m_selectedDrill].selected->setVisible(true);
    // Whoever has chosen soldiers, or none, keeps them, and the ground that he chose them for.
    const bool hasChosen = m_wasFilled || MarchChoice::getTotal() > 0;
    if (hasChosen && m_drillUuid.empty())
        m_drillUuid = GlobalData::shared()->troopEditKey; // the rows know it from his last march
    const auto isHis = [this](const CurDrillsInfo& drill) { return !drill.out && drill.uuid == m_drillUuid; };
    auto atHome = std::ranges::find_if(m_drills, isHis);
    const bool isHisOut = atHome == m_drills.end();
    // When his ground is out or no longer listed, the first one at home takes its place. If none
    // is at home, the ground and the choice stay as they are.
    if (isHisOut)
        atHome = std::ranges::find(m_drills, false, &CurDrillsInfo::out);
    if (atHome != m_drills.end())
        chooseDrill(static_cast<int>(atHome - m_drills.begin()));
    // Refills when nothing was ever chosen or when the march has moved to another ground. The
    // quick button is a toggle, so the choice is cleared first, or the click could empty it
    // instead of filling it.
    if (!hasChosen || (isHisOut && atHome != m_drills.end()))
    {
        unselectAll(); // each ground has its own capacity
        onClickQuickBtn(nullptr, 0);
    }
    // Once true it stays true, so a player who later sets all his soldiers to zero is not given a
    // new filling by the next news.
    m_wasFilled = m_wasFilled || MarchChoice::getTotal() > 0;
    updateLoadInfo(nullptr);
}

void BattleView::showDrills()
{
    // A slot shows one of three states: locked beyond the last drill, at home, or out with a text.
    // With three drills, the slots from index 3 on show the lock.
    const std::vector<int> positions = getOpenDrillPositions();
    for (size_t i = 0; i < m_slots.size(); ++i)
    {
        const DrillSlot& slot = m_slots[i];
        const bool isOpen = i < m_drills.size();
        const bool isOut = isOpen && m_drills[i].out;
        slot.normal->setVisible(isOpen && !isOut);
        slot.flag->setVisible(isOpen);
        slot.lock->setVisible(!isOpen);
        slot.march->setVisible(isOut);
        slot.selected->setVisible(false);
        // The i-th drill is paired with the i-th unlocked position; a drill without such a
        // position keeps its icon.
        if (isOpen && i < positions.size() && slot.flag)
            setDrillIcon(slot.flag, positions[i]);
        if (isOut)
            slot.march->setString(localText("7000020"));
    }
}

void BattleView::setDrillIcon(Sprite* sprite, int position)
{
    std::string icon = "empty.png";
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
    {
        if (building.pos != position)
            continue;
        // An effect counts up to and including its last second. After that the icon is asked for
        // with effect 0.
        const int effect = building.schoolEffectEndTime >= serverTime() ? building.schoolEffect : 0;
        icon = CCCommonUtils::getSchoolIconByType(effect, position, 0);
        break;
    }
    sprite->setDisplayFrame(CCLoadSprite::loadResource(icon));
}

void BattleView::chooseDrill(int index)
{
    // The old mark goes off before the new one comes on. In the reverse order, choosing the same
    // ground again would hide its mark.
    m_slots[m_selectedDrill].selected->setVisible(false);
    m_slots[index].selected->setVisible(true);
    m_selectedDrill = index;
    // The id goes to the view, to troopEditKey, from which updateCruMarchTroops() can take it
    // back, and to the map if there is one. All three have to name the same ground.
    m_drillUuid = GlobalData::shared()->troopEditKey = m_drills[index].uuid;
    if (WorldMapView* map = WorldMapView::instance())
        map->setuuid(m_drillUuid);
}

void BattleView::onButtonCallback(RefObject* sender, unsigned /*event*/)
{
    // Tags count from 1, so tag 1 means index 0. A sender that is no node gives -1 and is ignored,
    // as are a slot without a drill and a ground whose march is out.
    const auto* button = dynamic_cast<Node*>(sender);
    const int index = button ? button->getTag() - 1 : -1;
    if (index < 0 || index >= static_cast<int>(m_drills.size()) || m_drills[index].out)
        return;
    chooseDrill(index);
    // Fills directly, as the quick button's toggle would clear an existing choice.
    selectAll(); // each ground has its own capacity
    refreshRows();
    tellGuide("ED_queue2");
}

// The saved formations

void BattleView::onFormation1Click(RefObject* /*sender*/, unsigned /*event*/)
{
    applyFormation(1);
}

void BattleView::onFormation2Click(RefObject* /*sender*/, unsigned /*event*/)
{
    applyFormation(2);
}

void BattleView::applyFormation(int slot)
{
    const SavedFormation formation(slot);
    if (!formation.isSaved())
        return warn("103685");
    // It waits for a larger drill ground, or for a day with a larger march.
    if (formation.getTotal() > MarchChoice::getCapacity(m_marchKind, m_limitNum))
        return MarchChoice::showHint(localText("103693"));

    // The old choice goes only after the formation has passed both tests, so a refused one leaves
    // it untouched.
    unselectAll();
    const auto pairs = formation.getPairs();
    bool isShort = false;
    for (const auto& pair : pairs)
    {
        // An entry that could not be read ends the filling. Those before it stay chosen, and the
        // rows are redrawn to show them.
        if (!pair)
        {
            refreshRows();
            return warn("103686");
        }
        const std::string& id = pair->soldierId;
        // Soldiers already chosen are no longer among the free ones, so they are added back: 300
        // free and 200 chosen make 500.
        const int atHome = TroopsController::getInstance()->tmpFreeData[id] + MarchChoice::getChosen(id);
        isShort = isShort || atHome < pair->count;
        // If 500 were saved and 350 are there, 350 go and the player is told that some are
        // missing.
        MarchChoice::choose(id, std::min(pair->count, atHome), m_drillUuid);
    }
    updateInfo();
    if (pairs.empty())
        warn("103685");
    else if (isShort)
        warn("103697");
}
