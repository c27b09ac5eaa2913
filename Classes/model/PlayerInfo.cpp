/*
 * Keeps a player's card up to date and turns it into what the screens show. `updateInfo` copies
 * the server's keys, replaces the generals through `parseGenerals` and refreshes the VIP effects
 * when the own player's points rise. It takes the power total before and after, so that a display
 * can count from one to the other. VIP effects go to the shared `GlobalData`, not to this object.
 * The remaining functions only read: profile figures by key, portrait names, and flags, whose id
 * is their place in one fixed list.
 */
#include "model/PlayerInfo.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCRapidXMLParser.h"
#include "Ext/Everyday.h"
#include "Ext/NumberLists.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "model/GeneralInfo.h"
#include "model/GlobalData.h"
#include "model/NameAndPortrait.h"
#include "view/popup/offers/VipUtil.h"

// Serves as image name and as text id, for flags without an entry or a translation.
static constexpr char neutralFlag[] = "UN";

/** The ids are stored and sent to the server: the order never changes. */
const std::vector<FlagData> PlayerInfo::flags = []
{
    // Two letters and the closing zero make three chars. A new code belongs at the end, since
    // inserting one would shift the ids behind it.
    static constexpr char codes[][3] = {
        "AF", "AL", "AM", "AO", "AR", "AT", "AU", "AZ", "BA", "BD", "BE", "BG", "BH", "BN", "BO", "BR", "BY",
        "CA", "CH", "CI", "CL", "CN", "CO", "CM", "CR", "CZ", "DE", "DK", "DO", "DZ", "EC", "EE", "EG", "ES",
        "FI", "FR", "GB", "GE", "GH", "GR", "GT", "HK", "HN", "HR", "HU", "ID", "IE", "IL", "IN", "IQ", "IR",
        "IT", "JO", "JP", "KE", "KG", "KH", "KR", "KW", "KZ", "LA", "LB", "LI", "LK", "LT", "LU", "LV", "MA",
        "MD", "MK", "MM", "MX", "MY", "MZ", "NG", "NL", "NO", "NP", "NZ", "OM", "PA", "PE", "PH", "PK", "PL",
        "PR", "PT", "PY", "QA", "RO", "RS", "RU", "SA", "SD", "SE", "SG", "SI", "SK", "SN", "SV", "SY", "TH",
        "TN", "TR", "TW", "TZ", "UA", "UN", "US", "AE", "UY", "UZ", "VE", "VN", "YE", "ZA"};
    std::vector<FlagData> list;
    // The size before the push becomes the id, so "AF" is 0 and "AL" is 1. `flagCode` relies on id
    // and position being equal.
    for (const char* code : codes)
        list.push_back({code, static_cast<int>(list.size())});
    return list;
}();

PlayerInfo::PlayerInfo() = default;
PlayerInfo::PlayerInfo(const PlayerInfo& other) = default;
PlayerInfo& PlayerInfo::operator=(const PlayerInfo& other) = default;
PlayerInfo::~PlayerInfo() = default;

void PlayerInfo::updateInfo(ValueDict* data)
{
    // Has to come before the reads, which change the parts of the total.
    powerBeforeUpdate = getTotalPower();

    data->read("serverName", serverName);
    data->read("serverId", serverId);
    data->read("sciencePower", sciencePower);
    data->read("battleLose", battleLose);
    data->read("armyDead", armyDead);
    data->read("armyPower", armyPower);
    data->read("fortPower", fortPower);
    data->read("armyCure", armyCure);
    data->read("battleWin", battleWin);
    data->read("playerPower", playerPower);
    data->read("armyKill", armyKill);
    data->read("buildingPower", buildingPower);
    data->read("equipPower", equipPower);
    data->read("defenseWin", defenseWin);
    data->read("heroPower", heroPower);
    data->read("attackLose", attackLose);
    data->read("detectNum", detectNum);
    data->read("cityDes", cityDes);
    data->read("attackWin", attackWin);
    data->read("questpower", questPower);
    data->read("name", name);
    data->read("uid", uid);
    // The read overwrites the old points, so they are kept for the comparison. `uid` is read
    // earlier, so that another player's card doesn't replace the own VIP effects.
    const int formerVipPoints = vipPoints;
    if (data->read("score", vipPoints) && vipPoints > formerVipPoints && uid == player().uid)
        updateVipEffect(false);
    data->read("vipEndTime", vipEndTime);
    data->read("power", power);
    data->read("isApplied", isApplied);
    data->read("rank", rank);
    data->read("gmFlag", gmFlag);
    data->read("pointId", pointId);
    data->read("invited", invited);
    // Second keys for the same two fields; where a card has both, these win because they are read
    // later.
    data->read("playerName", name);
    data->read("playerId", uid);
    data->read("exp", exp);
    data->read("maxExp", maxExp);
    data->read("level", level);
    data->read("mainCityLv", mainCityLv);
    data->read("pic", pic);
    data->read("regCountry", regCountry);
    // Runs without a "pic" in the data too, so after an update `pic` is never empty or "0".
    pic = portraitOrDefault(pic);

    if (ValueArray* entries = data->getArray("userGenerals"))
    {
        // `parseGenerals` ignores an empty list, so the old generals are dropped here. A card with
        // an empty "userGenerals" ends up with none, and one without the key keeps what was there.
        generals = ValueArray::create();
        parseGenerals(entries);
    }
    data->read("picVer", picVer);
    data->read("lastUpdateTime", lastUpdateTime);
    data->read("officer", officer);
    data->read("showEquip", showEquip);
    data->read("banTime", picBanTime);
    data->read("nextUpdateTime", nextPicChangeTime);
    data->read("banCount", picBanCount);
    data->read("flag", flag);

    // A card without this list is one of a player who wears nothing.
    equipIds.clear();
    for (const ValueDict* equip : data->records("equip"))
        equipIds.push_back(equip->getInt("itemId"));

    powerAfterUpdate = getTotalPower();
}

