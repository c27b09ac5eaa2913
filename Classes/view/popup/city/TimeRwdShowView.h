/*
 * Declares a popup for one cargo reward, which is laid out in init, collected through the OK
 * button and closed by the reply or by a tap beside m_touchNode.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"
#include "view/shapes/WaitSign.h"

class Button;
class CCLabelQJ;

/** The reward that the port's cargo holds. */
class TimeRwdShowView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    /** Null while no cargo is there. */
    static TimeRwdShowView* create();
    bool init() override;

    bool needsReading() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onExit() override;

private:
    /* Expects an item id as text and fills the name, description, frame and icon; called once,
       from init. */
    void showItem(const std::string& id, int count);
    void onClickOkBtn(RefObject* sender, unsigned event);
    void afterGetRwd(RefObject* params);

    Bound<Node> m_touchNode;
    Bound<Node> m_bgNode;
    Bound<Node> m_picNode;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_desLabel;
    Bound<CCLabelQJ> m_btnTitle;
    Bound<Button> m_btnOk;
    /* Stands on m_btnOk from the click until the reply or the exit. */
    WaitSign m_waitInterface;
};
