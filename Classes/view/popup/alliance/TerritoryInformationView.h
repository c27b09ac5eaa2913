#pragma once

#include "view/popup/alliance/TerritoryDetailFrame.h"
#include "view/popup/alliance/TerritoryDetailRow.h"

/** A player and the soldiers that he has lost to a turret. */
class TerritoryInformationCell : public TerritoryDetailRow
{
public:
    static constexpr const char* tapped = "msg_territory_tower_detail_cell_click"; // the player's uid

    static TerritoryInformationCell* create(YuanJunInfo* info);
    void setData(YuanJunInfo* info);

private:
    bool init(YuanJunInfo* info);
    void onTap() override;
};

/** A turret that stands, and whom it has shot. */
class TerritoryInformationView : public TerritoryDetailFrame
{
public:
    static TerritoryInformationView* create(const WorldCityInfo& tile);

private:
    bool init(const WorldCityInfo& tile);
    void readDetail(const ValueDict* detail, WorldCityInfo& tile) override;
    std::string getUsualName(const ValueDict* detail, const WorldCityInfo& tile) const override;
    bool hasOwner() const override { return false; }
    void showState(WorldCityInfo& tile, Refresh refresh) override;
    TableViewCell* fillRow(int index) override;
    float getOpenHeight(const YuanJunInfo& row) const override;

    int m_killTotal = 0;
    bool m_noDead = false;
};
