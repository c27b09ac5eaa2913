#pragma once

#include "view/popup/alliance/TerritoryDetailFrame.h"
#include "view/popup/alliance/TerritoryDetailRow.h"

/** What a member keeps in the warehouse. */
class PlayerResInfo : public YuanJunInfo
{
public:
    static PlayerResInfo* create();
    /** From one of a detail's "resourceList". */
    void parse(const ValueDict* data);

    int totalLoad = 0;
    int wood = 0;
    int food = 0;
    int iron = 0;
    int stone = 0;
};

/** A member's row, or the only one of an empty warehouse, which leads to storing. */
class TerritoryWarehouseDetailCell : public TerritoryDetailRow
{
public:
    static constexpr const char* tapped = "msg_warehouse_detail_cell_click"; // the member's uid
    /** What an open row is higher. */
    static float getOpenHeight();

    static TerritoryWarehouseDetailCell* create(PlayerResInfo* info, int tileIndex);
    void setData(PlayerResInfo* info, int tileIndex);

private:
    bool init(PlayerResInfo* info, int tileIndex);
    void onTap() override;
    void attendRally();

    int m_tileIndex = 0;
};

/** A warehouse that stands, and what the alliance's members keep in it. */
class TerritoryWarehouseDetailView : public TerritoryDetailFrame
{
public:
    static TerritoryWarehouseDetailView* create(const WorldCityInfo& tile);

private:
    bool init(const WorldCityInfo& tile);
    void readDetail(const ValueDict* detail, WorldCityInfo& tile) override;
    std::string getUsualName(const ValueDict* detail, const WorldCityInfo& tile) const override;
    void showState(WorldCityInfo& tile, Refresh refresh) override;
    TableViewCell* fillRow(int index) override;
    float getOpenHeight(const YuanJunInfo& row) const override;

    int m_mainIndex = 0;
    int m_totalLoad = 0;
    int m_memberCount = 0;
};
