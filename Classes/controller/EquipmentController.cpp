/*
 * Loads the equipment kinds from the "equipment" rows and answers for the pieces that the player
 * owns. Pieces are kept as uuid to kind id in two maps, worn and bag; retInitData fills both,
 * addEquip extends the bag, and the queries turn ids into records through getKind or getPiece.
 * MakeEffectValue derives its totals from the worn map and has to run again when that map changes.
 * The forging part filters m_forgeEquipIds, marks what can be made, and works out colour chances
 * from the tables that retInitConf reads.
 */
#include "controller/EquipmentController.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "Ext/OnlyOne.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/QueueController.h"
#include "controller/ToolController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/files/UserDefaults.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "model/QueueInfo.h"
#include "view/popup/hud/UIComponent.h"

#include <algorithm>
#include <array>
#include <numeric>
#include <tuple>

// The kinds of equipment and the player's pieces: who finds them, and what they give.

static OnlyOne<EquipmentController> instance;
static constexpr int colours = 6;
static constexpr int any = -1;

template <class Key, class Value>
static Value valueOf(const std::map<Key, Value>& values, const Key& key, Value fallback = {})
{
    const auto found = values.find(key);
    return found == values.end() ? fallback : found->second;
}

EquipmentController::EquipmentController()
{
    for (ValueDict* row : rowsOf("equipment"))
    {
        const int id = row->getInt("id");
        m_equipInfos[id] = EquipmentInfo(row);
        if (m_equipInfos[id].color == colours - 1)
            m_forgeEquipIds.push_back(id);
    }
    LOG_INFO("init equipment xml");
}

EquipmentController* EquipmentController::getInstance()
{
    return instance.get([] { return new EquipmentController; });
}

void EquipmentController::purgeData()
{
    instance.end();
}

// What the player has

void EquipmentController::retInitData(ValueDict* data)
{
    m_wornEquips.clear();
    m_bagEquips.clear();
    for (const ValueDict* piece : data->records("equip"))
    {
        const std::string uuid = piece->getText("uuid");
        const int id = piece->getInt("itemId");
        (piece->getInt("on") == 1 ? m_wornEquips : m_bagEquips)[uuid] = id;
        if (getKind(id).site != EquipmentInfo::crystalSite)
            continue;
        // The record starts as a copy of the kind, so that setLongProperty changes this one piece
        // and leaves m_equipInfos as it is.
        m_longEquipInfos[uuid] = getKind(id);
        m_longEquipInfos[uuid].setLongProperty(piece->getText("extraProperty"));
    }
    // Runs last, because it reads the finished worn map and, through getPiece, the records of the
    // crystal gear.
    MakeEffectValue();
}

static void readByColour(const std::string& list, std::map<int, float>& values)
{
    const std::vector<std::string> fields = CCCommonUtils::splitString(list, "|");
    // A list with another number of fields is ignored whole, and the values read before stay.
    if (fields.size() != colours)
        return;
    for (int colour = 0; colour < colours; ++colour)
        values[colour] = static_cast<float>(realOf(fields[colour]));
}

void EquipmentController::retInitConf(ValueDict* config)
{
    readByColour(config->getText("k2"), m_upColorPro);
    readByColour(config->getText("k9"), m_rankBonus);
    for (const auto& [level, weight] : exactPairsOf(config->getText("k10")))
        m_levelWeight[level] = weight;
}

void EquipmentController::addEquip(ValueArray* pieces)
{
    for (const ValueDict* piece : recordsOf(pieces))
        m_bagEquips[piece->getText("uuid")] = piece->getInt("itemId");
}

const EquipmentInfo& EquipmentController::getKind(int id) const
{
    static const EquipmentInfo none;
    const auto found = m_equipInfos.find(id);
    return found == m_equipInfos.end() ? none : found->second;
}

const EquipmentInfo& EquipmentController::getPiece(const std::string& uuid) const
{
    // The bag is asked first, then the worn pieces; 0 means that neither knows the uuid. A record
    // still held in m_longEquipInfos is then passed over, so a piece that has gone yields the kind
    // record of id 0.
    const int id = valueOf(m_bagEquips, uuid, valueOf(m_wornEquips, uuid));
    const auto own = m_longEquipInfos.find(uuid);
    return id != 0 && own != m_longEquipInfos.end() ? own->second : getKind(id);
}

void EquipmentController::MakeEffectValue()
{
    m_effectValues.clear();
    for (const auto& [uuid, id] : m_wornEquips)
    {
        const EquipmentInfo& piece = getPiece(uuid);
        // The two maps share their index: the number at an index is added to each effect listed
        // there. With effects 50 and 51 at index 1 and the number 5, both totals grow by 5. An
        // index without a positive number adds nothing.
        for (const auto& [index, effects] : piece.paraMap)
            if (const float value = valueOf(piece.numMap, index); value > 0)
                for (const float effect : effects)
                    m_effectValues[static_cast<int>(effect)] += value;
    }
}

