#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

class CCWebView;

/** A page of help from the web. */
class HelpView : public PopupBaseView, public LayoutOwner
{
public:
    static HelpView* create();
    HelpView();
    ~HelpView() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;

    Bound<Node> m_mainNode;
    Bound<Node> m_buildBG;
    Bound<Node> m_infoList;
    CCSafeObject<CCWebView> m_webView;
};
