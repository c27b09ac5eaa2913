/*
 * Answers the base view's questions for one plot of the valley, which create() takes as its slot;
 * the private overrides are reached through the base.
 */
#pragma once

#include "view/popup/buildings/BuildChoiceView.h"

/** What can be built on an empty plot of the valley. */
class DragonBuildListView : public BuildChoiceView
{
public:
    static DragonBuildListView* create(int slot);

private:
    std::string typesFor(int pos) const override;
    int getAllowed(int type) const override;
    int getBuilt(int type) const override;
    int getPlaces(int type) const override;
    bool hasBuilding(int type, int level) const override;
    std::string getLimitText(int type) const override;
    bool countsLocked() const override { return true; }
    void moveCamera() override;
    /* A type of 0 or less takes the preview away. */
    void preview(int type) override;
    PopupBaseView* createStart(int type) override;
    void onInitEnd(float seconds) override;
};
