#pragma once

#include "engine/draw/Sprite.h"

#include <string>

class WorldCityInfo;

/** Troops that stay on a tile: they camp, dig for a treasure or clear its fog. */
class CampSprite : public Sprite
{
public:
    // The kinds of camps
    static constexpr const char* stationed = "ZHUZHA";
    static constexpr const char* digging = "TREASEUR";
    static constexpr const char* clearingFog = "DENSEFOG";

    /** Null when no troops do any of that there. */
    static CampSprite* create(const WorldCityInfo& tile);
    using Sprite::init;
    virtual bool init(const WorldCityInfo& tile);
    /** Chooses the kind too. */
    const char* getPngUrl(const WorldCityInfo& tile);
    virtual std::string getCampleType() const { return m_campType; }
    virtual void setCampleType(std::string type) { m_campType = std::move(type); }

    void playDenseClearingAct();
    /** The fog lifts; then it asks what lies there, and goes. */
    void doClearDense();
    void c2sCityInfo();
    void remove();

private:
    std::string m_campType;
    Point m_tilePoint; // the tile's record may go first
};

/** A puff on a tile under dense fog. */
class DenseFogSprite : public Sprite
{
public:
    static DenseFogSprite* create(const WorldCityInfo& tile);
    bool init() override;
    static const char* getRandomFileName();
    void runFadeAct();
};
