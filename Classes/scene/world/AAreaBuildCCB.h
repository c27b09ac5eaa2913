#pragma once

#include "Ext/CCAniNode.h"

#include <string>

/** Men at work on a tile: they raise a building, tear it down or dig for a treasure. */
class AAreaBuildCCB : public CCAniNode
{
public:
    static AAreaBuildCCB* create();
    /** Loads the layout, and gives itself. */
    AAreaBuildCCB* setCCBName(const std::string& name);
    void onEnter() override;
    /** Fades, then leaves its parent. */
    void OnPlayOver();
    void OnRemoveSelf();
};