void EquipmentController::showPowerChangeEff(const std::string& oldUuid, const std::string& newUuid)
{
    if (oldUuid.empty() && newUuid.empty())
        return;
    // Relies on the move being done: the new piece is looked up among the worn, the old one in the
    // bag. Called earlier, both lookups would miss. A piece of power 300 in place of one of 120
    // gives +180.
    const double change =
        getKind(valueOf(m_wornEquips, newUuid)).power - getKind(valueOf(m_bagEquips, oldUuid)).power;
    player().equipPower += change;
    UIComponent::getInstance()->setUserData();
    post(powerEffectShow, BoxedDouble::create(change));
}

// The orders of the lists

bool compareSelMember(int id1, int id2)
{
    const EquipmentInfo& a = EquipmentController::getInstance()->getKind(id1);
    const EquipmentInfo& b = EquipmentController::getInstance()->getKind(id2);
    return std::tie(a.level, a.site) > std::tie(b.level, b.site);
}

// Compared from left to right, so being real outweighs level, and level outweighs colour.
static std::tuple<bool, int, int> worthOf(const std::string& uuid)
{
    const EquipmentInfo& piece = EquipmentController::getInstance()->getPiece(uuid);
    return {piece.isReal(), piece.level, piece.color};
}

bool compareTakeMember(const std::string& uuid1, const std::string& uuid2)
{
    return worthOf(uuid1) > worthOf(uuid2);
}

bool compareEquipMember(const std::string& uuid1, const std::string& uuid2)
{
    return worthOf(uuid1) < worthOf(uuid2);
}

// Pieces of the bag

template <class Fits>
std::vector<std::string> EquipmentController::findInBag(const Fits& fits) const
{
    std::vector<std::string> uuids;
    // Pieces of an unknown kind are left out, since the empty record from getKind could otherwise
    // pass a test by its default values.
    for (const auto& [uuid, id] : m_bagEquips)
        if (m_equipInfos.contains(id) && fits(getKind(id)))
            uuids.push_back(uuid);
    return uuids;
}

std::vector<std::string> EquipmentController::FindEquipmentsByType(int site) const
{
    auto uuids = findInBag([=](const EquipmentInfo& kind) { return kind.site == site; });
    std::ranges::stable_sort(uuids, compareTakeMember);
    return uuids;
}

std::vector<std::string> EquipmentController::FindEquipmentsByLv(int level1, int level2) const
{
    auto uuids =
        findInBag([=](const EquipmentInfo& kind) { return kind.level == level1 || kind.level == level2; });
    std::ranges::stable_sort(uuids, compareEquipMember);
    return uuids;
}

bool EquipmentController::IsHaveEquipByLv(int level1, int level2) const
{
    return !findInBag([=](const EquipmentInfo& kind) { return kind.level == level1 || kind.level == level2; })
                .empty();
}

bool EquipmentController::IsExsitEquipBySite(int site) const
{
    return !findInBag([=](const EquipmentInfo& kind) { return kind.site == site; }).empty();
}

bool EquipmentController::IsExsitRealEquipBySite(int site) const
{
    return !findInBag([=](const EquipmentInfo& kind) { return kind.site == site && kind.isReal(); }).empty();
}

std::string EquipmentController::FindOnEquipBySite(int site) const
{
    for (const auto& [uuid, id] : m_wornEquips)
        if (getKind(id).site == site)
            return uuid;
    return {};
}

// Forging

std::vector<int> EquipmentController::SelEquipmentsByType(int site, int mateId) const
{
    std::vector<int> ids;
    // Without a site and a material the result is empty, not the whole list.
    if (site == any && mateId == any)
        return ids;
    for (const int id : m_forgeEquipIds)
    {
        const EquipmentInfo& kind = getKind(id);
        if ((site == any || kind.site == site) && (mateId == any || kind.mateMap.contains(mateId)))
            ids.push_back(id);
    }
    std::ranges::stable_sort(ids, compareSelMember);
    return ids;
}

bool EquipmentController::CheckSelEquipMate(int site, int mateId)
{
    std::map<int, int> owned;
    const auto isOwned = [&](const std::pair<const int, int>& need)
    {
        const auto [count, isNew] = owned.try_emplace(need.first);
        if (isNew)
            count->second = ToolController::getInstance()->getMateCntByType(need.first);
        return count->second >= need.second;
    };
    bool canMakeAny = false;
    for (const int id : SelEquipmentsByType(site, mateId))
    {
        EquipmentInfo& kind = m_equipInfos[id];
        // A kind without son_equipment needs no base. Otherwise the bag must hold a piece of the
        // level in son_equipment or of the kind's own level.
        const bool hasBase = kind.son_equipment <= 0 || IsHaveEquipByLv(kind.son_equipment, kind.level);
        kind.canMake = hasBase && std::ranges::all_of(kind.mateMap, isOwned);
        // There is no early exit after a success, because the remaining kinds need their canMake
        // set too.
        canMakeAny = canMakeAny || kind.canMake;
    }
    return canMakeAny;
}

