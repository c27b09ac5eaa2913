#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

/** The frame of the panels about moderators: tiles, two fires, and a lower part that follows the window. */
class ModeratorPanel : public PopupBaseView, public LayoutOwner
{
public:
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

protected:
    enum class OnPads : bool
    {
        asOnPhones,
        ownForm
    };
    bool load(const char* layout, OnPads form);
    void addFires();
    /** How much higher the window is than the layout. */
    float getGrowth() const { return m_growth; }

private:
    void addBG();

    float m_growth = 0;
    bool m_isPadForm = false;
    Bound<Node> m_bgContainer;
    Bound<Node> m_bottomNode;
    Bound<Node> m_fireNode1;
    Bound<Node> m_fireNode2;
};
