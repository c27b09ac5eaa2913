#pragma once

#include "scene/world/MapGenerater.h"

/** Makes "ServerFight.tmx", the map of a fight between kingdoms, from "orginal.tmx". */
class ServerFightMapGenerater : public MapGenerater
{
public:
    /** The first call makes the file. */
    static ServerFightMapGenerater* create();
    ServerFightMapGenerater();

    void generateMap();
    void initMap();
    void outputFile();

private:
    int firstPieceOf(int kind) const override { return kind == 0 ? 5 : 0; }
};
