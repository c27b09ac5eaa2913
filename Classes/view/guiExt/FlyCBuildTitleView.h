#pragma once

#include "Ext/CCAniNode.h"

#include <string>

class FlyCBuildTitleView : public CCAniNode
{
public:
    static FlyCBuildTitleView* create();
    void onShowInfo(const std::string& title, int exp, int power);
};
