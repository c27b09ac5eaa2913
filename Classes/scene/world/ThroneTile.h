#pragma once

#include "scene/world/NewBaseTileInfo.h"

/** The ring of the throne. What it offers follows from the war for it. The map doesn't open it yet. */
class ThroneTile : public NewBaseTileInfo
{
public:
    static ThroneTile* create(WorldCityInfo& tile) { return createRing<ThroneTile>(tile); }
    explicit ThroneTile(WorldCityInfo& tile) : NewBaseTileInfo(tile) {}
    bool init() override;

    /** Who holds it: an alliance, else a player; "" for nobody. */
    virtual std::string getShowText() const;
    virtual unsigned getOwnerFlag() const { return getShowText().empty() ? 0 : 1; }
    virtual bool isSelfBuild() const;
    bool isInProtect() const { return false; }

protected:
    virtual void setPeaceTimeButtons();
    void onInfoClick(RefObject* sender, unsigned event);

private:
    void setNotOpenTimeButtons();
    void setDefenderWarTimeButtons();
    void setAttackerWarTimeButtons();
    /** The player is the king of this throne. */
    bool isOwnKingdom() const;
    void march(unsigned ownerFlag);

    void onClickKing(RefObject* sender, unsigned event);
    void onClickOccupy(RefObject* sender, unsigned event);
    void onClickRally(RefObject* sender, unsigned event);
    void openRally();
    void onTroopClick(RefObject* sender, unsigned event);
    void onClickScout(RefObject* sender, unsigned event);
    void onClickSurpport(RefObject* sender, unsigned event);
};

/** The ring of a trebuchet, which fires at the throne. */
class TrebuchetTile : public ThroneTile
{
public:
    static TrebuchetTile* create(WorldCityInfo& tile) { return createRing<TrebuchetTile>(tile); }
    using ThroneTile::ThroneTile;

    std::string getShowText() const override;
    bool isSelfBuild() const override;

private:
    void setPeaceTimeButtons() override;
};
