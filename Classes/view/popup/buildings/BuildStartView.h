#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/ArcPopupBaseView.h"
#include "view/popup/buildings/BuildCost.h"

#include <string>
#include <vector>

class FunBuildInfo;

/**
 * A panel that begins a building or its next level. Gold makes up for what is missing, or has all done at
 * once; when no builder has the time it offers to hire one, or leads to the building that keeps him busy. The
 * panels say which building it is and what it costs.
 */
class BuildStartView : public ArcPopupBaseView, public TouchDelegate, public LayoutOwner
{
public:
    void onEnter() override;
    void onExit() override;

    // What the dialogs call
    void onOkUp();
    void onLastUp();
    void onOkInstantUp();
    void onYesRent();
    void onYesGoto();

protected:
    /** Where the panel keeps the day on which the player has agreed to instant starts. */
    virtual std::string instantStartKey() const = 0;
    /** Whether a start that takes its time tells the controller of the rent that the panel has offered. */
    virtual bool passesRentOn() const { return false; }

    /** It does not stand yet. */
    bool isNew() const { return m_pos > 0; }
    /** The building as it stands; as the table has it when it is new. */
    FunBuildInfo findBuilding() const;

    /** Begins when a builder has the time for all of it. */
    void start();
    /** Asks once a day. The question gets the building's name. */
    void startInstantly(const std::string& question, const std::string& buttonText);

    int m_buildId = 0; // a building key, of a new building its type
    int m_pos = 0;     // the slot of a new building
    BuildCost m_cost;
    /** The level that the start leads to, then the ids that it unlocks. */
    std::vector<std::string> m_unlockKeys;

private:
    void openGoToDialog();
    void showRentQueueDialog(float seconds);
    void markUnlocked() const;
    /** The panel may be gone afterwards. */
    bool send(int gold, bool resourcesOnly, bool withRent);

    int m_rentTime = 0; // seconds
    int m_rentGold = 0;
    bool m_rentSecondQueue = false;
};
