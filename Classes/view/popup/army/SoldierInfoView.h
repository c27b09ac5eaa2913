#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/ArcPopupBaseView.h"

#include <array>

class ArmyInfo;
class Button;
class CCLabelQJ;
class CountPicker;
class NineSprite;
class Sprite;

/** All figures of a kind of soldier or trap, and its dismissal. A panel; its opener has loaded the picture.
 */
class SoldierInfoView : public ArcPopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** The record is not kept. From the trap workshop, only the figures that a trap has are shown. */
    static SoldierInfoView* create(ArmyInfo* info, int buildingKey);
    SoldierInfoView();
    ~SoldierInfoView() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    /** One figure. */
    struct Row
    {
        Bound<Node> node;
        Bound<CCLabelQJ> caption;
        Bound<CCLabelQJ> value;
    };

    bool load(ArmyInfo* info, int buildingKey);
    void fitToWindow();
    void batchBackgrounds();
    void showFigures(ArmyInfo* info);
    void keepTrapFigures();
    void addCounter();
    /** Null when a log-in has taken it away. */
    ArmyInfo* record() const;
    int freeCount() const;
    void followArmy(RefObject* unused);
    void refreshNum();
    void showDismissal(bool shown);
    bool isBesideDismissal(Touch* touch) const;

    void onOkclick(RefObject* sender, unsigned event);
    void onSubClick(RefObject* sender, unsigned event);
    void onAddClick(RefObject* sender, unsigned event);
    void onInfoDetailClick(RefObject* sender, unsigned event);
    void onCloseclick();
    void goToDismissAction();

    std::string m_armyId;
    bool m_isArmy = false;
    CCSafeObject<CountPicker> m_counter;

    Row m_fight, m_attack, m_defense, m_life, m_range, m_speed, m_weight, m_upkeep, m_num;
    Bound<CCLabelQJ> m_nameTxt;
    Bound<Node> m_icon;
    Bound<Sprite> m_iconSp;
    Bound<Node> m_starNode;
    std::array<Bound<Button>, 3> m_featureBtns;
    Bound<Node> m_mainNode;
    Bound<Node> m_touchNode;
    Bound<Node> m_bgColorLayer;
    std::array<Bound<Node>, 15> m_bgNodes;
    Bound<NineSprite> m_buildBG;
    Bound<Node> m_downNode;
    // The dismissal
    Bound<Sprite> m_jieguSp;
    Bound<Node> m_jieguNode;
    Bound<Node> m_bgColorLayerS;
    Bound<Node> m_sliderContainer;
    Bound<Node> m_editBoxNode;
    Bound<Button> m_okBtn;
};
