#pragma once

#include <memory>

/** The wind in the flags of the world map. */
struct WaveFlagParam
{
    float crest = 0.03f;
    float wlength = 160;
    float speed = 6;
    float paddingX = 0.0812f;
};

/** Single rows of the database that tune one effect each, read anew at every call. */
class OtherAloneConfig
{
public:
    static WaveFlagParam getWaveFlagParam();
    /** What turns soldiers to gold, 16 numbers row by row; null when the database has no such matrix. */
    static std::unique_ptr<float[]> getGoldSoldierColorMatrix();
};
