#pragma once

#include "scene/world/NewBaseTileInfo.h"

class MarchInfo;
class PlayerTileInfo;
class ValueDict;

/** The ring of a city or a camp. */
class PlayerTile : public NewBaseTileInfo
{
public:
    static PlayerTile* create(WorldCityInfo& tile) { return createRing<PlayerTile>(tile); }
    explicit PlayerTile(WorldCityInfo& tile)
        : NewBaseTileInfo(tile), m_ownerName(tile.ownerName), m_kind(tile.cityType)
    {
    }
    bool init() override;

private:
    BaseTileInfo* getFavoriteView() override;

    // The owner
    /** Looked up each time: the world forgets owners with their tiles. */
    const PlayerTileInfo& owner() const;
    /** The city has flown away, or the camp was given up. */
    bool hasGone() const;
    void requestDetail();
    void onDetailCallback(ValueDict* detail);
    bool isInProtect() const;
    bool isInResourceProtect() const;
    /** True when his shield is up, which the player is then told. */
    bool refuseProtected() const;

    // The buttons
    void refreshView(RefObject* = nullptr);
    void addForeignButtons(bool isCompatriot);
    void addCampButtons();
    void addEnemyCampButtons();
    void addCityButtons();
    void addAlliedCityButtons();
    void addEnemyCityButtons();
    bool canAppoint() const;

    void onClickButton(RefObject* sender, unsigned event);
    /** False when the ring stays open. */
    bool act(TileButtonState state);
    void viewTroopInfo();
    void offerResources();

    // An attack and a rally, question by question
    void attack();
    bool rally();
    void spareNewPlayer(Handler<> goOn);
    void openMarchDeployWithTips();
    void isPlayerUseSlowDownSkill();
    void gotoOpenMarchDeploy();
    void openAllianceMassView();
    void warnBefore(const char* textId, Handler<> goOn);

    // The player's camp
    bool recall();
    void showCampHomeBackTip();
    void onCampBachHome();
    /** The player's march that digs for a treasure here; else null. */
    const MarchInfo* findDig() const;
    void offerDigSpeedUp();
    void onCostGoldBack();

    // When it opened
    std::string m_ownerName;
    WorldCityType m_kind;
    bool m_isReinforced = false; // by the player

    // From the server's details
    std::string m_uid;
    bool m_targetTooStrong = false;
    bool m_slowDown = false;
    double m_registerTime = 0; // in seconds
};
