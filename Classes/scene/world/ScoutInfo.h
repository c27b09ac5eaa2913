#pragma once

#include "scene/world/BaseTileInfo.h"

class SystemLabel;

/** Tells what scouting a tile takes, and sends the scout. */
class ScoutInfo : public BaseTileInfo
{
public:
    static ScoutInfo* create(WorldCityInfo& tile);
    ~ScoutInfo() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    explicit ScoutInfo(WorldCityInfo& tile);
    bool init() override;
    void onDetailCallback(RefObject* params);
    void onClickButtonScout(RefObject* sender, unsigned event);
    void sendScout();

    int m_scoutCost = 1000; // in wood, until the server has told

    Bound<CCLabelQJ> m_titleNew;
    Bound<CCLabelQJ> m_owner;
    Bound<SystemLabel> m_name;
    Bound<CCLabelQJ> m_country;
    Bound<CCLabelQJ> m_tilePoint;
    Bound<CCLabelQJ> m_information;
    Bound<Node> m_hideNode; // all that waits for the server
    Bound<Node> m_picContainer;
    Bound<CCLabelQJ> m_scoutTime;
    Bound<CCLabelQJ> m_time;
    Bound<CCLabelQJ> m_cost;
    Bound<Button> m_btnScout;
    Bound<CCLabelQJ> m_buttonName;
};
