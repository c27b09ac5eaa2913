#pragma once

#include "view/popup/alliance/TerritoryDetailFrame.h"
#include "view/popup/alliance/TerritoryDetailRow.h"

/** A player's troops in a fortress, turret, warehouse or banner, or a place there. */
class TerritoryInfoDetailCell : public TerritoryTroopsRow
{
public:
    static constexpr const char* tapped = "msg_territory_info_detail_cell_click"; // the march's uuid
    static constexpr const char* sentHome = "msg_territory_info_qianfan";         // the member's uid

    static TerritoryInfoDetailCell* create(YuanJunInfo* info, const Building& building);

private:
    const char* getTapNotice() const override { return tapped; }
    const char* getSentHomeNotice() const override { return sentHome; }
    std::string getPlaceText() const override;
    std::string getStatusText() const override;
    bool hasHomeButton() const override;
};

/** A fortress, a banner, or a turret or warehouse that is being built: its state, defence and garrison. */
class TerritoryInfoDetailView : public TerritoryDetailFrame
{
public:
    static TerritoryInfoDetailView* create(const WorldCityInfo& tile);

private:
    bool init(const WorldCityInfo& tile);
    void readDetail(const ValueDict* detail, WorldCityInfo& tile) override;
    std::string getUsualName(const ValueDict* detail, const WorldCityInfo& tile) const override;
    void showState(WorldCityInfo& tile, Refresh refresh) override;
    void showFlag(const WorldCityInfo& tile, Refresh refresh);
    void showNow(WorldCityInfo& tile) override;
    TableViewCell* fillRow(int index) override;
    float getOpenHeight(const YuanJunInfo& row) const override;
    void qianFanCallBack(RefObject* uid);

    bool m_knowsTroops = false; // the map doesn't
    int m_totalTroops = 0;      // of those who raze it
};
