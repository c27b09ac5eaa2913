#pragma once

#include <string>
#include <vector>

/** One titan of the chain, as "local/titans.xml" has it. */
struct QBTitansConfigVO
{
    /** Pairs of digits: the frame rates from the last pair to the first. 81016 is 16, 10 and 8. */
    void setFPS(const std::string& code);

    int level = 0;
    int animId = 0; // of its pictures
    int hp = 0;
    int money = 0;
    int fpsNormal = 12;
    int fpsHit = 12;
    int fpsThird = 12;
};

/** The rules of the titans game: "local/titans.xml". What that lacks keeps these values. */
class QBTitansConfig
{
public:
    /** False, without a change, when there is no such text. */
    bool read(std::string text);
    void clear() { *this = {}; }

    float getFriendHitModulus() const { return m_friendHitModulus; }
    int getEnergyMax() const { return m_energyMax; }
    int getEnergyRegain() const { return m_energyRegain; }
    int getEnergyConsume() const { return m_energyConsume; }
    int getLevelCount() const { return static_cast<int>(m_levels.size()); }
    /** From 1 on; null beyond the chain. */
    const QBTitansConfigVO* getLevelVO(int level) const;
    /** What a castle of that level adds to a blow; beyond the list that of its end. */
    int getCastleAttack(int castleLevel) const;
    /** By how much more a friend helps who is that close. */
    float getFriendlinessModulus(int friendliness) const;

private:
    int m_money = 0;
    float m_friendHitModulus = 1;
    int m_manuallyHitModulus = 2;
    int m_energyMax = 10;
    int m_energyVipAdd = 0;
    int m_energyRegain = 1;
    int m_energyConsume = 2;
    std::vector<int> m_castleAttack;
    std::vector<int> m_friendlinessThresholds;
    std::vector<int> m_friendlinessModuli; // hundredths
    std::vector<QBTitansConfigVO> m_levels;
};
