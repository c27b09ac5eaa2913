/*
 * Keeps the state of the titans game and reckons blows at once, without waiting for the server.
 * Replies go through take(), which updates whatever their keys name: titan, player, friends or
 * awards. Each blow spends energy, lowers the titan's hp and adds both to running totals;
 * setupSince() compares these with an earlier copy to lay newer blows over an older reply. The
 * config has to be read before the first reply, since the titans, castle attacks and friends'
 * moduli come from it.
 */
#include "view/titans/QBTitansModel.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Net/command/TitansCommands.h"
#include "controller/LocalController.h"
#include "engine/base/Log.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/files/CCFileUtils.h"
#include "model/GlobalData.h"
#include "view/popup/offers/VipUtil.h"

#include <algorithm>
#include <cmath>

namespace
{
constexpr const char* table = "local/titans.xml";
constexpr int friendsForAutoKill = 5;

QBTitansModel* instance = nullptr;

std::pair<long, int> awardOf(const ValueDict* award)
{
    // The time arrives in milliseconds and is kept in seconds.
    return {static_cast<long>(award->getDouble("awardTime") / 1000), award->getInt("goldNum")};
}
} // namespace

void QBTitansFriendVO::setFriendliness(int value, float modulus, float hitModulus)
{
    friendliness = value;
    const float closeness = modulus > 0 ? modulus : 1;
    // Scales the attack in place, so that must be set before, and a second call would scale it
    // again. An attack of 10 with both moduli at 1.5 gives 22.5, rounded up to 23. A modulus of 0
    // or less counts as 1.
    attack = static_cast<int>(
        std::ceil(static_cast<float>(attack) * closeness * (hitModulus > 0 ? hitModulus : 1)));
}

QBTitansModel* QBTitansModel::shared()
{
    if (!instance)
        instance = new QBTitansModel();
    return instance;
}

void QBTitansModel::purge()
{
    // Pointers got from shared(), getPlayerVO() or getMosterVO() are invalid after this.
    delete std::exchange(instance, nullptr);
}

QBTitansModel::QBTitansModel() : m_titansEnabled(GlobalData::shared()->titansOn) {}

// What the server tells

void QBTitansModel::readConfig()
{
    if (m_configLoaded)
        return;
    if (!CCFileUtils::shared()->isFileExist(table))
    {
        LOG_WARN("[QBTitansModel] xml not found!");
        return;
    }
    // Set only once the file is there: a missing one is looked for again at the next call, while
    // one that was found is not read twice.
    m_configLoaded = true;
    m_config.read(CCFileUtils::shared()->readFile(table));
}

void QBTitansModel::setup(ValueDict* params)
{
    take(params);
    // Only a reply with the fight itself makes the blows so far count as known to the server.
    if (params->has("kt"))
        noteTold();
}

void QBTitansModel::take(ValueDict* params)
{
    if (params->has("kt"))
    {
        const ValueDict* game = params->dict("kt");
        const int energy = game->getInt("energy");
        setupMoster(game->getInt("current"), game->getInt("remainBlood"));
        setupPlayInfo(player().level, energy, player().getPic(), game->getInt("awardMoney"));
        m_isSartStatus = energy > 0 && game->getBool("isBegin");
        m_remainMoney = game->getInt("remainGold");
        LOG_INFO("cdTime = %d", game->getInt("cdEndTime"));
        setCdEndTime(game->getInt("cdEndTime"));
        m_isFirst = game->getInt("isFirst");
    }
    // An empty list changes nothing: the friends stay as they were. The same holds for the awards
    // below.
    if (const ValueArray* friends = params->getArray("ktf"); friends && friends->count() > 0)
        setupFriends(friends);
    params->read("ktfNums", m_ktfNums);
    takeGold(params, "gold");
    params->read("offlineReward", offlineReward);
    if (const ValueDict* award = params->getDict("record"))
        awardHistory.push_back(awardOf(award));
    if (const ValueArray* awards = params->getArray("records"); awards && awards->count() > 0)
        setupAwardsInfo(awards);
    params->read("atk", totalAttack);
    // Reckoned at every reply, from the values kept so far where this one lacks them.
    m_isAutoKill = m_isSartStatus && m_ktfNums >= friendsForAutoKill;
}

void QBTitansModel::setupSince(const Blows& told, ValueDict* params)
{
    if (!params->has("kt"))
        return take(params);
    const int level = m_currentLv;
    // Say the titan had 100 hp at the report and has lost 30 since. Its hp goes from 70 back to
    // 100, the reply is applied as if those blows had not happened, and then 30 is taken off
    // again. Energy is treated alike: 20 in the reply less 4 spent since leaves 16.
    const int struck = m_blows.damage - told.damage;
    const bool hasFallen = m_moster.hp == 0; // its end is on its way already
    m_moster.hp += struck;                   // the reply doesn't name an unhurt titan's
    take(params);
    m_player.energy = std::max(m_player.energy - (m_blows.energy - told.energy), 0);
    // The newer blows hit the old titan, so they don't count against one of another level. One
    // that had not fallen here keeps at least 1 hp, since no end of it has been reported; one that
    // had stays at 0 and is not reported twice.
    if (struck > 0 && m_currentLv == level)
        m_moster.hp = hasFallen ? 0 : std::max(m_moster.hp - struck, 1);
}

