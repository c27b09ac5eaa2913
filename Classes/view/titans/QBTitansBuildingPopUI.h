#pragma once

#include "engine/node/Node.h"

/** A bubble that names the titans' building. */
class QBTitansBuildingPopUI : public Node
{
public:
    static QBTitansBuildingPopUI* create();

private:
    bool init() override;
};
