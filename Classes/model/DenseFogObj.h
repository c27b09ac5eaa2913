#pragma once

class JsonItem;

/** The clearing of a tile's dense fog. Carried by the tile and by the march that clears it. */
class DenseFogObj
{
public:
    void parseJson(const JsonItem* tile);
    void setEndTime(double time) { m_clarFogEndTime = time; }
    void resetData() { m_clarFogEndTime = 0; }
    int getCityIndex() const { return cityIndex; }
    void setCityIndex(int index) { cityIndex = index; }

    bool isClearing() const;
    /** By a march of the player. */
    bool isSelfClearing() const;

    double m_clarFogEndTime = 0; // in milliseconds of the world clock
    int cityIndex = 0;
};
