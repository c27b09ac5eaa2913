#pragma once

#include "Ext/Bindings.h"
#include "scene/world/MoveCityPopUpView.h"

/** Chooses a newcomer's place in another kingdom. That takes an item, which is bought first where need be. */
class CrossServerMoveCityPopUpView : public MoveCityPopUpView
{
public:
    static CrossServerMoveCityPopUpView* create();
    ~CrossServerMoveCityPopUpView() override;
    bool init() override;

private:
    void onMoveCityClick(RefObject* sender, unsigned event) override;
    void doWhenHasItem(ValueDict* move) override;
    void doWhenUseMoney(ValueDict* move) override;
    void alertShow();

    CCSafeObject<ValueDict> m_move; // waits for the answer to a warning
};

/** Tells what leaving the kingdom means. */
class CrossServerAlertPopUpView : public PopupBaseView, public LayoutOwner
{
public:
    static constexpr const char* confirmed = "crossServerConfirm"; // a notice without an object

    static CrossServerAlertPopUpView* create();
    bool init() override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    void onClickOKBtn(RefObject* sender, unsigned event);
    void onClickCancelBtn(RefObject* sender, unsigned event);

    Bound<CCLabelQJ> m_title;
    Bound<CCLabelQJ> m_hintText;
    Bound<Button> m_confirmBtn;
    Bound<Button> m_cancelBtn;
};
