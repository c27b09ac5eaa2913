/*
 * Declares a training panel that joins a building, a form and a bar into one popup. `m_building`
 * supplies the kinds, `m_form` holds the chosen kind and its count, and `m_bar` shows the time,
 * the price and the buttons. The panel owns the layout's callbacks and passes the orders on to the
 * form and the bar.
 */
#pragma once

#include "engine/input/TouchDelegate.h"
#include "view/popup/ArcPopupBaseView.h"
#include "view/popup/army/TrainingBar.h"
#include "view/popup/army/TrainingForm.h"

class ArcScrollView;
class Sprite;

/** The training panel whose kinds stand on a drum. `MakingSoldierView` leads here. */
class ProductionSoldiersView : public ArcPopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static ProductionSoldiersView* create(int buildKey);
    ProductionSoldiersView();
    ~ProductionSoldiersView() override;

    Node* getGuideNode(const std::string& name) override;
    /** While an order awaits its reply, asks once whether to start the game anew. */
    void startRefreshGame(float seconds);
    // Ends the session with a logout command, once the player has agreed to the question.
    void refreshGame();
    // Lowers the flag of the question without logging out.
    void refreshTest();

    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

    void onEnter() override;
    void onExit() override;
    void update(float seconds) override;
    // Takes each touch, so the panel follows it to its end.
    bool ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/) override { return true; }

private:
    bool load(int buildKey);
    void readBuilding(int buildKey);
    void AsyLoadRes(RefObject* texture);
    void AsyLoadRes2(RefObject* texture);

    void refresh(Recount recount);
    void placeCosts();
    void addSoldierIcon(const ArmyInfo& kind);
    void showFortLimit();
    void showCount();

    void refreshResource(RefObject* unused);
    void immediatelyHarvestFinish(RefObject* unused);
    void arcButtonClick();
    void onImmediateBtnClick(RefObject* sender, unsigned event);
    void onTrainBtnClick(RefObject* sender, unsigned event);
    void onInfoBtnClick(RefObject* sender, unsigned event);
    void onFortHelpClick(RefObject* sender, unsigned event);
    void onAddClick(RefObject* sender, unsigned event);
    void onReduceClick(RefObject* sender, unsigned event);
    void onClearCDClick(RefObject* sender, unsigned event);

    TrainingBuilding m_building;
    // The drum's indices count along this list, so its order must not change once the drum is
    // built.
    std::vector<std::string> m_soldierIds;
    int m_index = 0; // of the kind that it opens with
    CCSafeObject<TrainingForm> m_form;
    TrainingBar m_bar;
    // Null until `AsyLoadRes2` has built it, which may be some time after the panel has appeared.
    CCSafeObject<ArcScrollView> m_arcScroll;

    Bound<Node> m_arcNode;
    Bound<CCLabelQJ> m_btnTitle2;
    Bound<CCLabelQJ> m_fortLimitTxt;
    Bound<Button> m_fortHelpBtn;
    Bound<CCLabelQJ> m_timeText;
    Bound<Sprite> m_newIcon;
};
