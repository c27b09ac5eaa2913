#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"

#include <array>

class Button;
class CCLabelQJ;

/** Introduces the world map, once: two texts above a list of four sections. */
class WorldPopupOnceView : public PopupBaseView, public LayoutOwner
{
public:
    static WorldPopupOnceView* create();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init() override;
    /** Tells its height. */
    int layOutSection(size_t section);
    void onCloseClick(RefObject* sender, unsigned event);

    Bound<Node> m_infoList;
    Bound<Button> m_closeBtn;
    Bound<Node> m_buildBG;
    std::array<Bound<CCLabelQJ>, 14>
        m_infoLabel; // two above the list, then a heading and two texts a section
    std::array<Bound<Node>, 4> m_spriteNode;
    std::array<Bound<Node>, 4> m_infoNode;
};
