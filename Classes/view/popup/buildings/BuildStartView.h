#pragma once

#include "Ext/Bindings.h"
#include "view/popup/ArcPopupBaseView.h"
#include "view/popup/buildings/BuildCost.h"

#include <string>
#include <vector>

class BuildingController;
class FunBuildInfo;

/**
 * A panel that begins a building or its next level. Gold makes up for what is missing, or has all done at
 * once; when no builder has the time it offers to hire one, or leads to the building that keeps him busy. The
 * panels say which building it is and what it costs, and those of the dragon valley what they do otherwise.
 */
class BuildStartView : public ArcPopupBaseView, public LayoutOwner
{
public:
    bool paysAtOnce() const override { return true; }
    void onEnter() override;
    void onExit() override;

    // What the dialogs call
    void onOkUp();
    void onLastUp();
    void onOkInstantUp();
    void onYesRent();
    void onYesGoto();

protected:
    virtual BuildCost::Place place() const { return BuildCost::city; }
    /** Where the panel keeps the day on which the player has agreed to instant starts; "" asks each time. */
    virtual std::string instantStartKey() const { return ""; }
    /** Whether a start that takes its time tells the controller of the rent that the panel has offered. */
    virtual bool passesRentOn() const { return false; }

    /** It does not stand yet. */
    bool isNew() const { return m_pos > 0; }
    /** The building as it stands; as the table has it when it is new. */
    FunBuildInfo findBuilding() const;

    /** Begins when a builder has the time for all of it. */
    void start();
    /** No builder has the time. */
    virtual void offerBuilder();
    /** For whole units of time. False when none can be hired, or he has the time. */
    bool offerRent(int secondsLeft, const char* question);
    /** To an instant start: the next one asks nothing. */
    bool hasAgreedToday() const;
    /** Asks first. The question gets the building's name. */
    void startInstantly(const std::string& question, const std::string& buttonText);
    /** Asks the controller, and takes the preview of a new building away. */
    virtual bool begin(int gold, bool resourcesOnly, bool withRent);
    /** After an upgrade has begun. */
    virtual void selectBuilding();

    int m_buildId = 0; // a building key, of a new building its type
    int m_pos = 0;     // the slot of a new building
    BuildCost m_cost;
    /** The level that the start leads to, then the ids that it unlocks. */
    std::vector<std::string> m_unlockKeys;

private:
    BuildingController* controller() const;
    bool isAtWork() const;
    BuildCost costNow() const;
    void openGoToDialog();
    void showRentQueueDialog(int secondsLeft);
    void markUnlocked() const;
    /** The panel may be gone afterwards. */
    bool send(int gold, bool resourcesOnly, bool withRent);

    int m_rentTime = 0; // seconds
    int m_rentGold = 0;
    bool m_rentSecondQueue = false;
};