std::vector<float> EquipmentController::MakeEquipmentPro(const std::string& base,
                                                         const std::string& /*other*/,
                                                         const std::vector<int>& tools, bool baseIsUuid) const
{
    std::array<int, colours> counts{};
    const auto count = [&](int colour, int weight)
    {
        if (colour >= 0 && colour < colours)
            counts[colour] += weight;
    };
    // A uuid that is not in the bag counts for nothing, and this test also keeps at() from
    // throwing. A level without a weight counts as one material.
    if (!base.empty() && (!baseIsUuid || m_bagEquips.contains(base)))
    {
        const EquipmentInfo& kind = getKind(baseIsUuid ? m_bagEquips.at(base) : wholeOf(base));
        count(kind.color, valueOf(m_levelWeight, kind.level, 1));
    }
    for (const int id : tools)
        count(toolOf(id).color, 1);

    // The colours above all that go in keep their fixed chance.
    std::vector<float> odds(colours);
    float remaining = 100;
    int top = colours - 1;
    // Stops at the highest colour that went in. If that is colour 2, then colours 5, 4 and 3 take
    // their values from m_upColorPro off the 100.
    for (; top >= 0 && counts[top] < 1; --top)
    {
        odds[top] = valueOf(m_upColorPro, top);
        remaining -= odds[top];
    }
    // Nothing went in, so no colour can share the rest and only the fixed chances come back.
    if (top < 0)
        return odds;
    int low = 0;
    while (counts[low] < 1)
        ++low;

    // The others share the rest by weight, to two decimals; the lowest takes what the cutting leaves.
    std::array<float, colours> weights{};
    float bonus = 0;
    float total = 0;
    for (int colour = top; colour >= 0; --colour)
    {
        // The bonus is a running sum from the top down, and it multiplies all that went in up to
        // the colour. With one piece of colour 2, three of colour 1 and a rank bonus of 0.5 at 1
        // alone, colour 2 weighs 1 + 4 * 0 = 1 and colour 1 weighs 3 + 3 * 0.5 = 4.5.
        bonus += valueOf(m_rankBonus, top - colour);
        const int upToIt = std::accumulate(counts.begin(), counts.begin() + colour + 1, 0);
        weights[colour] = static_cast<float>(counts[colour]) + static_cast<float>(upToIt) * bonus;
        total += weights[colour];
    }
    // Starts with the whole rest and gives up each share below, so that cutting decimals loses
    // nothing. In the example above, with 94 remaining, colour 2 gets 94 * 1 / 5.5, cut to 17.09,
    // and colour 1 keeps 76.91.
    odds[low] = remaining;
    for (int colour = top; colour > low; --colour)
    {
        odds[colour] = static_cast<float>(integerOf(remaining * 100.0 * weights[colour] / total) / 100.0);
        odds[low] -= odds[colour];
    }
    return odds;
}

bool EquipmentController::isShowEquipTips(int site)
{
    if (QueueController::getInstance()->getMinTimeQidByType(QueueInfo::forging) != QueueController::noQueue)
        return false;
    if (site != any)
        return wantsFirstPiece(site);
    for (int each = 0; each < EquipmentInfo::crystalSite; ++each)
        if (wantsFirstPiece(each))
            return true;
    return false;
}

/** The player has never had a piece for the site, and could forge one now. */
bool EquipmentController::wantsFirstPiece(int site)
{
    const auto isFirstPiece = [=](const EquipmentInfo& kind)
    { return kind.site == site && kind.level == 1 && kind.isReal(); };
    // A piece counts as had when it is worn now, noted in the user defaults, or a first piece in
    // the bag.
    if (!FindOnEquipBySite(site).empty() ||
        UserDefaults::shared()->getBool("user_had_equip_" + std::to_string(site)) ||
        !findInBag(isFirstPiece).empty() ||
        FunBuildController::getInstance()->getMaxLvBuildByType(FunBuildController::forge) <= 0)
        return false;
    // Has to come before the search, which reads the canMake flags that this call sets for the
    // same site.
    CheckSelEquipMate(site, any);
    return std::ranges::any_of(SelEquipmentsByType(site, any),
                               [&](int id) { return isFirstPiece(getKind(id)) && getKind(id).canMake; });
}

std::string EquipmentController::GetColorStr(int color) const
{
    return color >= 0 && color <= 6 ? localText(std::to_string(119043 + color)) : "";
}

std::string EquipmentController::GetMateNameById(int mateId) const
{
    // Material ids go in tens while their texts lie one apart: firstMaterial + 30 gives text
    // 119287. Ids between the tens get an empty name.
    if (mateId < ItemId::firstMaterial || mateId > ItemId::lastMaterial || mateId % 10 != 0)
        return {};
    return localText(std::to_string(119284 + (mateId - ItemId::firstMaterial) / 10));
}
