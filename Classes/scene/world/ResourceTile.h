#pragma once

#include "scene/world/NewBaseTileInfo.h"

class ValueDict;

/** The ring of a field. It shows what is left there, and counts down while somebody gathers. */
class ResourceTile : public NewBaseTileInfo
{
public:
    static ResourceTile* create(WorldCityInfo& tile) { return createRing<ResourceTile>(tile); }
    explicit ResourceTile(WorldCityInfo& tile) : NewBaseTileInfo(tile) {}
    bool init() override;
    void update(float seconds) override;
    /** For the tutorial: the button that sends troops, whatever is asked for. */
    Node* getNodeByType(const std::string& type);

private:
    enum class Gatherer
    {
        nobody,
        player,
        ally,
        other
    };

    BaseTileInfo* getFavoriteView() override;
    Gatherer getState() const;
    void readOwnMarch();
    void updateView();
    void addButtons();
    void adjust();

    void requestDetail();
    void onDetailCallback(ValueDict* detail);
    void dropLeftGatherer();

    void onClickButton(RefObject* sender, unsigned event);
    void sendTroops();
    void showDetails();

    std::string m_occupantUid;
    Gatherer m_state = Gatherer::nobody;
    bool m_isRequesting = false;
    bool m_isTold = false; // the server has told what is left
    bool m_isAdjusted = false;
};
