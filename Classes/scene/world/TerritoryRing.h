#pragma once

#include "scene/world/NewBaseTileInfo.h"
#include "scene/world/TerritoryRingKinds.h"

class TerritoryBuildingInfo;
class ValueDict;

/**
 * The ring of an alliance's building. Its title counts the defence once the server has told the building's
 * details. `TerritoryRingKinds` has the buttons; what some of them do differs by kind.
 */
class TerritoryRing : public NewBaseTileInfo
{
public:
    bool init() override;
    void update(float seconds) override;

protected:
    TerritoryRing(const WorldCityInfo& tile, const TerritoryRingKinds::Kind& kind);

    /** Null once it is gone, whatever stands in its place. */
    WorldCityInfo* findBuilding() const;
    unsigned getBuildingIndex() const { return m_index; }
    bool isDetailLoaded() const { return m_isDetailLoaded; }

    virtual void readDetail(const ValueDict* detail, WorldCityInfo& building);
    /** Its "territory". */
    virtual void readBuilding(const ValueDict* territory, WorldCityInfo& building);
    /** Empty for none. */
    virtual std::string getIcon() const;
    virtual void updateView();

    virtual void openDetails(WorldCityInfo& building);
    virtual void openPurpose(WorldCityInfo& building);
    /** The buttons that only one kind has. */
    virtual void doOwnAction(TileButtonState /*action*/) {}
    /** Once the details are there. */
    void sendTroops();

private:
    BaseTileInfo* getFavoriteView() override;
    bool isInOwnKingdom() const;
    TerritoryRingKinds::Side getSide(WorldCityInfo& building) const;
    const TerritoryRingKinds::Look* findLook() const;
    void addButtons();
    void updateTitle();
    bool isFull() const { return m_maxSoldier != 0 && m_alreadySoldier >= m_maxSoldier; }

    void requestDetail();
    void onDetailCallback(ValueDict* detail);
    void onClickButton(RefObject* sender, unsigned event);

    const TerritoryRingKinds::Kind& m_kind;
    const unsigned m_index; // of its main tile
    int m_maxSoldier = 0;
    int m_alreadySoldier = 0;
    bool m_isDetailLoaded = false;
};
