#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

class AllianceInfo;
class Button;
class CCClipNode;
class CCLabelQJTTF;
class ValueDict;

/** An alliance that a shake of the device has found; the next shake shows another one. */
class QJAllianceShakeLayer : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    static QJAllianceShakeLayer* create();
    bool init() override;
    /** The next one slides in. */
    void refesh();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    void addFigure();
    void initLayerInfo();
    void showTip();
    void onGameTick(float seconds);
    void onClickOKBtn(RefObject* sender, unsigned event);
    void onClickCloseBtn(RefObject* sender, unsigned event);
    void onClickShakeBtn(RefObject* /*sender*/, unsigned /*event*/) {}
    void success(ValueDict* params);

    Bound<CCLabelQJTTF> m_nameTxt;
    Bound<CCLabelQJTTF> m_leaderTxt;
    Bound<CCLabelQJTTF> m_allianceNumTxt;
    Bound<CCLabelQJTTF> m_language;
    Bound<CCLabelQJTTF> m_forceTxt;
    Bound<CCLabelQJTTF> m_msg;
    Bound<Node> m_bg;
    Bound<Node> m_allianceIcon;
    Bound<Node> m_msgNode;
    Bound<Button> m_shakebtn;
    Bound<Button> m_okBtn;
    Bound<Node> m_parentClipNode;

    CCSafeObject<AllianceInfo> m_alliance;
    CCSafeObject<AllianceInfo> m_asked;  // the player may have shaken on before the reply
    CCSafeObject<CCClipNode> m_clipNode; // once a tip was too long for its place
};
