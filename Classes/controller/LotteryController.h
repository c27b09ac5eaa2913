#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <map>
#include <string>
#include <vector>

class BitmapLabel;
class Node;
class ValueDict;

/** The lottery as it stands. */
class LotteryActInfo : public RefObject
{
public:
    virtual bool init() { return true; }

    int type = 1; // 1 the lucky wheel, 2 the cards
    int times1 = 0;
    int times2 = 0;
    std::map<int, std::vector<std::string>> openedCards; // by position: reward, amount, step
    std::map<int, std::vector<std::string>> cardLayout;  // reward, amount
    std::vector<std::string> openedRewardKeys;
    bool hasOpenedCards = true;
};

/** The lucky wheel and the card lottery. */
class LotteryController : public RefObject
{
public:
    // Notices, without an object
    static constexpr const char* dailyReward = "DAILYQEUST_REWARD";

    static LotteryController* shared();
    static void purge();
    void parseLotteryData(ValueDict* block);
    void parseLotteryData2(ValueDict* config);
    ValueArray* getLotteryReward() { return m_wheelRewards; }
    /** No spin since the last daily reset. */
    bool isFirstTime();
    int getLotteryCost1();
    int getLotteryCost2();
    /** A multiplier for the ids 200 to 205, else a label without text. */
    BitmapLabel* getLabelBMfont(int multiplierId);
    static void addCountInfo(Node* icon, const std::string& itemId);

    virtual float getRate() { return 0.01F; }
    virtual float getRate2() { return 20.0F; }
    virtual int getOpenFlag() { return m_openFlag; }
    virtual void setOpenFlag(int flag) { m_openFlag = flag; }
    virtual int getOpenFlag2() { return m_openFlag2; }
    virtual void setOpenFlag2(int flag) { m_openFlag2 = flag; }
    virtual int getOpenFlag2_ko() { return m_openFlag2_ko; }
    virtual void setOpenFlag2_ko(int flag) { m_openFlag2_ko = flag; }
    /** Of the last spin, in server milliseconds. */
    virtual double getUpdateTime() { return m_updateTime; }
    virtual void setUpdateTime(double time) { m_updateTime = time; }
    virtual bool getSendCMD() { return m_sendCMD; }
    virtual void setSendCMD(bool sending) { m_sendCMD = sending; }

    LotteryActInfo m_actInfo;

private:
    int m_openFlag = 0;
    int m_openFlag2 = 0;
    int m_openFlag2_ko = 0;
    double m_updateTime = 0;
    bool m_sendCMD = false;
    CCSafeObject<ValueArray> m_wheelRewards;
};
