#pragma once

#include "engine/base/Geometry.h"

#include <map>

/**
 * The island on which the attacks on a monster camp are shown as flags: a new one for each cycle of five.
 * It lies on a grid of 100 columns whose indexes count from 1.
 */
class MazeController
{
public:
    static constexpr int slotsPerCycle = 5;

    static MazeController* getInstance();

    /** Does nothing while the cycle is that of the island. */
    void generateNewMaze();
    void resetOpenIdx();

    static int getIndexByPos(const Point& point);
    /** (-1, -1) for 0. */
    static Point getPosByIndex(int index);
    /** Where its picture lies, from the middle of the grid. */
    static Point getRealPosByIndex(int index);

    // The steps of making an island
    /** Leaves only the bare area in which land may grow. */
    void resetMap();
    /** Grows a blob of at most so many cells from that one, and sets each to 1. */
    void addTileFourCells(int x, int y, int steps, std::map<int, int>& cells);
    /** Chooses the pictures around a new blob, and the tiles for the flags. */
    void addTileFourLand();

    std::map<int, int> m_cellStates; // by index: 0 bare, else the number of its picture "maze_%d.png"
    std::map<int, int> m_openSlots;  // the index of each flag's tile, by slot from 1
    int m_openIdx = -1;              // the slot of the next attack
    int m_mazeCycle = -1;
};
