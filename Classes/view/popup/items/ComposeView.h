#pragma once

#include "Ext/Bindings.h"
#include "Net/command/ItemComposeCommand.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/TapBeside.h"

#include <vector>

class Button;
class CCLabelQJ;
class Sprite;
class SystemLabel;

/** Puts parts together to one item. */
class ComposeView : public PopupBaseView, public LayoutOwner, public TapBeside
{
public:
    /** Of one of the parts. */
    static ComposeView* create(int itemId);
    void onFuseClick(RefObject* sender, unsigned event);
    void successCall(RefObject* result);

    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    struct Material
    {
        ComposeMaterial need;
        float x = 0;
        SystemLabel* countLabel = nullptr; // a child
    };
    bool init(int itemId);
    void GetIdVector();
    /** The row of the parts. */
    void CopyPicAndStrToBase(int materialCount, int width);
    void showCounts();
    void onSendClick(RefObject* /*sender*/, unsigned /*event*/) {}
    // What follows a success
    void AnimationPart();
    void AnimationCom(float seconds);
    void ParticalShow(float seconds);
    void UpdateNumShow(float seconds);

    Bound<CCLabelQJ> m_titleText;
    Bound<CCLabelQJ> m_materialneededText;
    Bound<CCLabelQJ> m_target;
    Bound<CCLabelQJ> m_targetdes;
    Bound<Button> m_cancelBtn;
    Bound<Button> m_sendBtn;
    Bound<CCLabelQJ> m_numTxt;
    Bound<CCLabelQJ> m_tipTxt1;
    Bound<CCLabelQJ> m_tipTxt2;
    Bound<Node> m_bg;
    Bound<Node> m_materialposNode;
    Bound<Node> m_toCompose;
    int m_itemId = 0;
    bool m_hasEnough = false; // once short, until the popup is opened again
    std::vector<Material> m_materials;
    SystemLabel* m_targetCount = nullptr; // a child
    // Of the last success
    CCSafeObject<Node> m_effects; // on the target
    CCSafeObject<Node> m_flashes; // on the parts
};
