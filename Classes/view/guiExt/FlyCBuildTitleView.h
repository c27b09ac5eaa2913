#pragma once

#include "engine/node/Node.h"

#include <string>

class FlyCBuildTitleView : public Node // with timelines
{
public:
    static FlyCBuildTitleView* create();
    void onShowInfo(const std::string& title, int exp, int power);
};
