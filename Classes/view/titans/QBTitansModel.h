#pragma once

#include "view/titans/QBTitansRoles.h"

#include <utility>
#include <vector>

class ValueArray;
class ValueDict;

/**
 * The titans game: a chain of monsters that the player strikes with taps. Blows are reckoned here, and the
 * next reply of the server sets right what they led to.
 */
class QBTitansModel
{
public:
    // Notices without an object
    static constexpr const char* refreshEnergy = "CMD_REFRESH_ENERGY";
    /** The fight does not go on: out of energy, or it could not begin. */
    static constexpr const char* stopped = "CMD_RECIEVE_TITANS_STOP";

    static QBTitansModel* shared();
    /** The next `shared()` makes a new one. */
    static void purge();
    virtual ~QBTitansModel() = default;

    // What the server tells
    /** Reads "local/titans.xml", once. */
    void readConfig();
    /** The "params" of a reply. */
    void setup(ValueDict* params);
    void setup() {}
    /** All blows until some time. */
    struct Blows
    {
        int damage = 0;
        int energy = 0; // that they have cost
    };
    /** The server hears how the fight stands. */
    void noteTold() { m_told = m_blows; }
    /** Those that it knows of, from the last report or from before it told the fight itself. */
    const Blows& getTold() const { return m_told; }
    /** A reply that knows of these: those that have been struck since still count. */
    void setupSince(const Blows& told, ValueDict* params);
    void setupPlayInfo(int castleLevel, int energy, const std::string& pic, int awardMoney);
    /** Behind the last titan the first one stands again. */
    void setupMoster(int level, int hp);
    void setupMosterHp(int hp);
    void setupFriends(const ValueArray* friends);
    void clearFriend() { m_friends.clear(); }
    void setupAwardsInfo(const ValueArray* awards);
    /** The push "push.sync.killTitan.energy". */
    void handleResponse(ValueDict* message);

    // The fight
    /** Of one blow, the player's own or the friends'. */
    int getTotalAttack(bool /*manual*/) const { return totalAttack; }
    /** One blow. Gives its damage: 0 when there was none. */
    int attackMoster(bool manual);
    /** Gives what was added. */
    int regainEnergy();
    void addPlayEnergy(const ValueDict* params);
    void addPlayEnergy(int amount);

    // How it stands
    int getCurrentLv() const { return m_currentLv; } // from 1
    int getAwardMoney() const { return m_awardMoney; }
    int getRemainMoney() const { return m_remainMoney; }
    QBTitansPlayerVO* getPlayerVO() { return &m_player; }
    QBTitansMosterVO* getMosterVO() { return &m_moster; }
    /** Who help, the strongest first. */
    const std::vector<QBTitansFriendVO>& getFriends() const { return m_friends; }
    /** The fight goes on. */
    bool getIsSartStatus() const { return m_isSartStatus; }
    void setIsSartStatus(bool isStarted) { m_isSartStatus = isStarted; }
    /** Enough friends help to strike by themselves. */
    bool getIsAutoKill() const { return m_isAutoKill; }
    /** Until then nobody fights; seconds of the server's clock. */
    virtual long getCdEndTime() const { return m_cdEndTime; }
    virtual void setCdEndTime(long time) { m_cdEndTime = time; }
    /** The player has never fought: the tutorial leads him. */
    virtual int getIsFirst() const { return m_isFirst; }
    virtual void setIsFirst(int isFirst) { m_isFirst = isFirst; }
    /** What a friend adds while the tutorial shows it. */
    virtual int getIsFriAdd() const { return m_isFriAdd; }
    virtual void setIsFriAdd(int bonus) { m_isFriAdd = bonus; }

    std::vector<std::pair<long, int>>
        awardHistory; // times in seconds and gold, the latest first as the server lists them
    int offlineReward = 0;
    int totalAttack = 0;
    bool autoKillOn = false; // only what the panel shows: the friends strike as soon as they can

private:
    QBTitansModel();
    void take(ValueDict* params);

    QBTitansConfig m_config;
    bool m_configLoaded = false;
    QBTitansPlayerVO m_player;
    QBTitansMosterVO m_moster;
    std::vector<QBTitansFriendVO> m_friends;
    int m_ktfNums = 0; // friends who help
    int m_currentLv = 0;
    int m_awardMoney = 0;
    int m_remainMoney = 0;
    bool m_isSartStatus = false;
    bool m_isAutoKill = false;
    bool m_titansEnabled;
    long m_cdEndTime = 0;
    int m_isFirst = 0;
    int m_isFriAdd = 0;
    Blows m_blows;
    Blows m_told;
};
