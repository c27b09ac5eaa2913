#pragma once

#include "Ext/Bindings.h"
#include "view/popup/army/TrainingBuilding.h"
#include "view/shapes/WaitSign.h"

#include <array>
#include <functional>

class CCLabelQJ;
class CCSliderBar;
class CommandBase;
class CountPicker;
class NineSprite;
class ValueDict;

/** Whether a view that is drawn anew goes back to the count that it opens with. */
enum class Recount : bool
{
    no,
    yes
};

/**
 * What the training page and the panel with the drum have in common: the count of one kind, what that costs,
 * and the orders. An order under way keeps the form alive, not its view.
 */
class TrainingForm : public RefObject
{
public:
    /** Where the two views differ. */
    struct Rules
    {
        /** Traps of one order are bounded by ten hours of work and by the wall, not as soldiers are. */
        bool boundsTrapBatch = false;
        /** An order for a full wall ends with a hint. */
        bool hintsAtFullWall = false;
    };
    enum class Mode
    {
        queued = 0,
        instant = 1,
        instantMax = 2
    };

    /** `onCount` hears whenever the figures below have been worked out anew. */
    TrainingForm(const Rules& rules, const std::function<void()>& onCount);
    ~TrainingForm() override;
    /** As the view dies: the form tells it nothing any more. */
    void detach();

    // Setting up: the layout's members first
    MemberBindings& bind(MemberBindings& bindings);
    /** Slider and edit box. The caller places the slider on telephones. */
    CCSliderBar* addControls(float sliderWidth);
    /** "Owned:", and the number so many widths of it to the right of its place. */
    void placeOwnedCount(float captionWidths);
    void setKind(const TrainingBuilding& building, const std::string& armyId);
    ArmyInfo* getCurArmy() const { return m_building.record(m_curArmyId); }

    // Showing
    /** Empties the picture, and shows the resources that the castle has opened. */
    void clear();
    void showLocked();
    void showUnlocked();
    void showStock();
    void showOwnedCount();
    /** The costs of the count as it is. */
    void refreshTrainNumText();

    // The count
    CountPicker* counter() const { return m_counter; }
    int getTrainMax() const;
    /** All soldiers; of traps as many as were last bought with gold, else as the stocks pay for. */
    void presetCount();
    int getTrainTime() const { return m_trainTime; }
    int getImeGold() const { return m_imeGold; }
    bool canTrain() const;

    // Orders
    void onTrainBtnClick();
    /** An order that has been sent shows in `m_isTraining`. */
    void train(Mode mode);
    void instantCallBack();

    bool m_isTraining = false; // an order awaits its reply
    bool m_normalSent = false; // and it is one for the queue
    bool m_restartAsked = false;
    /** Over the instant button, until the troops have come out or the order has failed. */
    WaitSign m_waitInterface;

    Bound<Node> m_resNode;
    Bound<Node> m_makeResNode;
    Bound<Node> m_ironNode;
    Bound<Node> m_stoneNode;
    Bound<Node> m_soldierNode;
    Bound<Node> m_soldierIconNode;
    Bound<NineSprite> m_soldierBg;
    Bound<Node> m_particleNode;
    Bound<CCLabelQJ> m_lockTxt;

private:
    enum Resource
    {
        wood,
        stone,
        iron,
        food,
        resourceCount
    };
    struct Bill
    {
        std::array<double, resourceCount> cost{};
        std::array<int, resourceCount> missing{};
        bool isShort = false;
        int gold = 0; // for what is missing
    };

    Bill billFor(int count) const;
    int getOrderCount() const;
    int getLastGoldBuyCount(int fallback) const;
    void writeLastGoldBuyCount(int count);

    bool isWallFull() const;
    bool checkFortLimit();
    void showBusyDialog();
    void confirmCallBack();
    void orderQueued(int count);
    void orderInstant(int count);
    void maxInstantCallBack();
    CommandBase* instantCommand(int count) const;
    void noteOrder(int count);
    void noteAccepted();
    void queuedAccepted(ValueDict* params);
    void gotoCDPanel();
    bool isOnTop() const;
    void immediatelyFinishHandle(ValueDict* params);
    void orderFailed(RefObject* result);
    void tellBuilding(bool collectsAtOnce) const;

    const Rules m_rules;
    std::function<void()> m_onCount;
    TrainingBuilding m_building;
    std::string m_curArmyId;
    CCSafeObject<CountPicker> m_counter;
    int m_trainTime = 0;
    int m_imeGold = 0;
    // The last order. The view may show another kind when the reply comes.
    std::string m_trainId;
    int m_trainCount = 0;

    std::array<Bound<CCLabelQJ>, resourceCount> m_stockTxt;
    std::array<Bound<CCLabelQJ>, resourceCount> m_costTxt;
    Bound<CCLabelQJ> m_useMoneyTxt;
    Bound<CCLabelQJ> m_numTxt;
    Bound<CCLabelQJ> m_numValueTxt;
    Bound<Node> m_woodNode;
    Bound<Node> m_foodNode;
    Bound<Node> m_useEditNode;
    Bound<Node> m_sliderNode;
};
