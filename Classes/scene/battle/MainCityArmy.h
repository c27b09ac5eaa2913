#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Layer.h"

#include <map>
#include <string>
#include <vector>

class BattleSoldier2;
class CCBatchNode;
class SpriteBatch;

/** Soldiers who march from their barracks to their drill ground, or in columns through the city's gate. */
class MainCityArmy : public Layer
{
public:
    static constexpr int throughGate = 1; // the mode; every other one is a march to the drill ground

    /** Through the gate march columns of the kinds 0 to 4 in place of a building's. Null without a path. */
    static MainCityArmy* create(Node* cityLayer, SpriteBatch* cityBatch, int buildingKey, int mode,
                                bool plainNames);
    bool init(Node* cityLayer, int buildingKey, int mode, bool plainNames);

    /** The drill ground that holds this square; 0 for none. */
    static int findCurDrillsIndex(int square);

private:
    using Path = std::vector<Point>;

    bool readPath(int buildingKey);
    CCBatchNode* addBatch(Node* cityLayer);
    void MackSoldier(int buildingType, int index);
    void MakeSoldier(int kind, int index, int column);
    void march(BattleSoldier2* soldier, Path path, const Point& offset, float scale, int index, float speed,
               int moveType);

    void checkZOrder(RefObject* soldier);
    void soldierStop(RefObject* soldier);
    void removeSoldier(RefObject* soldier);
    void changeBatchNode();
    BattleSoldier2* ownSoldier(RefObject* soldier);

    CCSafeObject<CCBatchNode> m_soldierBatch;
    Path m_path;
    std::vector<int> m_zOrders; // one a point
    int m_soldierCount = 0;
    int m_stoppedCount = 0;
    bool m_fastMarch = false;
    bool m_plainNames = false;
    std::map<int, CCBatchNode*> m_gateBatches; // by lane
};
