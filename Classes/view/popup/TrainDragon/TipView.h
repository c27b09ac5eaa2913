#pragma once

#include "Ext/Bindings.h"

class CCLabelQJ;
struct TrainDragonInfo;

/** A balloon that tells how a dragon recovers. */
class TipView : public Node
{
public:
    enum Kind
    {
        forces = 2,
        energy = 3
    };
    static TipView* create(int kind, const TrainDragonInfo& dragon);

private:
    using Node::init;
    bool init(int kind, const TrainDragonInfo& dragon);

    Bound<CCLabelQJ> m_label;
};
