#pragma once

#include "Ext/CCSafeObject.h"
#include "engine/node/Node.h"

class PolygonBatch;

/**
 * Draws the skeletons of its `QJSkeletonNode`s together, and nothing else of them or of other children. Its
 * own place plays no part: their positions count in the space of its parent. Those whose box is far off
 * screen are left out: who stands beside his node needs one that reaches over him.
 */
class QJSkeletonBatchLayer : public Node
{
public:
    static QJSkeletonBatchLayer* create();
    bool init() override;
    void visit() override;
    void draw() override;

private:
    CCSafeObject<PolygonBatch> m_batch;
};
