/*
 * Declares a table cell that joins a TrainingForm, which keeps the count and works out the costs,
 * to the nodes of a layout and to the popup's shared bar. It is made with create(); a cell given
 * another kind needs setData() and then refresh(). The popup's buttons reach the form through the
 * public click handlers, while the cell's own buttons are bound by name.
 */
#pragma once

#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/army/TrainingForm.h"

class Button;
class ProductionSoldiersView_New;
class Sprite;

/** One kind in the training popup. It shows anything new only while it is the popup's current page. */
class ProductionSoldiersView_NewCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static ProductionSoldiersView_NewCell* create(const std::string& armyId, int buildKey, int buildingLevel,
                                                  ProductionSoldiersView_New* popup, int pageIndex);
    ~ProductionSoldiersView_NewCell() override;

    // Stores the kind and restarts the form's state, but draws no figures: refresh() has to
    // follow.
    void setData(const std::string& armyId, int buildKey, int buildingLevel, int pageIndex);
    void refresh(Recount recount);
    /** Those that explain. */
    void setBtnsEnabled(bool enabled);
    // Lets the popup tell a drag on the count slider from one that turns the page. False while the
    // lock is shown.
    bool isTouchInsideSlider(Touch* touch) const;
    // Like getTrainTime(), it answers for the count chosen in the form, so it means something only
    // after setData() has set a kind.
    int getImeGold() const { return m_form->getImeGold(); }
    int getTrainTime() const { return m_form->getTrainTime(); }

    // The popup's buttons
    void onTrainBtnClick(RefObject* sender, unsigned event);
    void onImmediateBtnClick(RefObject* sender, unsigned event);
    void ClearCD();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

    void onExit() override;

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(ProductionSoldiersView_New* popup);
    bool isCurrent() const;
    void showFigures(const ArmyInfo& kind);
    void showFortLimit();
    void addSoldierIcon(const ArmyInfo& kind);
    void showLocked();
    void showCount();
    void setQuestTrainNum(float seconds);

    void refreshResource(RefObject* unused);
    void armyNumChanged(RefObject* unused);
    void immediatelyHarvestFinish(RefObject* unused);
    void onAddClick(RefObject* sender, unsigned event);
    void onReduceClick(RefObject* sender, unsigned event);
    void onInfoBtnClick(RefObject* sender, unsigned event);
    void onInfoDetailClick(RefObject* sender, unsigned event);

    ProductionSoldiersView_New* m_popup = nullptr; // holds the page
    CCSafeObject<TrainingForm> m_form;
    TrainingBuilding m_building;
    // Starts at -1 while the popup's m_curPage starts at 0, so a callback from the form before
    // setData() does not take this cell for the current one.
    int m_pageIndex = -1;
    // Holds QueueController::noQueue when the building is idle. The initial 0 is replaced by
    // setData() before refresh() reads it.
    int m_qid = 0;
    // Reset at the start of each touch, so a drag does not spoil the tap after it.
    bool m_isTouchMoved = false;

    Bound<CCLabelQJ> m_soldierName;
    Bound<CCLabelQJ> m_attactValue;
    Bound<CCLabelQJ> m_defValue;
    Bound<CCLabelQJ> m_lifeValue;
    std::array<Bound<Button>, 3> m_featureBtns;
    Bound<Button> m_infoBtn;
    Bound<Sprite> m_jieguSp;
    Bound<Node> m_lockNode;
    Bound<NineSprite> m_costBack;
    Bound<NineSprite> m_progrossBar;
};
