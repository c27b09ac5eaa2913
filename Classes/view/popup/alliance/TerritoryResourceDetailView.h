#pragma once

#include "view/popup/alliance/TerritoryDetailFrame.h"
#include "view/popup/alliance/TerritoryDetailRow.h"

/** A player's troops at a super mine or on their way there, or a place for such. */
class TerritoryResourceDetailCell : public TerritoryTroopsRow
{
public:
    static constexpr const char* tapped = "msg_territory_res_detail_cell_click"; // the march's uuid
    static constexpr const char* sentHome = "msg_territory_res_qianfan";         // the member's uid

    static TerritoryResourceDetailCell* create(YuanJunInfo* info, const Building& building,
                                               WorldResourceType resource);
    void setData(YuanJunInfo* info, const Building& building, WorldResourceType resource);

private:
    bool init(YuanJunInfo* info, const Building& building, WorldResourceType resource);
    const char* getTapNotice() const override { return tapped; }
    const char* getSentHomeNotice() const override { return sentHome; }
    std::string getPlaceText() const override;
    std::string getStatusText() const override;
    bool hasHomeButton() const override { return m_building.state == AAreaState::building; }

    WorldResourceType m_resource = WorldResourceType::none;
};

/** A super mine: who builds it, or who gathers there, and how much is left. */
class TerritoryResourceDetailView : public TerritoryDetailFrame
{
public:
    static TerritoryResourceDetailView* create(const WorldCityInfo& tile);

private:
    /** The player's own gathering there; zeros when he has no troops in it. Times in seconds. */
    struct Gathering
    {
        double speed = 0;
        double startTime = 0;
        double speedChangeTime = 0;
        int load = 0;
        int collected = 0;
    };

    bool init(const WorldCityInfo& tile);
    void readDetail(const ValueDict* detail, WorldCityInfo& tile) override;
    void readOwnMarch();
    std::string getUsualName(const ValueDict* detail, const WorldCityInfo& tile) const override;
    void showState(WorldCityInfo& tile, Refresh refresh) override;
    void showBuilding(const WorldCityInfo& tile);
    void showGathering(const WorldCityInfo& tile, Refresh refresh);
    void showSpeed();
    void showNow(WorldCityInfo& tile) override;
    int getGathered(double now) const;
    TableViewCell* fillRow(int index) override;
    float getOpenHeight(const YuanJunInfo& row) const override;
    void qianFanCallBack(RefObject* uid);

    WorldResourceType m_resource = WorldResourceType::none;
    Gathering m_march;
};
