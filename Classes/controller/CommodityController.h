#pragma once

#include "engine/base/RefObject.h"

#include <string>
#include <vector>

class Node;
class ValueArray;
class ValueDict;

/** The mysterious merchant: whether he is in the city, what he sells, and what a purchase brought. */
class CommodityController : public RefObject
{
public:
    // Notices, without an object
    static constexpr const char* stateChange = "Commodiy_Update";
    static constexpr const char* arrival = "Commodiy_ShowACT";
    static constexpr const char* reloadView = "commodityView.reload";
    static constexpr const char* purchase = "commodityview_remove";
    static constexpr const char* closeView = "commodityview_removeAll";

    enum Mode
    {
        refresh = 0,
        stallTapped = 1,
        sentAwayOrCalled = 2
    };
    static constexpr int present = 2; // the state

    static CommodityController* getInstance();
    static void purgeData();
    bool init();
    /** A tap on the stall opens the merchant's view, or offers to call him. */
    void initCommodity(int mode, ValueDict* state);
    void buyCommodity(ValueDict* reply);
    /** Calls the merchant for the price that the player was told. */
    void speedUp();
    /** Shows what the player gets, at that height. The rewards must not have been given yet. */
    void flyBoxReward(ValueArray* rewards, int x, int y);
    void aniComplete(Node* node);
    void removeLayerColor(RefObject* layer);

    int m_traderType = 0;
    int m_state = 0;
    int m_buyTime = 0;
    std::string m_buyId; // the offer that was bought last
    int m_banishCount = 0;
    int m_endTime = 0; // of the state, in server seconds
    std::vector<std::string> m_offers;
    int m_callPrice = 0;
    // From the tables
    int m_freeBanishes = 0;
    int m_banishFactor = 0;
    int m_cityLevel = 0; // from which on he comes

private:
    void openStall();
};
