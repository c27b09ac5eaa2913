#pragma once

#include "Ext/Bindings.h"
#include "model/ActivityEventObj.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;

/** An event of the script pack: its banner, its story, and the way to its exchange. */
class ActivityView : public PopupBaseView, public LayoutOwner
{
public:
    /** Null for events of other types. */
    static ActivityView* create(ActivityEventObj* event);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(ActivityEventObj* event);
    void fitHeight(bool hasExchange);
    void onClickRwdBtn(RefObject* sender, unsigned event);

    CCSafeObject<ActivityEventObj> m_event;
    Bound<Node> m_listNode;
    Bound<Node> m_picNode;
    Bound<CCLabelQJ> m_titleLabel;
    Bound<Node> m_labelNode;
    Bound<CCLabelQJ> m_infoLabel;
    Bound<Node> m_bottomNode;
    Bound<Button> m_rwdBtn;
};
