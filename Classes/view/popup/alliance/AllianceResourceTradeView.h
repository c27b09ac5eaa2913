#pragma once

#include "view/popup/alliance/ResourceTransferView.h"

#include <string>

class PlayerInfo;

/** Sends resources to a member. The tax and the load follow from the player's market. */
class AllianceResourceTradeView : public ResourceTransferView
{
public:
    static AllianceResourceTradeView* create(PlayerInfo* receiver);
    /** Shows itself once the server has told about the member. */
    static void createResurceTradeByUid(const std::string& uid, int pointId, int cityLv);
    ~AllianceResourceTradeView() override;

private:
    bool init(PlayerInfo* receiver);
    void getPlayerData(ValueDict* params);
    void readMarket();
    void updateInfo() override;
    void updateTradeData(bool flash) override;
    void updateTradeValue(RefObject* type);
    void showStocks() override;
    void onBtnTradeClick(RefObject* sender, unsigned event) override;
    void tradeSuccess(ValueDict* params) override;

    CCSafeObject<PlayerInfo> m_info;
    int m_taxPercent = 0;
    int m_pointId = 0; // for the search, as the next
    int m_cityLv = 0;
};