void QBTitansModel::setupPlayInfo(int castleLevel, int energy, const std::string& pic, int awardMoney)
{
    m_player.energy = energy;
    m_player.energyMax = m_config.getEnergyMax() + VipUtil::getCurVipValueByKey("titan");
    m_player.setCastleLv(castleLevel, m_config.getCastleAttack(castleLevel));
    m_player.pic = pic;
    m_awardMoney = awardMoney;
}

void QBTitansModel::setupMoster(int level, int hp)
{
    const int next = level < 1 || level > m_config.getLevelCount() ? 1 : level;
    // The same level keeps the titan as it stands, so a reply with hp below 0 doesn't undo the
    // damage.
    if (next != m_currentLv)
    {
        m_currentLv = next;
        const QBTitansConfigVO* record = m_config.getLevelVO(m_currentLv);
        if (!record)
        {
            LOG_WARN("no titan of level %d", m_currentLv);
            return;
        }
        m_moster.setup(*record);
    }
    setupMosterHp(hp);
}

/**
 * A titan that the server has at 0 still stands: its end is told by the next level. Below 0 it is unhurt: one
 * that has fallen here stands again, as its end got lost.
 */
void QBTitansModel::setupMosterHp(int hp)
{
    if (hp >= 0)
        m_moster.hp = std::max(hp, 1);
    else if (m_moster.hp == 0)
        m_moster.hp = m_moster.config.hp;
}

void QBTitansModel::setupFriends(const ValueArray* friends)
{
    if (!friends)
        return;
    clearFriend();
    for (const ValueDict* person : recordsOf(friends))
    {
        QBTitansFriendVO& helper = m_friends.emplace_back();
        helper.pic = person->getText("pic") + ".png";
        helper.name = person->getText("name");
        const int castle = person->getInt("mainBuildingLevel");
        helper.setCastleLv(castle, m_config.getCastleAttack(castle));
        const int intimacy = person->getInt("intimacy");
        helper.setFriendliness(intimacy, m_config.getFriendlinessModulus(intimacy),
                               m_config.getFriendHitModulus());
    }
    std::ranges::sort(m_friends, std::greater(), &QBTitansFriendVO::getAttack);
}

void QBTitansModel::setupAwardsInfo(const ValueArray* awards)
{
    if (!awards)
        return;
    awardHistory.clear();
    for (const ValueDict* award : recordsOf(awards))
        awardHistory.push_back(awardOf(award));
    std::ranges::sort(awardHistory, std::greater(), &std::pair<long, int>::first);
}

void QBTitansModel::handleResponse(ValueDict* message)
{
    const ValueDict* params = message ? message->getDict("params") : nullptr;
    if (!params)
        return;
    if (const std::string error = params->getText("errorCode"); !error.empty())
    {
        CCCommonUtils::flyText(localText(error));
        return;
    }
    // The push names an amount to add, whereas "energy" within "kt" replaces the value.
    m_player.energy += params->getInt("energy");
    post(refreshEnergy);
}

// The fight

int QBTitansModel::attackMoster(bool manual)
{
    // A fallen titan takes no more blows until a reply sets up its hp again, so its end is sent
    // once.
    if (!m_titansEnabled || m_moster.hp <= 0)
        return 0;
    const int cost = m_config.getEnergyConsume();
    if (m_player.energy < cost)
    {
        // The status is off before the notice goes out, so whoever hears it finds the fight
        // stopped. This blow costs nothing.
        setIsSartStatus(false);
        (new QBTitansStopCommand(0, 0))->sendAndRelease();
        post(stopped);
        LOG_INFO("energy %d, a blow costs %d", m_player.energy, cost);
        return 0;
    }
    m_player.energy -= cost;
    m_blows.energy += cost;
    const int damage = getTotalAttack(manual);
    // Only what the titan had left counts: a blow of 50 at 30 hp adds 30. That lets setupSince()
    // restore the exact hp.
    m_blows.damage += std::min(damage, m_moster.hp);
    m_moster.hp = std::max(0, m_moster.hp - damage);
    if (m_moster.hp == 0)
        (new QBTitansLevelUPCommand(0, 0))->sendAndRelease();
    return damage;
}

int QBTitansModel::regainEnergy()
{
    // The limit is the config's own maximum, without the VIP addition that energyMax includes.
    if (m_player.energy >= m_config.getEnergyMax() || m_player.energy < 0)
        return 0;
    m_player.energy += m_config.getEnergyRegain();
    return m_config.getEnergyRegain();
}

void QBTitansModel::addPlayEnergy(const ValueDict* params)
{
    if (params)
        m_player.energy = params->getInt("energy");
}

void QBTitansModel::addPlayEnergy(int amount)
{
    if (m_player.energy + amount < m_player.energyMax)
        m_player.energy += amount;
}
