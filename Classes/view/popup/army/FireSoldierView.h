#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class ArmyInfo;
class Button;
class CCLabelQJ;
class CountPicker;
class TreatInfo;

/** Dismisses some idle soldiers, traps or wounded of one kind. Shown with `addPopupView(view, false, false)`.
 */
class FireSoldierView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** A notice without an object: the hospital forgets how many were chosen for healing. */
    static constexpr const char* resetTreatNum = "resetTreatNum";

    // The record is not kept.
    static FireSoldierView* create(ArmyInfo* info);
    static FireSoldierView* create(TreatInfo* info);
    FireSoldierView();
    ~FireSoldierView() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& armyId, const char* cmdKey, const char* question);
    int getTotalNum() const;
    void followArmy(RefObject* unused);
    void refreshNum();

    void onAddClick(RefObject* sender, unsigned event);
    void onSubClick(RefObject* sender, unsigned event);
    void onFireBtnClick(RefObject* sender, unsigned event);
    void goToDismissAction();

    std::string m_armyId;
    std::string m_cmdKey;
    std::string m_question; // a text id
    CCSafeObject<CountPicker> m_counter;

    Bound<Node> m_editBoxNode;
    Bound<Node> m_sliderContainer;
    Bound<Node> m_sprBG;
    Bound<Node> m_subNode;
    Bound<Button> m_addBtn;
    Bound<Button> m_subBtn;
    Bound<CCLabelQJ> m_numMaxText;
    Bound<Button> m_fireBtn;
    Bound<CCLabelQJ> m_titleLabel, m_fireLabel;
};
