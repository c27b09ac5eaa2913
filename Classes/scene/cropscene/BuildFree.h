#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"

#include <map>
#include <string>

class Button;

/** The bubble of an idle building. A tap opens what the building makes. */
class BuildFree : public CCAniNode, public LayoutOwner
{
public:
    static BuildFree* create(int buildKey);
    virtual bool initBuildFreeCCB(int buildKey);
    void onEnter() override;
    /** One node for every name. */
    Node* getGuideNode(const std::string& /*name*/) { return m_guideNode; }
    void showGlowEff() { m_glowEffNode->setVisible(true); }
    void hideGlowEff() { m_glowEffNode->setVisible(false); }
    void onBtnClick(RefObject* sender, unsigned event);
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    void addBuildIcon();
    void onplayNext();
    void onPlay(float unused = 0);

    int m_buildKey = 0;
    Bound<Node> m_IconNode;
    Bound<Button> m_Btn;
    Bound<Node> m_glowEffNode; // points the player at it
    Bound<Node> m_guideNode;
};
