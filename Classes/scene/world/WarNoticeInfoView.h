/*
 * Declares a popup of four text labels and a help button, whose nodes come from a layout.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

class Button;
class CCLabelQJ;

/** Explains the war for the throne. Nothing opens it yet. */
class WarNoticeInfoView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    static WarNoticeInfoView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    void addParagraphs();
    void onClickHelpBtn(RefObject* sender, unsigned event);

    /* init indexes this by its own list of four text keys, so both counts have to change together. */
    Bound<CCLabelQJ> m_infoLabel[4];
    Bound<Node> m_listNode;
    Bound<Node> m_touchNode;
    Bound<CCLabelQJ> m_titleLabel;
    Bound<Button> m_helpBtn;
};
