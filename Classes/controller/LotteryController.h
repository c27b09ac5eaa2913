#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/base/ValueArray.h"

#include <map>
#include <string>
#include <vector>

class BitmapLabel;
class Node;
class ValueDict;

/** The lottery as it stands. A reward's key is a type of reward, an item, equipment, or a multiplier. */
class LotteryActInfo : public RefObject
{
public:
    enum Mode
    {
        wheel = 1,
        cards = 2
    };
    /** Key and amount; of an opened card also its step, from 0, and "1" once the preview has shown it. */
    using Card = std::vector<std::string>;

    virtual bool init() { return true; }

    int type = wheel;
    int times1 = 0; // the server's counters of the two modes, which each request gives back
    int times2 = 0;
    std::map<int, Card> openedCards;           // by position
    std::map<int, Card> cardLayout;            // the deal, in the order in which the player first saw it
    std::vector<std::string> openedRewardKeys; // in the order of opening
    bool hasOpenedCards = true;
};

/** The lucky wheel, which costs chips, and the nine cards that its chest deals, which cost diamonds. */
class LotteryController : public RefObject
{
public:
    using Card = LotteryActInfo::Card;

    // Notices
    static constexpr const char* dailyReward = "DAILYQEUST_REWARD"; // the free spin is used; no object
    static constexpr const char* spinEnded = "LOTTERYACTVIEWCMD";   // a NetResult, as the next
    static constexpr const char* cardTurned = "LOTTERYACTVIEWCMD2";
    static constexpr const char* chipsBought = "BUYCHIPBACK"; // the reply's data

    // In the user defaults: the deal, and what the windows have shown of it
    static constexpr const char* savedDeal = "lottery.reward.info";
    static constexpr const char* savedPreview = "lotteryact_preview";
    static constexpr const char* savedPreviewRewards = "lotteryAct2Show_preview_reward";
    static constexpr const char* savedPreviewPositions = "lotteryAct2Show_preview_reward0";

    // Keys of rewards
    static constexpr int chest = 100;
    static constexpr int firstMultiplier = 200;
    static constexpr int lastMultiplier = 205;
    static bool isMultiplier(int key) { return key >= firstMultiplier && key <= lastMultiplier; }

    static LotteryController* shared();
    static void purge();

    // Log-in data
    void parseLotteryData(ValueDict* block);
    void parseLotteryData2(ValueDict* config);

    // The wheel
    /** Its sectors, each "key:amount"; null before the log-in data. */
    ValueArray* getLotteryReward() { return m_wheelRewards; }
    /** No spin since the last daily reset. */
    bool isFirstTime();
    /** The next spin's price in chips. */
    int getLotteryCost1();
    void lotteryActCmdBack(RefObject* params);

    // The cards. Both getters append a key and an amount: "" and "1" where there is no card.
    /** The next card's price in diamonds. */
    int getLotteryCost2();
    void setRewardInfo(int index, Card entry);
    void getRewardInfo(int index, std::vector<std::string>& out);
    /** The ninth card ends the deal. */
    void setReward2Map(int position, Card entry);
    void getReward2Map(int position, std::vector<std::string>& out);
    /** From 1; 0 for a card that is not open. */
    int getStepByPos(int position);
    /** Appends position and step of an opened card like this one; no card is given twice. */
    bool getStep(const std::string& rewardKey, const std::string& amount, std::vector<int>& out);
    /** Whether the card that was opened last has this reward. */
    bool isMultiReward(const std::string& rewardKey);
    void lotteryAct2CmdBack(RefObject* params);

    // How rewards look
    /** A multiplier's label; without text for another id. */
    BitmapLabel* getLabelBMfont(int multiplierId);
    /** On a card. */
    std::string getLotteryIcon(int rewardKey);
    /** In the hint after a spin. */
    std::string getIcon(const std::string& rewardKey);
    std::string getLotteryName(int rewardKey, int amount);
    /** Appends the title and the description of a card, opened or of the deal. */
    void getItemDes(int position, std::vector<std::string>& out, bool fromLayout);
    /** Writes on the icon of a resource item how much it holds. */
    static void addCountInfo(Node* icon, const std::string& itemId);

    /** The gold for a missing chip, and for a missing diamond. */
    virtual float getRate() { return m_rate; }
    virtual float getRate2() { return m_rate2; }
    /** The server's switches: of the HUD's entry, and two of the building's buttons. */
    virtual int getOpenFlag() { return m_openFlag; }
    virtual void setOpenFlag(int flag) { m_openFlag = flag; }
    virtual int getOpenFlag2() { return m_openFlag2; }
    virtual void setOpenFlag2(int flag) { m_openFlag2 = flag; }
    virtual int getOpenFlag2_ko() { return m_openFlag2_ko; }
    virtual void setOpenFlag2_ko(int flag) { m_openFlag2_ko = flag; }
    /** Of the last spin, in server milliseconds. */
    virtual double getUpdateTime() { return m_updateTime; }
    virtual void setUpdateTime(double time) { m_updateTime = time; }
    /** A spin waits for its reply. */
    virtual bool getSendCMD() { return m_sendCMD; }
    virtual void setSendCMD(bool sending) { m_sendCMD = sending; }

    LotteryActInfo m_actInfo;

private:
    void readWheel(const std::string& sectors);
    void readOpenedCards(const std::string& cards);
    void deal(const std::string& cards);
    void showPrize(int rewardKey, int amount);

    float m_rate = 0.01F;
    float m_rate2 = 20.0F;
    int m_openFlag = 0;
    int m_openFlag2 = 0;
    int m_openFlag2_ko = 0;
    double m_updateTime = 0;
    bool m_sendCMD = false;
    CCSafeObject<ValueArray> m_wheelRewards;
    int m_spinCost = 0;
    std::map<int, int> m_cardPrices; // by the number of open cards
};
