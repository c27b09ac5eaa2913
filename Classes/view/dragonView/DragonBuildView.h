#pragma once

#include "view/popup/buildings/FunBuildView.h"

/** Tells of a building of the valley, and demolishes it. */
class DragonBuildView : public FunBuildView
{
public:
    static DragonBuildView* create(int buildKey);

private:
    int getArcType() const override { return 3; }
    FunBuildInfo findBuilding() const override;
    std::string levelOf(const FunBuildInfo& building) const override;
    void addRows(const FunBuildInfo& /*building*/) override {}
    /** It tears the building down, unless that is the only one of its kind. */
    void showIdleButton() override;
    bool startDestroy() override;
};