void PlayerInfo::parseGenerals(ValueArray* entries)
{
    if (!entries || entries->count() == 0)
        return;
    generals = ValueArray::create();
    for (ValueDict* entry : recordsOf(entries))
    {
        auto* general = new GeneralInfo(entry);
        // The array retains the general, so the reference that came from `new` is given up
        // afterwards; otherwise the object would outlive the list.
        generals->add(general);
        general->release();
    }
}

// Writes to the shared `GlobalData` from this object's points, so it is meant for the own player
// only.
void PlayerInfo::updateVipEffect(bool loadLevelTable)
{
    GlobalData* global = GlobalData::shared();
    // Cleared first, so that nothing of the former level remains, even when the new one has no row
    // or no effects.
    global->vipEffects.clear();
    // Level 1 has its row at the offset itself, level 3 at the offset plus 2.
    const int id = VipUtil::getVipLevel(vipPoints) + VipConstants::VIP_DATA_ID_OFFSET - 1;
    const ValueDict* level = LocalController::shared()->DBXMLManager()->findObject(std::to_string(id));
    std::string effects;
    if (level && level->read("effect", effects))
    {
        LOG_INFO("vipPoint = %d,  effectStr = %s", vipPoints, effects.c_str());
        for (const auto& [number, value] : exactPairsOf(effects))
        {
            LOG_INFO("effectid = %d,effectValue = %d", number, value);
            global->vipEffects[number] = value;
        }
    }
    if (loadLevelTable)
        for (ValueDict* row : rowsOf("vip"))
            global->vipLevelData[row->getInt("id")] = row;
}

double PlayerInfo::getTotalPower() const
{
    // Adds the eight stored parts and never goes below 0. The server's own figure in `power` plays
    // no part.
    return std::max(0.0, buildingPower + sciencePower + armyPower + fortPower + questPower + playerPower +
                             heroPower + equipPower);
}

int PlayerInfo::getAttributeByKey(const std::string& key) const
{
    static constexpr struct
    {
        const char* key;
        int PlayerInfo::*count;
    } counts[] = {
        {"war_win", &PlayerInfo::battleWin},      {"war_lose", &PlayerInfo::battleLose},
        {"attack_win", &PlayerInfo::attackWin},   {"attack_lose", &PlayerInfo::attackLose},
        {"defense_win", &PlayerInfo::defenseWin}, {"scout_num", &PlayerInfo::detectNum},
        {"kill_troops", &PlayerInfo::armyKill},   {"loss_troops", &PlayerInfo::armyDead},
        {"heal_troops", &PlayerInfo::armyCure},
    };
    static constexpr struct
    {
        const char* key;
        double PlayerInfo::*power;
    } powers[] = {
        {"power_lord", &PlayerInfo::playerPower},    {"power_troops", &PlayerInfo::armyPower},
        {"power_build", &PlayerInfo::buildingPower}, {"power_science", &PlayerInfo::sciencePower},
        {"power_trap", &PlayerInfo::fortPower},      {"power_equip", &PlayerInfo::equipPower},
    };
    for (const auto& [name, count] : counts)
        if (key == name)
            return this->*count;
    // Grows while the key is sought, so it is complete only when no single power matched;
    // "power_sum" is therefore tested after the loop. It covers the six parts of the table above,
    // whereas `getTotalPower` also counts quests and heroes.
    double sum = 0;
    for (const auto& [name, part] : powers)
    {
        if (key == name)
            return static_cast<int>(integerOf(this->*part));
        sum += this->*part;
    }
    if (key == "power_sum")
        return static_cast<int>(integerOf(sum));
    if (key == "win_rate")
    {
        // The wider type keeps the sum and the product from overflowing. Percentages are cut, not
        // rounded: 2 wins and 1 defeat give 200 / 3 = 66. Without battles the rate is 0, which
        // avoids a division by zero.
        const long long battles = static_cast<long long>(battleWin) + battleLose;
        return battles ? static_cast<int>(battleWin * 100LL / battles) : 0;
    }
    return -1;
}

std::string PlayerInfo::getPic() const
{
    // The default is applied again here, because `pic` is empty until it is first set.
    return portraitOrDefault(pic) + ".png";
}

std::string PlayerInfo::getBodyPic() const
{
    return portraitOrDefault(pic) + "_middle.png";
}

bool PlayerInfo::isUseCustomPic() const
{
    return CCCommonUtils::isUseCustomPic(picVer);
}

std::string PlayerInfo::getCustomPicUrl() const
{
    return CCCommonUtils::getCustomPicUrl(uid, picVer);
}

static std::string flagCode(int id)
{
    // Ids may come from the server or be the initial -1, so both ends are checked before indexing.
    return id >= 0 && id < static_cast<int>(PlayerInfo::flags.size()) ? PlayerInfo::flags[id].code
                                                                      : neutralFlag;
}

std::string PlayerInfo::getFlagIconById(int id) const
{
    return flagCode(id) + ".png";
}

std::string PlayerInfo::getFlagNameById(int id) const
{
    const std::string name = localText(flagCode(id));
    // A code without a translation falls back to the neutral flag's name, though its icon still
    // follows the code.
    return name.empty() ? localText(neutralFlag) : name;
}

int PlayerInfo::getFlagIdByIndex(int index) const
{
    // An index out of range gives -1, which the icon and name functions show as the neutral flag.
    return index >= 0 && index < getFlagCount() ? flags[index].id : -1;
}
