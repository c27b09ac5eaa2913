#pragma once

#include "view/popup/buildings/UpgradePanelView.h"

/** What a building of the valley needs for its next level. With a slot, a type that is to be built there. */
class DragonBuildUpgradeView : public UpgradePanelView
{
public:
    static DragonBuildUpgradeView* create(int buildKey, int slot);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    using ArcPopupBaseView::init;
    virtual bool init(int buildId, int pos);
    void showLevels(const std::string& level, int next) override;

    BuildCost::Place place() const override { return BuildCost::dragonValley; }
    void onCreateOrUpClick(RefObject* sender, unsigned event) override;
    void onInstantClick(RefObject* sender, unsigned event) override;
    /** Asks first when the upgrade ends the beginner's protection. */
    void askShield(Handler<> goOn);
    void offerBuilder() override;
    bool begin(int gold, bool resourcesOnly, bool withRent) override;
    void selectBuilding() override;

    Bound<Node> m_paraNodes[4];
};
